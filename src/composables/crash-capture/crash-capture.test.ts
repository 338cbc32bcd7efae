/*
 * Follows crash capture from what an earlier run left on the device to the events made of it.
 * startApp loads the modules anew and puts a dump and crash files in place; a test then calls the
 * functions it gets back and looks at the queue, the folder or the stored text. The clock starts
 * at NOW, so the limit per minute and the distance between two crashes can be checked to the
 * millisecond.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'

// Hoisted above the imports, so that the stub is there before a module can read navigator.
vi.hoisted(() => vi.stubGlobal('navigator', { onLine: true }))
vi.mock('@/api/http', () => ({ sendRequest: vi.fn() }))
// Each test loads the app afresh, which a busy machine takes its time for.
vi.setConfig({ testTimeout: 30_000 })
const NOW = 1_760_000_000_000

/** Crash capture as at the start of the app, with what the last run has left. */
async function startApp({ dump = '', files = {} as Record<string, string> } = {}) {
  // Without this, lastCrash would outlive a test, and a crash of one test could pass for a
  // duplicate in the next.
  vi.resetModules()
  const app = {
    ...(await import('@/platform/storage')),
    ...(await import('@/platform/files/text-files')),
    ...(await import('@/platform/files/folders')),
    ...(await import('@/composables/app-log/log-queue')),
    ...(await import('./report-limit')),
    ...(await import('./native-dump')),
    ...(await import('./crash-files')),
    ...(await import('./crash-state')),
    ...(await import('./uncaught-errors')),
  }
  // While the log is off, allowCrashReport refuses everything.
  app.storeAppLogEnabled(true)
  app.writeText('velmor-crash.dump', dump)
  for (const [name, text] of Object.entries(files)) {
    app.writeTextFile(app.crashDir + name, text)
  }
  return { ...app, events: () => app.readAppLogQueue() }
}

const dumpOf = (kind: string, time: number | string, reason = 'SIGSEGV') =>
  [
    `kind=${kind}`,
    `reason=${reason}`,
    `time=${time}`,
    '--- stack ---',
    '#00 pc 0x1f libapp.so, user li@auto.cn',
    '--- breadcrumb (oldest first) ---',
    `${NOW - 9000}|/pages/buyer/shell/shell|page`,
    `${NOW - 8000}|/pages/common/login/login?redirect=x|page`,
  ].join('\n')

beforeEach(() => void vi.useFakeTimers({ now: NOW }))
afterEach(() => void vi.useRealTimers())

test('a crash is reported three times a minute; the next report tells how many were held back', async () => {
  const { allowCrashReport, takeSuppressedCount } = await startApp()
  const crash = 'TypeError: x\nis | undefined'
  // In a signature a line break and a "|" each become a space, so both texts have three spaces
  // before "undefined" and count as one crash.
  const sameCrash = 'TypeError: x is   undefined'
  const allowed = [crash, crash, sameCrash, crash, sameCrash].map(allowCrashReport)
  expect(allowed).toEqual([true, true, true, false, false])
  // An empty text is counted as "unknown", apart from the crash that has used up its three
  // reports.
  expect(allowCrashReport('')).toBe(true)

  // A report exactly 60_000 ms old still counts; one millisecond more ends the window.
  vi.advanceTimersByTime(60_001)
  expect(allowCrashReport(crash)).toBe(true)
  // The two are the fourth and fifth calls above. Taking the count deletes its line, so the second
  // take finds none.
  expect(takeSuppressedCount(crash)).toEqual([{ key: 'suppressed', value: '2' }])
  expect(takeSuppressedCount(crash)).toBeUndefined()
})

test.each([
  ['signal', 'crash', 'fatal'],
  ['abnormal_bg_exit', 'crash', 'error'],
  ['hang', 'performance', 'warn'],
  ['', 'crash', 'fatal'],
])('a native dump of kind "%s" becomes an event', async (kind, logType, level) => {
  const { takeNativeDumpEvent } = await startApp({ dump: dumpOf(kind, NOW - 5000) })
  expect(takeNativeDumpEvent()).toMatchObject({
    logType,
    level,
    occurredAt: NOW - 5000,
    message: 'SIGSEGV',
    stack: '#00 pc 0x1f libapp.so, user ***\n',
    pagePath: '/pages/common/login/login',
  })
  expect(takeNativeDumpEvent()).toBeUndefined()
})

