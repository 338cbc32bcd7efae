import type {
  Conversation,
  OpenConversationRequest,
  ConversationInitResult,
} from '../../src/api/conversations'
import type { PageQuery, PageResult } from '../../src/api/paging'
import { hasBlocked } from '../accounts/blocks'
import { partiesOf } from '../accounts/people'
import { findUser, USER_ACTIVE, USER_DELETED } from '../accounts/users'
import type { Backend } from '../core/backend'
import { timeFromNow } from '../core/clock'
import { notFound, refusal } from '../core/failures'
import { selectPage } from '../core/paging'
import type { Call } from '../core/route'
import type { User } from '../core/who'
import { pictureAddress } from '../files/keys'
import { isPublic } from '../used-cars/records'
import { markAskedCar } from './asked-car'
import { previewOf, type PreviewedMessage } from './preview'
import type { ConversationRow } from './schema'
import { refuseUnreachable } from './unreachable'

/** The one of the two who is not this user. */
export const otherOf = (
  { buyerUserId, dealerUserId }: Pick<ConversationRow, 'buyerUserId' | 'dealerUserId'>,
  userId: number,
): number => (userId === buyerUserId ? dealerUserId : buyerUserId)

/** The conversation, when it is one of this user's. */
export const findConversation = (
  { db }: Backend,
  userId: number,
  id: number,
): ConversationRow | undefined =>
  db.one('select * from conversations where id = :id and :userId in (buyerUserId, dealerUserId)', {
    id,
    userId,
  })

/** Whose open apps follow a conversation: the two who talk, and the shop's own account, which reads along. */
export const followersOf = ({ db }: Backend, { id }: Pick<ConversationRow, 'id'>): number[] =>
  db
    .all<{ id: number }>(
      `select users.id from conversations join users as leader on leader.id = dealerUserId
       join users on users.id in (buyerUserId, dealerUserId)
         or (users.dealerId = leader.dealerId and users.type = 'dealer')
       where conversations.id = :id`,
      { id },
    )
    .map((user) => user.id)

/** The id of what two users talk in, 0 when they never have. */
export const conversationOf = ({ db }: Backend, userId: number, otherUserId: number): number =>
  db.one<{ id: number }>(
    `select id from conversations
     where (buyerUserId = :userId and dealerUserId = :otherUserId)
        or (buyerUserId = :otherUserId and dealerUserId = :userId)`,
    { userId, otherUserId },
  )?.id ?? 0

/** Finds or begins the conversation of a buyer with somebody of a dealer. */
export function openConversation(
  backend: Backend,
  {
    buyerUserId,
    dealerUserId,
    vehicleId = 0,
  }: Pick<ConversationRow, 'buyerUserId' | 'dealerUserId'> & { vehicleId?: number },
): ConversationInitResult {
  const { db } = backend
  const known = conversationOf(backend, buyerUserId, dealerUserId)
  if (known) {
    if (vehicleId) db.update('conversations', known, { vehicleId })
    return { conversationId: known, isNew: false }
  }
  const createdAt = timeFromNow(backend)
  return {
    conversationId: db.insert('conversations', { buyerUserId, dealerUserId, vehicleId, createdAt }),
    isNew: true,
  }
}

/**
 * Who answers the caller's questions about a car: the member who has published it, else the dealer's own account. Once
 * the caller has ordered it, they are about the order, which not every member may see. A deleted listing no longer names
 * its dealer, but an order may be for it. Of a shop that has closed it is the account that is gone.
 */
const sellerOf = ({ db, user }: Call<User>, vehicleId: number) =>
  db.one<{ id: number }>(
    `select users.id from vehicles join users as publisher on publisher.id = publisherId
       join users on users.dealerId = publisher.dealerId
         and (users.status = :active or (users.status = :deleted and users.type = 'dealer'))
     where vehicles.id = :vehicleId
     order by users.status = :active desc, users.id = publisherId and (
         'order_manage' in (select value from json_each(users.permissions))
         or not exists (select 1 from orders
           where vehicleId = vehicles.id and buyerId = :userId and status <> 'CANCELLED')) desc,
       users.type = 'dealer' desc limit 1`,
    { vehicleId, userId: user.id, active: USER_ACTIVE, deleted: USER_DELETED },
  )?.id ?? 0

/** Whether a buyer may know what a listing says: it is public, or they have ordered the car. */
const maySee = ({ db, user }: Call<User>, vehicleId: number): boolean =>
  db.one(
    `select 1 from vehicles where id = :vehicleId and (${isPublic}
       or exists (select 1 from orders where vehicleId = vehicles.id and buyerId = :userId))`,
    { vehicleId, userId: user.id },
  ) !== undefined

