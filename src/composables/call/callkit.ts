import { watch } from 'vue'
import {
  callkitEndCall,
  callkitRequestNotifyPermission,
  callkitStart,
  callkitStopRinging,
  callkitTakeEvent,
  callkitVoipToken,
} from '@/native-modules/velmor-callkit'
import { isGuest } from '@/stores/session'
import { yesNo } from './call-diag'
import { acceptCall, hangUpCall } from './call-engine'
import { postCallSignal } from './call-sender'
import { CALL_ACTION_REJECT, CALL_KIND_AUDIO } from './call-signal'
import { callRoomId, callState } from './call-state'
import { RING_MS } from './call-timers'
import { parseCallkitEvent, type CallkitEvent } from './callkit-event'
import { openIncomingCall } from './incoming-calls'

const POLL_MS = 1000

let callkitPollTimer: ReturnType<typeof setInterval> | undefined
/** Of a call that was answered on the phone's screen, which is to close with it; 0 for none. */
let callkitAnsweredRoom = 0

const log = (text: string) => console.log(`[callkit] ${text}`)
const standing = () => `state=${callState.value} room=${callRoomId.value}`

async function show({ conversationId, kind, roomId, peerName }: CallkitEvent) {
  if (callRoomId.value === roomId) return
  const isShown = await openIncomingCall(conversationId, kind, roomId, { peerName })
  log(`show page=${yesNo(isShown)} state=${callState.value}`)
}

async function answer({ conversationId, kind, roomId, peerName }: CallkitEvent) {
  log(`answer conv=${conversationId} room=${roomId} state=${callState.value}`)
  const isRinging = await openIncomingCall(conversationId, kind, roomId, { peerName })
  log(`openIncomingCall=${yesNo(isRinging)} ${standing()}`)
  if (callRoomId.value === roomId && callState.value === 'ringing') await acceptCall()
  log(`after accept state=${callState.value}`)
  const isOn = callState.value === 'calling' || callState.value === 'active'
  if (isOn && callRoomId.value === roomId) {
    callkitAnsweredRoom = roomId
    return
  }
  log(`answer failed -> end callkit room=${roomId}`)
  callkitEndCall(roomId, true)
}

/** Ends the app's own call of that room; false when it has none. */
async function hangUpRoom(roomId: number): Promise<boolean> {
  if (callRoomId.value !== roomId || callState.value === 'idle') return false
  await hangUpCall()
  return true
}

async function decline({ conversationId, roomId }: CallkitEvent) {
  if ((await hangUpRoom(roomId)) || conversationId <= 0 || roomId <= 0) return
  try {
    // The event does not tell the kind.
    await postCallSignal(conversationId, roomId, {
      kind: CALL_KIND_AUDIO,
      action: CALL_ACTION_REJECT,
    })
  } catch (error) {
    console.warn('callkit decline failed', error)
  }
}

const HANDLERS: Partial<Record<string, (event: CallkitEvent) => Promise<unknown>>> = {
  show,
  answer,
  decline,
  timeout: ({ roomId }) => hangUpRoom(roomId),
}

async function handle(text: string) {
  const event = parseCallkitEvent(text)
  const run = HANDLERS[event.type]
  if (!run) return
  callkitStopRinging()
  await run(event)
}

/** Takes what the user has done on the phone's call screen, and closes that screen with its call. */
function takeCallkitEvent(): void {
  const text = callkitTakeEvent()
  if (text) {
    log(`event=${text} ${standing()}`)
    handle(text).catch((error) => console.warn('callkit event failed', text, error))
  }
  if (callkitAnsweredRoom > 0 && callState.value === 'idle') {
    callkitStopRinging()
    callkitEndCall(callkitAnsweredRoom, false)
    callkitAnsweredRoom = 0
  }
}

/** Lets the phone's own call screen take calls for the app. */
export function initCallkit(): void {
  try {
    callkitStart({ appName: 'VELMOR', ringTimeout: RING_MS / 1000 })
  } catch (error) {
    return console.warn('callkit init failed', error)
  }
  log(`init, voipTokenLen=${callkitVoipToken().length}`)
  // Nobody is asked before the consent, which signing in needs.
  watch(
    isGuest,
    (guest) => {
      if (guest) return
      try {
        callkitRequestNotifyPermission()
      } catch (error) {
        console.warn(`[callkit] request permission failed ${(error as Error).message}`)
      }
    },
    { immediate: true },
  )
  clearInterval(callkitPollTimer)
  callkitPollTimer = setInterval(takeCallkitEvent, POLL_MS)
  takeCallkitEvent()
}
