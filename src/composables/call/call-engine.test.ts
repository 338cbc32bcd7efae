/*
 * Plays whole calls against a mocked native module, network and clock, and looks at the shared
 * call state and at what the other side is told. Signals are fed in directly, by realtime events
 * or through a conversation history that the tests fill. Joins stay open until a test answers
 * them, so that it can place an event in between. The modules are loaded once for all tests, so
 * the call has to be reset and its timers run out after each one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ApiError } from '@/api/api-error'
import * as api from '@/api/conversations'
import { setLocale } from '@/locale/locale'
import * as trtc from '@/native-modules/velmor-trtc'
import { onAppClose } from '@/platform/app-hooks'
import { showToast } from '@/platform/device/toast'
import { vibrate } from '@/platform/device/vibration'
import { logout } from '@/stores/auth-hooks'
import { sendThroughIm } from '../chat/im-send'
import {
  acceptCall,
  dispatchCallSignal,
  hangUpCall,
  resetCallLocally,
  ringIncoming,
  startCall,
} from './call-engine'
import { setCallCameraOn } from './call-media'
import { parseCallSignal } from './call-signal'
import {
  callCameraOn,
  callDuration,
  callMiniActive,
  callMuted,
  callNotice,
  callRemoteVideoOff,
  callRoomId,
  callState,
} from './call-state'
import { onCallRealtimeEvent, openIncomingCall, pollCallSignals } from './incoming-calls'
import { useCall } from './use-call'

vi.mock('@/platform/app-hooks', () => ({ onAppClose: vi.fn() }))
vi.mock('@/platform/device/toast', () => ({ showToast: vi.fn() }))
vi.mock('@/platform/device/sound', () => ({ loopSound: () => () => {} }))
vi.mock('@/platform/device/vibration', () => ({ vibrate: vi.fn() }))
vi.mock('@/platform/pages/navigation', () => ({
  openPage: vi.fn(),
  addNavigationInterceptor: () => {},
}))
vi.mock('@/platform/network/request', () => ({ request: vi.fn() }))
vi.mock('../chat/im-send', () => ({ sendThroughIm: vi.fn() }))
vi.mock('@/native-modules/velmor-trtc')
vi.mock('./call-mini', () => ({ minimizeCall: vi.fn() }))
// The record of defaults stays real, since the history is built from it; the requests become mocks
// that each test can answer, hold back or refuse.
vi.mock('@/api/conversations', async (load) => {
  const { ChatMessageRecord } = await load<typeof api>()
  const names = ['fetchConversationMessages', 'postConversationMessage', 'reportSentMessage']
  const calls = [...names, 'fetchImUserSig', 'fetchAllConversations']
  return { ChatMessageRecord, ...Object.fromEntries(calls.map((name) => [name, vi.fn()])) }
})

/** Tells that a device cannot be had any more. */
const [loseDevice] = vi.mocked(trtc.velmorTrtcFollowSwitches).mock.calls[0]!
/**
 * Both handlers are registered while the modules load. They have to be picked up here, as the
 * clean-up after the first test wipes the recorded calls.
 */
const [closeWindow] = vi.mocked(onAppClose).mock.calls[0]!

const CONVERSATION = 12
const ROOM = 4321

type Join = Parameters<typeof trtc.velmorTrtcJoin>[0]
/** The joins that still wait for their answer. */
let joins: Join[] = []
/** What the conversation holds, newest first. */
let history: api.ChatMessageRecord[] = []

/**
 * The sender 5 is the partner whom the calls below name; this user has the id 0. A new record goes
 * to the front, which keeps the newest first.
 */
const store = (action: string, { roomId = ROOM, senderUserId = 5, imMsgKey = '' } = {}) =>
  void history.unshift({
    ...api.ChatMessageRecord,
    id: history.length + 1,
    msgType: 'call',
    content: JSON.stringify({ bizType: 'call', action, roomId }),
    senderUserId,
    imMsgKey,
    createdAt: new Date().toISOString(),
  })

/** What this side has told the other one, as "hangup 75". */
const told = () =>
  vi.mocked(api.postConversationMessage).mock.calls.map(([, { content }]) => {
    const { action, duration } = parseCallSignal(content)!
    return `${action} ${duration}`
  })

/**
 * Speaks of the room of the current or last call, whichever that is, so the signal counts as one
 * about this side's own call.
 */
