import { computed, ref } from 'vue'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { cleanPeerName } from '@/utils/peer-name'
import { callStateTextOf, formatCallDuration, type CallKind } from './call-signal'

// The one call that there can be. What ends it leaves kind, conversation, room and the other one as they were, so that a
// late invitation to it is known for what it is.

/** "calling" waits for the other one to answer, "ringing" for the user. */
export type CallState = 'idle' | 'calling' | 'ringing' | 'active'

export const callState = ref<CallState>('idle')
export const callKind = ref<CallKind>('audio')
export const callIsCaller = ref(false)
export const callConversationId = ref(0)
export const callPeerName = ref('')
/** Object key or address. */
export const callPeerAvatar = ref('')
/** Known to the caller alone: who is invited. */
export const callPeerUserId = ref(0)
/** Names the call for both sides. */
export const callRoomId = ref(0)
/** Whole seconds for which the two have been connected. */
export const callDuration = ref(0)

export const callMuted = ref(false)
export const callCameraOn = ref(true)
export const callSpeakerOn = ref(false)
export const callCameraFront = ref(true)
/** The own camera films while a video call rings. */
export const callPreviewOn = ref(false)
export const callRemoteVideoOff = ref(false)

/** The small window stands for the call screen, which hides. */
export const callMiniActive = ref(false)

/** Why a call has not come about, which its screen shows until the user has read it; "" for nothing. */
export const callNotice = ref('')

export const callInCall = computed(() => callState.value !== 'idle')
export const callDurationText = computed(() => formatCallDuration(callDuration.value))
export const callStateText = computed(() => callStateTextOf(callState.value, callKind.value))
export const callPeerLabel = computed(
  () => cleanPeerName(callPeerName.value) || translate('app.brandName'),
)

interface CallParties {
  conversationId: number
  peerName: string
  peerAvatar: string
  peerUserId?: number
  kind: CallKind
  roomId: number
  isCaller: boolean
}

/** Sets all switches as a call begins with them. */
export function resetCallSwitches(): void {
  callDuration.value = 0
  callMuted.value = callSpeakerOn.value = callPreviewOn.value = false
  callCameraOn.value = callCameraFront.value = true
  callNotice.value = ''
}

/** Takes over whom a new call is with; its state follows. */
export function setCall(call: CallParties): void {
  callConversationId.value = call.conversationId
  callPeerName.value = call.peerName
  callPeerAvatar.value = call.peerAvatar
  callPeerUserId.value = call.peerUserId ?? 0
  callKind.value = call.kind
  callRoomId.value = call.roomId
  callIsCaller.value = call.isCaller
  resetCallSwitches()
}

/**
 * Remembers the call as it stands. Whoever has waited for something asks the returned function whether it is still the
 * same one, in the same state.
 */
export function sameCall(): () => boolean {
  const [state, roomId] = [callState.value, callRoomId.value]
  return () => callState.value === state && callRoomId.value === roomId
}

/** Tells the user something of a call. */
export const showCallMessage = (text: string): void => showToast(text)

export function dismissCallNotice(): void {
  callNotice.value = ''
}