/** Lets the caller talk with a member of a dealer, or with whoever sells a car. */
export function contactDealer(
  call: Call<User>,
  { vehicleId, dealerUserId }: OpenConversationRequest,
): ConversationInitResult {
  const { user } = call
  const sellerId = dealerUserId || sellerOf(call, vehicleId)
  const seller = findUser(call, sellerId)
  if (sellerId && !seller) refuseUnreachable(call, sellerId)
  if (!seller?.dealerId || seller.dealerAudit !== 1) throw notFound()
  if (seller.dealerId === user.dealerId)
    throw refusal('这是您自己的店铺', 'This is your own shop', 'Это ваш собственный магазин')
  const askedCar = maySee(call, vehicleId) ? vehicleId : 0
  const opened = openConversation(call, {
    buyerUserId: user.id,
    dealerUserId: seller.id,
    vehicleId: askedCar,
  })
  if (askedCar) markAskedCar(call, opened.conversationId, askedCar)
  return opened
}

type ListRow = ConversationRow &
  PreviewedMessage & {
    vehicleTitle: string | null
    vehicleCover: string | null
    lastMessageAt: string | null
    unreadCount: number
  }

/** Conversations as one side of them sees them: the user :userId, or whoever of the dealer leads each. */
const selectConversations = (side: ':userId' | 'dealerUserId') => {
  const isKept = `iif(buyerUserId = ${side}, keptByBuyer, keptByDealer)`
  return `
    select conversations.*, vehicles.title ->> :lang as vehicleTitle, vehicles.coverImage as vehicleCover,
      last.senderUserId, last.msgType, last.content, last.fileName, last.recalledAt, last.createdAt as lastMessageAt,
      (select count(*) from messages where conversationId = conversations.id
         and not isRead and senderUserId <> ${side} and recalledAt = '' and ${isKept}) as unreadCount
    from conversations
      left join vehicles on vehicles.id = vehicleId
      left join messages as last on last.id =
        (select max(id) from messages where conversationId = conversations.id and isShown and ${isKept})`
}

function asConversations(
  call: Call<User>,
  rows: ListRow[],
  sideOf: (row: ListRow) => number,
): Conversation[] {
  const { lang, user } = call
  const address = pictureAddress(call)
  const parties = partiesOf(
    call,
    lang,
    rows.flatMap(({ buyerUserId, dealerUserId }) => [buyerUserId, dealerUserId]),
  )
  return rows.map((row) => {
    const side = sideOf(row)
    const other = parties.get(otherOf(row, side))
    const isBlocked = other !== undefined && hasBlocked(call, user.id, other.id)
    return {
      id: row.id,
      vehicleId: row.vehicleId,
      vehicleTitle: row.vehicleTitle ?? '',
      vehicleCover: address(row.vehicleCover ?? ''),
      buyerUserId: row.buyerUserId,
      dealerUserId: row.dealerUserId,
      dealerId: parties.get(row.dealerUserId)?.dealerId ?? 0,
      otherUserName: other?.name ?? '',
      otherUserAvatar: address(other?.avatar ?? ''),
      lastMessage: row.lastMessageAt ? previewOf(row, lang, user.id) : '',
      lastMessageAt: row.lastMessageAt ?? '',
      unreadCount: row.unreadCount,
      isBlocked,
      blockedUserId: isBlocked ? other.id : 0,
    }
  })
}

/** The caller's conversations, the newest messages first. Empty are those just opened, and those that were cleared. */
export function listConversations(
  call: Call<User>,
  query: PageQuery,
  { withEmpty }: { withEmpty: boolean },
): PageResult<Conversation> {
  const { lang, user } = call
  const page = selectPage<ListRow>(
    call,
    `${selectConversations(':userId')}
     where :userId in (buyerUserId, dealerUserId) and (:withEmpty or last.id is not null)
     order by last.id is null desc, last.id desc, conversations.id desc`,
    { lang, userId: user.id, withEmpty },
    query,
  )
  return { ...page, list: asConversations(call, page.list, () => user.id) }
}

/** Those of everybody who works or has worked for the caller's shop. */
export function listShopConversations(
  call: Call<User>,
  query: PageQuery,
): PageResult<Conversation> {
  const { lang, user } = call
  const page = selectPage<ListRow>(
    call,
    `${selectConversations('dealerUserId')}
     where dealerUserId in (select id from users where dealerId = :dealerId) and last.id is not null
     order by last.id desc`,
    { lang, dealerId: user.dealerId },
    query,
  )
  return { ...page, list: asConversations(call, page.list, (row) => row.dealerUserId) }
}

/** A conversation that somebody of the caller's shop leads. */
export const findShopConversation = (
  { db, user }: Call<User>,
  id: number,
): ConversationRow | undefined =>
  db.one(
    `select conversations.* from conversations join users on users.id = dealerUserId
     where conversations.id = :id and users.dealerId = :dealerId`,
    { id, dealerId: user.dealerId },
  )
