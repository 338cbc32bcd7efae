import { translate, type MessageKey } from '@/locale/locale'
import { velmorTrtcAvailable, velmorTrtcRequestPermission } from '@/native-modules/velmor-trtc'
import {
  CALL_KIND_AUDIO,
  CALL_KIND_VIDEO,
  permissionDeniedText,
  type CallKind,
} from './call-signal'
import { sameCall, showCallMessage } from './call-state'

const ANSWER_MS = 8000

const PREFLIGHT_GRANTED = ''
/** Only the join itself can ask. */
const PREFLIGHT_UNSUPPORTED = 'unsupported'
const PREFLIGHT_FOREVER = 'forever'
const PREFLIGHT_TIMEOUT = 'timeout'
const PREFLIGHT_DENIED = 'denied'

/** There is no camera to be had; the microphone may be there without it. */
const ERR_NO_CAMERA = 'ERR_NO_CAMERA'

/** What it means for the user when a device cannot be had, by the module's reasons. */
export const DEVICE_FAILURES: Partial<Record<string, MessageKey>> = {
  [ERR_NO_CAMERA]: 'merchantLicence.cameraError',
  ERR_NO_MICROPHONE: 'commonMessageChat.callNoMicrophone',
  ERR_MEDIA: 'commonMessageChat.callMediaFailed',
}

/** Whether a question is open, and the call that it is about still waits for the answer. */
let permissionPreflightRunning = () => false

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
  if (reason in DEVICE_FAILURES) return reason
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

/** What an outcome means for the user; "" when the call can go ahead. */
function textOf(outcome: string, kind: CallKind): string {
  if (outcome === PREFLIGHT_DENIED) return permissionDeniedText(kind)
  const keys: Partial<Record<string, MessageKey>> = {
    ...DEVICE_FAILURES,
    [PREFLIGHT_TIMEOUT]: 'commonMessageChat.callPermissionNoResponse',
    [PREFLIGHT_FOREVER]:
      kind === CALL_KIND_VIDEO
        ? 'commonMessageChat.callPermissionForeverVideo'
        : 'commonMessageChat.callPermissionForeverAudio',
  }
  return translate(keys[outcome] ?? '')
}

/** Why the call cannot go ahead, "" when it can, and the kind of call that there are devices for. */
async function callPermissionPreflight(kind: CallKind): Promise<{ text: string; kind: CallKind }> {
  const unavailable = trtcUnavailableText()
  if (unavailable) return { text: unavailable, kind }
  const outcome = await askForPermission(kind === CALL_KIND_VIDEO)
  // Whoever cannot be seen can still be heard.
  if (outcome === ERR_NO_CAMERA && kind === CALL_KIND_VIDEO)
    return callPermissionPreflight(CALL_KIND_AUDIO)
  return { text: textOf(outcome, kind), kind }
}

/**
 * Asks for microphone and camera, one question at a time, and gives the kind of call that they are good for. Without a
 * microphone there is none, and the user has been told why.
 */
export async function ensureCallPermission(kind: CallKind): Promise<CallKind | undefined> {
  if (permissionPreflightRunning()) return
  const isAwaited = (permissionPreflightRunning = sameCall())
  const { text, kind: allowed } = await callPermissionPreflight(kind)
  if (permissionPreflightRunning === isAwaited) permissionPreflightRunning = () => false
  if (text && isAwaited()) showCallMessage(text)
  return text ? undefined : allowed
}
