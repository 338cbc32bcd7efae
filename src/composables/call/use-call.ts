import { computed, type Ref } from 'vue'
import { useActions } from '../actions/use-actions'
import { acceptCall, hangUpCall } from './call-engine'
import { setCallCameraOn, setCallMuted, setCallSpeaker, switchCallCamera } from './call-media'
import { minimizeCall } from './call-mini'
import {
  callCameraFront,
  callCameraOn,
  callDurationText,
  callInCall,
  callKind,
  callMiniActive,
  callMuted,
  callNotice,
  callPeerAvatar,
  callPeerLabel,
  callPreviewOn,
  callRemoteVideoOff,
  callRoomId,
  callSpeakerOn,
  callState,
  callStateText,
  dismissCallNotice,
} from './call-state'

/** Turns a switch of the call, here and in the module. */
const toggle = (value: Ref<boolean>, apply: (value: boolean) => void) => () =>
  apply((value.value = !value.value))

/** Whoever turns the camera on or off while it rings sees what it films, also where it could not be had at first. */
function applyCamera(on: boolean) {
  if (callState.value === 'ringing') callPreviewOn.value = true
  setCallCameraOn(on)
}

const switches = {
  onToggleMute: toggle(callMuted, setCallMuted),
  onToggleCamera: toggle(callCameraOn, applyCamera),
  onToggleSpeaker: toggle(callSpeakerOn, setCallSpeaker),
  onFlipCamera: toggle(callCameraFront, switchCallCamera),
}

/**
 * The one call of the app, for the pages that show it:
 * `const { screen } = useCall()` and `<call-overlay v-bind="screen" />`.
 */
export function useCall() {
  // Each call for itself: the answer to an earlier one may still be on its way.
  const { accept, isBusy } = useActions(
    {
      async accept(_roomId: number) {
        await acceptCall()
        return callState.value !== 'ringing'
      },
    },
    { keyOf: (roomId) => roomId },
  )

  return {
    inCall: callInCall,
    /** What the `call-overlay` shows, and what its keys do. */
    screen: computed(() => ({
      visible: (callInCall.value && !callMiniActive.value) || callNotice.value !== '',
      state: callState.value,
      kind: callKind.value,
      peerName: callPeerLabel.value,
      peerAvatar: callPeerAvatar.value,
      stateText: callStateText.value,
      answering: isBusy(callRoomId.value),
      durationText: callDurationText.value,
      muted: callMuted.value,
      cameraOn: callCameraOn.value,
      speakerOn: callSpeakerOn.value,
      previewOn: callPreviewOn.value,
      remoteVideoOff: callRemoteVideoOff.value,
      notice: callNotice.value,
      onAccept: () => void accept(callRoomId.value),
      onHangup: () => void hangUpCall(),
      ...switches,
      onDismissNotice: dismissCallNotice,
      onMinimize: () => void minimizeCall(),
    })),
  }
}
