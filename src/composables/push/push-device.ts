import { mayPass } from '@/api/api-error'
import { fetchImUserSig } from '@/api/conversations'
import { quietly } from '@/api/error-toast'
import { registerPushDevice, unregisterPushDevice } from '@/api/push-device'
import { getAccessToken, getSessionId } from '@/api/tokens'
import { translate } from '@/locale/locale'
import { callkitLog, callkitVoipToken } from '@/native-modules/velmor-callkit'
import { pushClientId, registerPush, unregisterPush } from '@/platform/device/push'
import { readText, removeText, writeText } from '@/platform/storage'
import { beforeLogoutHooks } from '@/stores/auth-hooks'
import { isGuest, isMerchant, knownUserId } from '@/stores/session'
import { API_BASE_URL } from '@/utils/settings'

export const STORAGE_KEY_PUSH_CID = 'velmor.push_cid'

const MAX_USER_SIG_RETRIES = 5
const USER_SIG_RETRY_MS = 3000
const POLL_MS = 1500
const CLIENT_ID_ASKS = 11
const VOIP_TOKEN_ASKS = 40
/** On a bad line the id comes late, or its report is lost: without another try the user would hear of nothing. */
const LATE_POLL_MS = 30_000

type Timer = ReturnType<typeof setTimeout>

let userSigRetries = 0
let pushRegisterWarned = false
/** The session for which the device was reported or is about to be: each user of it gets only notifications of their own. */
let reportedSession = ''
let clientIdTimer: Timer | undefined
let voipTokenTimer: Timer | undefined
let lastReportedVoipToken = ''

function warnPushRegisterFailed() {
  if (pushRegisterWarned) return
  pushRegisterWarned = true
  console.warn(`push register failed: ${translate('common.pushRegisterFailed')}`)
}

/** Tells the backend how to reach this device. */
async function reportPushDevice(clientId: string): Promise<void> {
  if (!clientId || !getAccessToken()) return
  const voipToken = callkitVoipToken()
  const app = isMerchant.value ? 'dealer' : 'buyer'
  try {
    await quietly(() => registerPushDevice({ clientId, voipToken, platform: 'android', app }))
    callkitLog(`report ok len=${clientId.length}`)
  } catch (failure) {
    callkitLog('report fail')
    if (mayPass(failure)) pollAgainIn(LATE_POLL_MS)
  }
  pollVoipToken()
}

/** Reports the device once more when the token of its call screen is there or has changed. */
export function pollVoipToken(asksLeft = VOIP_TOKEN_ASKS): void {
  clearTimeout(voipTokenTimer)
  if (asksLeft === 0) return
  voipTokenTimer = setTimeout(() => {
    const voipToken = callkitVoipToken()
    const clientId = readText(STORAGE_KEY_PUSH_CID)
    if (!voipToken || !clientId || voipToken === lastReportedVoipToken) {
      return pollVoipToken(asksLeft - 1)
    }
    lastReportedVoipToken = voipToken
    void reportPushDevice(clientId)
  }, POLL_MS)
}

function pollAgainIn(ms: number, ask?: number) {
  clearTimeout(clientIdTimer)
  clientIdTimer = setTimeout(pollPushClientId, ms, ask)
}

/** Waits for the id that the push service gives the device. */
function pollPushClientId(ask = 1): void {
  const clientId = pushClientId()
  if (clientId) {
    callkitLog(`cid hit len=${clientId.length}`)
    writeText(STORAGE_KEY_PUSH_CID, clientId)
    return void reportPushDevice(clientId)
  }
  callkitLog(`cid empty try=${ask - 1}`)
  pollAgainIn(ask < CLIENT_ID_ASKS ? POLL_MS : LATE_POLL_MS, ask + 1)
}

function startClientIdPoll() {
  if (reportedSession === getSessionId()) return
  reportedSession = getSessionId()
  clearTimeout(clientIdTimer)
  pollPushClientId()
}

async function fetchCredentials() {
  try {
    const credentials = await quietly(fetchImUserSig)
    userSigRetries = 0
    return credentials
  } catch (error) {
    callkitLog(`user-sig fail try=${userSigRetries}`)
    console.warn('fetch user-sig for push failed', error)
    if (userSigRetries === MAX_USER_SIG_RETRIES) return
    userSigRetries++
    setTimeout(syncPushRegistration, USER_SIG_RETRY_MS)
  }
}

/** Registers the device of a signed-in user for notifications, here and at the backend. */
export async function syncPushRegistration(): Promise<void> {
  // Only the profile tells whether it is a buyer's device or a dealer's.
  await knownUserId()
  if (isGuest.value) return callkitLog('sync skip: guest')
  const credentials = await fetchCredentials()
  if (!credentials) return
  const { sdkAppId: appId, pushClientKey: key } = credentials
  callkitLog(`sig appId=${appId} keyLen=${key?.length ?? 0}`)
  if (!key) console.warn('push not registered: backend did not provide pushClientKey')
  if (appId <= 0 || !key) return warnPushRegisterFailed()

  const registration = registerPush({ url: `${API_BASE_URL}/push`, appId, key })
  callkitLog('registerPush called')
  startClientIdPoll()
  const { code, message } = await registration
  if (code === 0) return callkitLog('registerPush succ')
  callkitLog(`registerPush fail code=${code} msg=${message}`)
  console.warn('registerPush failed', code, message)
  warnPushRegisterFailed()
}

/** Ends the notifications of the user who signs out; settles when the backend has answered. */
async function removePushDevice(): Promise<void> {
  clearTimeout(clientIdTimer)
  clearTimeout(voipTokenTimer)
  const clientId = readText(STORAGE_KEY_PUSH_CID)
  const forget = () => {
    // The next user may have signed in meanwhile.
    if (readText(STORAGE_KEY_PUSH_CID) === clientId) removeText(STORAGE_KEY_PUSH_CID)
  }
  const removal = clientId ? unregisterPushDevice({ clientId }).then(forget, () => {}) : undefined
  unregisterPush()
  await removal
}

beforeLogoutHooks.push(removePushDevice)
