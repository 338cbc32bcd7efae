import { expect, test, vi } from 'vitest'
import { markNotificationsRead } from '@/composables/messages/read-notifications'
import { notificationsToItems } from './message-items'
import { itemToRowView } from './message-rows'
import { openMessageRow } from './open-message-row'

vi.mock('@/platform/pages/navigation', () => ({ openPage: () => {} }))
vi.mock('@/composables/messages/read-notifications', () => ({
  isReadLocally: () => false,
  markNotificationsRead: vi.fn(),
}))

const notice = (id: number, isRead: number) => {
  const createdAt = `2026-05-0${id} 08:00:00`
  return { id, type: 'post_reply', title: '', content: '', refId: 7, isRead, createdAt }
}

test.each([
  { what: 'the newest alone, by its page', unread: [5], marked: [] },
  { what: 'all of them', unread: [5, 4], marked: [[[5, 4]]] },
  { what: 'an older one', unread: [4], marked: [[[4]]] },
])('answers to a post are read when they are opened: $what', ({ unread, marked }) => {
  vi.mocked(markNotificationsRead).mockClear()
  const notices = [5, 4, 3].map((id) => notice(id, Number(!unread.includes(id))))
  openMessageRow(itemToRowView(notificationsToItems(notices)[0]!))
  expect(vi.mocked(markNotificationsRead).mock.calls).toEqual(marked)
})
