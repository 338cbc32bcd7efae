/*
 * Checks with fake timers that a loss brings one load after 3 seconds, and none once the calling
 * scope has stopped.
 */
import { effectScope } from 'vue'
import { expect, test, vi } from 'vitest'
import { useSecondTry } from './use-second-try'

test('what was lost loads once more by itself, but for nobody who has gone since', () => {
  vi.useFakeTimers()
  const load = vi.fn()
  const begin = () => {
    const scope = effectScope()
    return { scope, tryAgain: scope.run(() => useSecondTry(() => true, load))! }
  }
  const shown = begin()
  shown.tryAgain()
  vi.advanceTimersByTime(3000)
  // The timer's handle is kept after it fires, so a second loss sets no new one.
  shown.tryAgain()
  vi.advanceTimersByTime(60_000)
  expect(load).toHaveBeenCalledOnce()

  const left = begin()
  left.scope.stop()
  // A picture that is no longer there still tells that it was lost.
  left.tryAgain()
  vi.advanceTimersByTime(60_000)
  expect(load).toHaveBeenCalledOnce()
})
