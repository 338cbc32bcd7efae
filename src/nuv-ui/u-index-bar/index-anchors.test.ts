/*
 * Checks the arithmetic of the index bar on bare numbers: which section a scroll offset lies in,
 * and which entry of the column a finger points at.
 */
import { expect, test } from 'vitest'
import { anchorIndexAt, indexSlotAt } from './index-anchors'

test('a scroll offset lies in the last section that begins at it or above', () => {
  const anchors = [20, 100, 300].map((top) => ({ index: top, top }))
  expect([0, 20, 99, 100, 300, 9000].map((y) => anchorIndexAt(anchors, y))).toEqual([
    0, 0, 0, 1, 2, 2,
  ])
  expect(anchorIndexAt([], 5)).toBe(-1)
})

test('a finger above the column means its first entry, one below it the last', () => {
  const column = { top: 100, height: 90 }
  // Each of the three entries is 30 px high, so the first ends at 130: 129 gives 0.97, slot 0, and
  // 131 gives 1.03, slot 1.
  expect([0, 100, 129, 131, 189, 500].map((y) => indexSlotAt(y, column, 3))).toEqual([
    0, 0, 0, 1, 2, 2,
  ])
})