const hear = (action: string) =>
  dispatchCallSignal({ action, kind: 'audio', roomId: callRoomId.value }, CONVERSATION, 'Li')
const call = (kind: 'audio' | 'video' = 'audio') => startCall(CONVERSATION, 'Li', '', 5, kind)
const ring = (kind = 'audio', roomId = ROOM) =>
  ringIncoming(CONVERSATION, 'Li', 'face', kind, roomId)
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms)

/**
 * Brings a call of this side to the point where both are connected. The accept signal waits for
 * the join, so it can be awaited only after the join has been answered; awaiting it earlier would
 * hang.
 */
async function talk(kind: 'audio' | 'video' = 'audio') {
  await call(kind)
  const accepted = hear('accept')
  await pass(0)
  joins.pop()!.success()
  await accepted
}

beforeEach(async () => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  await setLocale('en')
  joins = []
  history = []
  vi.mocked(trtc.velmorTrtcAvailable).mockReturnValue(true)
  vi.mocked(trtc.velmorTrtcAloneMs).mockReturnValue(0)
  const startedAt = Date.now()
  // The talk is measured from the start of the test, by the same fake clock that the tests move.
  vi.mocked(trtc.velmorTrtcTalkMs).mockImplementation(() => Date.now() - startedAt)
  vi.mocked(trtc.velmorTrtcRemoteVideoState).mockReturnValue('')
  vi.mocked(trtc.velmorTrtcRequestPermission).mockImplementation(({ success }) => success())
  vi.mocked(trtc.velmorTrtcPreviewStart).mockImplementation(({ success }) => success())
  // Joins are only collected, so that each test decides when and how one is answered.
  vi.mocked(trtc.velmorTrtcJoin).mockImplementation((join) => void joins.push(join))
  vi.mocked(sendThroughIm).mockResolvedValue({} as api.SentMessageReport)
  vi.mocked(api.fetchImUserSig).mockResolvedValue({ sdkAppId: 1, userId: '1', userSig: 's' })
  // Reads the history at the time of the request, so what a test stores later is seen by the next
  // request.
  vi.mocked(api.fetchConversationMessages).mockImplementation(async () => ({
    total: history.length,
    page: 1,
    list: history,
  }))
})

// The reset comes first and the minute after it, while time is still faked, so that timers of this
// call cannot fire in the next test.
afterEach(async () => {
  resetCallLocally('test over')
  await pass(60_000)
  vi.useRealTimers()
  vi.restoreAllMocks()
  vi.clearAllMocks()
})

test('a call that is answered goes on until somebody hangs up, and counts by the clock', async () => {
  await call()
  // The invitation went through the messaging service, which is why it does not appear in what was
  // told below.
  expect([callState.value, vi.mocked(sendThroughIm).mock.calls.length]).toEqual(['calling', 1])
  // The same answer may come twice before the join is done; it must lead to one join.
  const first = hear('accept')
  const second = hear('accept')
  await pass(0)
  expect(joins).toHaveLength(1)
  joins[0]!.success()
  await Promise.all([first, second])
  expect(callState.value).toBe('active')
  // A phone that sleeps runs no timers.
  vi.setSystemTime(Date.now() + 74_000)
  await pass(1000)
  // The jump of 74 s and one second of running timers make 75; a count of ticks would show 1.
  expect(callDuration.value).toBe(75)
  await hangUpCall()
  // The second hang-up finds no call and tells nothing.
  await hangUpCall()
  expect(told()).toEqual(['hangup 75'])
  expect([callState.value, callDuration.value]).toEqual(['idle', 0])
  expect(trtc.velmorTrtcLeave).toHaveBeenCalled()
})

test.each([
  ['who is rejected', () => hear('reject')],
  [
    'whose partner never joined',
    () => {
      // Nine seconds have passed, but without time talked together the duration told is 0.
      vi.mocked(trtc.velmorTrtcTalkMs).mockReturnValue(0)
      return hangUpCall()
    },
  ],
])('nobody has talked %s', async (_, end) => {
  await talk()
  await pass(9000)
  await end()
  expect([callState.value, told()]).toEqual(['idle', ['hangup 0']])
})

