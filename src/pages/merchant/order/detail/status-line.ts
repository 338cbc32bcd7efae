/*
 * Chooses the one sentence that tells a dealer where an order stands. The checks run from the
 * special to the general and the first match wins: an open end, the wording for services, details
 * of payment, transport and signatures, and last the table by status. Moving a check changes which
 * sentence an order gets when several apply.
 */
import { isVehicleOrderType, type OrderStatus } from '@/api/order-status'
import type { DealerOrderDetail } from '@/api/orders'
import { summarizeOrderDocs } from '@/components/contract-sheet/contract-rows'
import { openEndOf } from '@/components/order-detail/open-end'
import type { MessageKey } from '@/locale/locale'

/**
 * The Record type demands an entry for every OrderStatus, so a status added there fails to compile
 * until it has a line here.
 */
const MERCHANT_ORDER_SUB_STATUS: Readonly<Record<OrderStatus, MessageKey>> = {
  PENDING_PAYMENT: 'merchantOrderDetail.sub.PENDING_PAYMENT',
  PENDING_CONTRACT: 'merchantOrderDetail.sub.PENDING_CONTRACT',
  PENDING_CONTRACT_REVIEW: 'merchantOrderDetail.sub.PENDING_CONTRACT_REVIEW',
  PAYMENT_REVIEW: 'merchantOrderDetail.sub.PAYMENT_REVIEW',
  PAID: 'merchantOrderDetail.sub.PAID',
  PAID_OUT: 'merchantOrderDetail.sub.PAID',
  SHIPPED: 'merchantOrderDetail.sub.SHIPPED',
  DELIVERED: 'merchantOrderDetail.sub.DELIVERED',
  COMPLETED: 'merchantOrderDetail.sub.COMPLETED',
  CANCELLED: 'merchantOrderDetail.sub.CANCELLED',
  DISPUTED: 'merchantOrderDetail.sub.DISPUTED',
}

/** What is said of a service where the usual line speaks of contracts, cars or shipment. */
const SERVICE_SUB_STATUS: Readonly<Partial<Record<OrderStatus, MessageKey>>> = {
  PENDING_PAYMENT: '',
  PENDING_CONTRACT: '',
  PENDING_CONTRACT_REVIEW: '',
  PAID: 'merchantOrderDetail.sub.PAID_service',
  PAID_OUT: '',
  SHIPPED: '',
  DELIVERED: 'merchantOrderDetail.sub.DELIVERED_service',
}

/** What the state of an order means for its dealer; "" when there is nothing to say of a service. */
export function merchantStatusLineKey(order: DealerOrderDetail): MessageKey | '' {
  const { status, orderType, logisticsMode, paymentOrder, buyerSigned, documents } = order
  const openEnd = openEndOf(order)
  if (openEnd) return `merchantOrderDetail.sub.${openEnd}`
  const ofService = isVehicleOrderType(orderType) ? undefined : SERVICE_SUB_STATUS[status]
  // Here "" is an answer, nothing to say, while undefined means no wording for services. Testing
  // for truthiness would send a SHIPPED service on to the line about shipment.
  if (ofService !== undefined) return ofService
  if (status === 'PAID' && logisticsMode === 'offline')
    return 'merchantOrderDetail.sub.PAID_offline'
  // Without a payment order the comparison is undefined === 0, so the usual line is kept.
  if (status === 'PAYMENT_REVIEW' && paymentOrder?.proofFiles.length === 0)
    return 'merchantOrderDetail.sub.PAYMENT_REVIEW_unpaid'
  if (status === 'PENDING_CONTRACT') {
    if (buyerSigned) return 'merchantOrderDetail.sub.PENDING_CONTRACT_signed'
    const { hasDocs, dealerUnsigned } = summarizeOrderDocs(documents)
    if (hasDocs && !dealerUnsigned) return 'merchantOrderDetail.signWaitBuyer'
  }
  // The fallback serves a status that the backend sends but the table lacks.
  return MERCHANT_ORDER_SUB_STATUS[status] ?? MERCHANT_ORDER_SUB_STATUS.COMPLETED
}
