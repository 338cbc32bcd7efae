import type {
  ChatMessageRecord,
  MessageReadRequest,
  SendMessageRequest,
} from '../../src/api/conversations'
import type { PageQuery, PageResult } from '../../src/api/paging'
import { nameOf, partiesOf } from '../accounts/people'
import type { Backend } from '../core/backend'
import { MINUTE, timeFromNow } from '../core/clock'
import { malformed, notFound, refusal } from '../core/failures'
import { selectPage } from '../core/paging'
import { sendEvent, tellOwnWindows } from '../core/realtime'
import type { Call } from '../core/route'
import { texts } from '../core/texts'
import type { User } from '../core/who'
import { pictureAddress } from '../files/keys'
import { handOver } from '../files/own-file'
import { pushTo } from '../push/deliver'
import { takeAskedCar } from './asked-car'
import { isAnsweredCall, isShownInChat, passOnSignal, readCallSignal } from './call-signals'
import { completeCard, isCard, showCard } from './cards'
import { findConversation, followersOf, otherOf } from './conversations'
import { hintFor } from './hints'
import { previewOf } from './preview'
import { waitedForAnswer } from './reply-speed'
import type { ConversationRow, MessageRow } from './schema'
import { refuseUnreachable } from './unreachable'

/** The messages of a conversation, newest first, as one of the two sees them. */
export function listMessages(
  call: Call<User>,
  conversation: ConversationRow,
  side: number,
  query: PageQuery,
): PageResult<ChatMessageRecord> {
  const { lang } = call
  const address = pictureAddress(call)
  const page = selectPage<MessageRow>(
    call,
    `select * from messages
     where conversationId = :id and iif(:isBuyer, keptByBuyer, keptByDealer) order by id desc`,
    { id: conversation.id, isBuyer: side === conversation.buyerUserId },
    query,
  )
  const parties = partiesOf(call, lang, [conversation.buyerUserId, conversation.dealerUserId])
  const isForDealer = side === conversation.dealerUserId
  const newest = page.list.find(({ isShown }) => isShown)
  return {
    ...page,
    list: page.list.map((row) => {
      const sender = parties.get(row.senderUserId)
      const isRecalled = row.recalledAt !== ''
      const isNewest = page.page === 1 && row === newest
      return {
        id: row.id,
        conversationId: row.conversationId,
        senderUserId: row.senderUserId,
        senderUserName: sender?.name ?? '',
        senderUserAvatar: address(sender?.avatar ?? ''),
        msgType: row.msgType,
        // What was taken back is gone for both.
        content: isRecalled
          ? ''
          : isCard(row.msgType)
            ? showCard(row.content, lang, address)
            : row.content,
        fileUrl: isRecalled ? '' : address(row.fileUrl),
        fileName: isRecalled ? '' : row.fileName,
        fileSize: row.fileSize,
        isRecalled: Number(isRecalled),
        recalledAt: row.recalledAt,
        isDeleted: false,
        isRead: row.isRead,
        createdAt: row.createdAt,
        aiHint:
          row.senderUserId === side || isRecalled
            ? ''
            : hintFor(row, lang, { isForDealer, isNewest }),
        imMsgKey: row.imMsgKey,
      }
    }),
  }
}

/** The app shows "99+" long before; who leaves thousands unread is counted with each new message. */
const MOST_COUNTED = 1000

export const countUnread = ({ db }: Backend, userId: number): number =>
  db.one<{ count: number }>(
    // Joined in another order, SQLite would go through what everybody has not read.
    `select count(*) as count from (
       select 1 from conversations cross join messages on conversationId = conversations.id and not isRead
       where (buyerUserId = :userId or dealerUserId = :userId) and senderUserId <> :userId and recalledAt = ''
         and iif(buyerUserId = :userId, keptByBuyer, keptByDealer)
       limit :most)`,
    { userId, most: MOST_COUNTED },
  )!.count

/** Adds a message to a conversation, at that time. */
export function insertMessage(
  call: Pick<Call, 'db' | 'isSimulated'>,
  conversation: ConversationRow,
  senderUserId: number,
  message: SendMessageRequest & { imMsgKey?: string; createdAt: string; isRead?: boolean },
): number {
  const isShown = isShownInChat(message.msgType, message.content)
  return call.db.insert('messages', {
    ...message,
    conversationId: conversation.id,
    senderUserId,
    isShown,
    isRead: message.isRead || !isShown || isAnsweredCall(message.msgType, message.content),
    replySeconds:
      senderUserId === conversation.dealerUserId
        ? waitedForAnswer(call, conversation, message.createdAt)
        : undefined,
  })
}

/** What a message holds as it is kept; refuses what is no message of its kind. */
function keepContent(
  call: Call<User>,
  message: SendMessageRequest,
  otherUserId: number,
): SendMessageRequest {
  const { msgType, content, fileUrl } = message
  if (msgType === 'text' && !content.trim()) throw malformed('content: a text is expected')
  if (msgType === 'call') {
    const signal = readCallSignal(content)
    if (!signal) throw malformed('content: no call signal')
    // Nothing else of it: SQL looks into the signals of all calls, and fails at what only JavaScript can read.
    return { ...message, content: JSON.stringify(signal), fileUrl: '' }
  }
  if (['image', 'video', 'audio', 'file'].includes(msgType))
    return { ...message, fileUrl: handOver(call, fileUrl) }
  const kept = isCard(msgType) ? completeCard(call, msgType, content, otherUserId) : content
  return { ...message, content: kept, fileUrl: '' }
}

