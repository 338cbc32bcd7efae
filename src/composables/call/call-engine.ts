import { fetchConversationMessages } from '@/api/conversations'
import { quietly } from '@/api/error-toast'
import { translate } from '@/locale/locale'
import { callkitAppActive, callkitRinging } from '@/native-modules/velmor-callkit'
import { velmorTrtcAloneMs, velmorTrtcTalkMs } from '@/native-modules/velmor-trtc'
import { onAppClose } from '@/platform/app-hooks'
import { beforeLogoutHooks, logoutHooks } from '@/stores/auth-hooks'
import { knownUserId, sessionUserId } from '@/stores/session'
import { backendNow } from '@/utils/backend-clock'
import { msSince } from '@/utils/ms-since'
import { loadPeerInfo, resolvePeerAvatar } from '../chat/conversation-lookup'
import type { ChatMessage } from '../chat/chat-message'
import { decideCall, type CallSignalPick } from './call-decision'
import { callDiag, callDiagSince, yesNo } from './call-diag'
import { joinCall } from './join-call'
import {
  leaveCallMedia,
  startCallPreview,
  startRemoteVideoPoll,
  stopCallPreview,
} from './call-media'
import { ensureCallPermission, trtcUnavailableText } from './call-permission'
import { callSignalSender } from './call-sender'
import { CALL_KIND_AUDIO, CALL_KIND_VIDEO, type CallKind } from './call-signal'
import {
  callCameraOn,
  callDuration,
  callIsCaller,
  callKind,
  callMiniActive,
  callNotice,
  callPeerAvatar,
  callPeerName,
  callPreviewOn,
  callRoomId,
  callState,
  dismissCallNotice,
  resetCallSwitches,
  sameCall,
  setCall,
  showCallMessage,
} from './call-state'
import { callTimers, RING_MS } from './call-timers'

const { sendSignal, armTerminal } = callSignalSender

/** So long somebody waits for the other one to come, or to come back, before hanging up. */
const ALONE_MS = 15_000

/** With what a busy phone may be late by. */
const AWAKE_RING_MS = RING_MS + 5000

/** Fits 32 bits, and is another one for each call. */
const newRoomId = () => (Date.now() % 1e8) + Math.floor(Math.random() * 1e4)

/** Ends everything that a call has turned on. */
function stopCall(): void {
  callTimers.stopAll()
  stopCallPreview()
  callPreviewOn.value = false
  leaveCallMedia()
  callState.value = 'idle'
  callNotice.value = ''
}

/** Calls somebody from their chat. */
export async function startChatCall(
  conversationId: number,
  peerName: string,
  chatRows: readonly ChatMessage[],
  kind: CallKind,
): Promise<void> {
  callDiag('before startCall', `state=${callState.value}`)
  const peer = await loadPeerInfo(conversationId, await knownUserId())
  const avatar = await resolvePeerAvatar(chatRows, conversationId)
  await startCall(conversationId, peerName, avatar, peer?.peerUserId ?? 0, kind)
  callDiag('startCall returned', `state=${callState.value}`)
}

export async function startCall(
  conversationId: number,
  peerName: string,
  peerAvatar: string,
  peerUserId: number,
  kind: CallKind,
): Promise<void> {
  if (callState.value !== 'idle') return showCallMessage(translate('commonMessageChat.callBusy'))
  const unavailable = trtcUnavailableText()
  if (unavailable) return showCallMessage(unavailable)
  if (conversationId <= 0) return
  const allowedKind = await ensureCallPermission(kind)
  if (callState.value !== 'idle' || !allowedKind) return

  const roomId = newRoomId()
  setCall({ conversationId, peerName, peerAvatar, peerUserId, kind, roomId, isCaller: true })
  callCameraOn.value = allowedKind === kind
  armTerminal()
  callState.value = 'calling'
  // On a slow line the call may be over, and the next one wanted, before the invitation is known to have got through.
  void invite()
}

