import type { HttpAnswer, NetworkFailure } from './answer'
import { startDeadline } from './deadline'
import { noteRequest } from './network-return'
import { withQuery, type Query } from './query'

export interface HttpRequest {
  url: string
  method?: 'GET' | 'POST' | 'PUT' | 'DELETE'
  query?: Query
  /** Sent as JSON, with a DELETE too. */
  json?: unknown
  headers?: Record<string, string>
  /** Milliseconds until the whole answer must be there; 60000 when absent. */
  timeout?: number
}

function errorText(error: unknown) {
  return error instanceof Error ? error.message : String(error)
}

/** A window that goes takes its requests along, unless the browser is told to keep them. */
let isClosing = false
globalThis.window?.addEventListener('pagehide', () => (isClosing = true))
globalThis.window?.addEventListener('pageshow', () => (isClosing = false))

/** What waits for its answer. */
const underWay = new Set<{ begunAt: number; end: (reason: unknown) => void }>()

/** Whether an answer is still to come. */
export const isRequesting = () => underWay.size > 0

/** Far longer than an answer takes, also on a bad line. */
const LONG_MS = 10_000

/**
 * Ends what has waited for long, once the line turns out to be dead: no answer will come, and what is asked for next may
 * have to wait until it ends.
 */
export function endDeadRequests(): void {
  for (const { begunAt, end } of underWay)
    if (performance.now() - begunAt > LONG_MS) end(new Error('the line is dead'))
}

/** Sends a request. Never rejects: any HTTP status is an answer, and all else a failure with its text. */
export async function request({
  url,
  method = 'GET',
  query,
  json,
  headers,
  timeout = 60_000,
}: HttpRequest): Promise<HttpAnswer | NetworkFailure> {
  const begunAt = performance.now()
  const controller = new AbortController()
  const end = (reason: unknown) => controller.abort(reason)
  const stopWaiting = startDeadline(() => end(new Error('no answer in time')), timeout)
  const exchange = { begunAt, end }
  underWay.add(exchange)
  try {
    const response = await fetch(withQuery(url, query), {
      method,
      headers,
      body: json === undefined ? undefined : JSON.stringify(json),
      cache: 'no-store',
      keepalive: isClosing,
      signal: controller.signal,
    })
    const body = await response.text()
    noteRequest(true, begunAt)
    return { status: response.status, headers: Object.fromEntries(response.headers), body }
  } catch (error) {
    noteRequest(false, begunAt)
    return { error: errorText(error) }
  } finally {
    stopWaiting()
    underWay.delete(exchange)
  }
}
