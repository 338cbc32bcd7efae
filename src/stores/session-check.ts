import { nextTick } from 'vue'
import { quietly } from '@/api/error-toast'
import { httpHooks } from '@/api/http-hooks'
import { clearSessionTokens, getAccessToken } from '@/api/tokens'
import { unregisterPush } from '@/platform/device/push'
import { msSince } from '@/utils/ms-since'
import { endShownSession, tellSessionLost } from './auth-hooks'
import { isProfileAwaited, isSessionReplaced, loadSession, resetSessionRefs } from './session'
import { refreshHook, refreshIfExpiring } from './token-refresh'

const RECHECK_INTERVAL_MS = 15_000

function loseSession() {
  // They would go on showing its chats, and no call without its tokens can end them.
  unregisterPush()
  clearSessionTokens()
  endShownSession()
  tellSessionLost()
}

httpHooks.refreshHook = refreshHook
httpHooks.sessionExpiredHook = loseSession

let lastSessionRecheckAt = 0

/** Brings the session up to date when the app comes to the front: its tokens, its profile, or its end. */
export async function recheckSession(minInterval = RECHECK_INTERVAL_MS): Promise<void> {
  if (isSessionReplaced()) {
    endShownSession()
    lastSessionRecheckAt = 0
    // Screens see the end of the one session before the beginning of the next.
    await nextTick()
    if (!getAccessToken()) tellSessionLost()
  }
  if (!getAccessToken() || msSince(lastSessionRecheckAt) < minInterval) return
  lastSessionRecheckAt = Date.now()
  const renewal = await refreshIfExpiring()
  if (renewal === 'expired') {
    if (getAccessToken()) loseSession()
  } else if (renewal === 'disabled' && isProfileAwaited.value) resetSessionRefs()
  // Nobody has asked for it, and a known profile stays in sight when the phone is back before its network.
  else await (isProfileAwaited.value ? loadSession() : quietly(loadSession))
}
