/*
 * Takes a call through its small window in fake time. The native module, navigation and page stack
 * are mocked, while the call state is real. Tests set what the mocks answer and which page is on
 * top, then let the 300 ms polls run. The window code keeps its state in module variables that
 * outlive a test, so the setup closes what the previous one left open.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import * as module from '@/native-modules/velmor-trtc-mini'
import { showToast } from '@/platform/device/toast'
import { goBack } from '@/platform/pages/navigation'
import { closeCallMini, minimizeCall } from './call-mini'
import { callDuration, callMiniActive, callState } from './call-state'
import { openCallPage } from './incoming-calls'

/**
 * Hoisted because the mock factories use it before this module's own code runs; "show" is replaced
 * by the listener that call-mini registers on import.
 */
const pages = vi.hoisted(() => ({ top: '', show: () => {} }))

vi.mock('@/platform/device/toast', () => ({ showToast: vi.fn() }))
vi.mock('@/platform/pages/navigation', () => ({ goBack: vi.fn() }))
vi.mock('@/platform/pages/page-stack', () => ({
  pageStack: () => [{ route: pages.top }],
  onAnyPageShow: (listener: () => void) => void (pages.show = listener),
}))
vi.mock('@/platform/window-info', () => ({
  windowInfo: () => ({ windowWidth: 375, safeAreaTop: 0 }),
}))
vi.mock('@/native-modules/velmor-trtc-mini', () => ({
  velmorTrtcMiniShow: vi.fn(),
  velmorTrtcMiniState: vi.fn(),
  velmorTrtcMiniTapped: vi.fn(),
  velmorTrtcMiniSetDuration: vi.fn(),
  velmorTrtcMiniHide: vi.fn(),
  velmorTrtcMiniReanchorCount: vi.fn(),
  velmorTrtcReattachRemote: vi.fn(),
}))
vi.mock('./incoming-calls', () => ({ openCallPage: vi.fn() }))

const CALL = 'pages/common/call/call'
const CAR = 'pages/buyer/vehicle/detail-used/detail-used'

const shows = () => vi.mocked(module.velmorTrtcMiniShow).mock.calls.length
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms)

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  // Comes before the clearing, so that the calls made by closing a leftover window are not counted
  // in the next test.
  closeCallMini()
  vi.clearAllMocks()
  vi.mocked(module.velmorTrtcMiniState).mockReturnValue('shown')
  vi.mocked(module.velmorTrtcMiniTapped).mockReturnValue(false)
  vi.mocked(module.velmorTrtcMiniReanchorCount).mockReturnValue(0)
  vi.mocked(goBack).mockImplementation(async () => {
    pages.top = CAR
    return true
  })
  callState.value = 'active'
  pages.top = CALL
})

test('a small call tells its time, comes back with a tap, and goes with its end', async () => {
  await minimizeCall()
  await minimizeCall()
  expect([callMiniActive.value, shows()]).toEqual([true, 1])
  callDuration.value = 75
  // Three polls pass: the first sends 01:15 and remembers it, so the other two send nothing.
  await pass(900)
  expect(vi.mocked(module.velmorTrtcMiniSetDuration).mock.calls).toEqual([['01:15']])
  vi.mocked(module.velmorTrtcMiniTapped).mockReturnValue(true)
  await pass(300)
  expect(callMiniActive.value).toBe(false)
  expect(openCallPage).toHaveBeenCalledOnce()

  vi.mocked(module.velmorTrtcMiniTapped).mockReturnValue(false)
  await minimizeCall()
  callState.value = 'idle'
  await pass(300)
  expect(callMiniActive.value).toBe(false)
  expect(openCallPage).toHaveBeenCalledOnce()
})

test('a window that gets lost is shown anew, three times in a row', async () => {
  await minimizeCall()
  // Each showing works, and the window is gone at the next look.
  let isNew = false
  vi.mocked(module.velmorTrtcMiniShow).mockImplementation(() => void (isNew = true))
  // A read uses the showing up: the check inside showCallMini finds the window, the next poll does
  // not.
  vi.mocked(module.velmorTrtcMiniState).mockImplementation(() => {
    const state = isNew ? 'shown' : ''
    isNew = false
    return state
  })
  await pass(900)
  expect(shows()).toBe(2)
  // Three misses, 900 ms, lead to one new showing: show 2 came at 900, shows 3 and 4 come at 1800
  // and 2700. At 3600 the count of reshows reaches 4, above the limit of 3, so the call gives up
  // with one toast.
  await pass(1800)
  expect([shows(), callMiniActive.value]).toEqual([4, true])
  await pass(900)
  expect([shows(), callMiniActive.value]).toEqual([4, false])
  expect(showToast).toHaveBeenCalledOnce()
})

// A window that does not come is told to the user; a failed way back closes silently, before a
// window is tried.
test.each([
  ['no window comes', () => vi.mocked(module.velmorTrtcMiniState).mockReturnValue(''), 1],
  ['no page lies below', () => vi.mocked(goBack).mockResolvedValue(false), 0],
])('the call stays on its screen when %s', async (_, prepare, toasts) => {
  prepare()
  await minimizeCall()
  expect(callMiniActive.value).toBe(false)
  expect(showToast).toHaveBeenCalledTimes(toasts)
})

test('a page that covers the call leaves it in sight', async () => {
  pages.show()
  expect(callMiniActive.value).toBe(false)
  pages.top = CAR
  // Needs no await: with another page on top goBack is skipped, so minimizeCall runs through at
  // once.
  pages.show()
  expect(callMiniActive.value).toBe(true)
  expect(goBack).not.toHaveBeenCalled()
  pages.top = CALL
  pages.show()
  expect(callMiniActive.value).toBe(false)
})
