import type { SendMessageRequest } from '../../src/api/conversations'
import type { Backend } from '../core/backend'
import { HOUR, timeFromNow } from '../core/clock'
import type { Call } from '../core/route'
import type { User } from '../core/who'
import { fillCard, shownVehicleId } from './cards'
import type { ConversationRow, MessageRow } from './schema'

/** A buyer has come to a chat from a car: what he writes next is about it. Of two merchants, either may have come. */
export const markAskedCar = (call: Call<User>, id: number, askedCar: number): void =>
  void call.db.run(
    `update conversations set askedCar = :askedCar, askedAt = :now
     where id = :id and buyerUserId = :userId`,
    { id, askedCar, now: timeFromNow(call), userId: call.user.id },
  )

/** The car of the last car card in a chat that both can still read. */
function lastShownCar({ db }: Backend, conversationId: number): number {
  const card = db.one<Pick<MessageRow, 'content'>>(
    `select content from messages
     where conversationId = :conversationId and msgType = 'card' and recalledAt = '' order by id desc limit 1`,
    { conversationId },
  )
  return card ? shownVehicleId(card.content) : 0
}

/**
 * The card that goes before a buyer's message, so that the dealer knows which car it is about; undefined when the chat
 * shows that one already, or the buyer shows one himself. It is asked for once.
 */
export function takeAskedCar(
  backend: Backend,
  { id, buyerUserId, dealerUserId, askedCar, askedAt }: ConversationRow,
  { msgType }: SendMessageRequest,
): SendMessageRequest | undefined {
  if (!askedCar || msgType === 'call') return undefined
  backend.db.update('conversations', id, { askedCar: 0 })
  const isLate = askedAt < timeFromNow(backend, -HOUR)
  if (isLate || msgType === 'card' || lastShownCar(backend, id) === askedCar) return undefined
  const vehicle = { vehicleId: askedCar }
  const content = fillCard(backend, 'card', vehicle, [buyerUserId, dealerUserId])
  return content ? { msgType: 'card', content, fileUrl: '', fileName: '', fileSize: 0 } : undefined
}
