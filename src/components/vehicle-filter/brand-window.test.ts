/*
 * Checks which rows of the grouped brand list are drawn from a given start, and when a scroll
 * moves that start.
 */
import { expect, test } from 'vitest'
import { brandWindow, nextWindowStart } from './brand-window'
import type { BrandGroup } from './filter-item'

const groupsOf = (sizes: number[]): BrandGroup[] =>
  sizes.map((size, group) => ({
    letter: String(group),
    items: Array.from({ length: size }, (_, row) => ({
      id: group * 100 + row,
      name: '',
      logo: '',
    })),
  }))

// The window spans 11 + 2 × 12 = 35 rows. From row 40, group one is skipped whole and group two
// skips 10, draws 35 and leaves 5. Start 99 is cut to 80 - 35 = 45.
test.each<[start: number, sizes: number[], drawn: number[][]]>([
  [
    0,
    [5, 3],
    [
      [0, 5, 0],
      [0, 3, 0],
    ],
  ],
  [
    0,
    [30, 50],
    [
      [0, 30, 0],
      [0, 5, 45],
    ],
  ],
  [
    40,
    [30, 50],
    [
      [30, 0, 0],
      [10, 35, 5],
    ],
  ],
  [
    99,
    [30, 50],
    [
      [30, 0, 0],
      [15, 35, 0],
    ],
  ],
])('from row %i on, groups of %j draw %j', (start, sizes, drawn) => {
  const shown = brandWindow(groupsOf(sizes), start)
  expect(shown.map(({ padTop, rows, padTail }) => [padTop, rows.length, padTail])).toEqual(drawn)
})

// Group 1, row 27 is row 57 overall and wants 45, under six from 40, so nothing moves; row 28
// wants 46 and does.
test.each([
  // Twelve rows before those in sight, in steps of six.
  [40, 1, 27, 40],
  [40, 1, 28, 46],
  [0, 0, 17, 0],
  [46, 0, 0, 0],
  // The space after the last row of a group belongs to it.
  [0, 0, 99, 18],
  [0, 2, 0, 68],
])('drawn from row %i, a scroll to group %i, row %i leads to %i', (start, group, row, next) => {
  expect(nextWindowStart(groupsOf([30, 50]), start, group, row)).toBe(next)
})
