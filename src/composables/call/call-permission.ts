import { translate, type MessageKey } from '@/locale/locale'
import { velmorTrtcAvailable, velmorTrtcRequestPermission } from '@/native-modules/velmor-trtc'
import { CALL_KIND_VIDEO, permissionDeniedText } from './call-signal'
import { showCallMessage } from './call-state'

const ANSWER_MS = 8000

const PREFLIGHT_GRANTED = ''
/** Only the join itself can ask. */
const PREFLIGHT_UNSUPPORTED = 'unsupported'
const PREFLIGHT_FOREVER = 'forever'
const PREFLIGHT_TIMEOUT = 'timeout'
const PREFLIGHT_DENIED = 'denied'

let permissionPreflightRunning = false

export function trtcAvailable(): boolean {
  try {
    return velmorTrtcAvailable()
  } catch {
    return false
  }
}

/** Why there are no calls here; "" when there are. */
export const trtcUnavailableText = (): string =>
  trtcAvailable() ? '' : translate('commonMessageChat.callUnsupported')

function outcomeOf(reason: string): string {
  if (reason === 'ERR_PERMISSION_FOREVER') return PREFLIGHT_FOREVER
  if (reason === 'ERR_PERMISSION_UNAVAILABLE') {
    console.warn('[call-perm] preflight unavailable (bridge), fall back to join-time request')
    return PREFLIGHT_UNSUPPORTED
  }
  if (reason !== 'ERR_PERMISSION_DENIED')
    console.warn(`[call-perm] preflight fail reason=[${reason}]`)
  return PREFLIGHT_DENIED
}

/** The first outcome counts; an answer that takes too long is none. */
function askForPermission(video: boolean): Promise<string> {
  return new Promise((resolve) => {
    const timer = setTimeout(() => {
      console.warn('[call-perm] preflight timeout, treat as no-response')
      resolve(PREFLIGHT_TIMEOUT)
    }, ANSWER_MS)
    const end = (outcome: string) => {
      clearTimeout(timer)
      resolve(outcome)
    }
    try {
      velmorTrtcRequestPermission({
        video,
        success: () => end(PREFLIGHT_GRANTED),
        fail: (reason) => end(outcomeOf(reason)),
      })
    } catch {
      console.warn(
        '[call-perm] preflight api missing (stale base?), fall back to join-time request',
      )
      end(PREFLIGHT_UNSUPPORTED)
    }
  })
}

/** Why the call cannot go ahead; "" when it can. */
export async function callPermissionPreflight(kind: string): Promise<string> {
  const unavailable = trtcUnavailableText()
  if (unavailable) return unavailable
  const isVideo = kind === CALL_KIND_VIDEO
  const outcome = await askForPermission(isVideo)
  if (outcome === PREFLIGHT_DENIED) return permissionDeniedText(kind)
  const keys: Record<string, MessageKey> = {
    [PREFLIGHT_TIMEOUT]: 'commonMessageChat.callPermissionNoResponse',
    [PREFLIGHT_FOREVER]: isVideo
      ? 'commonMessageChat.callPermissionForeverVideo'
      : 'commonMessageChat.callPermissionForeverAudio',
  }
  return translate(keys[outcome] ?? '')
}

/** Asks for microphone and camera, one question at a time; tells the reason itself when there is none. */
export async function ensureCallPermission(kind: string): Promise<boolean> {
  if (permissionPreflightRunning) return false
  permissionPreflightRunning = true
  const text = await callPermissionPreflight(kind).finally(
    () => (permissionPreflightRunning = false),
  )
  if (text) showCallMessage(text)
  return !text
}
