import { optional } from '@/utils/record'
import { endpoint } from './endpoints'
import { type PageQuery, PageResult } from './paging'

export const Conversation = {
  id: 0,
  /** The vehicle it started from, 0 when none. */
  vehicleId: 0,
  vehicleTitle: '',
  vehicleCover: '',
  buyerUserId: 0,
  dealerUserId: 0,
  dealerId: 0,
  otherUserName: '',
  otherUserAvatar: '',
  lastMessage: '',
  lastMessageAt: '',
  /** Messages that the asking user has not read. */
  unreadCount: 0,
  isBlocked: false,
  blockedUserId: 0,
}
export type Conversation = typeof Conversation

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
export const SendMessageRequest = {
  /** The text; the JSON text of a call or a card. */
  content: '',
  msgType: '' as MessageType,
  fileUrl: '',
  fileName: '',
  fileSize: 0,
}
export type SendMessageRequest = typeof SendMessageRequest

export const ChatMessageRecord = {
  ...SendMessageRequest,
  id: 0,
  conversationId: 0,
  senderUserId: 0,
  senderUserName: '',
  senderUserAvatar: '',
  /** 1 when recalled. */
  isRecalled: 0,
  recalledAt: '',
  isDeleted: false,
  isRead: 0,
  createdAt: '',
  aiHint: '',
  /** What its sender's app knows the message by, '' for one of another origin. */
  imMsgKey: '',
}
export type ChatMessageRecord = typeof ChatMessageRecord

/** A message that the backend delivers itself. Sent again with its key, it is the same one. */
export interface PostMessageRequest extends SendMessageRequest {
  imMsgKey?: string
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

export const ConversationInitResult = {
  conversationId: 0,
  isNew: false,
}
export type ConversationInitResult = typeof ConversationInitResult

export const UnreadCount = {
  count: 0,
}
export type UnreadCount = typeof UnreadCount

/** What logs the user in at the instant-messaging service. */
export const ImUserSig = {
  sdkAppId: 0,
  userId: '',
  userSig: '',
  ...optional({ pushClientKey: '' }),
}
export type ImUserSig = typeof ImUserSig

export const ChatUploadResult = {
  url: '',
  fileName: '',
  fileSize: 0,
  bucket: '',
}
export type ChatUploadResult = typeof ChatUploadResult

export interface ConversationEndpoints {
  'GET /user/conversations': { query: PageQuery; reply: PageResult<Conversation> }
  'DELETE /user/conversations/:id': { reply: void }
  /** Newest first. */
  'GET /user/conversations/:id/messages': {
    query: PageQuery
    reply: PageResult<ChatMessageRecord>
  }
  'POST /user/conversations/:id/messages': { body: PostMessageRequest }
  'PUT /user/messages/read': { body: MessageReadRequest }
  'GET /common/messages/unread-count': { reply: UnreadCount }
  'PUT /common/messages/:id/recall': { reply: void }
  'DELETE /common/messages/:id': { reply: void }
  'GET /common/conversations': { query: PageQuery; reply: PageResult<Conversation> }
  'POST /common/im/conversation/init': {
    body: OpenConversationRequest
    reply: ConversationInitResult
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

export const fetchConversations = endpoint('GET /user/conversations', PageResult(Conversation))
export const deleteConversation = endpoint('DELETE /user/conversations/:id')
export const fetchConversationMessages = endpoint(
  'GET /user/conversations/:id/messages',
  PageResult(ChatMessageRecord),
)
export const postConversationMessage = endpoint('POST /user/conversations/:id/messages')
export const markMessagesRead = endpoint('PUT /user/messages/read')
export const fetchUnreadMessageCount = endpoint('GET /common/messages/unread-count', UnreadCount)
export const recallMessage = endpoint('PUT /common/messages/:id/recall')
export const deleteMessage = endpoint('DELETE /common/messages/:id')
export const fetchAllConversations = endpoint('GET /common/conversations', PageResult(Conversation))
export const initConversation = endpoint(
  'POST /common/im/conversation/init',
  ConversationInitResult,
)
export const fetchImUserSig = endpoint('GET /common/im/user-sig', ImUserSig)
export const reportSentMessage = endpoint('POST /common/im/message/sent')
export const fetchDealerConversations = endpoint(
  'GET /user/dealer/conversations/all',
  PageResult(Conversation),
)
export const fetchDealerConversationMessages = endpoint(
  'GET /user/dealer/conversations/:id/messages',
  PageResult(ChatMessageRecord),
)