// When the messaging service fails, the invitation is posted to the backend instead. Its refusal
// ends the call, and a toast here would show the reason twice.
test('whom the messaging service does not call for the user, the backend tells why', async () => {
  vi.mocked(sendThroughIm).mockRejectedValue(new Error('20007 blocked by this user'))
  const reason = new ApiError(409, 'This user does not accept your messages')
  vi.mocked(api.postConversationMessage).mockRejectedValueOnce(reason)
  await call()
  await pass(0)
  expect([told(), callState.value]).toEqual([['invite 0'], 'idle'])
  // The HTTP client has shown the reason.
  expect(showToast).not.toHaveBeenCalled()
})

// A caller takes leave with a hangup and a callee with a reject, by hand or after 45 s without an
// answer. Only a callee whose caller has given up tells nothing.
test.each([
  ['the caller gives up', () => call(), () => hangUpCall(), ['hangup 0']],
  ['the callee declines', () => ring(), () => hangUpCall(), ['reject 0']],
  ['nobody answers the caller', () => call(), () => pass(45_000), ['hangup 0']],
  ['the callee does not answer', () => ring(), () => pass(45_000), ['reject 0']],
  ['the other one declines', () => call(), () => hear('reject'), ['hangup 0']],
  ['the other one gives up', () => ring(), () => hear('hangup'), []],
])('%s: the call ends, and that is told once', async (_, begin, end, signals) => {
  await begin()
  await end()
  // A late reject and another minute must add no second signal.
  await hear('reject')
  await pass(60_000)
  expect([callState.value, told()]).toEqual(['idle', signals])
})

test('on a slow line, nothing of an earlier call stands in the way of the next one', async () => {
  // Stands for a request that gets no answer at all; whatever waited for it would block the next
  // call.
  const never = new Promise<never>(() => {})
  vi.mocked(sendThroughIm).mockReturnValueOnce(never)
  await call()
  await hangUpCall()
  await call()
  expect([callState.value, vi.mocked(sendThroughIm).mock.calls.length]).toEqual(['calling', 2])
  await hangUpCall()

  const { screen } = useCall()
  ring()
  // The first answer hangs on this request, so its key stays busy until the call is over.
  vi.mocked(api.postConversationMessage).mockReturnValueOnce(never)
  screen.value.onAccept()
  await pass(0)
  expect(screen.value.answering).toBe(true)
  await hear('hangup')
  ring('audio', ROOM + 1)
  // The new call must begin with a free key, although the old request is still open.
  expect(screen.value.answering).toBe(false)
  screen.value.onAccept()
  await pass(0)
  // Only the second answer got through, so there is one join, not two.
  expect(joins).toHaveLength(1)
})

test('a join that comes about too late is left at once, and the next call is heard', async () => {
  await call()
  const accepted = hear('accept')
  await pass(0)
  await hangUpCall()
  // Forgets the leave of the hang-up itself, so that only one caused by the late join can satisfy
  // the check.
  vi.mocked(trtc.velmorTrtcLeave).mockClear()
  joins[0]!.success()
  await accepted
  expect(trtc.velmorTrtcLeave).toHaveBeenCalled()
  expect(callState.value).toBe('idle')

  await talk()
  expect(callState.value).toBe('active')
})

test('the end of an earlier join does not cut off the call that has followed it', async () => {
  await call()
  void hear('accept')
  await pass(0)
  await hangUpCall()
  // Kept aside before the next call adds its own join, which is the one that talk() takes from the
  // end and answers.
  const [late] = joins
  await talk()
  vi.mocked(trtc.velmorTrtcLeave).mockClear()
  // The old join reports success and then its end. Leaving now, or ending the call, would hit the
  // newer one.
  late!.success()
  late!.fail('left')
  // Lets the time limit of a join run out as well, which must not touch the call either.
  await pass(10_000)
  expect(trtc.velmorTrtcLeave).not.toHaveBeenCalled()
  expect(callState.value).toBe('active')
})

test('a call that is over before its credentials come turns no microphone on', async () => {
  // Is replaced by the resolver once the credentials are asked for, so the test can deliver them
  // after the hangup.
  let arrive = () => {}
  vi.mocked(api.fetchImUserSig).mockImplementation(
    () =>
      new Promise(
        (resolve) => (arrive = () => resolve({ sdkAppId: 1, userId: '1', userSig: 's' })),
      ),
  )
  await call()
  void hear('accept')
  await pass(0)
  await hear('hangup')
  arrive()
  await pass(0)
  // Joining is what would open the microphone, so the state has to be looked at again after the
  // credentials arrive.
  expect(trtc.velmorTrtcJoin).not.toHaveBeenCalled()
})

