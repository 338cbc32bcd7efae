/*
 * Joins chat to the rest of the backend: its schema, its sample data, its planned events, the
 * hooks that other domains call, and its HTTP routes. The app's own messages enter by two routes,
 * one for messages sent over HTTP and one for those that the socket service has delivered, and
 * both end in takeMessage. The socket service calls the second route itself, so one message can be
 * reported twice; its key tells the repeat. Reading routes look up the conversation first and hand
 * it to listMessages with the side to read from.
 */
import type { SendMessageRequest } from '../../src/api/conversations'
import type { Domain } from '../core/backend'
import { notFound } from '../core/failures'
import { plan } from '../core/later'
import { oneOf, optional, paging, text, textUpTo, whole, type Fields } from '../core/readers'
import { route, uploadRoute, type Call } from '../core/route'
import { mainAccount, signedIn, type User } from '../core/who'
import { fileAddress } from '../files/keys'
import { saveFile } from '../files/store'
import { assistantReads, SECONDS_TO_READ } from './assistant'
import { ringAgain } from './call-signals'
import {
  contactDealer,
  conversationOf,
  findConversation,
  findShopConversation,
  listConversations,
  listShopConversations,
} from './conversations'
import { serveInstantMessages } from './im-service'
import { tellWaitingBuyers } from './left-waiting'
import {
  addMessage,
  clearConversation,
  countUnread,
  deleteMessage,
  listMessages,
  markAllRead,
  markRead,
  recallMessage,
} from './messages'
import { hangsUp, picksUp, rings } from './played-calls'
import { buyerReplies, buyerWrites, dealerAnswers, greetDealer, hearMessage } from './played-talks'
import { sampleConversations } from './sample'
import { messagingSchema } from './schema'

/**
 * Shared by both routes that take a message, each of which adds its own key fields. It checks form
 * and length only; whether the content suits its msgType is decided later, in addMessage.
 */
const message: Fields<SendMessageRequest> = {
  content: text,
  msgType: oneOf(
    'text',
    'image',
    'file',
    'audio',
    'video',
    'call',
    'card',
    'service_card',
    'order_card',
    'contract_card',
  ),
  fileUrl: textUpTo(2000),
  fileName: textUpTo(255),
  fileSize: whole,
}

/**
 * Stores a message and then sets off what follows from it. Failures of addMessage, such as an
 * unknown conversation, pass through to the caller before anything is planned.
 */
function takeMessage(
  call: Call<User>,
  conversationId: number,
  sent: SendMessageRequest,
  way: { imMsgKey?: string; isDelivered?: boolean },
) {
  const added = addMessage(call, conversationId, sent, way)
  // A key that this sender has already used in the conversation gives undefined. Going on would
  // plan a second reading and let the message be heard twice.
  if (!added) return
  if (sent.msgType === 'text') plan(call, assistantReads, { messageId: added.id }, SECONDS_TO_READ)
  hearMessage(call, added.conversation, added.id)
}

/** Buyers and dealers talk, write and call. */
export const messaging: Domain = {
  schema: messagingSchema,
  sample: sampleConversations,
  events: [assistantReads, dealerAnswers, buyerReplies, buyerWrites, picksUp, hangsUp, rings],
  pages: serveInstantMessages,
  conversationOf,
  unreadMessages: countUnread,
  readMessages: markAllRead,
  memberLeaves: tellWaitingBuyers,
  userArrives(backend, userId) {
    greetDealer(backend, userId)
    ringAgain(backend, userId)
  },
  routes: [
    route('GET /user/conversations', signedIn, paging, (call) =>
      listConversations(call, call.query, { withEmpty: false }),
    ),
    // Here the app finds a conversation that it has just opened.
    route('GET /common/conversations', signedIn, paging, (call) =>
      listConversations(call, call.query, { withEmpty: true }),
    ),
    route('DELETE /user/conversations/:id', signedIn, (call) =>
      clearConversation(call, call.params.id),
    ),
    route(
      'POST /common/im/conversation/init',
      signedIn,
      { vehicleId: whole, dealerUserId: whole },
      (call) => contactDealer(call, call.body),
    ),

    route('GET /user/conversations/:id/messages', signedIn, paging, (call) => {
      // listMessages does not check who asks, so this lookup by the caller's id is what keeps a
      // conversation to its two sides.
      const conversation = findConversation(call, call.user.id, call.params.id)
      if (!conversation) throw notFound()
      return listMessages(call, conversation, call.user.id, call.query)
    }),
    route(
      'POST /user/conversations/:id/messages',
      signedIn,
      { ...message, imMsgKey: optional(textUpTo(100)) },
      (call) => {
        // Without a key nothing is compared, so the same text sent twice is kept as two messages.
        const { imMsgKey, ...sent } = call.body
        takeMessage(call, call.params.id, sent, { imMsgKey })
      },
    ),
    route(
      'POST /common/im/message/sent',
      signedIn,
      { ...message, imMsgKey: textUpTo(100), imMsgTime: whole, conversationId: whole },
      (call) => {
        // imMsgTime has to be there but is not passed on: addMessage dates the message by the
        // backend's clock.
        const { imMsgKey, conversationId, msgType, content, fileUrl, fileName, fileSize } =
          call.body
        const sent = { msgType, content, fileUrl, fileName, fileSize }
        // isDelivered keeps addMessage from announcing the message, as deliver pushes it to the
        // phone itself.
        takeMessage(call, conversationId, sent, { imMsgKey, isDelivered: true })
      },
    ),
    route(
      'PUT /user/messages/read',
      signedIn,
      { conversationId: whole, lastReadMessageId: whole },
      (call) => markRead(call, call.body),
    ),
    route('GET /common/messages/unread-count', signedIn, (call) => ({
      count: countUnread(call, call.user.id),
    })),
    route('PUT /common/messages/:id/recall', signedIn, (call) =>
      recallMessage(call, call.params.id),
    ),
    route('DELETE /common/messages/:id', signedIn, (call) => deleteMessage(call, call.params.id)),
    uploadRoute('POST /common/upload/chat', signedIn, async (call, upload) => {
      // This adds no message. The file appears in a chat once a message carries the url in its
      // fileUrl.
      const { key, name, size } = await saveFile(call, call.user.id, upload)
      const url = fileAddress(call, call.origin, key)
      return { url, fileName: name, fileSize: size, bucket: '' }
    }),

    // A shop's own account reads what its people write, and cannot write there itself.
    route('GET /user/dealer/conversations/all', mainAccount, paging, (call) =>
      listShopConversations(call, call.query),
    ),
    route('GET /user/dealer/conversations/:id/messages', mainAccount, paging, (call) => {
      const conversation = findShopConversation(call, call.params.id)
      if (!conversation) throw notFound()
      // Reads from the dealer's side, not the caller's. With the shop account's id, the dealer's
      // own messages would count as somebody else's and be given hints.
      return listMessages(call, conversation, conversation.dealerUserId, call.query)
    }),
  ],
}
