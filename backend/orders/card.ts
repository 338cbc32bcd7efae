import { findUser } from '../accounts/users'
import type { Backend, OrderCard } from '../core/backend'
import { documentNo, documentsOf, SIGNED_BY, type Side } from '../contracts/documents'
import { findOrder } from './order'

/** An order as the chat between its buyer and a member of its dealer shows it. */
export function orderCard(
  backend: Backend,
  orderId: number,
  userIds: [number, number],
): OrderCard | undefined {
  const order = findOrder(backend, orderId)
  const other = userIds.find((id) => id !== order?.buyerId)!
  if (!order || !userIds.includes(order.buyerId)) return undefined
  if (findUser(backend, other)?.dealerId !== order.dealerId) return undefined
  const documents = documentsOf(backend, orderId)
  const hasSigned = (side: Side) =>
    documents.length > 0 &&
    documents.every(({ type, status }) => SIGNED_BY[type] !== side || status !== 'unsigned')
  const contract = documents.find(({ type }) => type === 'CONTRACT')
  return {
    title: order.title,
    image: order.coverImage,
    orderNo: order.orderNo,
    contractNo: contract ? documentNo(order, contract) : '',
    orderType: order.orderType,
    status: order.status,
    totalPrice: order.amount,
    currency: order.currency,
    dealerSigned: hasSigned('dealer'),
    buyerSigned: hasSigned('buyer'),
  }
}
