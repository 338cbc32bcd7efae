import { msSince } from '@/utils/ms-since'
import { stripUrlQuery } from '@/utils/redaction'
import { UNAUTHORISED_CODE } from './api-error'

/** Where the app log is sent; its own failures are never reported. */
const APP_LOG_PATH = '/common/app-log'

const WINDOW_MS = 60_000
const REPORTS_PER_WINDOW = 3

export type RequestFailureReporter = (
  method: string,
  url: string,
  /** HTTP status, 0 when no reply arrived. */
  status: number,
  /** When the request was issued, in ms. */
  startedAt: number,
  /** The envelope's code, -1 when no reply arrived. */
  code: number,
  message: string,
  /** Reply headers by lower-case name. */
  headers?: Readonly<Record<string, string>>,
) => void

let requestFailureReporter: RequestFailureReporter | undefined
/** What has failed lately, by call and code. */
const recentFailures = new Map<string, { seenAt: number; reports: number }>()

/** The app log installs itself here when it starts; until then failed calls are not reported. */
export function setRequestFailureReporter(reporter: RequestFailureReporter): void {
  requestFailureReporter = reporter
}

/** The HTTP client tells of every failed call here; one that keeps failing is passed on three times a minute. */
export const noteRequestFailure: RequestFailureReporter = (method, url, status, ...rest) => {
  const [, code] = rest
  const path = stripUrlQuery(url)
  if (!requestFailureReporter || path.includes(APP_LOG_PATH) || code === UNAUTHORISED_CODE) return

  const now = Date.now()
  for (const [key, { seenAt }] of recentFailures) {
    if (msSince(seenAt) >= WINDOW_MS) recentFailures.delete(key)
  }
  const key = `${method} ${path} #${code}`
  const failure = recentFailures.get(key) ?? { seenAt: now, reports: 0 }
  if (failure.reports >= REPORTS_PER_WINDOW) return
  recentFailures.set(key, { ...failure, reports: failure.reports + 1 })
  requestFailureReporter(method, url, status, ...rest)
}
