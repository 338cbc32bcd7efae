import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { tellWaiting } from './tell-waiting'

const { showToast, hideToast } = vi.hoisted(() => ({ showToast: vi.fn(), hideToast: vi.fn() }))
vi.mock('@/platform/device/toast', () => ({ showToast, hideToast }))

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const after = <T>(ms: number, result: T) =>
  new Promise<T>((resolve) => void setTimeout(resolve, ms, result))

test('only a long wait is told, until it is over', async () => {
  const quick = tellWaiting(after(300, 'quick'))
  await vi.advanceTimersByTimeAsync(1000)
  expect(await quick).toBe('quick')
  expect(showToast).not.toHaveBeenCalled()

  hideToast.mockClear()
  const slow = tellWaiting(after(3000, 'slow'))
  await vi.advanceTimersByTimeAsync(1000)
  expect(showToast).toHaveBeenCalledOnce()
  expect(hideToast).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(2000)
  expect(await slow).toBe('slow')
  expect(hideToast).toHaveBeenCalledOnce()
})
