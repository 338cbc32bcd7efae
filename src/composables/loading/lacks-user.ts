import { ApiError, NETWORK_ERROR_CODE } from '@/api/api-error'
import { getAccessToken } from '@/api/tokens'
import { pageStack } from '@/platform/pages/page-stack'
import { isGuest, loadSession, sessionHasToken } from '@/stores/session'
import { routeOf } from '@/utils/routes'

/** Whether nobody is signed in who may have what needs a session, or a user who is no guest. */
export const lacksUser = (needs?: 'session' | 'user'): boolean =>
  (needs === 'session' && !sessionHasToken.value) || (needs === 'user' && isGuest.value)

/**
 * Why a page for users has none although somebody has signed in: the profile did not come when the app started. It is
 * asked for once more, and what waits for a user then loads by itself. Pages for everybody show what a guest sees.
 */
export function missingProfileFailure(): ApiError | undefined {
  const page = pageStack().at(-1)
  if (sessionHasToken.value || !getAccessToken() || !routeOf(page?.route ?? '')?.needs) return
  void loadSession()
  return new ApiError(NETWORK_ERROR_CODE, '')
}
