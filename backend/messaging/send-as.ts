import type { SendMessageRequest } from '../../src/api/conversations'
import { callAs } from '../accounts/call-as'
import type { Backend } from '../core/backend'
import { findConversation, otherOf } from './conversations'
import { whyUnreachable } from './unreachable'

/** Lets a simulated person write or ring, but not to somebody who has blocked them or is gone by now. */
export function sendAs(
  backend: Backend,
  userId: number,
  conversationId: number,
  message: Partial<SendMessageRequest>,
): void {
  const conversation = findConversation(backend, userId, conversationId)!
  if (whyUnreachable(backend, otherOf(conversation, userId), userId)) return
  callAs(backend, userId, 'POST /user/conversations/:id/messages', {
    params: { id: conversationId },
    body: { msgType: 'text', content: '', fileUrl: '', fileName: '', fileSize: 0, ...message },
  })
}
