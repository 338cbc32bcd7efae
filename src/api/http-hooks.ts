/** A call that failed, as the app log hears of it. */
export interface RequestFailure {
  method: string
  /** Path as the caller gave it. */
  url: string
  /** HTTP status, 0 when no answer came. */
  status: number
  /** When the request was sent, in ms. */
  startedAt: number
  /** -1 when no answer came, else the code of the backend's envelope. */
  code: number
  message: string
  /** Values by lower-case name; none when no answer came. */
  headers?: Record<string, string>
}

export type RefreshAnswer = 'ok' | 'expired' | 'other'

/**
 * What the layers above install into the HTTP client, which knows neither the session nor the log. While a slot is
 * empty, a 401 keeps the session and failures are not logged.
 */
export const httpHooks: {
  /** Gets new tokens after a 401; "expired" when the session cannot go on. */
  refreshHook?: () => Promise<RefreshAnswer>
  /** Ends the session in the app after its tokens are gone. */
  sessionExpiredHook?: () => void
  noteRequestFailure?: (failure: RequestFailure) => void
} = {}
