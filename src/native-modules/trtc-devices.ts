import { shallowRef } from 'vue'
import { createCapturer, type CaptureFailure } from '@/platform/device/capture'
import type { MediaKind } from '@/platform/network/peer-link'

// The camera and the microphone of this device, as the switches of a call want them.

const PICTURE_PX = 1280

const microphone = createCapturer()
const camera = createCapturer()

/** What the own camera films now; undefined while it is off. */
export const ownPicture = shallowRef<MediaStream>()
const ownSound = shallowRef<MediaStream>()

let isMuted = false
let isCameraWanted = false
let isCameraOn = true
let isFront = true
let hasCamera = true
let onTracksChange = () => {}

/** What is sent to the other one. */
export const ownTrack = (kind: MediaKind): MediaStreamTrack | undefined =>
  (kind === 'audio' ? ownSound : ownPicture).value?.getTracks()[0]

/** Whether the other one can expect a picture, also while the other camera takes over. */
export const isFilming = () => isCameraWanted && isCameraOn && hasCamera

/** Runs whenever there is something else to send. */
export const followOwnTracks = (listener: () => void) => void (onTracksChange = listener)

/** Turns the camera on, off or round. Off means off: its light goes out. */
async function film(): Promise<CaptureFailure | undefined> {
  camera.close()
  ownPicture.value = undefined
  hasCamera = true
  onTracksChange()
  if (!isFilming()) return
  const side = isFront ? 'front' : 'back'
  const { stream, error } = await camera.open({ camera: side, width: PICTURE_PX })
  if (!stream && !error) return
  ownPicture.value = stream
  hasCamera = !error
  onTracksChange()
  return error
}

async function listen(): Promise<CaptureFailure | undefined> {
  const { stream, error } = await microphone.open({ microphone: true })
  if (!stream) return error
  ownSound.value = stream
  applyMute()
  onTracksChange()
}

function applyMute() {
  const track = ownTrack('audio')
  if (track) track.enabled = !isMuted
}

/** Sets all switches as at the start of a call. */
export function resetSwitches(): void {
  isMuted = false
  isCameraOn = isFront = true
}

/** Turns on what a call needs, as the switches stand. Who has no camera is heard alone. */
export async function openDevices(video: boolean): Promise<CaptureFailure | undefined> {
  isCameraWanted = video
  const [deaf, blind] = await Promise.all([listen(), film()])
  return deaf ?? (blind === 'denied' ? blind : undefined)
}

/** Turns all off at once, and whatever is still being turned on as soon as it is. */
export function closeDevices(): void {
  microphone.close()
  ownSound.value = undefined
  stopFilming()
}

export function startFilming(front: boolean): Promise<CaptureFailure | undefined> {
  isCameraWanted = isCameraOn = true
  isFront = front
  return film()
}

export function stopFilming(): void {
  isCameraWanted = false
  void film()
}

export function muteMicrophone(muted: boolean): void {
  isMuted = muted
  applyMute()
}

export function switchCamera(change: { on: boolean } | { front: boolean }): void {
  const before = [isCameraOn, isFront]
  if ('on' in change) isCameraOn = change.on
  else isFront = change.front
  if (before[0] !== isCameraOn || before[1] !== isFront) void film()
}
