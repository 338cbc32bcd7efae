/*
 * Decides which keys a call shows and in which rows, from its state, its kind and its switches.
 * Small builders make one key each, with the label, icon and look that fit the switch;
 * `callKeyRows` only picks and arranges them. Nothing is stored here: a key carries its action as
 * a word, and after a switch has changed the rows have to be worked out again.
 */
import { CALL_KIND_VIDEO } from '@/composables/call/call-signal'
import type { MessageKey } from '@/locale/locale'

export type CallKeyAction =
  'accept' | 'hangup' | 'toggle-mute' | 'toggle-camera' | 'toggle-speaker' | 'flip-camera'

export interface CallKey {
  action: CallKeyAction
  labelKey: MessageKey
  /** Of the app's icon font where `isAppIcon` says so, else of the kit's. */
  icon: string
  /**
   * The same name may mean something else in the other font, so this must be set together with
   * `icon`.
   */
  isAppIcon?: boolean
  /** A switch that is on, or the two keys that begin and end a call. */
  look?: 'lit' | 'end' | 'answer'
}

export interface CallSwitches {
  muted: boolean
  cameraOn: boolean
  speakerOn: boolean
}

const FLIP: CallKey = {
  action: 'flip-camera',
  labelKey: 'commonMessageChat.callFlip',
  icon: 'rotate-left',
}

/**
 * Hanging up and cancelling are the same action and differ only in their label.
 */
const end = (labelKey: MessageKey): CallKey => ({
  action: 'hangup',
  labelKey,
  icon: 'hang-up',
  isAppIcon: true,
  look: 'end',
})
const HANG_UP = end('commonMessageChat.callHangup')
const CANCEL = end('commonMessageChat.callCancel')

const answer = (icon: string): CallKey => ({
  action: 'accept',
  labelKey: 'commonMessageChat.callAccept',
  icon,
  isAppIcon: true,
  look: 'answer',
})

/**
 * Lit means that the microphone is on, so the key is lit when `muted` is false.
 */
const microphone = (muted: boolean): CallKey =>
  muted
    ? { action: 'toggle-mute', labelKey: 'commonMessageChat.callMicOff', icon: 'voice' }
    : {
        action: 'toggle-mute',
        labelKey: 'commonMessageChat.callMicOn',
        icon: 'mic-fill',
        isAppIcon: true,
        look: 'lit',
      }

const speaker = (on: boolean): CallKey =>
  on
    ? {
        action: 'toggle-speaker',
        labelKey: 'commonMessageChat.callSpeakerOn',
        icon: 'sound-fill',
        look: 'lit',
      }
    : { action: 'toggle-speaker', labelKey: 'commonMessageChat.callSpeakerOff', icon: 'sound' }

const camera = (on: boolean): CallKey =>
  on
    ? {
        action: 'toggle-camera',
        labelKey: 'commonMessageChat.callCamera',
        icon: 'video-fill',
        isAppIcon: true,
        look: 'lit',
      }
    : {
        action: 'toggle-camera',
        labelKey: 'commonMessageChat.callCameraOff',
        icon: 'video-camera',
      }

/** The keys of a call as it stands, in their rows. */
export function callKeyRows(
  state: string,
  kind: string,
  { muted, cameraOn, speakerOn }: CallSwitches,
): CallKey[][] {
  const isVideo = kind === CALL_KIND_VIDEO
  // The kind does not matter yet: a video call that is still calling has no camera keys either.
  if (state === 'calling') return [[CANCEL]]
  if (state === 'ringing') {
    // Camera and flip come before the answer, so a video call can be taken with the camera already
    // off.
    return isVideo
      ? [
          [FLIP, camera(cameraOn)],
          [HANG_UP, answer('video-fill')],
        ]
      : [[HANG_UP, answer('phone-fill')]]
  }
  // Any other state, such as "idle", has no keys.
  if (state !== 'active') return []
  // Video has four switches, so hanging up gets a row of its own; in an audio call it stands
  // between the two.
  return isVideo
    ? [[microphone(muted), speaker(speakerOn), camera(cameraOn), FLIP], [HANG_UP]]
    : [[microphone(muted), HANG_UP, speaker(speakerOn)]]
}
