import type { ChatMessage } from '@/composables/chat/chat-message'

/** A message for a test, with nothing in it but what is given. */
export const message = (fields: Partial<ChatMessage>): ChatMessage => ({
  id: 1,
  out: false,
  senderName: '',
  avatar: '',
  kind: 'text',
  msgType: 'text',
  text: '',
  mediaUrl: '',
  fileName: '',
  fileSize: 0,
  isRecalled: false,
  createdAt: '',
  aiHint: '',
  imMsgKey: '',
  hidden: false,
  ...fields,
})
