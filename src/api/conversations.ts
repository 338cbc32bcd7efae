import { endpoint } from './endpoints'
import type { PageQuery, PageResult } from './paging'

export interface Conversation {
  id: number
  /** The vehicle it started from, 0 when none. */
  vehicleId: number
  vehicleTitle: string
  vehicleCover: string
  buyerUserId: number
  dealerUserId: number
  dealerId: number
  otherUserName: string
  otherUserAvatar: string
  lastMessage: string
  lastMessageAt: string
  /** Messages that the asking user has not read. */
  unreadCount: number
  isBlocked: boolean
  blockedUserId: number
}

/** "card" is the card of a vehicle. */
export type MessageType =
  | 'text'
  | 'image'
  | 'file'
  | 'audio'
  | 'video'
  | 'call'
  | 'card'
  | 'service_card'
  | 'order_card'
  | 'contract_card'

/** What the two ways of sending a message both tell of it. */
export interface SendMessageRequest {
  /** The text; the JSON text of a call or a card. */
  content: string
  msgType: MessageType
  fileUrl: string
  fileName: string
  fileSize: number
}

export interface ChatMessageRecord extends SendMessageRequest {
  id: number
  conversationId: number
  senderUserId: number
  senderUserName: string
  senderUserAvatar: string
  /** 1 when recalled. */
  isRecalled: number
  recalledAt: string
  isDeleted: boolean
  isRead: number
  createdAt: string
  aiHint: string
  /** The message's key in the instant-messaging service. */
  imMsgKey: string
}

/** Tells of a message that went through the instant-messaging service. */
export interface SentMessageReport extends SendMessageRequest {
  imMsgKey: string
  imMsgTime: number
  conversationId: number
}

/** Everything up to that message counts as read. */
export interface MessageReadRequest {
  conversationId: number
  lastReadMessageId: number
}

/** About a vehicle, or with a dealer's member: the other one is 0. */
export interface OpenConversationRequest {
  vehicleId: number
  dealerUserId: number
}

export interface OpenedConversation {
  conversationId: number
  isNew: boolean
}

export interface UnreadCount {
  count: number
}

/** What logs the user in at the instant-messaging service. */
export interface ImUserSig {
  sdkAppId: number
  userId: string
  userSig: string
  pushClientKey?: string | null
}

export interface ChatUploadResult {
  url: string
  fileName: string
  fileSize: number
  bucket: string
}

export interface ConversationEndpoints {
  'GET /user/conversations': { query: PageQuery; reply: PageResult<Conversation> }
  'DELETE /user/conversations/:id': { reply: void }
  /** Newest first. */
  'GET /user/conversations/:id/messages': {
    query: PageQuery
    reply: PageResult<ChatMessageRecord>
  }
  'POST /user/conversations/:id/messages': { body: SendMessageRequest }
  'PUT /user/messages/read': { body: MessageReadRequest }
  'GET /common/messages/unread-count': { reply: UnreadCount }
  'PUT /common/messages/:id/recall': { reply: void }
  'DELETE /common/messages/:id': { reply: void }
  'GET /common/conversations': { query: PageQuery; reply: PageResult<Conversation> }
  'POST /common/im/conversation/init': {
    body: OpenConversationRequest
    reply: OpenedConversation
  }
  'GET /common/im/user-sig': { reply: ImUserSig }
  'POST /common/im/message/sent': { body: SentMessageReport }
  /** Those of all the dealer's members, for its main account to read. */
  'GET /user/dealer/conversations/all': { query: PageQuery; reply: PageResult<Conversation> }
  'GET /user/dealer/conversations/:id/messages': {
    query: PageQuery
    reply: PageResult<ChatMessageRecord>
  }
}

export const fetchConversations = endpoint('GET /user/conversations')
export const deleteConversation = endpoint('DELETE /user/conversations/:id')
export const fetchConversationMessages = endpoint('GET /user/conversations/:id/messages')
export const postConversationMessage = endpoint('POST /user/conversations/:id/messages')
export const markMessagesRead = endpoint('PUT /user/messages/read')
export const fetchUnreadMessageCount = endpoint('GET /common/messages/unread-count')
export const recallMessage = endpoint('PUT /common/messages/:id/recall')
export const deleteMessage = endpoint('DELETE /common/messages/:id')
export const fetchAllConversations = endpoint('GET /common/conversations')
export const initConversation = endpoint('POST /common/im/conversation/init')
export const fetchImUserSig = endpoint('GET /common/im/user-sig')
export const reportSentMessage = endpoint('POST /common/im/message/sent')
export const fetchDealerConversations = endpoint('GET /user/dealer/conversations/all')
export const fetchDealerConversationMessages = endpoint(
  'GET /user/dealer/conversations/:id/messages',
)
