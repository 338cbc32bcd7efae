import type { DisputeRequest, OrderDispute } from '../../src/api/orders'
import type { Backend } from '../core/backend'
import { DAY, timeFromNow, timeText } from '../core/clock'
import { refusal } from '../core/failures'
import { plan, planInRealTime, type LaterEvent } from '../core/later'
import type { Call } from '../core/route'
import { fill, inLines, texts, type Texts } from '../core/texts'
import type { User } from '../core/who'
import { WHAT_SETTLES_IT } from '../messaging/lines'
import { waitsForBuyer } from '../orders/delivery'
import { tellBoth, tellSellers } from '../orders/news'
import { boughtOrder, findOrder, isVehicleOrder, moveOrder, type Order } from '../orders/order'
import { dealersTurn } from '../orders/players'
import { writeToBuyer } from '../orders/seller-writes'
import { planService } from '../orders/service'
import { isMissed, secondsUntil } from '../orders/waits'
import { handOver } from '../files/own-file'

export const disputesSchema = `
  create table disputes (
    id integer primary key autoincrement,
    orderId integer references orders,
    description text,
    -- A list of object keys.
    images text,
    openedBy integer,
    openedAt text,
    closedBy integer default 0,
    closedAt text,
    closeResult text default '',
    closeNote text default ''
  );
  create index disputes_order on disputes (orderId);
`

/** So long the buyer and the dealer have to settle it between them. */
const SECONDS_TO_SETTLE = 3 * DAY

const QUOTE = texts('“{0}”', '“{0}”', '«{0}»')
/** What its buyer has written about an order, as others read it. */
export const complaintText = (description: string): Texts => fill(QUOTE, description)

/** The buyer of an order that has come, or should have, asks for help with it. */
export function openDispute(
  call: Call<User>,
  orderId: number,
  { description, imageKeys }: DisputeRequest,
): OrderDispute {
  const order = boughtOrder(call, orderId)
  if (!waitsForBuyer(order))
    throw refusal(
      '仅已送达的订单可以申请售后',
      'After-sales requests are possible for delivered orders only',
      'Обратиться можно только по доставленному заказу',
    )
  if (!description.trim())
    throw refusal('请先描述问题', 'Please describe your issue first', 'Сначала опишите проблему')
  const id = call.db.insert('disputes', {
    orderId,
    description: description.trim(),
    images: imageKeys.map((key) => handOver(call, key)),
    openedBy: call.user.id,
    openedAt: timeFromNow(call),
  })
  moveOrder(call, order, 'DISPUTED', 'disputedAt')
  // By this day the end of the case knows that nothing had come.
  if (order.status === 'PAID') call.db.update('orders', orderId, { completesAt: order.completesAt })
  tellSellers(call, order, 'order_disputed', complaintText(description.trim()))
  plan(call, dealerAsksAboutComplaint, { orderId }, 30)
  planInRealTime(call, disputeIsSettled, { disputeId: id }, SECONDS_TO_SETTLE)
  return call.db.one<OrderDispute>('select *, openedAt as createdAt from disputes where id = :id', {
    id,
  })!
}

export const dealerAsksAboutComplaint: LaterEvent<{ orderId: number }> = {
  name: 'dealer asks about a complaint',
  run(backend, { orderId }) {
    const turn = dealersTurn(backend, orderId, 'DISPUTED', dealerAsksAboutComplaint)
    if (turn) writeToBuyer(backend, turn.order, fill(WHAT_SETTLES_IT, turn.order.orderNo))
  },
}

const NOTE = texts(
  '如仍有问题，请联系平台客服',
  'If anything is still open, please contact support',
  'Если вопрос остался, напишите в поддержку',
)

/**
 * A case ends the order of what had come. What had not is still awaited, until the day that it had: else complaints would
 * prolong it for ever.
 */
function endCase(backend: Backend, order: Order): void {
  const { completesAt } = order
  if (!completesAt || secondsUntil(backend, completesAt) <= 0)
    return moveOrder(backend, order, 'COMPLETED', 'completedAt')
  moveOrder(backend, order, 'PAID')
  backend.db.update('orders', order.id, { completesAt, disputedAt: '' })
  if (!isVehicleOrder(order)) planService(backend, order)
}

/** The platform closes the case: whether the two have agreed, it does not know. */
export const disputeIsSettled: LaterEvent<{ disputeId: number; isPutOff?: boolean }> = {
  name: 'dispute is settled',
  run(backend: Backend, { disputeId, isPutOff = false }) {
    const dispute = backend.db.one<{ orderId: number; description: string; openedAt: string }>(
      'select orderId, description, openedAt from disputes where id = :disputeId and closedAt is null',
      { disputeId },
    )
    if (!dispute) return
    const closesAt = timeText(Date.parse(dispute.openedAt) + SECONDS_TO_SETTLE * 1000)
    const secondsLeft = secondsUntil(backend, closesAt)
    // Complaints once closed within minutes, and one may have been planned so.
    if (secondsLeft > 0)
      return planInRealTime(backend, disputeIsSettled, { disputeId }, secondsLeft)
    // Nobody could settle it while the backend was off.
    if (!isPutOff && isMissed(backend, closesAt))
      return planInRealTime(
        backend,
        disputeIsSettled,
        { disputeId, isPutOff: true },
        SECONDS_TO_SETTLE,
      )
    const order = findOrder(backend, dispute.orderId)!
    backend.db.update('disputes', disputeId, {
      closedAt: timeFromNow(backend),
      closeResult: 'closed',
      closeNote: NOTE.en,
    })
    endCase(backend, order)
    tellBoth(backend, order, 'order_settled', inLines(NOTE, complaintText(dispute.description)))
  },
}
