import { apiErrorCode, mayPass } from '@/api/api-error'
import { requestFirstTokens, requestTokens, type AuthTokens } from '@/api/auth'
import type { RefreshAnswer } from '@/api/http-hooks'
import {
  getAccessToken,
  getSessionId,
  needsRefreshBootstrap,
  readStoredAccessExpiresAt,
  readStoredRefreshToken,
  renewTokens,
} from '@/api/tokens'
import { withTabLock } from '@/platform/tab-lock'
import { sleep } from '@/utils/sleep'

/**
 * "ok": new tokens are stored. "skipped": there was nothing to do. "expired": the backend refused. "disabled": it has
 * disabled the account. "failed": anything else.
 */
export type RefreshResult = 'ok' | 'skipped' | 'expired' | 'disabled' | 'failed'

/** Waits before the second and the third attempt. */
const REFRESH_RETRY_DELAYS_MS = [300, 800]
const REFRESH_BUDGET_MS = 15_000
const REFRESH_AHEAD_S = 3 * 24 * 60 * 60
const FINAL_RESULTS = new Map<number, RefreshResult>([
  [401, 'expired'],
  [430, 'disabled'],
])

/**
 * Runs the task in one tab at a time. None waits longer than 15 seconds: a phone may have put the tab to sleep that is at
 * it.
 */
function oneTabAtATime<T>(task: () => Promise<T>): Promise<T> {
  let started: Promise<T> | undefined
  const start = () => (started ??= task())
  return Promise.race([withTabLock('velmor-refresh', start), sleep(REFRESH_BUDGET_MS).then(start)])
}

let renewalFailure: unknown

/** Whether the last renewal was not refused, but met a failure that may pass. */
export const mayRenewLater = () => mayPass(renewalFailure)

const storedPair = () => `${getAccessToken()} ${readStoredRefreshToken()}`

/** Asks for tokens until they come, the backend refuses or the time is up. */
async function runRefreshAttempts(
  requestPair: () => Promise<AuthTokens>,
  isWanted: () => boolean,
): Promise<AuthTokens | RefreshResult> {
  const start = Date.now()
  for (const delay of [0, ...REFRESH_RETRY_DELAYS_MS]) {
    if (delay) await sleep(delay)
    if (Date.now() - start > REFRESH_BUDGET_MS || !isWanted()) break
    try {
      const pair = await requestPair()
      renewalFailure = undefined
      return pair
    } catch (failure) {
      renewalFailure = failure
      const result = FINAL_RESULTS.get(apiErrorCode(failure))
      if (result) return result
      if (!mayPass(failure)) break
    }
  }
  return 'failed'
}

/** Renews the stored tokens. An answer counts only while the tokens it was asked for are still the stored ones. */
function renewPair(requestPair: () => Promise<AuthTokens>): Promise<RefreshResult> {
  const session = getSessionId()
  const oldPair = storedPair()
  const isCurrent = () => storedPair() === oldPair
  /** Another tab may have renewed the tokens of this same session; else it has ended. */
  const resultOfOthers = () => (getAccessToken() && getSessionId() === session ? 'ok' : 'failed')

  return oneTabAtATime(async () => {
    const answer = await runRefreshAttempts(requestPair, isCurrent)
    if (!isCurrent()) return resultOfOthers()
    if (typeof answer === 'string') return answer
    const { token, refreshToken, accessExpiresAt, refreshExpiresAt } = answer
    renewTokens(token, refreshToken, accessExpiresAt, refreshExpiresAt)
    return 'ok'
  })
}

let refreshInFlight: { session: string; result: Promise<RefreshResult> } | undefined

/** Everybody who asks while a session's tokens are being renewed gets the result of that one renewal. */
function singleFlightRefresh(requestPair: () => Promise<AuthTokens>): Promise<RefreshResult> {
  const session = getSessionId()
  if (refreshInFlight?.session === session) return refreshInFlight.result
  const renewal = { session, result: renewPair(requestPair) }
  refreshInFlight = renewal
  return renewal.result.finally(() => {
    if (refreshInFlight === renewal) refreshInFlight = undefined
  })
}

/** Exchanges the refresh token for a new pair. */
export async function refreshTokens(): Promise<RefreshResult> {
  if (!readStoredRefreshToken()) return 'skipped'
  return singleFlightRefresh(() => requestTokens({ refreshToken: readStoredRefreshToken() }))
}

/** Exchanges an access token that came without a refresh token for a pair. */
export async function refreshBootstrap(): Promise<RefreshResult> {
  if (!needsRefreshBootstrap()) return 'skipped'
  return singleFlightRefresh(() => requestFirstTokens({}))
}

/** Renews the tokens when the access token has less than three days left, or nobody knows how long. */
export async function refreshIfExpiring(): Promise<RefreshResult> {
  const left = readStoredAccessExpiresAt() - Math.floor(Date.now() / 1000)
  return left < REFRESH_AHEAD_S ? refreshTokens() : 'skipped'
}

/** What the HTTP client learns of a refresh. Without a refresh token a refused session is over. */
export async function refreshHook(): Promise<RefreshAnswer> {
  if (!readStoredRefreshToken()) return 'expired'
  const result = await refreshTokens()
  return result === 'ok' || result === 'expired' ? result : 'other'
}