// Each row ends an open join in another way: by the limit of 10 s or by an error of the native
// module, which is translated into a text for the user.
test.each([
  ['without an answer', () => pass(10_000), 'Network error, please try again'],
  [
    'refused by the user',
    () => joins[0]!.fail('ERR_PERMISSION_DENIED'),
    'Microphone permission required',
  ],
  [
    'without a microphone',
    () => joins[0]!.fail('ERR_NO_MICROPHONE'),
    'No microphone was found on this device',
  ],
  [
    'while another app has the microphone',
    () => joins[0]!.fail('ERR_MEDIA'),
    'Could not connect audio or video. Please try again',
  ],
])('a join %s ends the call with a notice', async (_, end, notice) => {
  ring()
  void acceptCall()
  await pass(0)
  await end()
  await pass(0)
  // The partner has already been told "accept", so the failed join has to be taken back with a
  // reject.
  expect([callState.value, callNotice.value, told()]).toEqual([
    'idle',
    notice,
    ['accept 0', 'reject 0'],
  ])
})

test('what has become of a call that was made small covers no page', async () => {
  // While the call is shown small, the reason appears as a toast, and the notice stays empty so
  // that nothing is left to cover the page later.
  callMiniActive.value = true
  await call()
  void hear('accept')
  await pass(0)
  joins[0]!.fail('ERR_NO_MICROPHONE')
  await pass(0)
  callMiniActive.value = false
  expect(callNotice.value).toBe('')
  expect(showToast).toHaveBeenCalledWith('No microphone was found on this device')
})

test('an answer silences the phone at once, and it rings on when that does not get through', async () => {
  const rings = vi.mocked(vibrate)
  ring()
  let fail = () => {}
  vi.mocked(api.postConversationMessage).mockImplementationOnce(
    () => new Promise((_, reject) => (fail = () => reject(new Error('no network')))),
  )
  void acceptCall()
  await pass(0)
  // Drops the vibrations from before the answer; from here on there must be none until the request
  // fails.
  rings.mockClear()
  await pass(4000)
  expect(rings).not.toHaveBeenCalled()
  fail()
  await pass(0)
  // The ringing resumes at once with the failure and does not wait for its next turn.
  expect(rings).toHaveBeenCalledOnce()
  expect(callState.value).toBe('ringing')
})

test('a call that is answered in its last second is not cut off while the two are being connected', async () => {
  ring()
  await pass(44_000)
  // Holds the answer back over the end of the ringing: 44 s and 2 s are past the limit of 45.
  let arrive = () => {}
  vi.mocked(api.postConversationMessage).mockImplementationOnce(
    () => new Promise((resolve) => (arrive = resolve)),
  )
  void acceptCall()
  await pass(2000)
  arrive()
  // Stays below the 10 s that a join may take, so only the ring limit could cut the call off here.
  await pass(9000)
  joins[0]!.success()
  await pass(0)
  expect([callState.value, told()]).toEqual(['active', ['accept 0']])
  resetCallLocally('next')

  // The same from the caller's side, where 44 s and 9 s make 53. The join is the second one, as
  // the first was not removed from the list.
  await call()
  await pass(44_000)
  void hear('accept')
  await pass(9000)
  joins[1]!.success()
  await pass(0)
  expect([callState.value, told()]).toEqual(['active', ['accept 0']])
})

test('an answer that does not get through leaves the call no more time to ring than it had', async () => {
  // The ringing has 5 s left after these 40. A failed answer must not begin the 45 s anew.
  ring()
  await pass(40_000)
  vi.mocked(api.postConversationMessage).mockRejectedValueOnce(new Error('no network'))
  await acceptCall()
  expect(callState.value).toBe('ringing')
  await pass(5000)
  // The answer is listed though its request failed, since what is compared are the posts that were
  // tried.
  expect([callState.value, told()]).toEqual(['idle', ['accept 0', 'reject 0']])
})

test('an answer proves that the invitation came, though its own reply was lost', async () => {
  let lose = () => {}
  vi.mocked(sendThroughIm).mockReturnValueOnce(
    new Promise((_, reject) => (lose = () => reject(new Error('no network')))),
  )
  await call()
  void hear('accept')
  await pass(0)
  // The invitation is reported as failed only after the partner has accepted. Taking that as a
  // failed call would end one that is being connected.
  lose()
  await pass(0)
  joins[0]!.success()
  await pass(0)
  expect(callState.value).toBe('active')
})

