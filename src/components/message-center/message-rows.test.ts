/*
 * Checks the rows that entries are drawn as: heading, icon and tone, order, preview, unread count,
 * and the staff filter with its chips. Entries are made by the real converters, so a change to
 * their grouping or categories shows up here as well. Each test passes the entry's own category to
 * `rowsOfCat`, which drops all others.
 */
import { beforeEach, expect, test } from 'vitest'
import { Conversation } from '@/api/conversations'
import { Notification } from '@/api/notifications'
import { MyVehicleComment } from '@/api/vehicle-comments'
import { markReadLocally } from '@/composables/messages/read-notifications'
import { setLocale } from '@/locale/locale'
import { commentToItem, conversationToItem, notificationsToItems } from './message-items'
import { buildMemberChips, rowsOfCat } from './message-rows'

// The expected texts are the English ones.
beforeEach(() => setLocale('en'))

const talk = (id: number, more: Partial<Conversation> = {}) => ({ ...Conversation, id, ...more })
/**
 * A `refId` of 0 gives no group key, so the entry stands alone.
 */
const notice = (type: string, refId = 0) =>
  notificationsToItems([{ ...Notification, id: 1, type, refId, title: 'Title' }])[0]!
/**
 * `replyCount` is set apart from the one answer, as the heading uses the count and the preview
 * uses the answer.
 */
const comment = (replyCount: number, userName: string) =>
  commentToItem({
    ...MyVehicleComment,
    replyCount,
    replies: [{ ...MyVehicleComment.replies[0]!, userName, content: 'No rust' }],
  })

// The same `post_reply` is headed as a group when it has a subject and by its type when it has
// none; a count of 0 is left out of the heading. A conversation without a name falls back to the
// name of the app.
test.each([
  [conversationToItem(talk(1, { otherUserName: ' Li (li@example.com)' })), 'Li', '', 'active'],
  [conversationToItem(talk(1)), 'VELMOR', '', 'active'],
  [comment(3, 'Li'), 'Replies · 3 replies', 'reply', 'active'],
  [comment(0, 'Li'), 'Replies', 'reply', 'active'],
  [notice('post_reply', 7), 'Replies · 1 replies', 'reply', 'active'],
  [notice('post_reply'), 'Reply', 'notification', 'todo'],
  [notice('order_paid', 7), 'Order', 'ordered-list', 'todo'],
  [notice('sys_payment'), 'System', 'notification', 'closed'],
])('entry %# is headed "%s"', (item, who, icon, tone) => {
  expect(rowsOfCat([item], item.cat)[0]).toMatchObject({ who, icon, tone })
})

test('rows are in the order of their time, and tell who has answered', () => {
  const at = (second: number) => ({ lastMessageAt: `2026-03-01T00:00:0${second}Z` })
  // Talks 1 and 3 have the same time and keep the order they came in, because the sort is stable.
  const items = [talk(1, at(1)), talk(2, at(3)), talk(3, at(1))].map((it) => conversationToItem(it))
  expect(rowsOfCat(items, 'inquiry').map(({ id }) => id)).toEqual([2, 1, 3])
  expect(rowsOfCat([comment(1, 'Li')], 'interact')[0]!.preview).toBe('Li: No rust')
  // A right-to-left name is wrapped in Unicode isolates, so that it can't reorder the text around
  // it.
  expect(rowsOfCat([comment(1, 'علي')], 'interact')[0]!.preview).toBe('\u2068علي\u2069: No rust')
  expect(rowsOfCat([comment(1, '')], 'interact')[0]!.preview).toBe('No rust')
})

test('what was read since it was loaded no longer counts', () => {
  const of = (id: number) => ({ ...Notification, id, type: 'post_reply', refId: 7 })
  const items = notificationsToItems([of(11), of(12), of(13)])
  // The entries were built before this, so the count of 3 has to drop to 1 when the row is built.
  markReadLocally([11, 13])
  expect(rowsOfCat(items, 'interact')[0]!.unreadCount).toBe(1)
})

test('the talks of the staff can be told apart and filtered by who leads them', () => {
  // Staff talks are read-only, and their 5 unread messages must come out as 0.
  const items = [21, 22, 21].map((dealerUserId, index) =>
    conversationToItem(talk(index + 1, { dealerUserId, unreadCount: 5 }), 'member'),
  )
  const members = [{ userId: 22, name: 'Wang', avatarUrl: 'key', disabled: true }]
  // Member 21 leads two talks but gets one chip, and a numbered label since the member list lacks
  // them.
  expect(buildMemberChips(items, members)).toEqual([
    { userId: 0, label: 'All sub-accounts', avatarUrl: '', badge: '' },
    { userId: 21, label: 'Member #21', avatarUrl: '', badge: '' },
    { userId: 22, label: 'Wang', avatarUrl: 'key', badge: 'Disabled' },
  ])
  // The last argument keeps only the talks that member 22 leads.
  const [row, ...others] = rowsOfCat(items, 'member', members, 22)
  expect(others).toEqual([])
  expect(row).toMatchObject({ id: 2, pillText: 'Wang', readOnly: true, unreadCount: 0 })
})
