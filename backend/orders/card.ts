import type { OrderDocumentType } from '../../src/api/contracts'
import { findUser } from '../accounts/users'
import type { Backend, OrderCard } from '../core/backend'
import { documentNo, documentsOf } from '../contracts/documents'
import { findOrder } from './order'

/** An order as the chat between its buyer and a member of its dealer shows it. Whoever sends the card comes first. */
export function orderCard(
  backend: Backend,
  orderId: number,
  userIds: [number, number],
): OrderCard | undefined {
  const order = findOrder(backend, orderId)
  const other = userIds.find((id) => id !== order?.buyerId)!
  if (!order || !userIds.includes(order.buyerId)) return undefined
  const member = findUser(backend, other)
  if (member?.dealerId !== order.dealerId) return undefined
  // Staff looks up by a card only what it may open. Buyers show their orders to whom they like.
  if (userIds[0] === other && !member.permissions.includes('order_manage')) return undefined
  const documents = documentsOf(backend, orderId)
  // As the app says it of the documents: a signature counts at once, a scan when the platform has sealed it.
  const isSigned = (wanted: OrderDocumentType) =>
    documents.some(({ type, status }) => type === wanted && status === 'signed')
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
    dealerSigned: isSigned('DEALER_CONTRACT'),
    buyerSigned: isSigned('CONTRACT'),
  }
}