test('what was switched while it rang holds in the call', async () => {
  ring('video')
  callCameraOn.value = false
  setCallCameraOn(false)
  // Forgets the switching above, so that the calls compared are those of the answer and of the
  // join.
  vi.mocked(trtc.velmorTrtcCamera).mockClear()
  void acceptCall()
  await pass(0)
  // At once, so that its light stays out while the two are being connected.
  expect(vi.mocked(trtc.velmorTrtcCamera).mock.calls).toEqual([[false]])
  joins[0]!.success()
  // The choice is applied again once the join is done, so that a camera opened by joining does not
  // come on against it.
  expect(vi.mocked(trtc.velmorTrtcCamera).mock.calls).toEqual([[false], [false]])
})

test('a second call while one goes on is refused, whoever begins it', async () => {
  // Both ways in are tried against the active call. The user's own attempt gets a toast, while
  // foreign invitations are passed over, and the room stays the same.
  await talk()
  const room = callRoomId.value
  await call()
  expect(showToast).toHaveBeenCalledWith('Another call is in progress')
  ring('audio', 9)
  await dispatchCallSignal({ action: 'invite', kind: 'audio', roomId: 9 }, 3, 'Wu')
  expect([callState.value, callRoomId.value]).toEqual(['active', room])
})

// An empty reason means that the question is never answered, which the limit of 8 s ends. When
// permission cannot be asked for at all, the call goes on.
test.each([
  ['ERR_PERMISSION_DENIED', 'Microphone permission required'],
  ['ERR_PERMISSION_FOREVER', /blocked/],
  ['', /did not respond/],
  ['ERR_NO_MICROPHONE', 'No microphone was found on this device'],
  ['ERR_PERMISSION_UNAVAILABLE', undefined],
])('the microphone is asked for first: %j', async (reason, text) => {
  vi.mocked(trtc.velmorTrtcRequestPermission).mockImplementation(
    ({ fail }) => void (reason && fail(reason)),
  )
  const started = call()
  await pass(8000)
  await started
  expect(callState.value).toBe(text ? 'idle' : 'calling')
  if (text) expect(showToast).toHaveBeenCalledWith(expect.stringMatching(text))
})

test('whoever has no camera calls and answers with the microphone alone, and the key says so', async () => {
  // The question for both devices fails for want of a camera, while the one for the microphone
  // alone succeeds.
  vi.mocked(trtc.velmorTrtcRequestPermission).mockImplementation(({ video, success, fail }) =>
    video ? fail('ERR_NO_CAMERA') : success(),
  )
  await talk('video')
  expect([callState.value, callCameraOn.value]).toEqual(['active', false])
  await hangUpCall()

  // For the callee it is the preview that fails while it rings; the answer then has to go without
  // the camera too.
  vi.mocked(trtc.velmorTrtcPreviewStart).mockImplementation(({ fail }) => fail('denied'))
  ring('video')
  await pass(0)
  expect(callCameraOn.value).toBe(false)
  void acceptCall()
  await pass(0)
  joins.pop()!.success()
  await pass(0)
  expect([callState.value, callCameraOn.value]).toEqual(['active', false])
  // A missing camera does not stop the call, so no error is shown.
  expect(showToast).not.toHaveBeenCalled()
})

test('a question that is still open about a call that is over stands in the way of no other', async () => {
  // The first question for the microphone stays open for good; the one for the second call is
  // answered at once.
  vi.mocked(trtc.velmorTrtcRequestPermission).mockImplementationOnce(() => {})
  ring()
  void acceptCall()
  await hear('hangup')
  ring('audio', ROOM + 1)
  void acceptCall()
  // The first question reaches its limit here. Its call is over, so it must neither show a text
  // nor end the second call.
  await pass(8000)
  expect(joins).toHaveLength(1)
  expect(showToast).not.toHaveBeenCalled()
})

test('a device that is lost shows as off', async () => {
  await talk('video')
  // The native module reports the loss, and the switches have to follow, or they would show a
  // device as on that is gone.
  loseDevice('microphone', 'ERR_NO_MICROPHONE')
  expect(showToast).toHaveBeenCalledWith('No microphone was found on this device')
  loseDevice('camera', 'ERR_NO_CAMERA')
  expect(showToast).toHaveBeenCalledWith('Camera unavailable')
  expect([callMuted.value, callCameraOn.value]).toEqual([true, false])
})

