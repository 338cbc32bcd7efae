import { beforeEach, expect, test, vi } from 'vitest'
import * as module from '@/native-modules/velmor-callkit'
import { acceptCall, hangUpCall } from './call-engine'
import { postCallSignal } from './call-sender'
import { callRoomId, callState } from './call-state'
import { initCallkit } from './callkit'
import { openIncomingCall } from './incoming-calls'

vi.mock('@/platform/device/toast', () => ({ showToast: vi.fn() }))
vi.mock('@/native-modules/velmor-callkit')
vi.mock('./call-sender', () => ({ postCallSignal: vi.fn() }))
vi.mock('./call-engine', () => ({ acceptCall: vi.fn(), hangUpCall: vi.fn() }))
vi.mock('./incoming-calls', () => ({ openIncomingCall: vi.fn() }))

/** The calls that can still ring. */
let alive: number[] = []
let events: string[] = []

/** Lets the phone's call screen report this, and a second go by. */
async function report(...texts: string[]) {
  events.push(...texts)
  await vi.advanceTimersByTimeAsync(1000 * texts.length)
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  alive = []
  events = []
  callState.value = 'idle'
  callRoomId.value = 0
  vi.mocked(module.callkitVoipToken).mockReturnValue('')
  vi.mocked(module.callkitTakeEvent).mockImplementation(() => events.shift() ?? '')
  vi.mocked(openIncomingCall).mockImplementation(async (_conversation, _kind, room) => {
    if (callState.value !== 'idle' || !alive.includes(room)) return false
    callState.value = 'ringing'
    callRoomId.value = room
    return true
  })
  vi.mocked(acceptCall).mockImplementation(async () => void (callState.value = 'active'))
  vi.mocked(hangUpCall).mockImplementation(async () => void (callState.value = 'idle'))
  initCallkit()
})

test('a call that is answered on the phone goes on in the app, and the phone shows it as long', async () => {
  alive = [34]
  await report('show:12:34:video:Li Wei: Auto', 'answer:12:34:video:Li Wei')
  expect(openIncomingCall).toHaveBeenCalledWith(12, 'video', 34, { peerName: 'Li Wei' })
  expect(callState.value).toBe('active')
  expect(module.callkitEndCall).not.toHaveBeenCalled()
  callState.value = 'idle'
  await report()
  await vi.advanceTimersByTimeAsync(1000)
  expect(vi.mocked(module.callkitEndCall).mock.calls).toEqual([[34, false]])
})

test.each([
  ['a call that has ended', 'idle', 0],
  ['a call while another one rings', 'ringing', 9],
  ['a call while another one goes on', 'active', 9],
] as const)('%s cannot be answered on the phone', async (_, state, room) => {
  callState.value = state
  callRoomId.value = room
  await report('answer:12:34:audio:Li')
  expect(vi.mocked(module.callkitEndCall).mock.calls).toEqual([[34, true]])
  expect(acceptCall).not.toHaveBeenCalled()
  expect(callState.value).toBe(state)
})

test.each([
  ['decline:12:34', 34, 'hung up'],
  ['timeout:12:34', 34, 'hung up'],
  ['decline:12:34', 9, 'told the other one'],
  ['decline:0:34', 9, ''],
  ['timeout:12:34', 9, ''],
  ['timeout', 9, ''],
  ['wave:12:34', 34, ''],
])('"%s" while room %i rings: %s', async (event, room, outcome) => {
  callState.value = 'ringing'
  callRoomId.value = room
  await report(event)
  const told = vi.mocked(postCallSignal).mock.calls
  const hungUp = vi.mocked(hangUpCall).mock.calls.length > 0 ? 'hung up' : ''
  expect(hungUp || (told.length > 0 ? 'told the other one' : '')).toBe(outcome)
  for (const call of told) expect(call).toEqual([12, 34, { kind: 'audio', action: 'reject' }])
})

test('without the module calls still ring in the app', async () => {
  vi.mocked(module.callkitStart).mockImplementationOnce(() => {
    throw new Error('missing')
  })
  expect(initCallkit).not.toThrow()
})
