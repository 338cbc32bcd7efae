import type { OrderStatus } from '../../src/api/order-status'
import { isPlayed } from '../accounts/played'
import { dealerMembers } from '../accounts/users'
import type { Backend } from '../core/backend'
import { findOrder, type Order } from './order'

// The simulated world takes one side of an order only: the dealer's of one that a real person has placed, and the
// buyer's of one that a simulated buyer has.

interface Turn {
  order: Order
  /** The account that acts. */
  userId: number
}

const takeTurn = (backend: Backend, order: Order, userId = 0): Turn | undefined =>
  isPlayed(backend, userId) ? { order, userId } : undefined

/** The order, when it waits in that status for a simulated dealer. */
export function dealersTurn(
  backend: Backend,
  orderId: number,
  status: OrderStatus,
): Turn | undefined {
  const order = findOrder(backend, orderId)
  if (order?.status !== status || order.isPlayed) return undefined
  const [mainAccount] = dealerMembers(backend, order.dealerId)
  return takeTurn(backend, order, mainAccount?.id)
}

/** The order, when it waits in that status for a simulated buyer. */
export function buyersTurn(
  backend: Backend,
  orderId: number,
  status: OrderStatus,
): Turn | undefined {
  const order = findOrder(backend, orderId)
  if (order?.status !== status || !order.isPlayed) return undefined
  return takeTurn(backend, order, order.buyerId)
}
