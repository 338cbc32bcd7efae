/*
 * Checks the wait after a failed attempt on both sides of each limit; from 8000 ms on, attempts 1
 * and 2 already wait the longest.
 */
import { expect, test } from 'vitest'
import { retryDelay } from './retry-delay'

test.each([
  [1, 0, 700],
  [2, 7999, 1500],
  [1, 8000, 10_000],
  [2, 8000, 10_000],
  [3, 2200, 1000],
  [4, 8000, 2000],
  [5, 8000, 4000],
  [6, 8000, 7000],
  [7, 16_000, 10_000],
  [8, 0, undefined],
  [7, 19_999, 10_000],
  [7, 20_000, undefined],
  [3, 31_000, undefined],
])('attempt %i that fails after %i ms is followed after %s ms', (attempt, elapsed, wait) => {
  expect(retryDelay(attempt, elapsed, 0)).toBe(wait)
})

test('the jitter counts against the half minute', () => {
  // 19,750 + 10,249 = 29,999 ms is just inside; one more is not.
  expect(retryDelay(7, 19_750, 249)).toBe(10_249)
  expect(retryDelay(7, 19_751, 249)).toBeUndefined()
})
