/*
 * Checks which notices a tapped row marks itself and which it leaves to the page that it opens.
 * Three answers to one post are folded into a single row, which is opened with navigation and
 * marking replaced by mocks.
 */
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

/**
 * The id is also the day, so 5 is the newest and gives the row its id.
 */
const notice = (id: number, isRead: number) => {
  const createdAt = `2026-05-0${id} 08:00:00`
  return { id, type: 'post_reply', title: '', content: '', refId: 7, isRead, createdAt }
}

test.each([
  { unread: [5], marked: [] },
  { unread: [5, 4, 3], marked: [4, 3] },
  { unread: [4], marked: [4] },
])(
  'of answers to a post, $unread are unread: its page marks the newest, its row $marked',
  ({ unread, marked }) => {
    // The cases share one mock, and calls of an earlier case would break the exactly-once check.
    vi.mocked(markNotificationsRead).mockClear()
    const notices = [5, 4, 3].map((id) => notice(id, Number(!unread.includes(id))))
    openMessageRow(itemToRowView(notificationsToItems(notices)[0]!))
    expect(markNotificationsRead).toHaveBeenCalledExactlyOnceWith(marked)
  },
)
