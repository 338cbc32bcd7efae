import { voidDocuments } from '../contracts/documents'
import { refusal } from '../core/failures'
import type { Call } from '../core/route'
import { sameInAll } from '../core/texts'
import type { User } from '../core/who'
import { voidPayment } from '../payments/payment'
import { releaseVehicle } from '../used-cars/trade'
import { tellBuyer, tellSellers } from './news'
import { moveOrder, type Order } from './order'

/** The contract binds the dealer once he has sent it, and the buyer once both have signed it. */
const isBound = ({ user }: Call<User>, order: Order) =>
  Boolean(order.contractSentAt) &&
  !(user.id === order.buyerId && order.status === 'PENDING_CONTRACT')

/** Ends an order for a side that is not bound by it yet, and tells the other side. */
export function cancelOrder(
  call: Call<User>,
  order: Order,
  reason: string,
  tellOtherSide: typeof tellBuyer | typeof tellSellers,
): void {
  if (order.status === 'CANCELLED')
    throw refusal('订单已取消', 'The order is already cancelled', 'Заказ уже отменён')
  if (isBound(call, order))
    throw refusal(
      '车辆已确认，订单已锁定，不能取消。如需帮助请联系平台客服',
      'The vehicle is confirmed and the order is locked, so it can no longer be cancelled. Please contact support',
      'Автомобиль подтверждён, и заказ уже нельзя отменить. Обратитесь в поддержку',
    )
  voidPayment(call, order.id)
  voidDocuments(call, order.id)
  if (order.vehicleId) releaseVehicle(call, order.vehicleId)
  moveOrder(call, order, 'CANCELLED', 'cancelledAt')
  tellOtherSide(call, order, 'order_cancelled', reason.trim() ? sameInAll(reason) : undefined)
}
