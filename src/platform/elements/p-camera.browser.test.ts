/*
 * Shows a camera in a page of its own and follows it from the request for a stream to the end of
 * its track. The real getUserMedia runs behind a spy, whose recorded results give access to the
 * stream that the element holds. Page events sent by hand stand for the user leaving and coming
 * back. A browser with a camera, real or simulated, that may be used is needed.
 */
import { h, provide, ref, shallowRef } from 'vue'
import { afterEach, expect, test, vi } from 'vitest'
import { pictureSize } from '../device/pictures'
import { PAGE_KEY } from '../pages/page-hooks'
import { emitPageEvent, type Page } from '../pages/page-stack'
import { takePhoto } from './camera-control'
import PCamera from './p-camera.vue'
import { clearScreen, show } from './testing'

afterEach(clearScreen)

/**
 * Without a mock the call goes through to the browser. The spy lasts for the whole run, so its
 * results also hold streams of earlier tests; the last one counts.
 */
const camera = vi.spyOn(navigator.mediaDevices, 'getUserMedia')

/** A page with a camera in a frame of 300 by 200 px, and what the camera told. */
function showCamera(torch = ref(false)) {
  const page = { shown: true, listeners: new Map(), layers: shallowRef([]) } as unknown as Page
  const told: string[] = []
  const Camera = () =>
    h(PCamera, {
      id: 'camera',
      torch: torch.value,
      style: 'width: 300px; height: 200px',
      onAllowed: () => told.push('allowed'),
      onReady: () => told.push('ready'),
      onError: ({ detail }) => told.push(detail.reason),
    })
  const host = show({
    setup() {
      provide(PAGE_KEY, page)
      return () => h(Camera)
    },
  })
  return { page, told, video: host.querySelector('video')! }
}

const lastTrack = async () => (await camera.mock.results.at(-1)!.value).getTracks()[0]

test('a photo is what the frame shows, and the camera is on only while its page is in sight', async () => {
  const { page, told, video } = showCamera()
  // Before the camera is ready a photo is an empty path rather than an error.
  expect(await takePhoto('camera')).toBe('')
  await expect.poll(() => told).toEqual(['allowed', 'ready'])

  const { width, height } = (await pictureSize(await takePhoto('camera')))!
  // The frame is only 200 px high, so at least 480 shows that the photo has more pixels than the
  // frame. Its shape is the frame's: 300 / 200 = 1.5, whatever shape the camera delivers.
  expect(height).toBeGreaterThanOrEqual(480)
  expect(width / height).toBeCloseTo(1.5, 2)

  // Taken before the page hides, since showing it again asks for another stream and lastTrack()
  // would then give that one.
  const track = await lastTrack()
  emitPageEvent(page, 'hide')
  await expect.poll(() => track.readyState).toBe('ended')
  expect(video.srcObject).toBeNull()
  emitPageEvent(page, 'show')
  await expect.poll(() => told).toEqual(['allowed', 'ready', 'allowed', 'ready'])
  clearScreen()
  expect((await lastTrack()).readyState).toBe('ended')
})

test('a camera that comes when the user has left is turned off at once', async () => {
  const { page, told } = showCamera()
  // This comes in the same run as the mounting, before the promise of a stream can have settled.
  // The stream still arrives and has to be stopped, and neither 'allowed' nor 'ready' may be told.
  emitPageEvent(page, 'hide')
  await expect.poll(async () => (await lastTrack()).readyState).toBe('ended')
  expect(told).toEqual([])
})

test.each([
  ['NotAllowedError', 'denied'],
  ['NotFoundError', 'nodevice'],
  ['NotReadableError', 'failed'],
])('%s is told as "%s"', async (name, reason) => {
  // The refusal holds for one call, so it must be set before the camera is shown; later calls
  // reach the browser again.
  camera.mockRejectedValueOnce(new DOMException('', name))
  const { told } = showCamera()
  await expect.poll(() => told).toEqual([reason])
})

test('the light follows its flag, where the camera has one', async () => {
  const light = { torch: true } as MediaTrackCapabilities
  vi.spyOn(MediaStreamTrack.prototype, 'getCapabilities').mockReturnValue(light)
  // The real track may have no light and refuse the constraint, so the call is only recorded.
  const apply = vi.spyOn(MediaStreamTrack.prototype, 'applyConstraints').mockResolvedValue()
  const torch = ref(true)
  showCamera(torch)
  await expect.poll(() => apply.mock.lastCall).toEqual([{ advanced: [{ torch: true }] }])
  torch.value = false
  await expect.poll(() => apply.mock.lastCall).toEqual([{ advanced: [{ torch: false }] }])
})
