import { tryCapture, type CaptureFailure } from '@/platform/device/capture'
import { permissionState } from '@/platform/device/permissions'
import { canLink } from '@/platform/network/peer-link'
import type { ImCredentials } from './im-frames'
import { imLogin, logInAtIm } from './im-session'
import {
  closeDevices,
  followOwnSwitches,
  muteMicrophone,
  openDevices,
  resetSwitches,
  startFilming,
  stopFilming,
  switchCamera,
} from './trtc-devices'
import { aloneMs, enterRoom, isPictureComing, leaveRoom, talkMs } from './trtc-room'

// Real-time sound and pictures between the two of a call. What takes time answers through `success` or `fail`, exactly
// one of them and once.

interface Outcome {
  success: () => void
  fail: (reason: string) => void
}

export interface TrtcJoinOptions extends ImCredentials, Outcome {
  /** Address of the messaging service, where the two find each other. */
  url: string
  roomId: number
  video: boolean
}

const ERR_PERMISSION_DENIED = 'ERR_PERMISSION_DENIED'
const ERR_PERMISSION_FOREVER = 'ERR_PERMISSION_FOREVER'
/** There is no microphone, or no camera with it: the microphone alone may be there. */
const ERR_NO_MICROPHONE = 'ERR_NO_MICROPHONE'
const ERR_NO_CAMERA = 'ERR_NO_CAMERA'
/** Another app may have the microphone. */
const ERR_MEDIA = 'ERR_MEDIA'

const MICROPHONE_FAILURES: Record<CaptureFailure, string> = {
  denied: ERR_PERMISSION_DENIED,
  nodevice: ERR_NO_MICROPHONE,
  failed: ERR_MEDIA,
}

/** Each join is another one: what an earlier one still waits for no longer counts. */
let lastJoin = {}

/** Whether there can be calls here. */
export const velmorTrtcAvailable = (): boolean => canLink()

/** Why the microphone, with the camera if that is wanted, cannot be had; "" when it can. */
async function tryDevices(video: boolean): Promise<string> {
  const isBlocked = async (device: 'camera' | 'microphone') =>
    (await permissionState(device)) === 'denied'
  // The browser refuses both for the one that is blocked, and does not ask for the other.
  if (video && (await isBlocked('camera')) !== (await isBlocked('microphone'))) return ERR_NO_CAMERA
  const failure = await tryCapture({ camera: video ? 'front' : undefined, microphone: true })
  if (!failure) return ''
  if (failure !== 'denied') return video ? ERR_NO_CAMERA : MICROPHONE_FAILURES[failure]
  // Only the camera was still to be asked for.
  if (video && (await permissionState('microphone')) === 'granted') return ERR_NO_CAMERA
  return (await isBlocked('microphone')) ? ERR_PERMISSION_FOREVER : ERR_PERMISSION_DENIED
}

/**
 * Turns on for a moment what a call needs, also where the user has allowed it before: the device itself may be missing. The
 * browser asks where that is open.
 */
export function velmorTrtcRequestPermission({
  video,
  success,
  fail,
}: Outcome & { video: boolean }): void {
  void tryDevices(video).then((reason) => (reason ? fail(reason) : success()))
}

async function join(
  { url, sdkAppId, userId, userSig, roomId, video }: TrtcJoinOptions,
  checkLatest: () => void,
): Promise<void> {
  resetSwitches()
  // What the user has switched before is told right after the join: a camera that is to be off never goes on.
  await Promise.resolve()
  checkLatest()
  const failure = await openDevices(video)
  checkLatest()
  if (failure) throw new Error(MICROPHONE_FAILURES[failure])
  if (imLogin()?.userId !== userId) await logInAtIm({ url, sdkAppId, userId, userSig })
  checkLatest()
  await enterRoom(roomId, video ? ['audio', 'video'] : ['audio'])
  checkLatest()
}

/** Joins the other one of a call, in the place of any call before. Whoever leaves before it has come about, fails it. */
export function velmorTrtcJoin(options: TrtcJoinOptions): void {
  velmorTrtcLeave()
  const own = lastJoin
  const isLatest = () => own === lastJoin
  const checkLatest = () => {
    if (!isLatest()) throw new Error('left')
  }
  join(options, checkLatest).then(options.success, (error: Error) => {
    if (isLatest()) velmorTrtcLeave()
    options.fail(error.message)
  })
}

/** Ends the call for this device: nothing is sent or heard any more. */
export function velmorTrtcLeave(): void {
  lastJoin = {}
  leaveRoom()
  closeDevices()
}

export const velmorTrtcMute = (muted: boolean): void => muteMicrophone(muted)
export const velmorTrtcCamera = (on: boolean): void => switchCamera({ on })
export const velmorTrtcSwitchCamera = (front: boolean): void => switchCamera({ front })

/** Tells that a device cannot be had, which its switch then shows as off; turned on again, it is asked for anew. */
export const velmorTrtcFollowSwitches = (
  listener: (device: 'microphone' | 'camera', reason: string) => void,
): void =>
  followOwnSwitches((device, failure) =>
    device === 'audio'
      ? listener('microphone', MICROPHONE_FAILURES[failure])
      : listener('camera', ERR_NO_CAMERA),
  )

/** A browser leaves it to the device whether sound comes out of its earpiece or its loudspeaker. */
export function velmorTrtcSpeaker(_on: boolean): void {}

/** Films without sending it, before a call is taken. */
export function velmorTrtcPreviewStart({
  front,
  success,
  fail,
}: Outcome & { front: boolean }): void {
  void startFilming(front).then((failure) => (failure ? fail(failure) : success()))
}

export const velmorTrtcPreviewStop = (): void => stopFilming()

/** "1" while the other one's picture comes, "0" while their camera is off, "" while neither is known. */
export function velmorTrtcRemoteVideoState(): string {
  const isComing = isPictureComing()
  return isComing === undefined ? '' : String(Number(isComing))
}

/** Milliseconds since the other one has joined, too; 0 until then. */
export const velmorTrtcTalkMs = (): number => talkMs()

/** Milliseconds for which nobody else has been there: they have left, or the connection to them is broken. */
export const velmorTrtcAloneMs = (): number => aloneMs()
