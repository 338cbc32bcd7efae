/*
 * Checks the text, tones and widths computed for a range's labels.
 */
import { expect, test } from 'vitest'
import { rangeText, rangeTicks } from './range-ticks'

const TICKS = [0, 5, 10, 15, 20]

// A bound between two ticks marks neither: with 7 to 20, the ticks 10 and 15 are "in" and none is
// "on" for the 7.
test.each<[low: number, high: number, text: string, tones: string[]]>([
  [0, 20, '', ['', '', '', '', 'on']],
  [5, 15, '5–15', ['', 'on', 'in', 'on', '']],
  [7, 20, '≥ 7', ['', '', 'in', 'in', 'on']],
  [0, 3, '≤ 3', ['on', '', '', '', '']],
])('a range of %i to %i reads "%s" and marks %j', (low, high, text, tones) => {
  const range = { low, high, max: 20, ticks: TICKS }
  expect(rangeText(range)).toBe(text)
  expect(rangeTicks(range, 'Any').map(({ tone }) => tone)).toEqual(tones)
})

test('labels share the scale by their positions, and the last one stands for no limit', () => {
  // Borders lie midway between ticks, at 2.5 and 10, so the widths are 2.5, 7.5 and 5 of 15.
  const ticks = rangeTicks({ low: 0, high: 15, max: 15, ticks: [0, 5, 15] }, 'Any')
  expect(ticks.map(({ label }) => label)).toEqual(['0', '5', 'Any'])
  expect(ticks.map(({ share }) => Math.round(share * 60))).toEqual([10, 30, 20])
})