test('whoever is alone for too long hangs up', async () => {
  await talk()
  // One millisecond below the limit the call goes on; 15 s exactly are enough to end it. The 5 s
  // and 1 s that pass make the duration of 6.
  vi.mocked(trtc.velmorTrtcAloneMs).mockReturnValue(14_999)
  await pass(5000)
  expect(callState.value).toBe('active')
  vi.mocked(trtc.velmorTrtcAloneMs).mockReturnValue(15_000)
  await pass(1000)
  expect([callState.value, told()]).toEqual(['idle', ['hangup 6']])
})

test('closing a window leaves a call to the others that ring, and ends one that was taken there', async () => {
  ring()
  // While it rings, other windows may still take the call, so a reject from this one would end it
  // for them.
  closeWindow(undefined)
  await pass(0)
  expect(told()).toEqual([])
  void acceptCall()
  await pass(0)
  // After the answer the call belongs to this window, and closing it has to tell the partner.
  closeWindow(undefined)
  await pass(0)
  expect(told()).toEqual(['accept 0', 'reject 0'])
})

test('signing out ends the call', async () => {
  await talk()
  logout()
  await pass(0)
  // The duration is 0 because the clock has not moved since the start of the test.
  expect([callState.value, told()]).toEqual(['idle', ['hangup 0']])
  expect(trtc.velmorTrtcLeave).toHaveBeenCalled()

  // What became of one user's call is not for the next one to read.
  callNotice.value = 'Microphone permission required'
  // A second sign-out without a call must still clear the text left on the screen.
  logout()
  await pass(0)
  expect(callNotice.value).toBe('')
})

test("the other one's picture may take three seconds, and is gone at once with their camera", async () => {
  await talk('video')
  // Without word of the partner's camera the picture counts as pending for 3 s, here 2500 and 500
  // ms, and then as off.
  await pass(2500)
  expect(callRemoteVideoOff.value).toBe(false)
  await pass(500)
  expect(callRemoteVideoOff.value).toBe(true)
  vi.mocked(trtc.velmorTrtcRemoteVideoState).mockReturnValue('1')
  await pass(500)
  expect(callRemoteVideoOff.value).toBe(false)
  // A camera that is reported as off needs no such patience: the next look at it, within 500 ms,
  // shows it.
  vi.mocked(trtc.velmorTrtcRemoteVideoState).mockReturnValue('0')
  await pass(500)
  expect(callRemoteVideoOff.value).toBe(true)
})

test('an invitation rings once, however it comes, and not when its call is over', async () => {
  // The realtime event and the history speak of the same room, so the second way in must not ring
  // again.
  store('invite')
  onCallRealtimeEvent({
    type: 'call_invite',
    data: { conversationId: CONVERSATION, kind: 'video', roomId: ROOM },
  })
  await pass(0)
  expect(callState.value).toBe('ringing')
  expect(await openIncomingCall(CONVERSATION, 'video', ROOM)).toBe(false)
  // The hangup names no room and still ends the call that rings here.
  onCallRealtimeEvent({ type: 'call_update', data: { action: 'hangup', kind: 'video', roomId: 0 } })
  expect(callState.value).toBe('idle')
  // The room of a call that has ended is remembered: its notification, opened late, does not bring
  // it back.
  expect(await openIncomingCall(CONVERSATION, 'video', ROOM)).toBe(false)
  expect(showToast).not.toHaveBeenCalled()

  await pass(3000)
  store('hangup')
  expect(await openIncomingCall(CONVERSATION, 'video', ROOM)).toBe(false)
  expect(showToast).toHaveBeenCalledWith('The call has ended')
})

/**
 * Names the first call's room, even when a newer one is ringing by then.
 */
const hearOfHangup = () =>
  onCallRealtimeEvent({
    type: 'call_update',
    data: { action: 'hangup', kind: 'audio', roomId: ROOM },
  })

/** The same one calls anew, which the conversation then holds. */
function callAgain(roomId: number) {
  // Stored before the event, so that the check against the conversation finds the new invitation
  // as the newest.
  store('invite', { roomId })
  onCallRealtimeEvent({
    type: 'call_invite',
    data: { conversationId: CONVERSATION, kind: 'audio', roomId },
  })
}

