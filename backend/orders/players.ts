import { isPlayed } from '../accounts/played'
import type { Backend } from '../core/backend'
import type { OrderStatus } from '../../src/api/order-status'
import { findOrder, type Order } from './order'

/**
 * The simulated world takes only one side of an order: the dealer's of one that a real person has placed, and the
 * buyer's of one that a simulated buyer has.
 */
const turn =
  (side: 'buyerId' | 'sellerId', isBuyers: boolean) =>
  (backend: Backend, orderId: number, status: OrderStatus): Order | undefined => {
    const order = findOrder(backend, orderId)
    const isTurn = order?.status === status && (order.isPlayed === 1) === isBuyers
    return isTurn && isPlayed(backend, order[side]) ? order : undefined
  }

/** The order, when it waits in that status for a simulated dealer. */
export const dealersTurn = turn('sellerId', false)

/** The order, when it waits in that status for a simulated buyer. */
export const buyersTurn = turn('buyerId', true)