/** Tells the other one of a message: by event to open apps, and as a push notification. */
function announce(
  call: Call<User>,
  { id }: ConversationRow,
  toUserId: number,
  message: SendMessageRequest,
) {
  const { user } = call
  const preview = { ...message, senderUserId: user.id, recalledAt: '' }
  const body = (lang: User['lang']) => previewOf(preview, lang, toUserId)
  const signal = message.msgType === 'call' ? readCallSignal(message.content) : undefined
  if (signal && signal.action !== 'invite') return
  pushTo(call, toUserId, {
    title: nameOf(call, user.id),
    body: texts(body('zh'), body('en'), body('ru')),
    payload: signal
      ? { v: 1, t: 'call_invite', id, kind: signal.callType, room: signal.roomId }
      : { v: 1, t: 'new_message', id, cid: id },
  })
}

/**
 * Takes a message of the caller's, once for each key. One that the messaging service has delivered has brought its own
 * push notification.
 */
export function addMessage(
  call: Call<User>,
  conversationId: number,
  message: SendMessageRequest,
  { imMsgKey = '', isDelivered = false },
): { id: number; conversation: ConversationRow } | undefined {
  const { db, user } = call
  const conversation = findConversation(call, user.id, conversationId)
  if (!conversation) throw notFound()
  const isKnown =
    imMsgKey &&
    db.one(
      `select 1 from messages
       where conversationId = :conversationId and imMsgKey = :imMsgKey and imMsgKey <> '' and senderUserId = :userId`,
      { conversationId, imMsgKey, userId: user.id },
    )
  if (isKnown) return undefined

  const otherUserId = otherOf(conversation, user.id)
  refuseUnreachable(call, otherUserId)
  const kept = keepContent(call, message, otherUserId)
  const createdAt = timeFromNow(call)
  const askedCar = user.id === conversation.buyerUserId && takeAskedCar(call, conversation, message)
  if (askedCar) insertMessage(call, conversation, user.id, { ...askedCar, createdAt, isRead: true })
  const id = insertMessage(call, conversation, user.id, { ...kept, imMsgKey, createdAt })
  // Whoever writes may have the app open in other windows.
  for (const userId of followersOf(call, conversation))
    sendEvent(call, userId, 'new_message', {
      conversationId,
      unreadCount: countUnread(call, userId),
    })
  const signal = kept.msgType === 'call' && readCallSignal(kept.content)
  if (signal) passOnSignal(call, otherUserId, conversationId, signal)
  // Whoever has answered in one window hears no more ringing in the others.
  if (signal && signal.action !== 'invite') passOnSignal(call, user.id, conversationId, signal)
  if (!isDelivered) announce(call, conversation, otherUserId, kept)
  return { id, conversation }
}

export function markRead(
  call: Call<User>,
  { conversationId, lastReadMessageId }: MessageReadRequest,
): void {
  const { db, user } = call
  const { changes } = db.run(
    `update messages set isRead = 1
     where conversationId = :conversationId and id <= :lastReadMessageId and senderUserId <> :userId and not isRead
       and exists (select 1 from conversations
         where id = :conversationId and :userId in (buyerUserId, dealerUserId))`,
    { conversationId, lastReadMessageId, userId: user.id },
  )
  if (changes) tellOwnWindows(call, user.id)
}

/** Marks all that a user has got as read. */
export const markAllRead = ({ db }: Backend, userId: number): void =>
  void db.run(
    `update messages set isRead = 1
     where not isRead and senderUserId <> :userId
       and conversationId in (select id from conversations where :userId in (buyerUserId, dealerUserId))`,
    { userId },
  )

/** The app offers it for two minutes; whoever opened its menu in time has another one to choose. */
const RECALLABLE_SECONDS = 3 * MINUTE

export function recallMessage(call: Call<User>, id: number): void {
  const { db, user } = call
  const message = db.one<MessageRow>(
    `select * from messages where id = :id and senderUserId = :userId and recalledAt = ''`,
    { id, userId: user.id },
  )
  if (!message) throw notFound()
  if (message.createdAt < timeFromNow(call, -RECALLABLE_SECONDS))
    throw refusal(
      '发送超过 2 分钟的消息无法撤回',
      'Messages can be recalled for 2 minutes only',
      'Отозвать сообщение можно в течение 2 минут',
    )
  db.update('messages', id, { recalledAt: timeFromNow(call) })
  const conversation = findConversation(call, user.id, message.conversationId)!
  for (const userId of followersOf(call, conversation))
    sendEvent(call, userId, 'message_recalled', { conversationId: conversation.id })
}

/** Takes messages out of the caller's own history; the other one keeps them. */
function clear(call: Call<User>, which: 'id' | 'conversationId', id: number): void {
  const { db, user } = call
  const unread = countUnread(call, user.id)
  db.run(
    `update messages set
       keptByBuyer = keptByBuyer and :userId <> (select buyerUserId from conversations where id = conversationId),
       keptByDealer = keptByDealer and :userId <> (select dealerUserId from conversations where id = conversationId)
     where ${which} = :id`,
    { id, userId: user.id },
  )
  if (countUnread(call, user.id) < unread) tellOwnWindows(call, user.id)
}

export function deleteMessage(call: Call<User>, id: number): void {
  const message = call.db.one<MessageRow>('select * from messages where id = :id', { id })
  if (!message || !findConversation(call, call.user.id, message.conversationId)) throw notFound()
  clear(call, 'id', id)
}

/** Empties a conversation for the caller, who sees it again when there is something new in it. */
export function clearConversation(call: Call<User>, id: number): void {
  if (!findConversation(call, call.user.id, id)) throw notFound()
  clear(call, 'conversationId', id)
}