test.each([
  ['whose end was never heard of', 81, () => {}],
  ['whose end is heard of late', 82, hearOfHangup],
  ['which was answered just now', 83, () => void acceptCall()],
])('whoever calls again rings anew in place of the call %s', async (_, next, meanwhile) => {
  // The first call is in the history as well, which allows the two to be put in order.
  store('invite')
  ring()
  callAgain(next)
  meanwhile()
  await pass(0)
  // The end of the first call arrives after the second has taken its place, and must not end that
  // one.
  hearOfHangup()
  expect([callState.value, callRoomId.value]).toEqual(['ringing', next])
  void acceptCall()
  await pass(0)
  joins.pop()!.success()
  await pass(0)
  // Once the call is active, a further invitation of the same partner no longer replaces it.
  callAgain(next + 10)
  await pass(0)
  expect([callState.value, callRoomId.value]).toEqual(['active', next])
})

test('whoever calls again rings anew also when the first call never reached the conversation', async () => {
  // This call only rings and is not stored, so its age cannot be compared by its place in the
  // history.
  ring()
  await pass(5000)
  callAgain(84)
  await pass(0)
  expect([callState.value, callRoomId.value]).toEqual(['ringing', 84])
})

test('neither somebody else nor an earlier call of the same one takes the place of a call that rings', async () => {
  store('invite')
  // The newer invitation is the one that rings; the older one below it has to be recognised as
  // past.
  store('invite', { roomId: ROOM + 1 })
  ring('audio', ROOM + 1)
  expect(await openIncomingCall(CONVERSATION, 'audio', ROOM)).toBe(false)
  // An invitation from another conversation does not replace it, whatever its age.
  expect(await openIncomingCall(CONVERSATION + 1, 'audio', ROOM + 2)).toBe(false)
  // What was read before the call came does not know it yet.
  history.shift()
  expect(await openIncomingCall(CONVERSATION, 'audio', ROOM)).toBe(false)
  expect(callRoomId.value).toBe(ROOM + 1)
})

test('the notification of a call that is long over makes nothing ring', async () => {
  store('invite', { roomId: 76 })
  // The invitation is as old as the time a call rings, so nobody can still be waiting.
  await pass(45_000)
  expect(await openIncomingCall(CONVERSATION, 'audio', 76)).toBe(false)
  expect(showToast).toHaveBeenCalledWith('The call has ended')
})

test('an address alone makes nothing ring', async () => {
  // Unproven means that only an address names the call, so the conversation has to confirm it with
  // a recent invitation.
  const open = (roomId: number) =>
    openIncomingCall(CONVERSATION, 'audio', roomId, { isUnproven: true })
  // Room 77 is not in the history, 78 is there but 45 s old, and 79 is fresh and rings.
  expect(await open(77)).toBe(false)
  store('invite', { roomId: 78 })
  await pass(45_000)
  expect(await open(78)).toBe(false)
  store('invite', { roomId: 79 })
  expect(await open(79)).toBe(true)
})

test.each(['accept', 'reject'])(
  'a call that the user has met with "%s" in another window stops ringing here, without a word',
  async (action) => {
    store('invite')
    ring()
    // This user is nobody in this test: 0.
    store(action, { senderUserId: 0, imMsgKey: 'another window' })
    await pollCallSignals()
    // The other window has already told the partner, so a signal from here would be one too many.
    expect([callState.value, told()]).toEqual(['idle', []])
  },
)

test('a phone that has slept while it rang does not end the call that was taken elsewhere', async () => {
  ring()
  // The clock jumps ten minutes while the timers stand still, as on a sleeping phone. The ring
  // limit fires late, and a reject then could end a call that was answered on another device.
  vi.setSystemTime(Date.now() + 600_000)
  await pass(45_000)
  expect([callState.value, told()]).toEqual(['idle', []])
})

test('what this window has said itself does not end its call', async () => {
  store('invite')
  ring()
  // Stores the answer with the key that this window sent along. By that key the poll tells its own
  // words from those of another window, which would stop the call here.
  vi.mocked(api.postConversationMessage).mockImplementation(async (_, { imMsgKey }) =>
    store('accept', { senderUserId: 0, imMsgKey }),
  )
  void acceptCall()
  await pass(0)
  await pollCallSignals()
  joins[0]!.success()
  await pass(0)
  expect(callState.value).toBe('active')
})
