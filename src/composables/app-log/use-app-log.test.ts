/*
 * Checks the life of the app log from its start: what the bootstrap reports after its delay, and
 * how giving and withdrawing consent changes what is recorded and sent. Each test loads the
 * modules anew, since they remember that the log was started and bootstrapped. Only the HTTP call
 * is replaced, and the messages in its batches are what the tests compare.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { AppLogBatch } from '@/api/app-log'

const { sendRequest } = vi.hoisted(() => {
  vi.stubGlobal('navigator', { onLine: true, userAgent: '', language: 'en' })
  return { sendRequest: vi.fn() }
})
vi.mock('@/api/http', () => ({ sendRequest }))
// Each test loads the app afresh, which a busy machine takes its time for.
vi.setConfig({ testTimeout: 30_000 })

async function loadApp({ enabled = true } = {}) {
  vi.resetModules()
  // Spied on before the log is loaded, from the same fresh set of modules, so that the log's own
  // call meets the spy.
  const crash = await import('@/native-modules/velmor-crash')
  const install = vi.spyOn(crash, 'install')
  const app = {
    ...(await import('./use-app-log')),
    ...(await import('./breadcrumbs')),
    ...(await import('./log-device')),
    ...(await import('./log-queue')),
    ...(await import('./record-log')),
    ...(await import('@/api/request-failures')),
  }
  if (enabled) app.storeAppLogEnabled(true)
  return { ...app, install }
}

const sentMessages = () =>
  sendRequest.mock.calls.flatMap(([{ data }]) =>
    (data as AppLogBatch).logs.map(({ message }) => message),
  )

beforeEach(() => {
  vi.useFakeTimers()
  sendRequest.mockReset()
  sendRequest.mockResolvedValue({ ok: true })
})
afterEach(() => {
  vi.restoreAllMocks()
  vi.useRealTimers()
})

// Only a launch that takes longer than 3000 ms is slow, so the limit itself reports nothing.
test.each([
  [3000, []],
  [3001, ['app_launch 3001ms']],
])('a launch of %s ms', async (duration, messages) => {
  // Launch times are sampled; 0.09 lies below the kept part of 0.1.
  vi.spyOn(Math, 'random').mockReturnValue(0.09)
  const { startAppLog } = await loadApp()
  vi.advanceTimersByTime(duration)
  startAppLog()
  await vi.advanceTimersByTimeAsync(2999)
  expect(sentMessages()).toEqual([])
  await vi.advanceTimersByTimeAsync(1)
  expect(sentMessages()).toEqual(messages)
})

test('the start tells what the last run had to give up, and failed calls from then on', async () => {
  const { startAppLog, addDroppedLogCount, readDroppedLogCount, noteRequestFailure } =
    await loadApp()
  addDroppedLogCount(7)
  // No reporter is installed before the start, so this failure leaves no entry.
  noteRequestFailure('GET', '/early', 0, Date.now(), -1, '')
  startAppLog()
  startAppLog()
  noteRequestFailure('GET', '/later', 0, Date.now(), -1, 'offline')
  await vi.advanceTimersByTimeAsync(3000)
  // The failed call was queued while the bootstrap waited, so it comes before what the bootstrap
  // itself reports.
  expect(sentMessages()).toEqual(['GET /later -> network (code -1) offline', 'app_log_dropped'])
  const { logs } = sendRequest.mock.calls[0]![0].data as AppLogBatch
  expect(logs[1]!.context).toEqual({ count: '7' })
  expect(readDroppedLogCount()).toBe(0)
})

test('the log follows the consent', async () => {
  const { startAppLog, setAppLogEnabled, logAppError, pushBreadcrumb, install } = await loadApp({
    enabled: false,
  })
  startAppLog()
  pushBreadcrumb('/a', 'page')
  logAppError('before')
  expect(install).not.toHaveBeenCalled()

  setAppLogEnabled(true)
  logAppError('refused meanwhile')
  // Takes the event above with it: only what follows the last consent is sent.
  setAppLogEnabled(false)
  logAppError('off')
  setAppLogEnabled(true)
  pushBreadcrumb('/b', 'page')
  await vi.advanceTimersByTimeAsync(999)
  // A page repeated after 999 ms leaves no second breadcrumb; after 1000 ms it does.
  pushBreadcrumb('/b', 'page')
  await vi.advanceTimersByTimeAsync(1)
  pushBreadcrumb('/b', 'page')
  logAppError('agreed')
  // Long enough for the bootstrap and for a flush by the interval, so that a second sending would
  // show.
  await vi.advanceTimersByTimeAsync(33_000)

  // Consent was given twice, yet the bootstrap runs once.
  expect(install).toHaveBeenCalledTimes(1)
  expect(sentMessages()).toEqual(['agreed'])
  const { logs } = sendRequest.mock.calls[0]![0].data as AppLogBatch
  expect(logs[0]!.breadcrumb.map(({ page }) => page)).toEqual(['/b', '/b'])
})

test('an installation keeps one device id', async () => {
  const { getDeviceId } = await loadApp()
  expect(getDeviceId()).toMatch(/^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/)
  expect(getDeviceId()).toBe(getDeviceId())
})
