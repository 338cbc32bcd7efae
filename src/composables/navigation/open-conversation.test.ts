import { expect, test, vi } from 'vitest'
import { openPage } from '@/platform/pages/navigation'
import { clearActiveTab, markTabActive } from '../shell/shell-tabs'
import { openConversation } from './open-conversation'

const { opened } = vi.hoisted(() => ({ opened: [{}] }))
vi.mock('@/api/conversations', () => ({ initConversation: async () => ({ conversationId: 5 }) }))
vi.mock('@/platform/pages/navigation', () => ({ openPage: vi.fn() }))
vi.mock('@/platform/pages/page-stack', () => ({ pageStack: () => opened }))

test('a chat opens from the page and the tab that asked for it, and over no other', async () => {
  markTabActive('buyer', 'home')
  const asked = openConversation(7, 0, 'Wang')
  // The app has gone to the back.
  clearActiveTab('buyer')
  expect(await asked).toBe(true)
  const chat = '/pages/common/message/chat/chat?conversationId=5&peerName=Wang'
  expect(vi.mocked(openPage).mock.lastCall).toEqual([chat])

  const leave = [() => markTabActive('buyer', 'cart'), () => opened.push({})]
  for (const goElsewhere of leave) {
    markTabActive('buyer', 'home')
    const late = openConversation(7, 0, 'Wang')
    goElsewhere()
    expect(await late).toBe(true)
  }
  expect(openPage).toHaveBeenCalledOnce()
})
