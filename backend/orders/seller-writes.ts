import { callAs } from '../accounts/call-as'
import type { Backend } from '../core/backend'
import { plan, type LaterEvent } from '../core/later'
import type { Texts } from '../core/texts'
import { sendAs } from '../messaging/send-as'
import { sellersOf } from './news'
import { findOrder, type Order } from './order'

/** A simulated dealer writes to the buyer of an order: in the chat in which the two talk about it. */
export const sellerWrites: LaterEvent<{ orderId: number; content: string }> = {
  name: 'seller writes to a buyer',
  run(backend, { orderId, content }) {
    const order = findOrder(backend, orderId)!
    const sellers = sellersOf(backend, order)
    const userId = sellers.includes(order.sellerId) ? order.sellerId : sellers[0]!
    const { conversationId } = callAs(backend, userId, 'POST /user/dealer/orders/:id/contact', {
      params: { id: orderId },
    })
    sendAs(backend, userId, conversationId, { content })
  },
}

/** Dealers write Chinese. A buyer who has blocked this one gets no message, and all else goes on. */
export const writeToBuyer = (backend: Backend, { id }: Order, { zh }: Texts): void =>
  plan(backend, sellerWrites, { orderId: id, content: zh }, 0)
