/*
 * Checks where a panel is placed and how tall it gets, for a chip 40 px high and a gap of 10, in a
 * window that ends at 800 unless a case says otherwise.
 */
import { expect, test } from 'vitest'
import { placePanel } from './panel-place'

interface Case {
  name: string
  chip: number
  rows: number
  searchable?: boolean
  bottom?: number
  top: number
  height: number
  above?: boolean
}

test.each<Case>([
  { name: 'three options', chip: 100, rows: 3, top: 150, height: 132 },
  { name: 'twenty options scroll', chip: 100, rows: 20, top: 150, height: 352 },
  { name: 'twenty with a search', chip: 100, rows: 20, searchable: true, top: 150, height: 397 },
  { name: 'little room below', chip: 650, rows: 20, top: 700, height: 100 },
  { name: 'no room below', chip: 740, rows: 20, top: 378, height: 352, above: true },
  { name: 'hardly any room above', chip: 740, rows: 1, top: 686, height: 44, above: true },
  {
    ...{ name: 'a window with no room at all', chip: 5, bottom: 60, rows: 9, searchable: true },
    ...{ top: 55, height: 89 },
  },
])('$name', ({ chip, rows, searchable = false, bottom = 800, top, height, above = false }) => {
  const rect = { top: chip, bottom: chip + 40 }
  // With the chip at 740 the panel would start at 790, and the 10 px left are less than a row.
  // Above, 730 are free, so it is 352 high and starts at 730 - 352 = 378.
  expect(placePanel(rect, { rows, searchable, gap: 10, bottom })).toEqual({ top, height, above })
})
