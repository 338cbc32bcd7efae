import { ApiError } from '@/api/api-error'
import { postConversationMessage, reportSentMessage } from '@/api/conversations'
import { translate } from '@/locale/locale'
import { randomUuid } from '@/utils/random-id'
import { isRefusedByIm } from '../chat/im-refusal'
import { sendThroughIm } from '../chat/im-send'
import { callDiag } from './call-diag'
import {
  buildCallSignal,
  isTerminalCallAction,
  type CallAction,
  type CallKind,
} from './call-signal'
import {
  callConversationId,
  callKind,
  callPeerUserId,
  callRoomId,
  showCallMessage,
} from './call-state'

const historyListeners = new Set<() => Promise<unknown>>()

/** Runs when a call has left its record in a conversation, until the returned function is called. */
export function onCallRecord(listener: () => Promise<unknown>): () => void {
  historyListeners.add(listener)
  return () => historyListeners.delete(listener)
}

/** The room for which this side has told, or is telling, that the call is over. */
let endedRoom = 0

const WINDOW_ID = randomUuid()

/** Marks what this window says of a call: the user may have the app open in others, which ring as well. */
export const callMessageKey = (roomId: number, action: string) => `${WINDOW_ID}-${roomId}-${action}`

/** Tells the other side of a call something that need not ring. */
export function postCallSignal(
  conversationId: number,
  roomId: number,
  { kind, action, duration = 0 }: { kind: CallKind; action: CallAction; duration?: number },
): Promise<void> {
  return postConversationMessage(conversationId, {
    content: buildCallSignal(action, kind, roomId, duration),
    msgType: 'call',
    imMsgKey: callMessageKey(roomId, action),
    fileUrl: '',
    fileName: '',
    fileSize: 0,
  })
}

/** Through the messaging service, so that the other phone rings, and from there into the history. */
async function sendCallInvite(
  conversationId: number,
  roomId: number,
  kind: CallKind,
): Promise<void> {
  const toUserId = String(callPeerUserId.value)
  const content = buildCallSignal('invite', kind, roomId, 0)
  try {
    await reportSentMessage(
      await sendThroughIm({ toUserId, conversationId, msgType: 'call', content }),
    )
  } catch (error) {
    if (!isRefusedByIm(error)) throw error
    await postCallSignal(conversationId, roomId, { kind, action: 'invite' })
  }
}

export const callSignalSender = {
  /** Lets the new call tell its end. */
  armTerminal: () => void (endedRoom = 0),

  /**
   * Tells the other side of the current call. Its end is told once, however many reasons there are. False when the signal
   * could not be sent, which the user has been told.
   */
  async sendSignal(action: CallAction, duration: number): Promise<boolean> {
    const roomId = callRoomId.value
    const conversationId = callConversationId.value
    const isTerminal = isTerminalCallAction(action)
    callDiag('signal-send', `action=${action} room=${roomId}`)
    if (conversationId <= 0) return false
    if (isTerminal) {
      if (endedRoom === roomId) return true
      endedRoom = roomId
    }
    const kind = callKind.value
    try {
      if (action === 'invite') {
        if (callPeerUserId.value <= 0) return false
        await sendCallInvite(conversationId, roomId, kind)
      } else {
        await postCallSignal(conversationId, roomId, { kind, action, duration })
        if (isTerminal) await Promise.all([...historyListeners].map((listener) => listener()))
      }
      return true
    } catch (error) {
      if (isTerminal && endedRoom === roomId) endedRoom = 0
      console.warn('call signal failed', action, error)
      // Failed calls of the backend have been told already.
      if (!(error instanceof ApiError)) showCallMessage(translate('common.networkError'))
      return false
    }
  },
}
