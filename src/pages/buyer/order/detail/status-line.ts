import type { OrderStatus } from '@/api/order-status'
import type { MessageKey } from '@/locale/locale'

const ORDER_SUB_LINE_KEYS: Readonly<Record<OrderStatus, MessageKey>> = {
  PENDING_PAYMENT: 'buyerOrderDetail.sub.PENDING_PAYMENT',
  PENDING_CONTRACT: 'buyerOrderDetail.sub.PENDING_CONTRACT',
  PENDING_CONTRACT_REVIEW: 'buyerOrderDetail.sub.PENDING_CONTRACT_REVIEW',
  PAYMENT_REVIEW: 'buyerOrderDetail.sub.PAYMENT_REVIEW',
  PAID: 'buyerOrderDetail.sub.PAID',
  PAID_OUT: 'buyerOrderDetail.sub.PAID_OUT',
  SHIPPED: 'buyerOrderDetail.sub.SHIPPED',
  DELIVERED: 'buyerOrderDetail.sub.DELIVERED',
  COMPLETED: 'buyerOrderDetail.sub.COMPLETED',
  CANCELLED: 'buyerOrderDetail.sub.CANCELLED',
  DISPUTED: 'buyerOrderDetail.sub.DISPUTED',
}

/** What the state of an order means for its buyer; a later version may know more of them. */
export const statusLineKey = (status: OrderStatus): MessageKey =>
  ORDER_SUB_LINE_KEYS[status] ?? ORDER_SUB_LINE_KEYS.COMPLETED
