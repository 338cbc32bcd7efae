import { isPlayed } from '../accounts/played'
import { dealerMembers, findUser } from '../accounts/users'
import type { Backend } from '../core/backend'
import { DAY, timeFromNow } from '../core/clock'
import { callAs } from '../core/call-as'
import { plan, type LaterEvent } from '../core/later'
import { isAnyoneThere } from '../core/realtime'

/** A merchant who opens the shop soon gets an order, unless one of a simulated buyer still waits there. */
export function expectOrder(backend: Backend, userId: number): void {
  const user = findUser(backend, userId)
  if (user?.dealerAudit === 1) plan(backend, buyerOrders, { dealerId: user.dealerId }, 45)
}

const hasWaitingOrder = (backend: Backend, dealerId: number) =>
  backend.db.one(
    `select 1 from orders where dealerId = :dealerId and isPlayed and createdAt > :yesterday
       and status in ('PENDING_PAYMENT', 'PENDING_CONTRACT')`,
    { dealerId, yesterday: timeFromNow(backend, -DAY) },
  ) !== undefined

/** Sample buyers with an address; the one who has ordered longest ago comes first. */
const buyersByTurn = ({ db }: Backend) =>
  db.all<{ id: number; addressId: number }>(
    `select users.id, addresses.id as addressId
     from users join addresses on userId = users.id and isDefault
     where isSample and type = 'foreign_buyer'
     order by (select max(orders.id) from orders where buyerId = users.id and isPlayed), users.id desc`,
  )

export const buyerOrders: LaterEvent<{ dealerId: number }> = {
  name: 'buyer orders',
  run(backend, { dealerId }) {
    const { db } = backend
    const members = dealerMembers(backend, dealerId).map(({ id }) => id)
    if (!isAnyoneThere(backend, members) || hasWaitingOrder(backend, dealerId)) return
    const buyer = buyersByTurn(backend).find(({ id }) => isPlayed(backend, id))
    const car = db.one<{ id: number }>(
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
    const { results } = callAs(backend, buyer.id, 'POST /user/buyer/v2/checkout/submit', {
      body: { items: [item] },
    })
    for (const { orderId } of results) if (orderId) db.update('orders', orderId, { isPlayed: 1 })
  },
}
