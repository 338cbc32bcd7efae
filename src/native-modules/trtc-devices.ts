import { shallowRef } from 'vue'
import { createCapturer, type CaptureFailure } from '@/platform/device/capture'
import type { MediaKind } from '@/platform/network/peer-link'

// The camera and the microphone of this device, as the switches of a call want them.

const PICTURE_PX = 1280

// One that goes during a call is asked for once more: another one may be there.
const microphone = createCapturer(() => void turnOn('audio', listen))
const camera = createCapturer(() => void turnOn('video', film))

/** What the own camera films now; undefined while it is off. */
export const ownPicture = shallowRef<MediaStream>()
const ownSound = shallowRef<MediaStream>()

let isMicrophoneWanted = false
let isMuted = false
let isCameraWanted = false
let isCameraOn = true
let isFront = true
let onTracksChange = () => {}
let onOff = (_device: MediaKind, _failure: CaptureFailure) => {}

/** What is sent to the other one. */
export const ownTrack = (kind: MediaKind): MediaStreamTrack | undefined =>
  (kind === 'audio' ? ownSound : ownPicture).value?.getTracks()[0]

/** Whether the other one can expect a picture, also while the other camera takes over. */
export const isFilming = () => isCameraWanted && isCameraOn

/** Runs whenever there is something else to send. */
export const followOwnTracks = (listener: () => void) => void (onTracksChange = listener)

/** Runs when a switch has gone off by itself, since its device cannot be had. */
export const followOwnSwitches = (listener: typeof onOff) => void (onOff = listener)

/** Turns the camera on, off or round. Off means off: its light goes out. */
async function film(): Promise<CaptureFailure | undefined> {
  camera.close()
  ownPicture.value = undefined
  onTracksChange()
  if (!isFilming()) return
  const side = isFront ? 'front' : 'back'
  const { stream, error } = await camera.open({ camera: side, width: PICTURE_PX })
  if (!stream && !error) return
  ownPicture.value = stream
  isCameraOn = !error
  onTracksChange()
  return error
}

async function listen(): Promise<CaptureFailure | undefined> {
  const { stream, error } = await microphone.open({ microphone: true })
  if (!stream && !error) return
  ownSound.value = stream
  isMuted ||= !!error
  applyMute()
  onTracksChange()
  return error
}

function applyMute() {
  const track = ownTrack('audio')
  if (track) track.enabled = !isMuted
}

async function turnOn(device: MediaKind, open: typeof film) {
  const failure = await open()
  if (failure) onOff(device, failure)
}

/** Sets all switches as at the start of a call. */
export function resetSwitches(): void {
  isMuted = false
  isCameraOn = isFront = true
}

/** Turns on what a call needs, as the switches stand. Nobody is kept waiting for a picture, and some have no camera. */
export function openDevices(video: boolean): Promise<CaptureFailure | undefined> {
  isMicrophoneWanted = true
  isCameraWanted = video
  void turnOn('video', film)
  return listen()
}

/** Turns all off at once, and whatever is still being turned on as soon as it is. */
export function closeDevices(): void {
  isMicrophoneWanted = false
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

/** A microphone that could not be had is asked for anew when it is turned on. */
export function muteMicrophone(muted: boolean): void {
  isMuted = muted
  applyMute()
  if (!muted && isMicrophoneWanted && !ownSound.value) void turnOn('audio', listen)
}

export function switchCamera(change: { on: boolean } | { front: boolean }): void {
  const before = [isCameraOn, isFront]
  if ('on' in change) isCameraOn = change.on
  else isFront = change.front
  if (before[0] !== isCameraOn || before[1] !== isFront) void turnOn('video', film)
}
