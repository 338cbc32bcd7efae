/*
 * Runs usePolling on fake timers with a task that takes longer than the interval and then throws,
 * so that overlap and failure are tried together.
 */
import { effectScope, nextTick, ref } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ApiError } from '@/api/api-error'
import { usePolling } from './use-polling'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('repeats while it is wanted, one at a time, and goes on after a failure', async () => {
  const scope = effectScope()
  const isWanted = ref(false)
  const run = vi.fn(async () => {
    await new Promise((done) => setTimeout(done, 1500))
    throw new ApiError(-1, '')
  })
  scope.run(() => usePolling(run, 1000, () => isWanted.value))
  await vi.advanceTimersByTimeAsync(5000)
  expect(run).not.toHaveBeenCalled()

  isWanted.value = true
  await nextTick()
  // The timer ticks at 1000, 2000 … 5000 ms. A run takes 1500 ms, so those begun at 1000 and 3000
  // let the next tick pass, and the third begins at 5000.
  await vi.advanceTimersByTimeAsync(5000)
  expect(run).toHaveBeenCalledTimes(3)
  isWanted.value = false
  await nextTick()
  await vi.advanceTimersByTimeAsync(5000)
  expect(run).toHaveBeenCalledTimes(3)

  isWanted.value = true
  await nextTick()
  scope.stop()
  expect(vi.getTimerCount()).toBe(0)
})
