import { ApiError, NETWORK_ERROR_CODE } from '@/api/api-error'
import { getAccessToken } from '@/api/tokens'
import { isGuest, loadSession, sessionHasToken } from '@/stores/session'

/** Whether nobody is signed in who may have what needs a session, or a user who is no guest. */
export const lacksUser = (needs?: 'session' | 'user'): boolean =>
  (needs === 'session' && !sessionHasToken.value) || (needs === 'user' && isGuest.value)

/**
 * Why there is no user although somebody has signed in: the profile did not come when the app started. It is asked for
 * once more, and what waits for a user then loads by itself.
 */
export function missingProfileFailure(): ApiError | undefined {
  if (sessionHasToken.value || !getAccessToken()) return undefined
  void loadSession()
  return new ApiError(NETWORK_ERROR_CODE, '')
}
