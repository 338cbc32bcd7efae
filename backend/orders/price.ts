import type { Backend } from '../core/backend'
import { notFound, refusal } from '../core/failures'
import type { Call } from '../core/route'
import { fill, inLines, texts, type Texts } from '../core/texts'
import type { User } from '../core/who'
import { redrawDocuments } from '../contracts/signing'
import { paymentOf } from '../payments/payment'
import { checkPrice, wholeUnits } from './money'
import { tellBuyer } from './news'
import { findOrder, isVehicleOrder, orderLines, soldOrder, type Order } from './order'

const CAR_COSTS = texts('车辆现价 {0}', 'The car now costs {0}', 'Автомобиль теперь стоит {0}')
const ORDER_COSTS = texts(
  '订单总额现为 {0}',
  'The order total is now {0}',
  'Сумма заказа теперь {0}',
)

/** What its buyer reads of another price. Until the contract is there, the order of a car holds nothing else. */
export function newPriceText(order: Order): Texts {
  const isCarAlone = isVehicleOrder(order) && order.status === 'PENDING_PAYMENT'
  const sum = `${order.amount.toLocaleString('en-US')} ${order.currency}`
  return fill(isCarAlone ? CAR_COSTS : ORDER_COSTS, sum)
}

/** Changes what a unit costs; the freight follows from the buyer's port and stays. */
export function setUnitPrice(backend: Backend, order: Order, lineId: number, price: number): void {
  const line = orderLines(backend, order.id).find(({ id }) => id === lineId)
  if (!line || line.itemType === 'LOGISTICS') throw notFound()
  checkPrice(price)
  backend.db.update('orderLines', lineId, { unitPrice: wholeUnits(price) })
}

/** Changes a price before anything is paid. What was signed for the old one is void and drawn up anew. */
export function changePrice(call: Call<User>, id: number, lineId: number, price: number): void {
  const order = soldOrder(call, id)
  const payment = paymentOf(call, id)
  // Whoever has sent a receipt that could not be read has sent the money.
  const isUnpaid = !payment || payment.status === 'PENDING'
  if (!isUnpaid || !['PENDING_PAYMENT', 'PENDING_CONTRACT'].includes(order.status))
    throw refusal(
      '当前状态不能改价',
      'The price cannot be changed in the current status',
      'В этом статусе цену изменить нельзя',
    )
  setUnitPrice(call, order, lineId, price)
  const repriced = findOrder(call, id)!
  // Sent again after a lost reply, it changes nothing.
  if (repriced.amount === order.amount) return
  const news = newPriceText(repriced)
  const hasDocuments = isVehicleOrder(order) && order.status === 'PENDING_CONTRACT'
  const detail = hasDocuments ? inLines(news, redrawDocuments(call, order)) : news
  tellBuyer(call, order, 'order_price', detail)
}
