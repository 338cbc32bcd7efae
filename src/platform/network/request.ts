import type { HttpAnswer, NetworkFailure } from './answer'
import { startDeadline } from './deadline'
import { noteRequest } from './network-return'
import { withQuery, type Query } from './query'
import { noteUnderWay } from './under-way'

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
  const { settle } = noteUnderWay(end)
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
    settle()
  }
}
