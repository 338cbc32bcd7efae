import { voidDocuments } from '../contracts/documents'
import type { Backend } from '../core/backend'
import { refusal } from '../core/failures'
import type { Call } from '../core/route'
import { inLines, sameInAll, texts } from '../core/texts'
import { paymentOf, voidPayment } from '../payments/payment'
import { releaseVehicle } from '../used-cars/trade'
import { orderNoText, tellBuyer, tellSellers } from './news'
import { moveOrder, type Order } from './order'

/** People transfer before they send the receipt: no backend knows of money that is on its way. */
export const MONEY_SENT = texts(
  '如已转账，请联系平台客服',
  'If money has been sent, please contact support',
  'Если деньги уже отправлены, обратитесь в поддержку',
)

/** Takes back what an order has brought, and lets go of its car. */
export function endOrder(backend: Backend, order: Order): void {
  voidPayment(backend, order.id)
  voidDocuments(backend, order.id)
  if (order.vehicleId) releaseVehicle(backend, order.vehicleId)
  moveOrder(backend, order, 'CANCELLED', 'cancelledAt')
}

/** Ends an order that not both sides have signed for yet, and tells the other side. */
export function cancelOrder(
  call: Call,
  order: Order,
  reason: string,
  tellOtherSide: typeof tellBuyer | typeof tellSellers,
): void {
  if (order.status === 'CANCELLED')
    throw refusal('订单已取消', 'The order is already cancelled', 'Заказ уже отменён')
  if (order.contractSentAt && order.status !== 'PENDING_CONTRACT')
    throw refusal(
      '合同已签署，订单已锁定，不能取消。如需帮助请联系平台客服',
      'The contract is signed and the order is locked, so it can no longer be cancelled. Please contact support',
      'Договор подписан, и заказ уже нельзя отменить. Обратитесь в поддержку',
    )
  endOrder(call, order)
  const why = reason.trim() ? sameInAll(reason) : orderNoText(order)
  // The proforma invoice names the account before the payment is due.
  const knowsAccount = order.contractSentAt || paymentOf(call, order.id)
  const detail = knowsAccount ? inLines(why, MONEY_SENT) : why
  tellOtherSide(call, order, 'order_cancelled', detail)
}
