/*
 * Cuts a conversation down to what one line of the merchant's home shows: the peer's name is
 * cleaned and the time of the last message becomes text, while the rest is passed on unchanged.
 */
import type { Conversation } from '@/api/conversations'
import { messageTimeText } from '@/composables/message-time-text'
import { cleanPeerName } from '@/utils/peer-name'

/** One line of what buyers have asked. */
export interface InquiryPreview {
  id: number
  /** Object key or address. */
  avatar: string
  who: string
  text: string
  timeText: string
}

export const toInquiryPreview = (conversation: Conversation): InquiryPreview => ({
  id: conversation.id,
  avatar: conversation.otherUserAvatar,
  who: cleanPeerName(conversation.otherUserName),
  text: conversation.lastMessage,
  timeText: messageTimeText(conversation.lastMessageAt),
})
