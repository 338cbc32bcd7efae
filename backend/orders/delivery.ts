import type { Backend } from '../core/backend'
import { callAs } from '../accounts/call-as'
import { isExtra } from '../accounts/played'
import { MINUTE, timeFromNow } from '../core/clock'
import { refusal } from '../core/failures'
import { plan, planInRealTime, type LaterEvent } from '../core/later'
import type { Call } from '../core/route'
import { fill, inLines, texts, type Texts } from '../core/texts'
import type { User } from '../core/who'
import { tellBoth, tellSellers } from './news'
import {
  asOrder,
  boughtOrder,
  findOrder,
  isVehicleOrder,
  moveOrder,
  selectOrders,
  type Order,
  type OrderRow,
} from './order'
import { dayText, endOfWait, isMissed, secondsUntil } from './waits'

/** The contract gives a buyer seven to inspect the car. */
const DAYS_AFTER_DELIVERY = 10
/** For what the platform does not bring: nobody tells it when that has come. */
const DAYS_AFTER_PAYMENT = 60

const COMPLETES_ON = texts(
  '若买家未确认，订单将于{0}自动完成',
  'Without the buyer’s confirmation, the order will be completed on {0}',
  'Без подтверждения покупателя заказ завершится {0}',
)
const SERVICE_DONE = texts(
  '服务已完成。请先核对结果再确认，确认后不能再申请售后。',
  'The service is done. Check the result before you confirm; after that you can no longer report a problem.',
  'Услуга оказана. Проверьте результат до подтверждения: потом сообщить о проблеме нельзя.',
)
const UNCONFIRMED = texts(
  '买家未确认收货，订单已自动完成。如有问题，请联系平台客服。',
  'Completed without the buyer’s confirmation. If anything is wrong, please contact support',
  'Заказ завершён без подтверждения покупателя. Если что-то не так, напишите в поддержку.',
)

/**
 * Whether the buyer can say that all is well, or that it is not. What buyer and dealer bring about between them waits for
 * that from the payment on.
 */
export const waitsForBuyer = ({
  status,
  logisticsMode,
}: Pick<Order, 'status' | 'logisticsMode'>): boolean =>
  status === 'DELIVERED' || (status === 'PAID' && logisticsMode !== 'platform')

const daysToConfirm = ({ status }: Order) =>
  status === 'DELIVERED' ? DAYS_AFTER_DELIVERY : DAYS_AFTER_PAYMENT

/** Lets an order complete when its buyer stays silent for too long; gives what both sides read of it. */
export function planCompletion(backend: Backend, order: Order, isPutOff = false): Texts {
  const completesAt = endOfWait(timeFromNow(backend), daysToConfirm(order))
  backend.db.update('orders', order.id, { completesAt, isPutOff })
  planInRealTime(backend, buyerIsSilent, { orderId: order.id }, secondsUntil(backend, completesAt))
  return fill(COMPLETES_ON, dayText(completesAt))
}

/** From now on an order waits for its buyer's word, and both sides read until when. */
export function awaitBuyer(backend: Backend, orderId: number, isPutOff = false): void {
  const order = findOrder(backend, orderId)!
  const day = planCompletion(backend, order, isPutOff)
  const isDone = order.status === 'DELIVERED'
  if (!isDone) tellBoth(backend, order, 'order_paid', day)
  else if (isVehicleOrder(order)) tellBoth(backend, order, 'order_delivered', day)
  else tellBoth(backend, order, 'order_done', inLines(SERVICE_DONE, day))
  plan(backend, buyerConfirmsDelivery, { orderId }, isDone ? 30 : 3 * MINUTE)
}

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
  if (!waitsForBuyer(order))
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
    const order = findOrder(backend, orderId)
    if (order && waitsForBuyer(order) && isExtra(backend, order.buyerId))
      callAs(backend, order.buyerId, 'POST /user/buyer/v2/orders/:id/confirm-delivery', {
        params: { id: orderId },
      })
  },
}

export const buyerIsSilent: LaterEvent<{ orderId: number }> = {
  name: 'buyer is silent about a delivery',
  run(backend, { orderId }) {
    const order = findOrder(backend, orderId)
    if (!order || !waitsForBuyer(order) || secondsUntil(backend, order.completesAt) > 0) return
    if (!order.isPutOff && isMissed(backend, order.completesAt))
      return awaitBuyer(backend, orderId, true)
    moveOrder(backend, order, 'COMPLETED', 'completedAt')
    // By this day everybody sees that it was not the buyer.
    backend.db.update('orders', orderId, { completesAt: order.completesAt })
    tellBoth(backend, order, 'order_completed', UNCONFIRMED)
  },
}

/** What the platform never brings: cars with offline logistics, and the services of real shops. */
const isNotBrought = `(logisticsMode = 'offline' or orderType = 'service'
  and not exists (select 1 from users where users.dealerId = orders.dealerId and isSample))`

/**
 * Some waited before orders completed by themselves, or were told that the platform had brought what it never does. A
 * complaint about such an order once took its last day.
 */
export function awaitSilentBuyers(backend: Backend): void {
  const { db } = backend
  db.run(
    `update orders set status = 'PAID' where status in ('SHIPPED', 'DELIVERED') and ${isNotBrought}`,
  )
  const waiting = db.all<OrderRow>(
    `${selectOrders} where completesAt = '' and status in ('PAID', 'DELIVERED')`,
  )
  for (const order of waiting) if (waitsForBuyer(order)) awaitBuyer(backend, order.id)
  const disputed = db.all<OrderRow>(
    `${selectOrders} where completesAt = '' and status = 'DISPUTED' and ${isNotBrought}`,
  )
  for (const order of disputed) planCompletion(backend, asOrder(order))
}
