/*
 * Drives the switches of a call against the browser's own getUserMedia, which is spied on and
 * fails only where a test says so. A lost track makes the module ask for a device again; the
 * outcome shows in ownTrack or in the onOff listener. The tests share the module's state, so each
 * sets it up with startCall, and the devices are closed after each.
 */
import { afterEach, expect, test, vi } from 'vitest'
import {
  closeDevices,
  followOwnSwitches,
  isFilming,
  muteMicrophone,
  openDevices,
  ownTrack,
  resetSwitches,
  switchCamera,
} from './trtc-devices'

const onOff = vi.fn()
followOwnSwitches(onOff)

const devices = vi.spyOn(navigator.mediaDevices, 'getUserMedia')

async function startCall() {
  resetSwitches()
  expect(await openDevices(true)).toBeUndefined()
  // openDevices settles with the microphone and does not wait for the camera.
  await vi.waitFor(() => expect(ownTrack('video')).toBeDefined())
}

/** As when a device is unplugged. */
function unplug(kind: 'audio' | 'video') {
  const track = ownTrack(kind)!
  track.stop()
  // Calling stop() fires no "ended" by itself.
  track.dispatchEvent(new Event('ended'))
  return track
}

const hasAnother = (kind: 'audio' | 'video', before: MediaStreamTrack) =>
  vi.waitFor(() => {
    expect(ownTrack(kind)).not.toBe(before)
    expect(ownTrack(kind)?.readyState).toBe('live')
  })

afterEach(() => {
  closeDevices()
  onOff.mockClear()
})

test('another device takes over from one that is lost, and a muted microphone stays muted', async () => {
  await startCall()
  await hasAnother('audio', unplug('audio'))
  muteMicrophone(true)
  await hasAnother('audio', unplug('audio'))
  // The new track gets the mute from listen, which applies it to every stream it opens.
  expect(ownTrack('audio')!.enabled).toBe(false)
  await hasAnother('video', unplug('video'))
  expect(onOff).not.toHaveBeenCalled()
})

test('a device without another one is off, until it is turned on again', async () => {
  await startCall()
  const missing = () => Promise.reject(new DOMException('', 'NotFoundError'))
  devices.mockImplementationOnce(missing)
  unplug('audio')
  await vi.waitFor(() => expect(onOff).toHaveBeenLastCalledWith('audio', 'nodevice'))
  devices.mockImplementationOnce(missing)
  unplug('video')
  await vi.waitFor(() => expect(onOff).toHaveBeenLastCalledWith('video', 'nodevice'))
  expect([ownTrack('audio'), ownTrack('video'), isFilming()]).toEqual([undefined, undefined, false])

  muteMicrophone(false)
  // The failure has left the camera switched off, so this is a change and opens it again.
  switchCamera({ on: true })
  await vi.waitFor(() => expect(ownTrack('audio')?.enabled).toBe(true))
  await vi.waitFor(() => expect(ownTrack('video')).toBeDefined())

  // Without a call, no switch turns anything on.
  closeDevices()
  devices.mockClear()
  muteMicrophone(false)
  expect(devices).not.toHaveBeenCalled()
})
