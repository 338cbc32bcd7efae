/*
 * Checks relatedNoticesOf against one list that mixes kinds, refIds and times.
 */
import { expect, test } from 'vitest'
import { Notification } from '@/api/notifications'
import { relatedNoticesOf } from './related-notices'

/**
 * The minute follows the id unless given, and must be a single digit to keep the time valid.
 */
const notice = (id: number, type: string, refId: number, minute = id): Notification => {
  return { ...Notification, id, type, refId, createdAt: `2026-03-01T00:0${minute}:00Z` }
}

test('what else was told about the same thing stands in the order of its time', () => {
  const known = [
    notice(5, 'order_shipped', 7),
    notice(4, 'post_reply', 7),
    notice(3, 'order_paid', 7, 6),
    notice(2, 'order_signed', 8),
    notice(1, 'order_placed', 7),
  ]
  const idsOf = (shown: Notification) => relatedNoticesOf(shown, known).map(({ id }) => id)
  // Notice 3 comes last because its minute is 6: time decides, not the id.
  expect(idsOf(known[0]!)).toEqual([1, 5, 3])
  expect(idsOf(known[1]!)).toEqual([4])
  expect(idsOf(notice(9, 'sys_payment', 7))).toEqual([])
  expect(idsOf(notice(9, 'order_paid', 0))).toEqual([])
})
