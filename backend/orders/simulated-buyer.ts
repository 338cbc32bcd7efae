import { isExtra } from '../accounts/played'
import { dealerMembers, findUser } from '../accounts/users'
import type { Backend } from '../core/backend'
import { DAY, timeFromNow } from '../core/clock'
import { callAs } from '../accounts/call-as'
import { plan, type LaterEvent } from '../core/later'
import { isAnyoneThere } from '../core/realtime'

/** A merchant who opens the shop soon gets an order, unless one of a simulated buyer still waits there. */
export function expectOrder(backend: Backend, userId: number): void {
  const user = findUser(backend, userId)
  if (user?.dealerAudit === 1) plan(backend, buyerOrders, { dealerId: user.dealerId }, 45)
}

const hasWaitingOrder = (backend: Backend, dealerId: number): boolean =>
  backend.db
    .all<{ buyerId: number }>(
      `select buyerId from orders where dealerId = :dealerId and createdAt > :yesterday
         and status in ('PENDING_PAYMENT', 'PENDING_CONTRACT')`,
      { dealerId, yesterday: timeFromNow(backend, -DAY) },
    )
    .some(({ buyerId }) => isExtra(backend, buyerId))

/** So long a simulated buyer waits for a dealer who does nothing about an order. */
const PATIENCE = 3 * DAY

/** Gives the cars free that nobody has confirmed: else a dealer who only looks in now and then soon has none to sell. */
function cancelForgottenOrders(backend: Backend, dealerId: number): void {
  const forgotten = backend.db.all<{ id: number; buyerId: number }>(
    `select id, buyerId from orders
     where dealerId = :dealerId and status = 'PENDING_PAYMENT' and lastProgressAt <= :since`,
    { dealerId, since: timeFromNow(backend, -PATIENCE) },
  )
  for (const { id, buyerId } of forgotten)
    if (isExtra(backend, buyerId))
      callAs(backend, buyerId, 'POST /user/buyer/v2/orders/:id/cancel', {
        params: { id },
        body: { reason: '' },
      })
}

/** The simulated buyer whose last order is the oldest. */
const nextBuyer = (backend: Backend) =>
  backend.db
    .all<{ id: number; addressId: number }>(
      `select users.id, addresses.id as addressId from users join addresses on userId = users.id and isDefault
       order by (select max(orders.id) from orders where buyerId = users.id), users.id`,
    )
    .find(({ id }) => isExtra(backend, id))

export const buyerOrders: LaterEvent<{ dealerId: number }> = {
  name: 'buyer orders',
  run(backend, { dealerId }) {
    const members = dealerMembers(backend, dealerId).map(({ id }) => id)
    if (!isAnyoneThere(backend, members) || hasWaitingOrder(backend, dealerId)) return
    cancelForgottenOrders(backend, dealerId)
    const buyer = nextBuyer(backend)
    const car = backend.db.one<{ id: number }>(
      `select id from vehicles where dealerId = :dealerId and status = 1 and auditStatus = 1 and lockedBy = 0
       order by id desc`,
      { dealerId },
    )
    if (!buyer || !car) return
    const item = {
      itemType: 'used_car',
      itemId: car.id,
      qty: 1,
      currency: 'USD',
      addressId: buyer.addressId,
      channel: 'bank_transfer',
      remark: '',
    } as const
    callAs(backend, buyer.id, 'POST /user/buyer/v2/checkout/submit', { body: { items: [item] } })
  },
}