/** Lets the other side of the new call ring. */
async function invite(): Promise<void> {
  const isStillCalling = sameCall()
  const isSent = await sendSignal('invite', 0)
  // Whoever has answered meanwhile was reached, also when only the reply to the invitation was lost.
  if (!isStillCalling() || activatingRoom === callRoomId.value) return
  if (!isSent) return stopCall()
  callTimers.startRing(() => {
    if (!isStillCalling()) return
    callDiag('ring timeout fired', '(local never reached active)')
    stopCall()
    void sendSignal('hangup', 0)
  })
}

/** Whether the phone's own call screen rings before the user's eyes; then the app keeps silent. */
function systemCallRinging(): boolean {
  try {
    return callkitAppActive() && callkitRinging()
  } catch {
    return false
  }
}

let ringStartedAt = 0

/** When the call began to ring here, by the backend's clock. */
export const ringStart = (): number => backendNow() - msSince(ringStartedAt)

/** Rings until the user answers or the call's time is up. */
function ringOn(): void {
  if (!systemCallRinging()) callTimers.startVibrate()
  const isStillRinging = sameCall()
  const end = () => {
    if (!isStillRinging()) return
    resetCallLocally('')
    // A phone that has slept meanwhile says nothing: the user may long be talking in another window.
    if (msSince(ringStartedAt) < AWAKE_RING_MS) void sendSignal('reject', 0)
  }
  callTimers.startRing(end, RING_MS - msSince(ringStartedAt))
}

/** Finds out who calls, by the newest message of theirs. */
async function lookupRingingPeer(conversationId: number): Promise<void> {
  const isStillRinging = sameCall()
  const { list } = await quietly(() =>
    fetchConversationMessages(conversationId, { page: 1, pageSize: 20 }),
  )
  const newest = list.find(({ senderUserId }) => senderUserId !== sessionUserId.value)
  if (!newest || !isStillRinging()) return
  callPeerName.value ||= newest.senderUserName
  callPeerAvatar.value ||= newest.senderUserAvatar
}

/** Rings for a call of somebody, unless there is one already. */
export function ringIncoming(
  conversationId: number,
  peerName: string,
  peerAvatar: string,
  kind: string,
  roomId: number,
): void {
  if (callState.value !== 'idle') return
  const isVideo = kind === CALL_KIND_VIDEO
  setCall({
    conversationId,
    peerName,
    peerAvatar,
    kind: isVideo ? CALL_KIND_VIDEO : CALL_KIND_AUDIO,
    roomId,
    isCaller: false,
  })
  armTerminal()
  callState.value = 'ringing'
  const isStillRinging = sameCall()
  if (conversationId > 0 && !(peerName && peerAvatar))
    lookupRingingPeer(conversationId).catch(() => {})
  if (isVideo) {
    void startCallPreview(true).then((isOn) => {
      if (!isStillRinging()) return
      callPreviewOn.value = isOn
      callCameraOn.value &&= isOn
    })
  }
  ringStartedAt = Date.now()
  ringOn()
}

/** Takes the call that rings. */
export async function acceptCall(): Promise<void> {
  if (callState.value !== 'ringing') return showCallMessage(translate('commonMessageChat.callGone'))
  const isStillRinging = sameCall()
  // A camera that films already is there, and that of somebody who does not want to be seen stays dark.
  const triesCamera = callCameraOn.value && !callPreviewOn.value
  const kind = triesCamera ? callKind.value : CALL_KIND_AUDIO
  const allowedKind = await ensureCallPermission(kind)
  if (!allowedKind || !isStillRinging()) return
  callCameraOn.value &&= allowedKind === kind
  // Also on a slow line the answer silences the phone, and was in time.
  callTimers.stopAll()
  const isSent = await sendSignal('accept', 0)
  if (!isStillRinging()) return
  if (isSent) await activateCall()
  else ringOn()
}

