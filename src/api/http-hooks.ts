import { clearSessionTokens } from './tokens'

export type RefreshAnswer = 'ok' | 'expired' | 'other'

/**
 * What the session store installs into the HTTP client, which knows nothing of it. While a slot is empty, a 401 keeps
 * the session.
 */
export const httpHooks: {
  /** Gets new tokens after a 401; "expired" when the session cannot go on. */
  refreshHook?: () => Promise<RefreshAnswer>
  /** Ends the session in the app, once its tokens are gone. */
  sessionExpiredHook?: () => void
} = {}

/** Asks for new tokens; never rejects. */
export async function runRefreshHook(): Promise<RefreshAnswer> {
  try {
    return (await httpHooks.refreshHook?.()) ?? 'other'
  } catch {
    return 'other'
  }
}

export function notifySessionExpired(): void {
  httpHooks.sessionExpiredHook?.()
}

/** Ends a session that the backend no longer accepts. */
export function expireSession(): void {
  clearSessionTokens()
  notifySessionExpired()
}
