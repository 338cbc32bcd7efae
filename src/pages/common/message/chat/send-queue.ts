import { ref, shallowRef, type Ref, type ShallowRef } from 'vue'
import type { MessageType, SentMessageReport } from '@/api/conversations'
import { onNextUser } from '@/composables/forms/on-next-user'
import { beforeLogoutHooks } from '@/stores/auth-hooks'

/** A message on its way. */
export interface PendingMessage {
  /** Below 0, and never used again. */
  readonly tempId: number
  /** Whose message it is: it never goes out in the name of somebody else. */
  readonly senderUserId: number
  /** By it the service, the backend and the history know the message, however often it is tried. */
  readonly mark: string
  readonly msgType: MessageType
  /** The text, or the payload of a card. */
  readonly content: string
  /** A picked file; "" for none. */
  readonly localPath: string
  readonly fileName: string
  readonly fileSize: number
  /** The uploaded file, once it is. */
  readonly fileUrl: string
  /** "sent" until the history has its copy. */
  readonly state: 'sending' | 'failed' | 'sent'
  /** The other one has the message, and only the backend must still be told. */
  readonly report?: SentMessageReport
}

export interface SendQueue {
  /** What stands in the field. Whoever goes to look at the car first finds it again, and two open chats send it once. */
  readonly draft: Ref<string>
  readonly messages: ShallowRef<readonly PendingMessage[]>
  /** The backend gets one message after another, so that it keeps them in their order. */
  lastHandover: Promise<unknown>
}

let lastTempId = 0
export const newTempId = () => --lastTempId

const queues = new Map<number, SendQueue>()

/** What a conversation still has to send, written or not. It waits there for whoever leaves the chat and comes back. */
export function sendQueueOf(conversationId: number): SendQueue {
  const known = queues.get(conversationId)
  if (known) return known
  const queue = { draft: ref(''), messages: shallowRef([]), lastHandover: Promise.resolve() }
  queues.set(conversationId, queue)
  return queue
}

function forgetAll() {
  for (const { draft, messages } of queues.values()) {
    draft.value = ''
    messages.value = []
  }
}

beforeLogoutHooks.push(forgetAll)
// A session that has only run out takes nothing along.
onNextUser(forgetAll)
