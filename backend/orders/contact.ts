import type { OrderContactConversation } from '../../src/api/orders'
import { findUser } from '../accounts/users'
import { callAs } from '../core/call-as'
import { notFound } from '../core/failures'
import type { Call } from '../core/route'
import type { User } from '../core/who'
import type { Order } from './order'

/** The conversation of a merchant with the buyer of an order; there is one from now on. */
export function contactBuyer(call: Call<User>, { buyerId }: Order): OrderContactConversation {
  if (!findUser(call, buyerId)) throw notFound()
  // A conversation is opened by its buyer.
  const { conversationId } = callAs(call, buyerId, 'POST /common/im/conversation/init', {
    body: { vehicleId: 0, dealerUserId: call.user.id },
  })
  return { conversationId, buyerUserId: buyerId }
}
