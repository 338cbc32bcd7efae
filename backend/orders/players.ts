import type { OrderStatus } from '../../src/api/order-status'
import { isExtra, isPlayable, isPlayed } from '../accounts/played'
import { dealerMembers } from '../accounts/users'
import type { Backend } from '../core/backend'
import { planInRealTime, type LaterEvent } from '../core/later'
import { findOrder, type Order } from './order'

// The simulated world takes one side of an order only: the buyer's when nobody can sign in as the buyer, else the
// dealer's.

interface Turn {
  order: Order
  /** The account that acts. */
  userId: number
}

const SECONDS_TO_LOOK_AGAIN = 60

/**
 * The order, when it waits in that status for a simulated dealer. While somebody has the app open there, the event comes
 * again later: when they leave without having acted, the buyer is not to wait for ever.
 */
export function dealersTurn(
  backend: Backend,
  orderId: number,
  status: OrderStatus,
  event: LaterEvent<{ orderId: number }>,
): Turn | undefined {
  const order = findOrder(backend, orderId)
  if (order?.status !== status || isExtra(backend, order.buyerId)) return undefined
  const [mainAccount] = dealerMembers(backend, order.dealerId)
  const userId = mainAccount?.id ?? 0
  if (isPlayed(backend, userId)) return { order, userId }
  if (isPlayable(backend, userId))
    planInRealTime(backend, event, { orderId }, SECONDS_TO_LOOK_AGAIN)
  return undefined
}

/** The order, when it waits in that status for a simulated buyer. */
export function buyersTurn(
  backend: Backend,
  orderId: number,
  status: OrderStatus,
): Turn | undefined {
  const order = findOrder(backend, orderId)
  if (order?.status !== status || !isExtra(backend, order.buyerId)) return undefined
  return { order, userId: order.buyerId }
}
