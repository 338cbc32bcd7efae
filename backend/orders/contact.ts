import type { OrderContactConversation } from '../../src/api/orders'
import type { Call } from '../core/route'
import type { User } from '../core/who'
import { openConversation } from '../messaging/conversations'
import type { Order } from './order'

/** The conversation of a merchant with the buyer of an order; there is one from now on. */
export function contactBuyer(
  call: Call<User>,
  { buyerId, vehicleId }: Order,
): OrderContactConversation {
  const parties = { buyerUserId: buyerId, dealerUserId: call.user.id, vehicleId }
  const { conversationId } = openConversation(call, parties)
  return { conversationId, buyerUserId: buyerId }
}
