/*
 * Stamps a message as read by the assistant, then signals the other side of the conversation if
 * there is a hint for them. The signal carries only the conversation's id, not the hint.
 */
import { findUser } from '../accounts/users'
import { timeFromNow } from '../core/clock'
import type { LaterEvent } from '../core/later'
import { sendEvent } from '../core/realtime'
import { otherOf } from './conversations'
import { hintFor } from './hints'
import type { ConversationRow, MessageRow } from './schema'

export const SECONDS_TO_READ = 2

/** The assistant has read a message; its reader is told when there is something to say. */
export const assistantReads: LaterEvent<{ messageId: number }> = {
  name: 'assistant reads a message',
  run(backend, { messageId }) {
    const { db } = backend
    // Stamped before the select, so the row given to hintFor already carries hintedAt.
    db.update('messages', messageId, { hintedAt: timeFromNow(backend) })
    const message = db.one<MessageRow>('select * from messages where id = :messageId', {
      messageId,
    })!
    const conversation = db.one<ConversationRow>('select * from conversations where id = :id', {
      id: message.conversationId,
    })!
    const reader = findUser(backend, otherOf(conversation, message.senderUserId))
    // Both sides may be merchants, so the side is taken from the conversation, not from the user's
    // role.
    const isForDealer = reader?.id === conversation.dealerUserId
    if (reader && hintFor(message, reader.lang, { isForDealer, isNewest: true }))
      sendEvent(backend, reader.id, 'ai_hint_ready', { conversationId: conversation.id })
  },
}
