/*
 * Checks how records turn into entries of the message centre and how lists of entries are merged.
 * Notifications with the same group key collapse into one entry whose id, time and preview come
 * from the newest; the others are matched by their own id.
 */
import { expect, test } from 'vitest'
import { Notification } from '@/api/notifications'
import { MyVehicleComment } from '@/api/vehicle-comments'
import { commentToItem, mergeItems, messageItemKey, notificationsToItems } from './message-items'

/**
 * The id doubles as the seconds of the time, so a higher id is newer; it has to stay below 60.
 */
const notice = (id: number, type: string, more: Partial<Notification> = {}): Notification => {
  const createdAt = `2026-03-01T00:00:${String(id).padStart(2, '0')}Z`
  return { ...Notification, id, type, createdAt, title: `Title ${id}`, content: '', ...more }
}

test('notifications join those about the same post or car, and no others', () => {
  const items = notificationsToItems([
    notice(1, 'post_reply', { refId: 7, content: 'First' }),
    notice(2, 'new_comment', { refId: 7 }),
    notice(3, 'post_reply', { refId: 7, content: 'Last', isRead: 1 }),
    notice(4, 'post_reply'),
    notice(5, 'order_paid', { refId: 7 }),
    notice(6, 'order_shipped', { refId: 7 }),
    notice(8, 'new_message', { refId: 7 }),
    notice(9, 'anything', { title: '', content: 'Only a text' }),
  ])
  // Notices 1 and 3 share post 7, and 3 speaks for both. Notice 2 has the same `refId` but is
  // about a car, 4 has no subject to join by, the orders never group, and 8 is of a hidden type.
  expect(
    items.map((item) => [messageItemKey(item), item.cat, item.id, item.preview, item.groupIds]),
  ).toEqual([
    ['g-post:7', 'interact', 3, 'Last', [1, 3]],
    ['g-vehicle:7', 'interact', 2, 'Title 2', [2]],
    ['notif-4', 'interact', 4, 'Title 4', [4]],
    ['notif-5', 'trade', 5, 'Title 5', [5]],
    ['notif-6', 'trade', 6, 'Title 6', [6]],
    ['notif-9', 'sys', 9, 'Only a text', [9]],
  ])
  // Two notices are in the group, but 3 came in as read, so only 1 counts as unread.
  expect(items[0]).toMatchObject({ replyCount: 2, unreadCount: 1, unreadIds: [1] })
})

test('a group grows over the pages, and what is listed stays as it was loaded', () => {
  const shown = notificationsToItems([
    notice(5, 'post_reply', { refId: 7, isRead: 1 }),
    notice(4, 'order_paid'),
  ])
  // Notice 5 is on both pages and must be counted once. The group takes the id of the newer 6 yet
  // keeps its place at the front.
  const merged = mergeItems(
    shown,
    notificationsToItems([
      notice(6, 'post_reply', { refId: 7 }),
      notice(5, 'post_reply', { refId: 7, isRead: 1 }),
      notice(4, 'order_paid', { isRead: 1, title: 'Changed' }),
      notice(3, 'order_paid'),
    ]),
  )
  expect(merged.map(({ id, groupIds, unreadIds }) => [id, groupIds, unreadIds])).toEqual([
    [6, [5, 6], [6]],
    [4, [4], [4]],
    [3, [3], [3]],
  ])
  expect(merged[1]!.preview).toBe('Title 4')
  // Merging builds a new entry, so the list that was passed in must not change.
  expect(shown[0]!.groupIds).toEqual([5])
})

test('a comment shows its latest answer, or itself while there is none', () => {
  const comment = { ...MyVehicleComment, id: 1, content: 'Any rust?', replies: [] }
  expect(commentToItem(comment)).toMatchObject({ preview: 'Any rust?', replyName: '' })
  const reply = (userName: string) => ({ ...MyVehicleComment.replies[0]!, userName, content: 'No' })
  // Answers are taken from the end of the list, hence Wang and not Li.
  expect(commentToItem({ ...comment, replies: [reply('Li'), reply('Wang')] })).toMatchObject({
    preview: 'No',
    replyName: 'Wang',
  })
})
