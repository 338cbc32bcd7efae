import type { Backend } from '../core/backend'
import { timeFromNow } from '../core/clock'
import { planInRealTime, type LaterEvent } from '../core/later'
import { fill, inLines, texts, type Texts } from '../core/texts'
import { endOrder, MONEY_SENT } from '../orders/cancel'
import { tellBoth, tellBuyer } from '../orders/news'
import { findOrder, type Order } from '../orders/order'
import { dayText, endOfWait, isMissed, secondsUntil } from '../orders/waits'
import { paymentOf, waitsForReceipt, type Payment } from './payment'

/** The 5 working days that the contract gives a buyer, and time for the receipt. */
const DAYS_TO_PAY = 10

const ENDS_ON = texts(
  '若未收到付款凭证，订单将于{0}取消',
  'Without a receipt, the order will be cancelled on {0}',
  'Если чек не поступит, {0} заказ будет отменён',
)
const NO_RECEIPT = texts(
  '未按时收到付款凭证',
  'No payment receipt came in time',
  'Чек об оплате не поступил вовремя',
)
const NO_READABLE_RECEIPT = texts(
  '未按时收到清晰可辨的付款凭证',
  'No readable receipt came in time',
  'Разборчивый чек не поступил вовремя',
)

/** What a buyer reads whose payment waits for a receipt since then. */
export const deadlineText = (since: string): Texts =>
  fill(ENDS_ON, dayText(endOfWait(since, DAYS_TO_PAY)))

/**
 * Lets an order end when its payment waits too long: nobody else can buy the car meanwhile, and who has ordered a service
 * could never delete the account.
 */
export function planDeadline(
  backend: Backend,
  orderId: number,
  { since = timeFromNow(backend), isPutOff = false } = {},
): void {
  const endsAt = endOfWait(since, DAYS_TO_PAY)
  backend.db.update('payments', paymentOf(backend, orderId)!.id, { endsAt, isPutOff })
  planInRealTime(backend, paymentIsOverdue, { orderId }, secondsUntil(backend, endsAt))
}

/** From now on an order waits for its money, and its buyer reads until when. */
export function askForPayment(backend: Backend, order: Order, isPutOff = false): void {
  planDeadline(backend, order.id, { isPutOff })
  // Whoever has sent a receipt that could not be read is not to pay twice.
  const news = paymentOf(backend, order.id)!.rejections ? 'order_receipt_rejected' : 'order_payable'
  tellBuyer(backend, order, news, deadlineText(timeFromNow(backend)))
}

export const paymentIsOverdue: LaterEvent<{ orderId: number }> = {
  name: 'payment is overdue',
  run(backend, { orderId }) {
    const payment = paymentOf(backend, orderId)
    // After another receipt it waits anew.
    if (!payment || !waitsForReceipt(payment) || secondsUntil(backend, payment.endsAt) > 0) return
    const order = findOrder(backend, orderId)!
    // Nobody could send a receipt while the backend was off.
    if (!payment.isPutOff && isMissed(backend, payment.endsAt))
      return askForPayment(backend, order, true)
    endOrder(backend, order)
    const reason = payment.rejections ? NO_READABLE_RECEIPT : NO_RECEIPT
    tellBoth(backend, order, 'order_cancelled', inLines(reason, MONEY_SENT))
  },
}

/** Payments that waited before they kept their day have it in what was planned for them. */
export const keepDeadlines = ({ db }: Backend): void =>
  void db.run(
    `update payments set endsAt = planned.endsAt from (
       select data ->> 'orderId' as orderId,
         strftime('%Y-%m-%dT%H:%M:%SZ', max(data ->> 'endsAt') / 1000, 'unixepoch') as endsAt
       from later where name = :name and data ->> 'endsAt' is not null group by 1
     ) as planned
     where planned.orderId = payments.orderId and payments.endsAt = ''`,
    { name: paymentIsOverdue.name },
  )

/** Those that wait without a day get one, and nobody is told: some services have been forgotten long ago. */
export function awaitForgottenPayments(backend: Backend): void {
  const waiting = backend.db
    .all<Payment>("select * from payments where endsAt = ''")
    .filter(waitsForReceipt)
  for (const { orderId } of waiting) planDeadline(backend, orderId)
}
