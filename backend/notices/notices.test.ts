/*
 * Runs the notice routes against a started sample world, through clients signed in as different
 * people. The first test checks what the samples promise: read and unread notices, newest first,
 * each leading to something its reader may open. The second checks that one user's calls leave
 * another's notices alone.
 */
import { expect, test } from 'vitest'
import type { Notification } from '../../src/api/notifications'
import { startWorld, type Client } from '../testing/world'

/** Reads what a notice is about, as the page of the notice does. */
async function subjectOf(reader: Client, isDealer: boolean, { type, refId }: Notification) {
  const params = { id: refId }
  if (type.startsWith('order_'))
    return isDealer
      ? reader('GET /user/dealer/v2/orders/:id', params)
      : reader('GET /user/buyer/v2/orders/:id', params)
  if (type === 'post_reply') return reader('GET /common/post/posts/:id', params)
  if (type === 'new_comment') return reader('GET /common/vehicles/:id', params)
  // Notices of the platform have no page to open, so any truthy value will do.
  return 'the platform'
}

test('whoever first signs in finds notices of the weeks before, and what they are about', async () => {
  const { signIn } = await startWorld()
  // Two buyers and two dealers; the numbers that begin with 138 are the dealers, which decides the
  // order route below.
  for (const contact of ['alexey@example.com', 'timur@example.com', '13800000001', '13800000101']) {
    const reader = signIn(contact)
    const { list } = await reader('GET /user/notifications', { pageSize: 200 })
    expect(new Set(list.map(({ isRead }) => isRead))).toEqual(new Set([0, 1]))
    const times = list.map(({ createdAt }) => createdAt)
    // The times are compared as strings, and toSorted copies the list, so the order received stays
    // intact for the comparison.
    expect(times).toEqual(times.toSorted().reverse())
    for (const notice of list)
      expect(await subjectOf(reader, contact.startsWith('138'), notice)).toBeTruthy()
  }
  // More than a page, and page by page the same.
  const buyer = signIn('alexey@example.com')
  const page = (number: number) =>
    buyer('GET /user/notifications', { cat: 'trade', page: number, pageSize: 50 })
  const [first, second] = [await page(1), await page(2)]
  // An id on both pages would make the set smaller than the total. It also means that the buyer's
  // trade notices must number from 51 to 100 to fit two pages.
  expect(first.total).toBe(new Set([...first.list, ...second.list].map(({ id }) => id)).size)
  expect(second.list.length).toBeGreaterThan(0)
})

test('a stranger neither reads a notice nor marks it as read', async () => {
  const { signIn } = await startWorld()
  const [buyer, stranger] = [signIn('alexey@example.com'), signIn('timur@example.com')]
  const all = { pageSize: 200 }
  const countUnread = () => buyer('GET /user/notifications/unread-by-cat')
  const before = await countUnread()
  const { list, unreadCount } = await buyer('GET /user/notifications', all)
  // Holds only while all the buyer's notices fit one page of 200.
  expect(unreadCount).toBe(list.filter(({ isRead }) => !isRead).length)

  // These calls are expected to succeed without effect, not to be refused.
  for (const { id } of list) await stranger('PUT /user/notifications/:id/read', { id })
  await stranger('PUT /user/notifications/read-all', {})
  expect(await countUnread()).toEqual(before)
  const theirs = await stranger('GET /user/notifications', all)
  expect(theirs.list.filter(({ id }) => list.some((notice) => notice.id === id))).toEqual([])
  // The stranger's own notices are read by now, so read-all did work, but for the caller alone.
  expect(await stranger('GET /user/notifications/unread-by-cat')).toEqual({
    trade: 0,
    interact: 0,
    sys: 0,
  })
})
