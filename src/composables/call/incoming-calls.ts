import { fetchConversationMessages } from '@/api/conversations'
import { quietly } from '@/api/error-toast'
import type { RealtimeEvent } from '@/api/realtime'
import { translate } from '@/locale/locale'
import { openPage, replacePage } from '@/platform/pages/navigation'
import { pageStack } from '@/platform/pages/page-stack'
import { knownUserId, sessionUserId } from '@/stores/session'
import { parseDateTime } from '@/utils/date-format'
import { msSince } from '@/utils/ms-since'
import { PAGE_CALL, PAGE_CHAT } from '@/utils/page-paths'
import { callPageUrl } from '../push/push-payload'
import { dispatchCallSignal, resetCallLocally, ringIncoming, ringStart } from './call-engine'
import { callMessageKey } from './call-sender'
import { CALL_ACTION_ACCEPT, CALL_ACTION_REJECT, parseCallSignal } from './call-signal'
import {
  callConversationId,
  callInCall,
  callIsCaller,
  callPeerName,
  callRoomId,
  callState,
  showCallMessage,
} from './call-state'
import { isRingTime } from './call-timers'
import {
  firstAnswerKey,
  invitationIndex,
  isCallOver,
  openInvitation,
  pickCallSignal,
  type CallRowRef,
  type StoredSignal,
} from './signal-pick'

/** One invitation can come as an event, as a notification and by the page's address. */
const SAME_INVITATION_MS = 3000

let callSignalWatermark = 0
let lastIncomingCallRoom = 0
let lastIncomingCallAt = 0

/** The signals among a conversation's newest messages, newest first. */
async function readSignals(conversationId: number): Promise<(StoredSignal & CallRowRef)[]> {
  const { list } = await quietly(() =>
    fetchConversationMessages(conversationId, { page: 1, pageSize: 20 }),
  )
  return list
    .filter(({ msgType }) => msgType === 'call')
    .map(({ id, msgType, senderUserId, content, createdAt, imMsgKey }) => ({
      id,
      msgType,
      out: senderUserId === sessionUserId.value,
      signal: parseCallSignal(content),
      createdAt,
      imMsgKey,
    }))
}

/** Whether the user has answered the current call in another window, which it then belongs to. */
function isTakenElsewhere(signals: readonly StoredSignal[]): boolean {
  const roomId = callRoomId.value
  const key = callIsCaller.value ? undefined : firstAnswerKey(signals, roomId)
  const own = [CALL_ACTION_ACCEPT, CALL_ACTION_REJECT].map((action) =>
    callMessageKey(roomId, action),
  )
  return key !== undefined && !own.includes(key)
}

/** Catches up with the other side of a running call; does nothing without one. */
export async function pollCallSignals(): Promise<void> {
  const conversationId = callConversationId.value
  if (callState.value === 'idle' || conversationId <= 0) return
  const signals = await readSignals(conversationId).catch(() => undefined)
  if (!signals || !callInCall.value || callConversationId.value !== conversationId) return
  if (isTakenElsewhere(signals)) return resetCallLocally('answered elsewhere')
  const pick = pickCallSignal(signals, callSignalWatermark, true)
  callSignalWatermark = pick.watermark
  await dispatchCallSignal(pick, conversationId, callPeerName.value)
}

/** Takes what the backend tells of calls. */
export function onCallRealtimeEvent({ type, data }: RealtimeEvent): void {
  if (!data) return
  if (type === 'call_invite')
    void openIncomingCall(data.conversationId ?? 0, data.kind ?? '', data.roomId ?? 0)
  if (type !== 'call_update' || callState.value === 'idle' || !data.action) return
  const pick = {
    action: data.action,
    kind: data.kind ?? '',
    roomId: data.roomId > 0 ? data.roomId : callRoomId.value,
  }
  void dispatchCallSignal(pick, callConversationId.value, callPeerName.value)
  // It may be this user who has answered, in another window.
  if (callState.value === 'ringing') void pollCallSignals()
}

/** Shows a call on a page of its own, unless the page on top shows it already; that of an earlier call makes room. */
export function openCallPage(conversationId: number, kind: string, roomId: number): void {
  const top = pageStack().at(-1)
  const route = `/${top?.route}`
  if (route === PAGE_CHAT || (route === PAGE_CALL && top!.query.room === String(roomId))) return
  const open = route === PAGE_CALL ? replacePage : openPage
  void open(callPageUrl(conversationId, kind, roomId))
}

/** Whether an invitation came before that of the call that rings, which may never have reached the conversation. */
function isEarlier(signals: readonly StoredSignal[], roomId: number): boolean {
  const index = invitationIndex(signals, roomId)
  const ringing = invitationIndex(signals, callRoomId.value)
  if (index < 0 || ringing >= 0) return index > ringing
  return parseDateTime(signals[index]!.createdAt) <= ringStart()
}

/**
 * Whether an invitation may ring: "gone" once it was answered or its call is over, "late" when it came before that of the
 * call that rings.
 */
async function lookUpInvitation(conversationId: number, roomId: number) {
  const signals = conversationId > 0 ? await readSignals(conversationId).catch(() => []) : []
  const invitation = openInvitation(signals, roomId)
  return {
    isLate: isEarlier(signals, roomId),
    isKnown: !!invitation,
    isGone:
      isCallOver(signals, roomId) ||
      firstAnswerKey(signals, roomId) !== undefined ||
      (!!invitation && !isRingTime(invitation.createdAt)),
  }
}

interface InvitationOptions {
  peerName?: string
  /** It was only named by an address, which anybody can write: it rings when the conversation holds it. */
  isUnproven?: boolean
}

/** Rings for a call and shows it; false when it is not taken. Never rejects. */
export async function openIncomingCall(
  conversationId: number,
  kind: string,
  roomId: number,
  { peerName = '', isUnproven = false }: InvitationOptions = {},
): Promise<boolean> {
  /** True when there is a call already; the very same one comes back into sight. */
  const isTaken = (isLate = false) => {
    if (callState.value === 'idle') return false
    if (callRoomId.value === roomId) openCallPage(conversationId, kind, roomId)
    // Whoever calls again has given up the call that still rings, even if that could not be told.
    else if (callState.value === 'ringing' && callConversationId.value === conversationId)
      return isLate
    return true
  }
  if (roomId <= 0 || isTaken()) return false
  const isRepeated =
    roomId === lastIncomingCallRoom && msSince(lastIncomingCallAt) < SAME_INVITATION_MS
  if (isRepeated) return false

  const userId = await knownUserId()
  const { isLate, isKnown, isGone } = await lookUpInvitation(conversationId, roomId)
  if (isTaken(isLate) || userId !== sessionUserId.value) return false
  if (callInCall.value) resetCallLocally('called again')
  if (isGone || (isUnproven && !isKnown)) {
    showCallMessage(translate('commonMessageChat.callGone'))
    return false
  }
  lastIncomingCallRoom = roomId
  lastIncomingCallAt = Date.now()
  ringIncoming(conversationId, peerName, '', kind, roomId)
  openCallPage(conversationId, kind, roomId)
  return true
}
