import { USER_ACTIVE } from '../accounts/users'
import type { Backend } from '../core/backend'
import { MOST_ROWS } from '../core/paging'
import { sendEvent } from '../core/realtime'
import { fill, texts, type Texts } from '../core/texts'
import { about, notify, type Notice } from '../notices/notify'
import { isVehicleOrder, type Order } from './order'

// Short, since the name of the car stands behind it on the same line.
const WHAT = {
  // To the dealer's members
  order_placed: texts('新订单', 'New order', 'Новый заказ'),
  order_signed: texts('买家已签署', 'Buyer has signed', 'Покупатель подписал'),
  order_receipt: texts('收到付款凭证', 'Receipt received', 'Получен чек'),
  order_received: texts('买家已确认', 'Confirmed by the buyer', 'Подтверждено покупателем'),
  order_disputed: texts('买家申请售后', 'After-sales request', 'Обращение покупателя'),
  // To the buyer
  order_contract: texts('合同待签署', 'Contract to sign', 'Подпишите договор'),
  order_price: texts('价格已调整', 'New price', 'Новая цена'),
  order_payable: texts('合同生效，请付款', 'Please pay', 'Оплатите заказ'),
  order_receipt_rejected: texts('付款凭证未通过', 'Receipt not accepted', 'Чек не принят'),
  // To either side
  order_paid: texts('已确认收款', 'Payment confirmed', 'Оплата подтверждена'),
  order_shipped: texts('已发运', 'On its way', 'В пути'),
  order_delivered: texts('已送达', 'Delivered', 'Доставлено'),
  order_done: texts('服务已完成', 'Service done', 'Услуга оказана'),
  order_completed: texts('订单已完成', 'Order completed', 'Заказ завершён'),
  order_cancelled: texts('订单已取消', 'Order cancelled', 'Заказ отменён'),
  order_settled: texts('售后已结束', 'After-sales case closed', 'Обращение закрыто'),
}

/** Nobody signs a contract for a service. */
const OF_SERVICES: Partial<typeof WHAT> = {
  order_payable: texts('请付款', 'Please pay', 'Оплатите заказ'),
}

const ORDER_NO = texts('订单 {0}', 'Order {0}', 'Заказ {0}')

export type News = keyof typeof WHAT

export const orderNoText = ({ orderNo }: Order): Texts => fill(ORDER_NO, orderNo)

/** What is told of a step of the order; the detail, as a reason, says more of it. */
export const noticeOf = (order: Order, type: News, detail?: Texts): Notice => ({
  type,
  title: about((!isVehicleOrder(order) && OF_SERVICES[type]) || WHAT[type], order.title),
  content: detail ?? orderNoText(order),
  refId: order.id,
})

/** Those members of the dealer who look after orders. Where they are too many, the owner and whose order it is come first. */
export const sellersOf = ({ db }: Backend, { dealerId, sellerId }: Order): number[] =>
  db
    .all<{ id: number }>(
      `select id from users
       where dealerId = :dealerId and status = :active
         and (type = 'dealer' or 'order_manage' in (select value from json_each(permissions)))
       order by type = 'sub_account', id <> :sellerId, id limit :most`,
      { dealerId, sellerId, active: USER_ACTIVE, most: MOST_ROWS },
    )
    .map(({ id }) => id)

const notifyBuyer = (backend: Backend, order: Order, type: News, detail?: Texts): void =>
  notify(backend, order.buyerId, noticeOf(order, type, detail), 'buyer')

export function tellBuyer(backend: Backend, order: Order, type: News, detail?: Texts): void {
  notifyBuyer(backend, order, type, detail)
  // One of the sellers may have done it: the others, who get no notice, see it where they have the order open.
  for (const id of sellersOf(backend, order)) sendEvent(backend, id, 'notification', null)
}

export function tellSellers(backend: Backend, order: Order, type: News, detail?: Texts): void {
  const notice = noticeOf(order, type, detail)
  for (const id of sellersOf(backend, order)) notify(backend, id, notice, 'dealer')
}

export function tellBoth(backend: Backend, order: Order, type: News, detail?: Texts): void {
  notifyBuyer(backend, order, type, detail)
  tellSellers(backend, order, type, detail)
}
