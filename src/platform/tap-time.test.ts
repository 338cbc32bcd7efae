/*
 * Checks which time stamps are believed with the clock held at 10,000: those above 7,000 and up to
 * 10,000.
 */
import { expect, test, vi } from 'vitest'
import { tapTime } from './tap-time'

test.each([
  ['a busy phone tells late', 9300, 9300],
  ['is timed by a clock that stood still for long', 200, 10_000],
  ['is timed by the calendar', 1.8e12, 10_000],
])('a tap that %s', (_, timeStamp, time) => {
  vi.spyOn(performance, 'now').mockReturnValue(10_000)
  expect(tapTime({ timeStamp } as Event)).toBe(time)
})