/** The room whose call is being connected, 0 for none. */
let activatingRoom = 0

/** Connects the two and lets their call begin, or ends it with a notice of what has failed. */
export async function activateCall(): Promise<void> {
  const roomId = callRoomId.value
  if (activatingRoom === roomId) return
  activatingRoom = roomId
  const isSame = sameCall()
  const startedAt = Date.now()
  callDiag(
    'activate-enter',
    `caller=${yesNo(callIsCaller.value)} kind=${callKind.value} room=${roomId}`,
  )
  callTimers.stopAll()
  stopCallPreview()
  callDiag('preview-stop', `wasOn=${Number(callPreviewOn.value)}`)
  callPreviewOn.value = false

  const failure = await joinCall(isSame)
  callDiagSince('media-ready', startedAt, `ok=${yesNo(!failure)}`)
  if (activatingRoom === roomId) activatingRoom = 0
  if (!isSame()) return
  if (failure) {
    stopCall()
    if (callMiniActive.value) showCallMessage(failure)
    else callNotice.value = failure
    await sendSignal(callIsCaller.value ? 'hangup' : 'reject', 0)
  } else beginTalk()
}

function beginTalk(): void {
  callState.value = 'active'
  callDiag('state-active', `room=${callRoomId.value}`)
  callDuration.value = 0
  if (callKind.value === CALL_KIND_VIDEO) startRemoteVideoPoll()
  callTimers.startTick(() => {
    callDuration.value = Math.floor(velmorTrtcTalkMs() / 1000)
    if (velmorTrtcAloneMs() < ALONE_MS) return
    showCallMessage(translate('commonMessageChat.callGone'))
    void hangUpCall()
  })
}

/** Ends, cancels or declines the call: here at once, then for the other side. */
export async function hangUpCall(): Promise<void> {
  const state = callState.value
  if (state === 'idle') return
  // The shortest talk is none that never came about.
  const hasTalked = state === 'active' && velmorTrtcTalkMs() > 0
  const duration = hasTalked ? Math.max(callDuration.value, 1) : 0
  stopCall()
  const isSame = sameCall()
  await sendSignal(state === 'ringing' ? 'reject' : 'hangup', duration)
  if (isSame()) callDuration.value = 0
}

/** Ends the call on this side alone. A call that goes on ends only for a reason. */
export function resetCallLocally(reason: string): void {
  if (!reason && callState.value === 'active')
    return callDiag('local-reset', 'ignored (no reason, active)')
  callDiag('local-reset', `was=${callState.value} reason=${reason}\n${new Error().stack}`)
  stopCall()
  resetCallSwitches()
}

/** Acts on what the other side has said. */
export async function dispatchCallSignal(
  pick: CallSignalPick,
  conversationId: number,
  peerName: string,
): Promise<void> {
  const act = decideCall(pick, {
    state: callState.value,
    roomId: callRoomId.value,
    isCaller: callIsCaller.value,
  })
  if (act === 'ring') ringIncoming(conversationId, peerName, '', pick.kind, pick.roomId)
  if (act === 'activate') await activateCall()
  if (act === 'end' || act === 'end-and-hangup') {
    if (callState.value !== 'idle') resetCallLocally(`sig:${act}/${pick.action}`)
    // Whoever is rejected has not talked, even if he was there before the other one.
    if (act === 'end-and-hangup') await sendSignal('hangup', 0)
  }
}

// Nobody goes on listening for whoever comes next.
beforeLogoutHooks.push(hangUpCall)
logoutHooks.push(() => {
  dismissCallNotice()
  if (callState.value !== 'idle') resetCallLocally('session over')
})
onAppClose(() => {
  // Whoever closes one of several windows that ring may answer in another one.
  const isBeingRung = callState.value === 'ringing' && callTimers.isRinging()
  if (!isBeingRung) void hangUpCall()
})
