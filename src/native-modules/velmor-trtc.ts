import { permissionState, requestMedia } from '@/platform/device/permissions'
import { canLink } from '@/platform/network/peer-link'
import type { ImCredentials } from './im-frames'
import { imLogin, logInAtIm } from './im-session'
import {
  closeDevices,
  muteMicrophone,
  openDevices,
  resetSwitches,
  startFilming,
  stopFilming,
  switchCamera,
} from './trtc-devices'
import { aloneMs, enterRoom, isPictureComing, leaveRoom } from './trtc-room'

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
const ERR_PERMISSION_UNAVAILABLE = 'ERR_PERMISSION_UNAVAILABLE'
/** The microphone is missing, or another app has it. */
export const ERR_MEDIA = 'ERR_MEDIA'

/** Each join is another one: what an earlier one still waits for no longer counts. */
let lastJoin = {}

/** Whether there can be calls here. */
export const velmorTrtcAvailable = (): boolean => canLink()

/** Asks for the microphone, and for the camera too, unless the user has allowed them already. */
export function velmorTrtcRequestPermission({
  video,
  success,
  fail,
}: Outcome & { video: boolean }): void {
  async function ask() {
    const states = () =>
      Promise.all([permissionState('microphone'), video ? permissionState('camera') : 'granted'])
    if ((await states()).every((state) => state === 'granted')) return success()
    const answer = await requestMedia({ camera: video })
    if (answer === 'granted') return success()
    if (answer !== 'denied') return fail(ERR_PERMISSION_UNAVAILABLE)
    const isForGood = (await states()).includes('denied')
    fail(isForGood ? ERR_PERMISSION_FOREVER : ERR_PERMISSION_DENIED)
  }
  void ask()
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
  if (failure) throw new Error(failure === 'denied' ? ERR_PERMISSION_DENIED : ERR_MEDIA)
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

/** Milliseconds for which nobody else has been there: they have left, or the connection to them is broken. */
export const velmorTrtcAloneMs = (): number => aloneMs()
