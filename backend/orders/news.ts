import { dealerMembers, findUser } from '../accounts/users'
import type { Backend } from '../core/backend'
import { texts, type Texts } from '../core/texts'
import { notify, type Notice } from '../notices/notify'
import type { Order } from './order'

const TITLES = {
  // To the dealer's members
  order_placed: texts('新订单', 'New order', 'Новый заказ'),
  order_signed: texts('买家已签署合同', 'The buyer has signed', 'Покупатель подписал договор'),
  order_receipt: texts(
    '买家已上传付款凭证',
    'The buyer has sent a receipt',
    'Покупатель отправил чек',
  ),
  order_received: texts(
    '买家已确认收货',
    'The buyer has confirmed receipt',
    'Покупатель подтвердил получение',
  ),
  order_disputed: texts(
    '买家申请售后',
    'The buyer asks for after-sales service',
    'Покупатель просит решить проблему',
  ),
  // To the buyer
  order_contract: texts('合同待签署', 'Your contract is ready to sign', 'Договор готов к подписи'),
  order_price: texts(
    '订单价格已调整',
    'The price of your order has changed',
    'Цена заказа изменилась',
  ),
  order_payable: texts(
    '合同已生效，请付款',
    'Contract in force, please pay',
    'Договор вступил в силу, оплатите заказ',
  ),
  order_receipt_rejected: texts('付款凭证未通过', 'Your receipt was not accepted', 'Чек не принят'),
  // To either side
  order_paid: texts('已确认收款', 'Payment confirmed', 'Оплата подтверждена'),
  order_shipped: texts('车辆已发运', 'The car is on its way', 'Автомобиль в пути'),
  order_delivered: texts('订单已送达', 'The order has arrived', 'Заказ доставлен'),
  order_cancelled: texts('订单已取消', 'Order cancelled', 'Заказ отменён'),
  order_settled: texts('售后已处理完成', 'The after-sales case is closed', 'Обращение закрыто'),
}

const join = (title: Texts, detail?: Texts): Texts =>
  detail
    ? texts(`${title.zh}：${detail.zh}`, `${title.en}: ${detail.en}`, `${title.ru}: ${detail.ru}`)
    : title

export type News = keyof typeof TITLES

/** What is told of a step of the order; a detail, as a reason, stands behind the order's title. */
export const noticeOf = (order: Order, type: News, detail?: Texts): Notice => ({
  type,
  title: TITLES[type],
  content: join(order.title, detail),
  refId: order.id,
})

/** Those members of the dealer who look after orders. */
export const sellersOf = (backend: Backend, order: Order): number[] =>
  dealerMembers(backend, order.dealerId)
    .map(({ id }) => id)
    .filter((id) => findUser(backend, id)?.permissions.includes('order_manage'))

export const tellBuyer = (backend: Backend, order: Order, type: News, detail?: Texts): void =>
  notify(backend, order.buyerId, noticeOf(order, type, detail))

export function tellSellers(backend: Backend, order: Order, type: News, detail?: Texts): void {
  const notice = noticeOf(order, type, detail)
  for (const id of sellersOf(backend, order)) notify(backend, id, notice)
}

export function tellBoth(backend: Backend, order: Order, type: News, detail?: Texts): void {
  tellBuyer(backend, order, type, detail)
  tellSellers(backend, order, type, detail)
}
