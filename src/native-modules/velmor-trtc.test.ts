/*
 * Checks which reason a request for a call's devices ends with. `ask` fakes the permission states
 * and the result of turning the devices on, then runs the real request, whose decision rests on
 * both.
 */
import { expect, test, vi } from 'vitest'
import { tryCapture, type CaptureFailure } from '@/platform/device/capture'
import { permissionState, type PermissionAnswer } from '@/platform/device/permissions'
import { velmorTrtcRequestPermission } from './velmor-trtc'

vi.mock('@/platform/device/capture', () => ({ tryCapture: vi.fn() }))
vi.mock('@/platform/device/permissions', () => ({ permissionState: vi.fn() }))
vi.mock('@/platform/network/peer-link', () => ({ canLink: () => true }))
vi.mock('./im-session', () => ({}))
vi.mock('./trtc-devices', () => ({}))
vi.mock('./trtc-room', () => ({}))

const [yes, no, open] = ['granted', 'denied', 'prompt'] as const

/** Asks for a call's devices: what is allowed before and after the question, and how turning them on ends. */
function ask(
  video: boolean,
  before: PermissionAnswer[],
  failure?: CaptureFailure,
  after: PermissionAnswer[] = before,
) {
  // Microphone first, camera second, in all these lists.
  let states = before
  vi.mocked(permissionState).mockImplementation(
    async (device) => states[device === 'microphone' ? 0 : 1]!,
  )
  // Forgets the calls of earlier cases, without which the last test would count them.
  vi.mocked(tryCapture).mockReset()
  vi.mocked(tryCapture).mockImplementation(async () => {
    // Trying the devices is when the user answers, so the states change here and a later query
    // sees the new ones.
    states = after
    return failure
  })
  // Success becomes the empty text, so that one value covers both endings.
  return new Promise((resolve) =>
    velmorTrtcRequestPermission({ video, success: () => resolve(''), fail: resolve }),
  )
}

// The state after a refusal tells the cases apart: a microphone still at "prompt" was refused
// once, at "denied" for good. If it is "granted" in a video call, only the camera can have been
// refused.
test.each([
  ['allowed, and there', false, [yes, open], undefined, undefined, ''],
  ['allowed, but missing', false, [yes, open], 'nodevice', undefined, 'ERR_NO_MICROPHONE'],
  ['allowed, but taken', false, [yes, open], 'failed', undefined, 'ERR_MEDIA'],
  ['refused once', false, [open, yes], 'denied', undefined, 'ERR_PERMISSION_DENIED'],
  ['refused for good', false, [open, yes], 'denied', [no, yes], 'ERR_PERMISSION_FOREVER'],
  ['both there', true, [open, open], undefined, [yes, yes], ''],
  ['both refused once', true, [open, open], 'denied', undefined, 'ERR_PERMISSION_DENIED'],
  ['both refused for good', true, [open, open], 'denied', [no, no], 'ERR_PERMISSION_FOREVER'],
  ['one of the two missing', true, [open, open], 'nodevice', undefined, 'ERR_NO_CAMERA'],
  ['the camera refused', true, [yes, open], 'denied', undefined, 'ERR_NO_CAMERA'],
] as const)('the devices of a call: %s', async (_, video, before, failure, after, reason) => {
  expect(await ask(video, [...before], failure, after && [...after])).toBe(reason)
})

test('a camera that is blocked keeps nobody from being asked for the microphone', async () => {
  // One blocked and one open differ, so the answer comes before any device is tried.
  expect(await ask(true, [open, no])).toBe('ERR_NO_CAMERA')
  expect(tryCapture).not.toHaveBeenCalled()
})
