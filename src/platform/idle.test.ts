/*
 * Drives whenQuiet with fake timers and a mocked isRequesting, so that its rounds and its time
 * limit pass at once.
 */
import { expect, test, vi } from 'vitest'
import { whenQuiet } from './idle'
import { isRequesting } from './network/under-way'

vi.mock('./network/under-way', () => ({ isRequesting: vi.fn() }))

test('what can wait does so until all answers are there, but not for one that hangs', async () => {
  // Without requestIdleCallback a round takes 100 + 200 ms, so the 500 ms below are enough to
  // finish one.
  vi.stubGlobal('window', {})
  vi.useFakeTimers()
  const goOn = vi.fn()
  vi.mocked(isRequesting).mockReturnValue(true)
  void whenQuiet().then(goOn)
  await vi.advanceTimersByTimeAsync(5000)
  expect(goOn).not.toHaveBeenCalled()
  vi.mocked(isRequesting).mockReturnValue(false)
  await vi.advanceTimersByTimeAsync(500)
  expect(goOn).toHaveBeenCalledOnce()

  vi.mocked(isRequesting).mockReturnValue(true)
  void whenQuiet().then(goOn)
  await vi.advanceTimersByTimeAsync(15_000)
  expect(goOn).toHaveBeenCalledTimes(2)
})
