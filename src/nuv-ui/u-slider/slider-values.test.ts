/*
 * Checks with small tables how a slider's numbers are snapped, put in order and moved by a tap.
 */
import { expect, test } from 'vitest'
import { normalizeSliderValue, snapToStep, valuesAtPointer } from './slider-values'

// In the last row 100 / 40 = 2.5 rounds to 3 steps, or 120, which the clamp brings back to 100. A
// step of 0 counts as 1.
test.each([
  { value: 42, step: 5, snapped: 40 },
  { value: 43, step: 5, snapped: 45 },
  { value: 0.31, step: 0.1, snapped: 0.3 },
  { value: 120, step: 5, snapped: 100 },
  { value: 7.4, step: 0, snapped: 7 },
  { value: 100, step: 40, snapped: 100 },
])('$value snaps to $snapped in steps of $step', ({ value, step, snapped }) => {
  expect(snapToStep(value, { min: 0, max: 100, step })).toBe(snapped)
})

const scale = { min: 0, max: 100, step: 1 }

test.each([
  { bound: undefined, range: false, shown: [0] },
  { bound: '30', range: false, shown: [30] },
  { bound: 130, range: false, shown: [100] },
  { bound: [70, 30], range: true, shown: [30, 70] },
  { bound: [-5, null], range: true, shown: [0, 100] },
  { bound: 50, range: true, shown: [0, 100] },
])('a bound $bound shows $shown', ({ bound, range, shown }) => {
  expect(normalizeSliderValue(bound, scale, range)).toEqual(shown)
})

test.each([
  { tap: 50, moved: [50, 70] },
  { tap: 51, moved: [30, 51] },
])('a tap at $tap moves the nearer of two thumbs, the low one between them', ({ tap, moved }) => {
  const track = { start: 10, size: 200 }
  // The track has 200 px for 100 values, so a tap at value 50 lies at 10 + 2 * 50 = 110 px.
  expect(valuesAtPointer(10 + 2 * tap, track, [30, 70], scale)).toEqual(moved)
  // A track without a size leaves the values alone instead of dividing by 0.
  expect(valuesAtPointer(tap, { start: 0, size: 0 }, [30, 70], scale)).toEqual([30, 70])
})
