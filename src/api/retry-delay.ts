const COLD_START_MS = 8000
const COLD_START_RETRY_DELAYS_MS = [700, 1500]
const STARTUP_MS = 30_000
const STARTUP_RETRY_DELAYS_MS = [1000, 2000, 4000, 7000, 10_000]
const MAX_RETRIES = 7

/**
 * How long a call that found no network waits for its next attempt, in ms; undefined when there is none. Phones and
 * mobile networks wake up slowly, so the first half minute of the app is forgiven.
 *
 * @param attempt number of the attempt that failed, from 1
 * @param elapsed ms since the app's start
 */
export function retryDelay(attempt: number, elapsed: number, jitter: number): number | undefined {
  if (elapsed < COLD_START_MS && attempt <= COLD_START_RETRY_DELAYS_MS.length) {
    return COLD_START_RETRY_DELAYS_MS[attempt - 1]! + jitter
  }
  if (attempt > MAX_RETRIES) return
  const later = attempt - 1 - COLD_START_RETRY_DELAYS_MS.length
  const wait = (STARTUP_RETRY_DELAYS_MS[later] ?? STARTUP_RETRY_DELAYS_MS.at(-1)!) + jitter
  return elapsed + wait < STARTUP_MS ? wait : undefined
}
