import { apiErrorCode, UNAUTHORISED_CODE } from '@/api/api-error'
import { postAppLogBatch, type AppLogBatch } from '@/api/app-log'
import { msSince } from '@/utils/ms-since'
import { sleep } from '@/utils/sleep'
import { logDevice } from './log-device'
import { toWireEvent, type QueuedLogEvent } from './log-events'
import {
  addDroppedLogCount,
  isAppLogEnabled,
  removeFromAppLogQueue,
  takeAppLogBatch,
} from './log-queue'

const APP_LOG_RETRY_DELAYS_MS = [1000, 2000, 4000, 8000, 16_000]
const BATCHES_PER_DRAIN = 4
const COOLDOWN_MS = 60_000
/** The start of the app belongs to its first pictures. */
const QUIET_START_MS = 3000

/** The backend does not take this batch, now or later. */
const REFUSED = 51

/** When the app's scripts began to run, in ms. */
export const APP_LOG_MODULE_START_MS = Date.now()

let appLogFlushing = false
let appLogReflushPending = false
let appLogFailedAt = -Infinity

const buildAppLogBatch = (events: readonly QueuedLogEvent[]): AppLogBatch => ({
  ...logDevice(),
  logs: events.map(toWireEvent),
})

type Outcome = 'sent' | 'refused' | 'unauthorised' | 'failed'

/** Posts a batch, once more as a guest after a 401, and with retries as long as there are delays. */
async function postWithRetries(
  events: readonly QueuedLogEvent[],
  delays: readonly number[],
): Promise<Outcome> {
  let anonymous = false
  let retries = 0
  while (isAppLogEnabled()) {
    try {
      await postAppLogBatch(buildAppLogBatch(events), anonymous)
      return 'sent'
    } catch (failure) {
      const code = apiErrorCode(failure)
      if (code === REFUSED) return 'refused'
      if (code === UNAUTHORISED_CODE) {
        if (anonymous) return 'unauthorised'
        anonymous = true
        continue
      }
      if (retries === delays.length) return 'failed'
      await sleep(delays[retries++]!)
    }
  }
  return 'failed'
}

/** Sends events and takes them out of the queue; false when they stay there for later. */
async function sendAppLogEvents(
  events: readonly QueuedLogEvent[],
  delays: readonly number[],
): Promise<boolean> {
  const outcome = await postWithRetries(events, delays)
  if (outcome === 'failed') return false
  if (outcome === 'refused' && events.length > 1) {
    // One event spoils the batch: halving finds it, and the others get through.
    const half = Math.floor(events.length / 2)
    return (
      (await sendAppLogEvents(events.slice(0, half), delays)) &&
      (await sendAppLogEvents(events.slice(half), delays))
    )
  }
  if (outcome !== 'sent') addDroppedLogCount(events.length)
  removeFromAppLogQueue(events.map(({ eventId }) => eventId))
  return true
}

/**
 * Sends what waits in the queue, a few batches at most. A forced drain tries each batch once and at any time; another one
 * retries and then gives the backend a rest.
 */
export async function drainAppLogQueue(forced: boolean): Promise<void> {
  if (appLogFlushing) {
    appLogReflushPending ||= forced
    return
  }
  if (!isAppLogEnabled() || (!forced && msSince(appLogFailedAt) < COOLDOWN_MS)) return

  appLogFlushing = true
  try {
    for (let batches = 0; batches < BATCHES_PER_DRAIN; batches++) {
      const batch = takeAppLogBatch()
      if (batch.length === 0) break
      if (await sendAppLogEvents(batch, forced ? [] : APP_LOG_RETRY_DELAYS_MS)) continue
      if (!forced) appLogFailedAt = Date.now()
      break
    }
  } finally {
    appLogFlushing = false
    if (appLogReflushPending) {
      appLogReflushPending = false
      void drainAppLogQueue(true).catch(() => {})
    }
  }
}

/** Asks for the queue to be sent in the background; not in the first seconds of the app. */
export function flushAppLog(forced: boolean): void {
  if (msSince(APP_LOG_MODULE_START_MS) < QUIET_START_MS) return
  drainAppLogQueue(forced).catch(() => console.error('[app-log] flush failed'))
}
