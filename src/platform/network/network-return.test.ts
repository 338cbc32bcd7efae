/*
 * Feeds noteRequest with outcomes and start times to check when listeners are told.
 */
import { expect, test, vi } from 'vitest'
import { noteRequest, onNetworkReturn } from './network-return'

test('a request that comes through tells of the network once, but not one that ran beside the failed one', () => {
  const listener = vi.fn()
  onNetworkReturn(listener)
  const before = performance.now() - 1
  noteRequest(false, before)
  noteRequest(true, before)
  expect(listener).not.toHaveBeenCalled()
  // The first success resets lostAt to Infinity, so the second one tells nothing.
  noteRequest(true, performance.now() + 1)
  noteRequest(true, performance.now() + 1)
  expect(listener).toHaveBeenCalledOnce()

  vi.spyOn(performance, 'now').mockReturnValue(5000)
  noteRequest(false, 4000)
  // The browser's clock has not moved since.
  noteRequest(true, 5000)
  // The start equals the failure time, 5000, and that is enough.
  expect(listener).toHaveBeenCalledTimes(2)
})
