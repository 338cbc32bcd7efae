import type { DisputeRequest, OrderDispute } from '../../src/api/orders'
import type { Backend } from '../core/backend'
import { timeFromNow } from '../core/clock'
import { refusal } from '../core/failures'
import { plan, type LaterEvent } from '../core/later'
import type { Call } from '../core/route'
import { texts } from '../core/texts'
import type { User } from '../core/who'
import { tellBoth, tellSellers } from '../orders/news'
import { boughtOrder, findOrder, moveOrder } from '../orders/order'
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

/** The buyer of a delivered order asks for help with it. */
export function openDispute(
  call: Call<User>,
  orderId: number,
  { description, imageKeys }: DisputeRequest,
): OrderDispute {
  const order = boughtOrder(call, orderId)
  if (order.status !== 'DELIVERED')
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
  tellSellers(call, order, 'order_disputed')
  plan(call, disputeIsSettled, { disputeId: id }, 180)
  return call.db.one<OrderDispute>('select *, openedAt as createdAt from disputes where id = :id', {
    id,
  })!
}

const NOTE = texts(
  '售后申请已结束。如仍有问题，请联系平台客服',
  'The case is closed. If you need anything more, please contact support',
  'Обращение закрыто. Если вопрос остался, напишите в поддержку',
)

/** The platform closes the case, which ends the order. */
export const disputeIsSettled: LaterEvent<{ disputeId: number }> = {
  name: 'dispute is settled',
  run(backend: Backend, { disputeId }) {
    const dispute = backend.db.one<{ orderId: number }>(
      'select orderId from disputes where id = :disputeId and closedAt is null',
      { disputeId },
    )
    if (!dispute) return
    const order = findOrder(backend, dispute.orderId)!
    backend.db.update('disputes', disputeId, {
      closedAt: timeFromNow(backend),
      closeResult: 'closed',
      closeNote: NOTE.en,
    })
    moveOrder(backend, order, 'COMPLETED', 'completedAt')
    tellBoth(backend, order, 'order_settled', NOTE)
  },
}
