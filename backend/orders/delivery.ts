import type { Backend } from '../core/backend'
import { callAs } from '../accounts/call-as'
import { refusal } from '../core/failures'
import { plan, type LaterEvent } from '../core/later'
import type { Call } from '../core/route'
import type { User } from '../core/who'
import { tellSellers } from './news'
import { boughtOrder, moveOrder, type Order } from './order'
import { buyersTurn } from './players'

/** The buyer has got what was ordered, which ends the order. */
export function confirmDelivery(call: Call<User>, id: number): void {
  const order = boughtOrder(call, id)
  if (order.status === 'COMPLETED')
    throw refusal('订单已完成', 'The order is already completed', 'Заказ уже завершён')
  if (order.status === 'DISPUTED')
    throw refusal(
      '售后处理中，暂不能确认收货',
      'Receipt cannot be confirmed while your after-sales request is being handled',
      'Пока рассматривается обращение, подтвердить получение нельзя',
    )
  if (order.status !== 'DELIVERED')
    throw refusal(
      '订单尚未送达，暂不能确认收货',
      'Receipt can be confirmed once the order has arrived',
      'Получение можно подтвердить после доставки заказа',
    )
  moveOrder(call, order, 'COMPLETED', 'completedAt')
  tellSellers(call, order, 'order_received')
}

export const buyerConfirmsDelivery: LaterEvent<{ orderId: number }> = {
  name: 'buyer confirms delivery',
  run(backend, { orderId }) {
    const turn = buyersTurn(backend, orderId, 'DELIVERED')
    if (turn)
      callAs(backend, turn.userId, 'POST /user/buyer/v2/orders/:id/confirm-delivery', {
        params: { id: orderId },
      })
  },
}

export const planConfirmation = (backend: Backend, order: Order): void =>
  plan(backend, buyerConfirmsDelivery, { orderId: order.id }, 30)
