/*
 * Moves the clock ahead without moving the timers, as a sleeping phone does, to check when
 * startDeadline gives up.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { startDeadline } from './deadline'

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test('whoever was asleep at the end gets twelve seconds more, each time', () => {
  vi.useFakeTimers()
  let asleep = 0
  const now = performance.now.bind(performance)
  vi.spyOn(performance, 'now').mockImplementation(() => now() + asleep)
  const giveUp = vi.fn()
  startDeadline(giveUp, 25_000)
  asleep += 40_000
  vi.advanceTimersByTime(25_000)
  // Each jump makes the timer fire far more than 1200 ms late, so it waits another 12000 ms
  // instead of giving up.
  asleep += 90_000
  vi.advanceTimersByTime(12_000)
  vi.advanceTimersByTime(11_999)
  expect(giveUp).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1)
  expect(giveUp).toHaveBeenCalledOnce()

  startDeadline(giveUp, 25_000)()
  vi.runAllTimers()
  expect(giveUp).toHaveBeenCalledOnce()
})
