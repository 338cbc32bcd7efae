/*
 * Checks which texts `tellWaiting` shows and hides at which moment, with fake timers and a mocked
 * toast. A wait of 300 ms ends before the first timer at 400 ms and shows nothing; one of 11
 * seconds outlasts both timers.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { tellWaiting } from './tell-waiting'

const { showToast, hideToast } = vi.hoisted(() => ({ showToast: vi.fn(), hideToast: vi.fn() }))
vi.mock('@/platform/device/toast', () => ({ showToast, hideToast }))

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const after = <T>(ms: number, result: T) =>
  new Promise<T>((resolve) => void setTimeout(resolve, ms, result))

test('only a long wait is told, and after a while that the line is slow', async () => {
  const quick = tellWaiting(after(300, 'quick'))
  await vi.advanceTimersByTimeAsync(1000)
  expect(await quick).toBe('quick')
  expect(showToast).not.toHaveBeenCalled()

  // The quick wait has hidden both texts as it ended; without this, the check below would count
  // those calls.
  hideToast.mockClear()
  const told = () => showToast.mock.calls.map(([text]) => text)
  const slow = tellWaiting(after(11_000, 'slow'))
  await vi.advanceTimersByTimeAsync(9999)
  expect(told()).toEqual(['common.loading'])
  await vi.advanceTimersByTimeAsync(1)
  expect(told()).toEqual(['common.loading', 'common.slowLine'])
  expect(hideToast).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1000)
  expect(await slow).toBe('slow')
  expect(hideToast).toHaveBeenLastCalledWith('common.slowLine')
})
