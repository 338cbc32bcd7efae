/*
 * Checks which earlier submission a page takes up again. The list and the time are handed straight
 * to the search, so the device's storage and clock play no part.
 */
import { expect, test } from 'vitest'
import type { CartLine } from '@/api/cart'
import { findSubmission, type Submission } from './submissions'

const HOUR = 3_600_000
const NOW = 100 * HOUR

const units = (...texts: string[]): CartLine[] =>
  texts.map((text) => {
    const [itemId, qty] = text.split('×').map(Number)
    return { itemType: 'service', itemId: itemId!, qty: qty! }
  })

/**
 * Sent an hour ago from the page `first` and still unanswered, unless a row says otherwise.
 */
const sent = (writeId: string, goods: string, other: Partial<Submission> = {}): Submission => ({
  ...{ buyerId: 1, goods, pages: ['first'], writeId, sentAt: NOW - HOUR },
  ...other,
})
const answered = { outcome: { orderIds: [9], errMsgs: [] } }

// Goods are compared as sorted text, so 2×1 before 1×1 still matches. An unanswered submission is
// open to other pages of the same buyer, but at exactly 24 hours it is already too old. An
// answered one is found at any age, even with `sentAt` 0, yet only by a page in its list.
test.each<[string, Submission[], string, string[], string | undefined]>([
  ['the same goods', [sent('a', 'service:1×1')], 'second', ['1×1'], 'a'],
  ['other numbers', [sent('a', 'service:1×1')], 'second', ['1×3'], undefined],
  ['another order', [sent('a', 'service:1×1,service:2×1')], 'second', ['2×1', '1×1'], 'a'],
  ['one of two', [sent('a', 'service:1×1,service:2×1')], 'second', ['1×1'], undefined],
  [
    'what lies behind another one',
    [sent('a', 'service:1×1'), sent('b', 'service:2×1')],
    'second',
    ['1×1'],
    'a',
  ],
  ['an answer of this page', [sent('a', 'service:1×1', answered)], 'first', ['1×1'], 'a'],
  ['an answer of another page', [sent('a', 'service:1×1', answered)], 'second', ['1×1'], undefined],
  [
    "this page's own before that of another one",
    [sent('a', 'service:1×1', answered), sent('b', 'service:1×1', { pages: ['second'] })],
    'first',
    ['1×1'],
    'a',
  ],
  ["another buyer's", [sent('a', 'service:1×1', { buyerId: 2 })], 'first', ['1×1'], undefined],
  [
    'what the backend has forgotten',
    [sent('a', 'service:1×1', { sentAt: NOW - 24 * HOUR })],
    'first',
    ['1×1'],
    undefined,
  ],
  ['an old answer', [sent('a', 'service:1×1', { ...answered, sentAt: 0 })], 'first', ['1×1'], 'a'],
])('%s', (_, submissions, key, goods, found) => {
  const page = { key, units: units(...goods) }
  expect(findSubmission(submissions, page, 1, NOW)?.writeId).toBe(found)
})
