import { clamp } from '@/utils/clamp'
import type { BrandGroup, BrandOption } from './filter-item'

/** A group as the list draws it: the rows around those in sight, and the number of those left out. */
export interface BrandWindowGroup {
  letter: string
  padTop: number
  rows: readonly BrandOption[]
  padTail: number
}

/** The highest panel has room for so many rows. */
const VISIBLE_ROWS = 11
const OVERSCAN_ROWS = 12
const STEP_ROWS = 6

const countRows = (groups: readonly BrandGroup[]) =>
  groups.reduce((count, { items }) => count + items.length, 0)

/** The groups with the rows that are drawn when the drawing begins at a row, counted over all groups. */
export function brandWindow(groups: readonly BrandGroup[], start: number): BrandWindowGroup[] {
  const span = VISIBLE_ROWS + 2 * OVERSCAN_ROWS
  const from = clamp(start, 0, countRows(groups) - span)
  let before = 0
  return groups.map(({ letter, items }) => {
    const size = items.length
    const padTop = clamp(from - before, 0, size)
    const end = clamp(from + span - before, 0, size)
    before += size
    return { letter, padTop, rows: items.slice(padTop, end), padTail: size - end }
  })
}

/** Where the drawing begins after a scroll to so many rows into a group; it moves in steps. */
export function nextWindowStart(
  groups: readonly BrandGroup[],
  start: number,
  group: number,
  rowsIn: number,
): number {
  const row = countRows(groups.slice(0, group)) + clamp(rowsIn, 0, groups[group]?.items.length ?? 0)
  const wanted = Math.max(0, row - OVERSCAN_ROWS)
  return Math.abs(wanted - start) < STEP_ROWS ? start : wanted
}