test('a dump without time, reason and sections is reported all the same', async () => {
  // The missing time is parsed to NaN, which isDuplicateCrash ignores and Date.now() replaces.
  const { takeNativeDumpEvent } = await startApp({ dump: 'kind=signal\nreason=' })
  expect(takeNativeDumpEvent()).toMatchObject({
    occurredAt: NOW,
    message: 'native_crash',
    stack: '',
    pagePath: '',
    breadcrumb: '',
  })
})

// The file dates from about NOW: 4000 ms apart is within the 10_000 that make one crash, 10_001 is
// just beyond, and a dump without a time is not remembered for comparison.
test.each([
  [NOW - 4000, 0],
  [NOW - 10_001, 1],
  ['', 1],
])('after a dump of the time %s a crash file of now makes %s more', async (time, reports) => {
  const files = { 'crash-20260101-77.txt': 'Abort at 0x7f3a, thread 1234' }
  const app = await startApp({ dump: dumpOf('signal', time), files })
  // The dump has to be taken first, as that stores the time and source the file is compared with.
  expect(app.takeNativeDumpEvent()).toBeDefined()
  app.reportCrashFiles()
  expect(app.events()).toHaveLength(reports)
  expect(app.listFolder(app.crashDir)).toEqual([])
  expect(app.readText('velmor.appLogCrashDone')).toBe('crash-20260101-77.txt')
})

test('crash files are told apart by their text and not by their numbers', async () => {
  // Without addresses and runs of three or more digits the four texts are the same, so three are
  // recorded. The fourth is held back, yet deleted like the others.
  const files = Object.fromEntries(
    [1234, 5678, 9012, 3456].map((id) => [`crash-${id}.txt`, `Abort at 0x${id}, thread ${id}`]),
  )
  // Passed over for the suffix in any case, the name, a length below three and the binary start of
  // the text; they stay in the folder.
  const others = { 'a.JPG': '', 'preParameters.txt': '', ab: '', 'list.txt': 'bplist00' }
  const app = await startApp({ files: { ...files, ...others } })
  app.reportCrashFiles()
  expect(app.events().map(({ message }) => message)).toEqual(
    Array.from({ length: 3 }, () => 'native crash: crash-#.txt'),
  )
  expect(app.listFolder(app.crashDir)).toEqual(Object.keys(others))
  app.reportCrashFiles()
  expect(app.events()).toHaveLength(3)
})

test('without consent all of it is deleted unread', async () => {
  const app = await startApp({ dump: dumpOf('signal', NOW), files: { 'crash.txt': 'Abort' } })
  app.reportUncaughtError(new Error('first'))
  app.storeAppLogEnabled(false)
  app.clearCrashState()
  app.reportUncaughtError(new Error('second'))
  // Switched on again so that the empty results below come from the deletion, not from the switch.
  app.storeAppLogEnabled(true)
  app.reportCrashFiles()
  expect(app.takeNativeDumpEvent()).toBeUndefined()
  expect(app.events()).toEqual([])
  expect(app.readText('velmor.appLogCrashRate')).toBe('')
})

// Reading a field of undefined throws, as does String() on an object without a prototype; textOf
// turns both into an empty text, which leaves the default.
test.each([
  [new TypeError('x is undefined'), 'TypeError: x is undefined'],
  [{ errMsg: 'request:fail' }, 'request:fail'],
  ['plain text', 'plain text'],
  [undefined, 'js_error'],
  [Object.create(null), 'js_error'],
])('the uncaught error %s is recorded as "%s"', async (error, message) => {
  const { reportUncaughtError, events } = await startApp()
  reportUncaughtError(error)
  expect(events()).toMatchObject([{ logType: 'crash', level: 'fatal', message }])
})
