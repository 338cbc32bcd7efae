import type { Backend } from '../core/backend'
import { timeFromNow } from '../core/clock'
import { planInRealTime, type LaterEvent } from '../core/later'
import { fill, inLines, texts, type Texts } from '../core/texts'
import { endOrder, MONEY_SENT } from '../orders/cancel'
import { tellBoth, tellBuyer, tellSellers } from '../orders/news'
import { findOrder } from '../orders/order'
import { dayText, endOfWait, isMissed, secondsUntil } from '../orders/waits'
import { hasSigned } from './documents'

/** For the dealer to confirm the car, and for either side to sign. */
const DAYS_FOR_EACH_STEP = 10

const ENDS_ON = texts(
  '若双方未完成合同签署，订单将于{0}取消',
  'Unless both sides have signed, the order will be cancelled on {0}',
  'Если договор не подпишут обе стороны, {0} заказ будет отменён',
)
const UNSIGNED = texts(
  '双方未按时完成合同签署',
  'No contract was fully signed in time',
  'Договор не был вовремя подписан обеими сторонами',
)

/**
 * Lets the order of a car end when its contract takes too long, from now on: nobody else can buy the car meanwhile. Gives
 * what its people read of it.
 */
export function awaitContract(backend: Backend, orderId: number, isPutOff = false): Texts {
  const endsAt = endOfWait(timeFromNow(backend), DAYS_FOR_EACH_STEP)
  backend.db.update('orders', orderId, { endsAt, isPutOff })
  planInRealTime(backend, contractIsOverdue, { orderId }, secondsUntil(backend, endsAt))
  return fill(ENDS_ON, dayText(endsAt))
}

export const contractIsOverdue: LaterEvent<{ orderId: number }> = {
  name: 'contract is overdue',
  run(backend, { orderId }) {
    const order = findOrder(backend, orderId)
    // With each step it waits anew.
    if (!order?.endsAt || secondsUntil(backend, order.endsAt) > 0) return
    // Nobody could sign while the backend was off.
    if (!order.isPutOff && isMissed(backend, order.endsAt)) {
      const lastDay = awaitContract(backend, orderId, true)
      if (hasSigned(backend, orderId, 'buyer')) tellSellers(backend, order, 'order_signed', lastDay)
      else if (order.contractSentAt) tellBuyer(backend, order, 'order_contract', lastDay)
      return
    }
    endOrder(backend, order)
    // The proforma invoice, which comes with the contract, names the account.
    const reason = order.contractSentAt ? inLines(UNSIGNED, MONEY_SENT) : UNSIGNED
    tellBoth(backend, order, 'order_cancelled', reason)
  },
}

/** Gives a last day to the orders that wait without one: nobody is told, since some have been forgotten long ago. */
export function awaitForgottenContracts(backend: Backend): void {
  const waiting = backend.db.all<{ id: number }>(
    `select id from orders
     where endsAt = '' and orderType <> 'service' and status in ('PENDING_PAYMENT', 'PENDING_CONTRACT')`,
  )
  for (const { id } of waiting) awaitContract(backend, id)
}
