import type { MessageType } from '../../src/api/conversations'
import type { Backend } from '../core/backend'
import { timeFromNow } from '../core/clock'
import { sendEvent } from '../core/realtime'
import type { MessageRow } from './schema'

const ACTIONS = ['invite', 'accept', 'hangup', 'reject'] as const

/** What the apps of two people tell each other about a call, as the content of a message. */
export interface CallSignal {
  bizType: 'call'
  action: (typeof ACTIONS)[number]
  callType: 'audio' | 'video'
  /** Names the call. */
  roomId: number
  /** Seconds that the call has lasted, given when it ends. */
  duration: number
}

/** The signal in a message's content; undefined when it holds none. */
export function readCallSignal(content: string): CallSignal | undefined {
  try {
    const { bizType, action, callType, roomId, duration } = JSON.parse(content) as CallSignal
    const isSignal = bizType === 'call' && ACTIONS.includes(action) && Number.isInteger(roomId)
    return isSignal
      ? {
          bizType,
          action,
          callType: callType === 'video' ? 'video' : 'audio',
          roomId,
          duration: Number(duration) || 0,
        }
      : undefined
  } catch {
    return undefined
  }
}

/** Only how a call ends is part of the history that people read. */
export const isShownInChat = (msgType: MessageType, content: string): boolean =>
  msgType !== 'call' || ['hangup', 'reject'].includes(readCallSignal(content)?.action ?? '')

/** The record of a call that was answered: both have been there and have nothing to read up on. */
export const isAnsweredCall = (msgType: MessageType, content: string): boolean =>
  msgType === 'call' && (readCallSignal(content)?.duration ?? 0) > 0

/** Rings at the other one, or tells them how the call goes on. */
export function passOnSignal(
  backend: Backend,
  toUserId: number,
  conversationId: number,
  { action, callType: kind, roomId }: CallSignal,
): void {
  if (action === 'invite')
    sendEvent(backend, toUserId, 'call_invite', { conversationId, kind, roomId })
  else sendEvent(backend, toUserId, 'call_update', { action, kind, roomId })
}

/** An invitation that nobody has answered for so long is over. */
const SECONDS_OF_RINGING = 45

/** Lets a call that waits for this user ring once more: the app was closed when it came, or had lost its line. */
export function ringAgain(backend: Backend, userId: number): void {
  const last = backend.db.one<MessageRow>(
    `select * from messages where msgType = 'call' and createdAt between :since and :now and conversationId in (
       select id from conversations where :userId in (buyerUserId, dealerUserId)) order by id desc limit 1`,
    { userId, now: timeFromNow(backend), since: timeFromNow(backend, -SECONDS_OF_RINGING) },
  )
  const signal = last && last.senderUserId !== userId && readCallSignal(last.content)
  if (signal && signal.action === 'invite')
    passOnSignal(backend, userId, last.conversationId, signal)
}
