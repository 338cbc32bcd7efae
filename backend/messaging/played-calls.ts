import { isExtra, isPlayed } from '../accounts/played'
import type { Backend } from '../core/backend'
import { plan, planInRealTime, type LaterEvent } from '../core/later'
import { readCallSignal, type CallSignal } from './call-signals'
import { findConversation } from './conversations'
import type { ConversationRow, MessageRow } from './schema'
import { sendAs } from './send-as'

// Simulated people take calls and ring themselves. Nobody is heard on their side, so they do not stay long.

const SECONDS_TO_PICK_UP = 4
const SECONDS_ON_THE_PHONE = 45
const SECONDS_OF_RINGING = 40

/** Whether the simulated world speaks for one side of a conversation. */
export const isSimulated = (
  backend: Backend,
  { dealerUserId }: ConversationRow,
  userId: number,
): boolean => (userId === dealerUserId ? isPlayed(backend, userId) : isExtra(backend, userId))

interface OngoingCall {
  userId: number
  conversationId: number
  roomId: number
}

/** The last signal of a call, with when it was given. */
function lastSignal({ db }: Backend, { conversationId, roomId }: OngoingCall) {
  const row = db.one<MessageRow>(
    `select * from messages where conversationId = :conversationId and msgType = 'call'
       and iif(msgType = 'call', content ->> 'roomId', 0) = :roomId order by id desc`,
    { conversationId, roomId },
  )
  const signal = row && readCallSignal(row.content)
  return signal && { ...signal, at: Date.parse(row.createdAt) }
}

const signalAs = (
  backend: Backend,
  { userId, conversationId }: OngoingCall,
  signal: Omit<CallSignal, 'bizType'>,
): void =>
  sendAs(backend, userId, conversationId, {
    msgType: 'call',
    content: JSON.stringify({ bizType: 'call', ...signal }),
  })

export const picksUp: LaterEvent<OngoingCall> = {
  name: 'picks up the phone',
  run(backend, call) {
    const last = lastSignal(backend, call)
    const conversation = findConversation(backend, call.userId, call.conversationId)!
    if (last?.action !== 'invite' || !isSimulated(backend, conversation, call.userId)) return
    // The backend was off meanwhile, and nobody is on the phone any more.
    if (backend.clock.now() - last.at > SECONDS_OF_RINGING * 1000) return
    const { callType, roomId } = last
    signalAs(backend, call, { action: 'accept', callType, roomId, duration: 0 })
    planInRealTime(backend, hangsUp, call, SECONDS_ON_THE_PHONE)
  },
}

/** Ends a call that goes on, or one that nobody has answered. */
export const hangsUp: LaterEvent<OngoingCall> = {
  name: 'hangs up',
  run(backend, call) {
    const last = lastSignal(backend, call)
    if (!last || last.action === 'hangup' || last.action === 'reject') return
    const { action, callType, roomId, at } = last
    const seconds = Math.round((backend.clock.now() - at) / 1000)
    // Where the backend was off meanwhile, the call had ended all the same.
    const duration = action === 'accept' ? Math.min(seconds, SECONDS_ON_THE_PHONE) : 0
    signalAs(backend, call, { action: 'hangup', callType, roomId, duration })
  },
}

export const rings: LaterEvent<{
  userId: number
  conversationId: number
  callType: 'audio' | 'video'
}> = {
  name: 'rings',
  run(backend, { userId, conversationId, callType }) {
    if (!isSimulated(backend, findConversation(backend, userId, conversationId)!, userId)) return
    const roomId = (backend.clock.now() % 1e8) + Math.floor(Math.random() * 1e4)
    const call = { userId, conversationId, roomId }
    signalAs(backend, call, { action: 'invite', callType, roomId, duration: 0 })
    planInRealTime(backend, hangsUp, call, SECONDS_OF_RINGING)
  },
}

/** How a simulated person takes the signal of a call. */
export function hearSignal(
  backend: Backend,
  userId: number,
  conversationId: number,
  { action, roomId }: CallSignal,
): void {
  const call = { userId, conversationId, roomId }
  if (action === 'invite') plan(backend, picksUp, call, SECONDS_TO_PICK_UP)
  if (action === 'accept') planInRealTime(backend, hangsUp, call, SECONDS_ON_THE_PHONE)
}
