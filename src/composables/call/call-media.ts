import { translate } from '@/locale/locale'
import {
  velmorTrtcCamera,
  velmorTrtcFollowSwitches,
  velmorTrtcJoin,
  velmorTrtcLeave,
  velmorTrtcMute,
  velmorTrtcPreviewStart,
  velmorTrtcPreviewStop,
  velmorTrtcRemoteVideoState,
  velmorTrtcSpeaker,
  velmorTrtcSwitchCamera,
  type TrtcJoinOptions,
} from '@/native-modules/velmor-trtc'
import { msSince } from '@/utils/ms-since'
import { callDiag, callDiagSince, yesNo } from './call-diag'
import { DEVICE_FAILURES, trtcUnavailableText } from './call-permission'
import { CALL_KIND_AUDIO, CALL_KIND_VIDEO, permissionDeniedText } from './call-signal'
import {
  callCameraFront,
  callCameraOn,
  callMuted,
  callRemoteVideoOff,
  callSpeakerOn,
  showCallMessage,
} from './call-state'

const JOIN_MS = 10_000
const REMOTE_VIDEO_POLL_MS = 500
/** So long the other one's picture may take before their avatar stands in for it. */
const REMOTE_VIDEO_GRACE_MS = 3000

/** The room that is joined, 0 for none. */
let trtcJoinedRoom = 0
/** Counts the joins: an earlier one has lost its say once a later one has begun. */
let trtcJoinAttempt = 0
/** The join whose call goes on, 0 when there is none. */
let wantedAttempt = 0

/** A switch that the module cannot turn is no reason to end a call. */
function ignoreFailure(run: () => void): void {
  try {
    run()
  } catch {
    // What is shown stays as the user wants it.
  }
}

/** What a reason of the module means for the user; any other is a text of the service. */
function failureText(reason: string, video = false): string {
  if (reason === 'ERR_PERMISSION_DENIED')
    return permissionDeniedText(video ? CALL_KIND_VIDEO : CALL_KIND_AUDIO)
  const key = DEVICE_FAILURES[reason]
  return key ? translate(key) : reason
}

// A key never says that a device is on which cannot be had.
ignoreFailure(() =>
  velmorTrtcFollowSwitches((device, reason) => {
    if (device === 'camera') callCameraOn.value = false
    else callMuted.value = true
    showCallMessage(failureText(reason))
  }),
)

export const setCallMuted = (muted: boolean) => ignoreFailure(() => velmorTrtcMute(muted))
export const setCallCameraOn = (on: boolean) => ignoreFailure(() => velmorTrtcCamera(on))
export const setCallSpeaker = (on: boolean) => ignoreFailure(() => velmorTrtcSpeaker(on))
export const switchCallCamera = (front: boolean) =>
  ignoreFailure(() => velmorTrtcSwitchCamera(front))

/** A call begins with all switches as they are at first; what was switched while it rang still holds. */
function applySwitches(): void {
  if (callMuted.value) setCallMuted(true)
  if (!callCameraOn.value) setCallCameraOn(false)
  if (callSpeakerOn.value) setCallSpeaker(true)
  if (!callCameraFront.value) switchCallCamera(false)
}

export function trtcLeave(): void {
  wantedAttempt = 0
  trtcJoinedRoom = 0
  ignoreFailure(velmorTrtcLeave)
}

/** Joins the room of a call. Gives why that has failed, as a text for the user; "" for success. */
export function trtcJoin(options: Omit<TrtcJoinOptions, 'success' | 'fail'>): Promise<string> {
  const { roomId, video } = options
  callDiag('join-enter', `video=${yesNo(video)} joined=${yesNo(trtcJoinedRoom === roomId)}`)
  if (trtcJoinedRoom === roomId) return Promise.resolve('')
  const attempt = (wantedAttempt = ++trtcJoinAttempt)
  const isWanted = () => wantedAttempt === attempt

  return new Promise((resolve) => {
    const timer = setTimeout(() => {
      if (isWanted()) {
        callDiag('join-timeout', `room=${roomId}`)
        trtcLeave()
      }
      resolve(translate('common.networkError'))
    }, JOIN_MS)
    const end = (text: string) => {
      clearTimeout(timer)
      resolve(text)
    }
    try {
      velmorTrtcJoin({
        ...options,
        success() {
          if (isWanted()) {
            trtcJoinedRoom = roomId
            applySwitches()
            return end('')
          }
          // Its call is over: nobody may be heard there. A later call has its own room.
          if (!wantedAttempt) trtcLeave()
          end(translate('common.networkError'))
        },
        fail(reason) {
          callDiag('trtcJoin', `fail reason=[${reason}]`)
          if (isWanted()) trtcLeave()
          end(failureText(reason, video))
        },
      })
      applySwitches()
    } catch {
      end(translate('commonMessageChat.callUnsupported'))
    }
  })
}

/** Films with the own camera while a video call rings; the answer tells whether it does. */
export function startCallPreview(front: boolean): Promise<boolean> {
  if (trtcUnavailableText()) return Promise.resolve(false)
  callDiag('trtcPreviewStart', `front=${yesNo(front)}`)
  return new Promise((resolve) => {
    try {
      velmorTrtcPreviewStart({
        front,
        success: () => resolve(true),
        fail(reason) {
          callDiag('trtcPreviewStart', `fail reason=[${reason}]`)
          resolve(false)
        },
      })
    } catch {
      resolve(false)
    }
  })
}

export const stopCallPreview = () => ignoreFailure(velmorTrtcPreviewStop)

let remoteVideoPollTimer: ReturnType<typeof setInterval> | undefined
let remoteVideoWaitStartedAt = 0
let remoteAvailableLogged = false
let remoteGraceLogged = false

function pollRemoteVideo(): void {
  let state: string
  try {
    state = velmorTrtcRemoteVideoState()
  } catch {
    callRemoteVideoOff.value = false
    return
  }
  const isGraceOver = !state && msSince(remoteVideoWaitStartedAt) >= REMOTE_VIDEO_GRACE_MS
  callRemoteVideoOff.value = state === '0' || isGraceOver
  if (state === '1' && !remoteAvailableLogged) {
    callDiagSince('remote-available', remoteVideoWaitStartedAt)
    remoteAvailableLogged = true
  }
  if (isGraceOver && !remoteGraceLogged) {
    callDiagSince('remote-grace-exceeded', remoteVideoWaitStartedAt)
    remoteGraceLogged = true
  }
}

/** Follows whether the other one's picture comes. */
export function startRemoteVideoPoll(): void {
  if (remoteVideoPollTimer) return
  remoteVideoWaitStartedAt = Date.now()
  remoteAvailableLogged = remoteGraceLogged = false
  pollRemoteVideo()
  remoteVideoPollTimer = setInterval(pollRemoteVideo, REMOTE_VIDEO_POLL_MS)
}

/** Ends sound and pictures of the call, for both directions. */
export function leaveCallMedia(): void {
  clearInterval(remoteVideoPollTimer)
  remoteVideoPollTimer = undefined
  callRemoteVideoOff.value = false
  trtcLeave()
}
