import { fetchImUserSig } from '@/api/conversations'
import {
  velmorImAvailable,
  velmorImLogin,
  velmorImLoggedIn,
  velmorImLogout,
} from '@/native-modules/velmor-im'
import { onNetworkReturn } from '@/platform/network/network-return'
import { logoutHooks } from '@/stores/auth-hooks'
import { isGuest, sessionUserId } from '@/stores/session'
import { API_BASE_URL } from '@/utils/settings'

/** Nobody is signed in, or there is nobody to write to. */
export const ERR_IM_NOT_LOGIN = 'ERR_IM_NOT_LOGIN'
/** The messaging module has failed, or had nothing to send. */
export const ERR_IM_PLUGIN = 'ERR_IM_PLUGIN'

/** How the service's texts begin that tell of a wrong set-up, which no quick retry mends. */
const CONFIG_CONFLICTS = ['70009', '70014']
const CONFLICT_BACKOFF_MS = 300_000
const BACKOFF_MS = 10_000

/** The account that is logged in, "" for none. */
let imLoginUserId = ''
/** The login under way: whoever asks meanwhile waits for the same one. */
let pendingImLogin: Promise<void> | undefined
let lastImLoginError = ''
let imLoginBlockedUntil = 0
/** A login that outlasts a reset is nobody's. */
let resets = 0

export const isImConfigConflict = (text: string): boolean =>
  CONFIG_CONFLICTS.some((code) => text.startsWith(code))

/** Whether messages can go through the messaging service. */
export function imAvailable(): boolean {
  try {
    return velmorImAvailable()
  } catch {
    return false
  }
}

function isLoggedIn(): boolean {
  try {
    return imLoginUserId === String(sessionUserId.value) && velmorImLoggedIn()
  } catch {
    return false
  }
}

function noteImLoginFailure(text: string): void {
  lastImLoginError = text
  imLoginBlockedUntil = Date.now() + (isImConfigConflict(text) ? CONFLICT_BACKOFF_MS : BACKOFF_MS)
}

function clearImLoginBackoff(): void {
  lastImLoginError = ''
  imLoginBlockedUntil = 0
}

/** Runs a call of the messaging module; rejects with its text, also when it throws. */
export function callIm<Answer extends unknown[]>(
  call: (outcome: { success: (...answer: Answer) => void; fail: (text: string) => void }) => void,
): Promise<Answer> {
  return new Promise((resolve, reject) => {
    try {
      call({
        success: (...answer) => resolve(answer),
        fail: (text) => reject(new Error(text)),
      })
    } catch {
      reject(new Error(ERR_IM_PLUGIN))
    }
  })
}

function logOut(): void {
  try {
    velmorImLogout()
  } catch {
    // There is nobody left to tell.
  }
}

/** Ends the login, and whatever one is under way. */
export function resetImSession(): void {
  resets++
  imLoginUserId = ''
  pendingImLogin = undefined
  clearImLoginBackoff()
  logOut()
}

async function logIn(): Promise<void> {
  const resetsBefore = resets
  const isReset = () => resets !== resetsBefore
  try {
    const { sdkAppId, userId, userSig } = await fetchImUserSig()
    if (isReset()) throw new Error(ERR_IM_NOT_LOGIN)
    await callIm<[]>((outcome) =>
      velmorImLogin({ url: `${API_BASE_URL}/im`, sdkAppId, userId, userSig, ...outcome }),
    )
    if (isReset()) {
      if (!pendingImLogin && !imLoginUserId) logOut()
      throw new Error(ERR_IM_NOT_LOGIN)
    }
    imLoginUserId = userId
    clearImLoginBackoff()
  } catch (error) {
    if (!isReset()) noteImLoginFailure((error as Error).message)
    throw error
  } finally {
    if (!isReset()) pendingImLogin = undefined
  }
}

/** Settles when the signed-in user can send and receive messages; rejects with the reason. */
export async function ensureImLogin(): Promise<void> {
  if (isLoggedIn()) return
  const blockedFor = imLoginBlockedUntil - Date.now()
  // More than the longest wait is left only when the clock was set back since.
  if (blockedFor > 0 && blockedFor <= CONFLICT_BACKOFF_MS) throw new Error(lastImLoginError)
  if (!pendingImLogin && (isGuest.value || sessionUserId.value <= 0))
    throw new Error(ERR_IM_NOT_LOGIN)
  return (pendingImLogin ??= logIn())
}

logoutHooks.push(resetImSession)
onNetworkReturn(clearImLoginBackoff)
