/*
 * Turns a failed backend call into one entry of the app log, and keeps a backend that fails
 * without end from filling it. The method, the redacted and shortened address and the code
 * together name a call; under that name the failure asks for a slot in a sliding window of a
 * minute. With a slot it goes to the queue of the log; without one it only raises a number, which
 * is passed on as dropped entries from time to time.
 */
import { UNAUTHORISED_CODE } from '@/api/api-error'
import type { RequestFailureReporter } from '@/api/request-failures'
import { msSince } from '@/utils/ms-since'
import { redactMessage, redactUrlQuery } from '@/utils/redaction'
import { truncateText } from '@/utils/text'
import { MAX_PATH_CHARS } from './log-events'
import { addDroppedLogCount, isAppLogEnabled } from './log-queue'
import { enqueueAppLog } from './record-log'

const WINDOW_MS = 60_000
/**
 * One call that keeps failing uses up ten slots at most, so others still find room: six such calls
 * fill the window of 60.
 */
const EVENTS_PER_CALL = 10
const EVENTS_IN_ALL = 60
const OVERFLOW_STORE_MS = 5000

/** The failures recorded in the last minute. */
let networkLogWindow: readonly { at: number; call: string }[] = []
/** Failures refused since their number was last stored. */
let networkLogOverflow = 0
let networkLogOverflowFlushedAt = 0

export function clearNetworkLog(): void {
  networkLogWindow = []
  networkLogOverflow = 0
  networkLogOverflowFlushedAt = 0
}

/** Whether one more failure of this call may be recorded now; those that may not are counted as dropped. */
function takeNetworkSlot(call: string): boolean {
  if (!isAppLogEnabled()) return false
  const now = Date.now()
  networkLogWindow = networkLogWindow.filter(({ at }) => msSince(at) <= WINDOW_MS)
  const same = networkLogWindow.filter((failure) => failure.call === call).length
  if (same < EVENTS_PER_CALL && networkLogWindow.length < EVENTS_IN_ALL) {
    networkLogWindow = [...networkLogWindow, { at: now, call }]
    return true
  }
  networkLogOverflow++
  if (msSince(networkLogOverflowFlushedAt) >= OVERFLOW_STORE_MS) {
    addDroppedLogCount(networkLogOverflow)
    networkLogOverflow = 0
    networkLogOverflowFlushedAt = now
  }
  return false
}

/** Records a failed backend call. */
export const logNetworkFailure: RequestFailureReporter = (
  method,
  calledUrl,
  status,
  startedAt,
  code,
  message,
  headers,
) => {
  if (status === UNAUTHORISED_CODE || code === UNAUTHORISED_CODE) return
  const url = truncateText(redactMessage(redactUrlQuery(calledUrl)), MAX_PATH_CHARS)
  if (!takeNetworkSlot(`${method} ${url} ${code}`)) return
  // Without an HTTP answer the status is 0, which is an error like 503; a 404 is only a warning.
  const outcome = status > 0 ? `HTTP ${status}` : 'network'
  enqueueAppLog(
    'network',
    status === 0 || status >= 500 ? 'error' : 'warn',
    `${method} ${url} -> ${outcome} (code ${code}) ${message}`,
    '',
    0,
    headers?.['x-request-id'] ?? '',
    { method, url, status, durationMs: Date.now() - startedAt, errorCode: String(code) },
  )
}
