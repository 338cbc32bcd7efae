import { reportLogout } from '@/api/auth'
import { leaveSession, readStoredRefreshToken } from '@/api/tokens'
import { resetSessionRefs } from './session'

type AuthHook = () => void | Promise<void>

/** Run when the user signs out, while the tokens are still there. Modules add to it when they are loaded. */
export const beforeLogoutHooks: AuthHook[] = []

/** Run at every end of a session. Modules add to it when they are loaded. */
export const logoutHooks: AuthHook[] = []

/** Run when a session has ended without the user's doing: refused by the backend, or signed out in another tab. */
export const sessionLostHooks: AuthHook[] = []

/** Starts the hooks in their order and settles when all are done; those that fail are logged. */
async function runHooks(hooks: readonly AuthHook[], name: string): Promise<void> {
  const run = async (hook: AuthHook) => {
    try {
      await hook()
    } catch (error) {
      const text = error instanceof Error ? error.message : error
      console.error(`[auth] ${name} hook failed: ${text}`)
    }
  }
  await Promise.all(hooks.map(run))
}

/** Forgets in the app who was signed in, whatever tokens are stored. Screens follow `isGuest`. */
export function endShownSession(): void {
  resetSessionRefs()
  void runHooks(logoutHooks, 'logout')
}

/** Tells that the session which has just ended was not ended by the user. */
export const tellSessionLost = () => void runHooks(sessionLostHooks, 'session-lost')

/** Ends the session for the user who wants it, in the app alone. */
export function localLogout(): void {
  leaveSession()
  endShownSession()
}

/** Signs the user out, here at once and at the backend behind it. The caller opens the next page. */
export function logout(): void {
  // Requests that these hooks start still carry the user's token, which the backend must accept until they are done.
  const hooksDone = runHooks(beforeLogoutHooks, 'before-logout')
  const refreshToken = readStoredRefreshToken()
  localLogout()
  if (refreshToken) hooksDone.then(() => reportLogout({ refreshToken })).catch(() => {})
}
