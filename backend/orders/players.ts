import type { OrderStatus } from '../../src/api/order-status'
import { isExtra, isPlayed } from '../accounts/played'
import { dealerMembers } from '../accounts/users'
import type { Backend } from '../core/backend'
import { findOrder, type Order } from './order'

// The simulated world takes one side of an order only: the buyer's when nobody can sign in as the buyer, else the
// dealer's.

interface Turn {
  order: Order
  /** The account that acts. */
  userId: number
}

/** The order, when it waits in that status for a simulated dealer. */
export function dealersTurn(
  backend: Backend,
  orderId: number,
  status: OrderStatus,
): Turn | undefined {
  const order = findOrder(backend, orderId)
  if (order?.status !== status || isExtra(backend, order.buyerId)) return undefined
  const [mainAccount] = dealerMembers(backend, order.dealerId)
  const userId = mainAccount?.id ?? 0
  return isPlayed(backend, userId) ? { order, userId } : undefined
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
