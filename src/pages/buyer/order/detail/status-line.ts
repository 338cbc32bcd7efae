/*
 * Picks the message that tells a buyer what the state of his order means. The checks run from the
 * special to the general and the first match returns: an open end, contracts he has signed, a
 * payment refused or sent, transport of his own, and then the tables by status. Their order is
 * therefore part of the result.
 */
import { isVehicleOrderType, type OrderStatus } from '@/api/order-status'
import type { BuyerOrderDetail } from '@/api/orders'
import { summarizeOrderDocs } from '@/components/contract-sheet/contract-rows'
import type { OrderDocument } from '@/components/contract-sheet/order-documents'
import { openEndOf } from '@/components/order-detail/open-end'
import type { MessageKey } from '@/locale/locale'

/**
 * The Record type makes the compiler ask for a line for each known status.
 */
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

/**
 * Holds just the differences: a service in SHIPPED, for instance, finds nothing here and takes the
 * general line.
 */
const SERVICE_SUB_LINE_KEYS: Readonly<Partial<Record<OrderStatus, MessageKey>>> = {
  PENDING_PAYMENT: 'buyerOrderDetail.sub.PENDING_PAYMENT_service',
  PAID: 'buyerOrderDetail.sub.PAID_service',
  DELIVERED: 'buyerOrderDetail.sub.DELIVERED_service',
}

/** What the state of an order asks of its buyer; a later version may know more of them. */
export function statusLineKey(
  order: BuyerOrderDetail,
  documents: readonly OrderDocument[],
): MessageKey {
  const { status, orderType, logisticsMode, paymentOrder } = order
  const openEnd = openEndOf(order)
  // Goes before the status, so a COMPLETED order that was disputed gets "COMPLETED_disputed". Each
  // value that openEndOf can give needs a message of that name.
  if (openEnd) return `buyerOrderDetail.sub.${openEnd}`
  if (status === 'PENDING_CONTRACT') {
    const { hasDocs, buyerUnsigned } = summarizeOrderDocs(documents)
    // Without documents there is no sign that the buyer has done his part, hence the check of
    // hasDocs.
    if (hasDocs && !buyerUnsigned) return 'buyerOrderDetail.signWaitDealer'
  }
  if (status === 'PENDING_PAYMENT' || status === 'PAYMENT_REVIEW') {
    // Asked before the receipts, since a refused payment may still carry them and would then read
    // as sent.
    if (paymentOrder?.status === 'REJECTED') return 'buyerOrderDetail.sub.PAYMENT_REVIEW_rejected'
    if (paymentOrder?.proofFiles.length) return 'buyerOrderDetail.sub.PAYMENT_REVIEW_sent'
  }
  // Stands before the table of services, so a paid service with offline transport gets this line
  // too.
  if (status === 'PAID' && logisticsMode === 'offline') return 'buyerOrderDetail.sub.PAID_offline'
  const ofService = isVehicleOrderType(orderType) ? undefined : SERVICE_SUB_LINE_KEYS[status]
  // The last fallback serves a status that arrives at run time but is not in the type.
  return ofService ?? ORDER_SUB_LINE_KEYS[status] ?? ORDER_SUB_LINE_KEYS.COMPLETED
}
