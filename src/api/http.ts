import { networkReturnWithin } from '@/platform/network/network-return'
import type { Query } from '@/platform/network/query'
import { request } from '@/platform/network/request'
import { setByBackendClock } from '@/utils/backend-clock'
import { msSince } from '@/utils/ms-since'
import { fillHoles } from '@/utils/record'
import {
  ApiError,
  apiErrorCode,
  isNetworkError,
  NETWORK_ERROR_CODE,
  UNAUTHORISED_CODE,
} from './api-error'
import { buildApiUrl, jsonHeaders, readEnvelope } from './backend-reply'
import { isBegunQuietly, toastRequestError } from './error-toast'
import { expireSession, runRefreshHook } from './http-hooks'
import { noteRequestFailure } from './request-failures'
import { cacheScope, writeApiCache } from './response-cache'
import { retryDelay } from './retry-delay'
import { getAccessToken, getSessionId, isLeft } from './tokens'
import type { WriteEffect } from './write-effects'
import { sendWithId } from './write-ids'

/** One backend call. */
export interface RequestOptions {
  /** API path that starts with "/", path parameters filled in, without a query. */
  url: string
  method?: 'GET' | 'POST' | 'PUT' | 'DELETE'
  /** Query parameters of a GET, JSON body of every other method. */
  data?: unknown
  /** The reply without its data: what the backend leaves out is taken from it. */
  emptyReply?: unknown
  /** No failure toast. */
  silent?: boolean
  /** Send the request without the access token. */
  anonymous?: boolean
  /** A 401 goes straight back to the caller: no refresh, no replay, no end of the session. */
  keepSessionOn401?: boolean
  /** What is sent still counts when its user has signed out before the reply. */
  outlivesSession?: boolean
  /** By it the backend knows a write that it has taken already. Given by a caller whose write may change between two tries. */
  writeId?: string
  /** The backend has taken an earlier version under the same `writeId`, and gives the answer to that one. */
  onEarlier?: () => void
  /** What a write changes, and whether it can be carried out twice. */
  effect?: WriteEffect
  /** Milliseconds the exchange may take; 60000 when absent. */
  timeout?: number
}

/** What a call takes whose write `createOnce` or `sendOnce` may send again. */
export type WriteFlags = Pick<RequestOptions, 'writeId' | 'onEarlier'>

const MAX_JITTER_MS = 250
const APP_START_MS = Date.now()

/** Why the backend ended a session, as the latest 401 told; a call that succeeds clears it. */
let lastAuthReason = ''

/** One exchange with the backend, whatever the HTTP status: its envelope alone counts. */
async function rawRequest<T>(options: RequestOptions): Promise<T> {
  const { url, method = 'GET', data, emptyReply, anonymous, timeout = 60_000, writeId } = options
  const startedAt = Date.now()
  const scope = cacheScope()
  const answer = await request({
    url: buildApiUrl(url),
    method,
    ...(method === 'GET' ? { query: (data ?? undefined) as Query } : { json: data }),
    headers: { ...jsonHeaders({ anonymous }), ...(writeId && { 'Idempotency-Key': writeId }) },
    timeout,
  })
  if ('error' in answer) {
    noteRequestFailure(method, url, 0, startedAt, NETWORK_ERROR_CODE, answer.error)
    throw new ApiError(NETWORK_ERROR_CODE, '')
  }

  setByBackendClock(answer.headers.date)
  const { code, message, data: sent, earlier } = readEnvelope(answer.body)
  if (code === 0) {
    const reply = fillHoles(sent, emptyReply)
    lastAuthReason = ''
    if (earlier) options.onEarlier?.()
    // What was fetched for another user or in another language is not kept as theirs.
    if (method !== 'GET' || scope === cacheScope()) writeApiCache(method, url, data, reply)
    return reply as T
  }
  if (code === UNAUTHORISED_CODE) lastAuthReason = answer.headers['x-auth-reason'] || lastAuthReason
  noteRequestFailure(method, url, answer.status, startedAt, code, message, answer.headers)
  throw new ApiError(code, message)
}

/**
 * Whether new tokens would not help. A 401 of signing in or out, or of the refresh itself, has other reasons; the
 * profile call is one like any other.
 */
function isFinal(failure: unknown, { url, keepSessionOn401 }: RequestOptions): boolean {
  const isAuthCall = url.startsWith('/common/auth/') && !url.startsWith('/common/auth/me')
  return apiErrorCode(failure) !== UNAUTHORISED_CODE || keepSessionOn401 === true || isAuthCall
}

/**
 * After a 401: whether the session in which the call began goes on with new tokens. A call never goes on in another
 * session, so that nothing one user has asked for is done as the next.
 */
async function sessionGoesOn(session: string, sentToken: string): Promise<boolean> {
  if (getSessionId() !== session) return false
  const token = getAccessToken()
  if (token && token !== sentToken) return true
  const answer = await runRefreshHook()
  if (getSessionId() !== session) return false
  if (answer === 'expired') expireSession()
  return answer === 'ok'
}

/**
 * Sends a call or a file, and once more with new tokens when the backend no longer accepts the old ones.
 *
 * @param endsIt whether new tokens would not help after a failure
 */
export async function sendWithTokens<T>(
  send: () => Promise<T>,
  endsIt = (failure: unknown) => apiErrorCode(failure) !== UNAUTHORISED_CODE,
): Promise<T> {
  const session = getSessionId()
  const sentToken = getAccessToken()
  try {
    return await send()
  } catch (failure) {
    if (endsIt(failure)) throw failure
    if (!(await sessionGoesOn(session, sentToken))) throw failure
  }

  const newToken = getAccessToken()
  try {
    return await send()
  } catch (failure) {
    if (apiErrorCode(failure) === UNAUTHORISED_CODE && getAccessToken() === newToken)
      expireSession()
    throw failure
  }
}

/** Sends a call, and a GET that finds no network again as long as the app is starting. */
async function withRetry<T>(options: RequestOptions): Promise<T> {
  for (let attempt = 1; ; attempt++) {
    try {
      return await sendWithTokens(
        () => rawRequest<T>(options),
        (failure) => isFinal(failure, options),
      )
    } catch (failure) {
      const isRetryable = isNetworkError(failure) && (options.method ?? 'GET') === 'GET'
      const jitter = Math.floor(Math.random() * MAX_JITTER_MS)
      const wait = isRetryable && retryDelay(attempt, msSince(APP_START_MS), jitter)
      if (!wait) throw failure
      await networkReturnWithin(wait)
    }
  }
}

/**
 * The app's one way to call the backend: resolves with the envelope's data, rejects with an `ApiError`. What a user has
 * sent before signing out rejects without a word, so that nothing follows from it for whoever comes next.
 */
export async function sendRequest<T>(options: RequestOptions): Promise<T> {
  const session = getSessionId()
  const quiet = isBegunQuietly()
  const isWrite = (options.method ?? 'GET') !== 'GET'
  let reply: T
  try {
    reply = await (isWrite
      ? sendWithId(options, (writeId) => withRetry<T>({ ...options, writeId }))
      : withRetry<T>(options))
  } catch (failure) {
    if (!isLeft(session)) toastRequestError(failure, options, lastAuthReason, quiet)
    throw failure
  }
  if (isWrite && !options.outlivesSession && session && session !== getSessionId())
    throw new ApiError(UNAUTHORISED_CODE, '')
  return reply
}
