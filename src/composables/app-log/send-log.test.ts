/*
 * Checks how the queue of the log is emptied: batch sizes, retries, the rest after a failure,
 * refused events, lost sessions and overlapping drains. Events are written through the real
 * recorder and queue, and only the HTTP call is mocked, so its calls show what was posted. Time is
 * faked, and waits pass only when a test advances the clock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { AppLogBatch } from '@/api/app-log'
import type { RequestOptions } from '@/api/http'

const { sendRequest } = vi.hoisted(() => {
  vi.stubGlobal('navigator', { onLine: true, userAgent: '', language: 'en' })
  return { sendRequest: vi.fn<(options: RequestOptions) => Promise<unknown>>() }
})
vi.mock('@/api/http', () => ({ sendRequest }))
// Each test loads the app afresh, which a busy machine takes its time for.
vi.setConfig({ testTimeout: 30_000 })

/** The log as at the start of the app, with so many events to send. */
async function startWith(events: number) {
  // Fresh modules forget the cooldown and a running drain, and take the start of the app from the
  // fake clock.
  vi.resetModules()
  const log = {
    ...(await import('./log-queue')),
    ...(await import('./send-log')),
    ...(await import('./record-log')),
  }
  log.storeAppLogEnabled(true)
  // From the twentieth event on, each one asks for a flush, which comes to nothing in the quiet
  // first seconds, as the clock stands still.
  for (let event = 0; event < events; event++) log.logAppError(`error ${event}`)
  return log
}

/** What was posted: the number of events of each batch, and whether as a guest. */
const posted = () =>
  sendRequest.mock.calls.map(([{ data, anonymous }]) => {
    const { length } = (data as AppLogBatch).logs
    return anonymous ? `${length} as guest` : length
  })

const failWith = (code: number) => () => Promise.reject({ code })

beforeEach(() => {
  vi.useFakeTimers()
  sendRequest.mockReset()
  sendRequest.mockResolvedValue({ ok: true })
})
afterEach(() => void vi.useRealTimers())

// A drain takes four batches of 20 at most, so of 100 events 20 stay for later.
test.each([
  [50, [20, 20, 10], 0],
  [100, [20, 20, 20, 20], 20],
])('%s events go in batches', async (events, batches, left) => {
  const log = await startWith(events)
  await log.drainAppLogQueue(true)
  expect(posted()).toEqual(batches)
  expect(log.readAppLogQueue()).toHaveLength(left)
  expect(sendRequest.mock.calls[0]![0]).toMatchObject({
    url: '/common/app-log',
    method: 'POST',
    silent: true,
    keepSessionOn401: true,
    data: { appKey: 'quorell', platform: 'unknown', lang: 'zh' },
  })
})

test('a sending that fails is repeated with growing waits, then rests for a minute', async () => {
  const log = await startWith(1)
  sendRequest.mockImplementation(failWith(-1))
  const drained = log.drainAppLogQueue(false)
  // Before the first wait is over there is one post, after it two; the five waits thus make six
  // posts.
  for (const [index, wait] of [1000, 2000, 4000, 8000, 16_000].entries()) {
    await vi.advanceTimersByTimeAsync(wait - 1)
    expect(posted()).toHaveLength(index + 1)
    await vi.advanceTimersByTimeAsync(1)
    expect(posted()).toHaveLength(index + 2)
  }
  await drained

  await vi.advanceTimersByTimeAsync(59_999)
  await log.drainAppLogQueue(false)
  expect(posted()).toHaveLength(6)
  // A forced drain ignores the rest and, when it fails, does not begin it anew, so the single
  // millisecond below completes the minute.
  await log.drainAppLogQueue(true)
  expect(posted()).toHaveLength(7)
  sendRequest.mockResolvedValue({ ok: true })
  await vi.advanceTimersByTimeAsync(1)
  await log.drainAppLogQueue(false)
  expect(log.readAppLogQueue()).toEqual([])
})

test('what the backend refuses is found by halving and given up alone', async () => {
  const log = await startWith(5)
  sendRequest.mockImplementation(async ({ data }: RequestOptions) => {
    const messages = (data as AppLogBatch).logs.map(({ message }) => message)
    if (messages.includes('error 3')) throw { code: 51 }
  })
  await log.drainAppLogQueue(true)
  // The five split into 0–1 and 2–4, the latter into 2 and 3–4, and these into 3, which is refused
  // alone and counted as dropped, and 4.
  expect(posted()).toEqual([5, 2, 3, 1, 2, 1, 1])
  expect(log.readAppLogQueue()).toEqual([])
  expect(log.readDroppedLogCount()).toBe(1)
})

test('without a valid session the log goes as a guest’s, and is given up when that is refused too', async () => {
  const log = await startWith(2)
  sendRequest.mockImplementationOnce(failWith(401))
  await log.drainAppLogQueue(true)
  expect(posted()).toEqual([2, '2 as guest'])
  expect(log.readDroppedLogCount()).toBe(0)

  log.logAppError('late')
  // The guest's attempt is refused as well, so the event leaves the queue and counts as dropped.
  sendRequest.mockImplementation(failWith(401))
  await log.drainAppLogQueue(true)
  expect(log.readAppLogQueue()).toEqual([])
  expect(log.readDroppedLogCount()).toBe(1)
})

test('however often a forced flush is asked for during a drain, one more follows', async () => {
  const log = await startWith(1)
  let finish = (_: unknown) => {}
  sendRequest.mockImplementation(() => new Promise((resolve) => (finish = resolve)))
  const drained = log.drainAppLogQueue(true)
  // The first batch has been taken already, so this event needs a second post.
  log.logAppError('meanwhile')
  for (const forced of [true, true, false]) await log.drainAppLogQueue(forced)
  finish({ ok: true })
  await vi.advanceTimersByTimeAsync(0)
  finish({ ok: true })
  await drained
  await vi.advanceTimersByTimeAsync(0)
  // The running drain fetches the second event itself; the one that follows finds the queue empty.
  expect(posted()).toEqual([1, 1])
  expect(log.readAppLogQueue()).toEqual([])
})

test('nothing is sent in the first seconds, nor after the log is switched off', async () => {
  const log = await startWith(25)
  log.flushAppLog(true)
  await vi.advanceTimersByTimeAsync(2999)
  log.flushAppLog(true)
  expect(posted()).toEqual([])

  sendRequest.mockImplementation(failWith(-1))
  await vi.advanceTimersByTimeAsync(1)
  log.flushAppLog(false)
  await vi.advanceTimersByTimeAsync(500)
  // This falls into the first wait of a second: the retry loop looks at the switch before it posts
  // again, and stops.
  log.storeAppLogEnabled(false)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(posted()).toEqual([20])
})
