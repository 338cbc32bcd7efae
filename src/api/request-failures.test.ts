/*
 * Checks which failed calls reach the reporter and how often, with a mocked reporter and a clock
 * that the test moves. The module keeps its reporter and its counts between tests, so the order of
 * the calls matters.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { noteRequestFailure, setRequestFailureReporter } from './request-failures'

const reporter = vi.fn()
const fail = (url: string, { code = -1, method = 'GET' } = {}) =>
  noteRequestFailure(method, url, 0, Date.now(), code, 'Failed to fetch')

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('a call that keeps failing is reported three times a minute, once somebody listens', () => {
  // Not counted, as nobody listens yet: the loop below still gets its three reports.
  fail('/common/vehicles')
  setRequestFailureReporter(reporter)

  // The query is no part of the key, so four pages count as one call and the fourth is held back.
  for (let page = 1; page <= 4; page++) fail(`/common/vehicles?page=${page}`)
  expect(reporter).toHaveBeenCalledTimes(3)
  // Another code or method makes a key of its own, hence 3 + 2 = 5.
  fail('/common/vehicles', { code: 500 })
  fail('/common/vehicles', { method: 'POST' })
  expect(reporter).toHaveBeenCalledTimes(5)

  vi.advanceTimersByTime(59_999)
  fail('/common/vehicles')
  expect(reporter).toHaveBeenCalledTimes(5)
  vi.advanceTimersByTime(1)
  fail('/common/vehicles')
  expect(reporter).toHaveBeenCalledTimes(6)
})

test('ended sessions and the log’s own calls are not reported', () => {
  reporter.mockClear()
  fail('/user/orders', { code: 401 })
  fail('/common/app-log?lang=en', { method: 'POST' })
  expect(reporter).not.toHaveBeenCalled()
})
