import { setRequestFailureReporter } from '@/api/request-failures'
import { crashInstall } from '@/utils/native-crash'
import { sleep } from '@/utils/sleep'
import { takeNativeDumpEvent } from '../crash-capture/native-dump'
import { clearCrashState } from '../crash-capture/crash-state'
import { reportCrashFiles } from '../crash-capture/crash-files'
import {
  appendToAppLogQueue,
  clearDroppedLogCount,
  isAppLogEnabled,
  readDroppedLogCount,
  storeAppLogEnabled,
} from './log-queue'
import { logNetworkFailure } from './network-log'
import { enqueueAppLog, logAppError } from './record-log'
import { APP_LOG_MODULE_START_MS, drainAppLogQueue, flushAppLog } from './send-log'

const SLOW_LAUNCH_MS = 3000
const BOOTSTRAP_DELAY_MS = 3000
const FLUSH_INTERVAL_MS = 30_000

let appLogStarted = false
let appLogBootstrapped = false
let launchDurationMs = 0

/** Records what the last run and this launch have left to tell. */
function reportLeftovers(): void {
  if (launchDurationMs > SLOW_LAUNCH_MS) {
    enqueueAppLog('performance', 'warn', `app_launch ${launchDurationMs}ms`, '', 0, '')
  }
  // Before the crash files, which tell of the same crash with less detail.
  const dump = takeNativeDumpEvent()
  if (dump) appendToAppLogQueue(dump)
  reportCrashFiles()
  const dropped = readDroppedLogCount()
  if (dropped > 0) {
    clearDroppedLogCount()
    logAppError('app_log_dropped', [{ key: 'count', value: String(dropped) }])
  }
}

/** Begins to catch crashes and to send, once a run; the work waits until the first pictures are there. */
async function bootstrapAppLog(): Promise<void> {
  if (appLogBootstrapped) return
  appLogBootstrapped = true
  try {
    crashInstall()
  } catch {
    console.error('[app-log] crashInstall failed')
  }
  setInterval(() => flushAppLog(false), FLUSH_INTERVAL_MS)
  await sleep(BOOTSTRAP_DELAY_MS)
  try {
    reportLeftovers()
  } catch (error) {
    console.error(`[app-log] bootstrap failed: ${error}`)
  }
  await drainAppLogQueue(true).catch(() => console.error('[app-log] bootstrap flush failed'))
}

/** Starts the app log, once a run and after the privacy consent is known. */
export function startAppLog(): void {
  if (appLogStarted) return
  appLogStarted = true
  launchDurationMs = Date.now() - APP_LOG_MODULE_START_MS
  setRequestFailureReporter(logNetworkFailure)
  if (isAppLogEnabled()) void bootstrapAppLog()
  else clearCrashState()
}

/** Switches the log on or off, as the user's consent says. Off, nothing is recorded, kept or sent. */
export function setAppLogEnabled(on: boolean): void {
  storeAppLogEnabled(on)
  if (!appLogStarted) return
  if (!on) return clearCrashState()
  void bootstrapAppLog()
  flushAppLog(true)
}
