import { voidDocuments } from '../contracts/documents'
import { refusal } from '../core/failures'
import type { Call } from '../core/route'
import { sameInAll } from '../core/texts'
import { voidPayment } from '../payments/payment'
import { releaseVehicle } from '../used-cars/trade'
import { tellBuyer, tellSellers } from './news'
import { moveOrder, type Order } from './order'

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
  voidPayment(call, order.id)
  voidDocuments(call, order.id)
  if (order.vehicleId) releaseVehicle(call, order.vehicleId)
  moveOrder(call, order, 'CANCELLED', 'cancelledAt')
  tellOtherSide(call, order, 'order_cancelled', reason.trim() ? sameInAll(reason) : undefined)
}
