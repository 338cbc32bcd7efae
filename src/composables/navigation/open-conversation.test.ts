import { expect, test, vi } from 'vitest'
import { openPage } from '@/platform/pages/navigation'
import { openConversation } from './open-conversation'

const { opened } = vi.hoisted(() => ({ opened: [{}] }))
vi.mock('@/api/conversations', () => ({ initConversation: async () => ({ conversationId: 5 }) }))
vi.mock('@/platform/pages/navigation', () => ({ openPage: vi.fn() }))
vi.mock('@/platform/pages/page-stack', () => ({ pageStack: () => opened }))

test('a chat opens from the page that asked for it, and over no other', async () => {
  expect(await openConversation(7, 0, 'Wang')).toBe(true)
  const chat = '/pages/common/message/chat/chat?conversationId=5&peerName=Wang'
  expect(vi.mocked(openPage).mock.lastCall).toEqual([chat])

  const late = openConversation(7, 0, 'Wang')
  opened.push({})
  expect(await late).toBe(true)
  expect(openPage).toHaveBeenCalledOnce()
})
