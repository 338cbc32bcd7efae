/*
 * Feeds made-up failed calls to `logNetworkFailure` and reads the outcome back from the stored
 * queue and the count of dropped events. Timers are faked, so durations are exact and the limits
 * per minute can be passed by moving the clock. Each test starts with the log switched on and its
 * limits cleared.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'

// Hoisted so that the modules imported below find an offline navigator from the moment they load.
vi.hoisted(() => vi.stubGlobal('navigator', { onLine: false }))
vi.mock('@/api/http', () => ({ sendRequest: vi.fn() }))
const { readAppLogQueue, readDroppedLogCount, storeAppLogEnabled } = await import('./log-queue')
const { clearNetworkLog, logNetworkFailure } = await import('./network-log')

const lastEvent = () => readAppLogQueue().at(-1)

beforeEach(() => {
  vi.useFakeTimers()
  clearNetworkLog()
  storeAppLogEnabled(true)
})
afterEach(() => {
  // Switching the log off also empties the queue, so the next test finds no events of this one.
  storeAppLogEnabled(false)
  vi.useRealTimers()
})

test('a failed call is recorded with its request, and without what the user typed', () => {
  const url = '/common/search?keyword=li%40auto.cn&token=t0k'
  logNetworkFailure('GET', url, 500, Date.now() - 120, 500, 'No account for li@auto.cn', {
    'x-request-id': 'req-1',
  })
  // The address is masked both as an encoded query value and in the message; the 120 ms are exact
  // because the clock stands still.
  expect(lastEvent()).toMatchObject({
    logType: 'network',
    level: 'error',
    message: 'GET /common/search?keyword=***&token=*** -> HTTP 500 (code 500) No account for ***',
    traceId: 'req-1',
    requestUrl: '/common/search?keyword=***&token=***',
    requestStatus: 500,
    requestDurationMs: 120,
    requestErrorCode: '500',
    networkType: 'offline',
    networkOnline: false,
  })
})

test.each([
  [200, 500, 'warn', 'GET /a -> HTTP 200 (code 500) x'],
  [0, -1, 'error', 'GET /a -> network (code -1) x'],
])('HTTP status %s with code %s is of level "%s"', (status, code, level, message) => {
  logNetworkFailure('GET', '/a', status, Date.now(), code, 'x')
  expect(lastEvent()).toMatchObject({ level, message })
})

test('a minute holds ten failures of a call and sixty in all; the others are counted', () => {
  const fail = (url: string) => logNetworkFailure('GET', url, 0, Date.now(), -1, '')
  for (let count = 0; count < 11; count++) fail('/a')
  expect(readAppLogQueue()).toHaveLength(10)
  expect(readDroppedLogCount()).toBe(1)

  // Fifty of these 52 calls fill the queue from 10 to 60. The other two bring the dropped count to
  // 3, and the call five seconds later makes it 4.
  for (let count = 0; count < 52; count++) fail(`/b/${count}`)
  expect(readAppLogQueue()).toHaveLength(60)
  vi.advanceTimersByTime(5000)
  fail('/a')
  expect(readDroppedLogCount()).toBe(4)

  vi.advanceTimersByTime(60_001)
  fail('/a')
  expect(readAppLogQueue()).toHaveLength(61)
})

test('an ended session is no failure', () => {
  // A 401 counts as an ended session both as the HTTP status and as the code in a response with
  // status 200.
  logNetworkFailure('GET', '/a', 401, Date.now(), 403, '')
  logNetworkFailure('GET', '/a', 200, Date.now(), 401, '')
  expect(readAppLogQueue()).toEqual([])
})
