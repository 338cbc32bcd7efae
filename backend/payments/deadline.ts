import type { Backend } from '../core/backend'
import { DAY, HOUR, timeFromNow } from '../core/clock'
import { planInRealTime, type LaterEvent } from '../core/later'
import { fill, inLines, texts, type Lang, type Texts } from '../core/texts'
import { endOrder, MONEY_SENT } from '../orders/cancel'
import { tellBoth, tellBuyer } from '../orders/news'
import { findOrder } from '../orders/order'
import { paymentOf, type Payment } from './payment'

/** The 5 working days that the contract gives a buyer, and time for the receipt. */
const WAIT = 10 * DAY

/** An hour in Greenwich at which all buyers, from Mexico to Kamchatka, have the same day: none reads a wrong one. */
const SAME_DAY_EVERYWHERE = 11 * HOUR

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

function dayText(time: number): Texts {
  const format = { day: 'numeric', month: 'long', timeZone: 'UTC' } as const
  const dayIn = (lang: Lang) => new Intl.DateTimeFormat(lang, format).format(time)
  // Figures stand apart from Chinese letters, as in all texts.
  return texts(dayIn('zh').replace(/\d+/g, ' $& '), dayIn('en'), dayIn('ru'))
}

function endOfWait(since: string): number {
  const earliest = Date.parse(since) / 1000 + WAIT
  const days = Math.ceil((earliest - SAME_DAY_EVERYWHERE) / DAY)
  return (days * DAY + SAME_DAY_EVERYWHERE) * 1000
}

/** What the buyer of a car reads whose payment waits for a receipt since then. */
export const deadlineText = (since: string): Texts => fill(ENDS_ON, dayText(endOfWait(since)))

/** Lets the order of a car end when its payment waits too long: nobody else can buy it meanwhile. */
export function planDeadline(
  backend: Backend,
  orderId: number,
  { since = timeFromNow(backend), isPutOff = false } = {},
): void {
  const { rejections } = paymentOf(backend, orderId)!
  const endsAt = endOfWait(since)
  const seconds = (endsAt - backend.clock.now()) / 1000
  planInRealTime(backend, paymentIsOverdue, { orderId, rejections, endsAt, isPutOff }, seconds)
}

export const paymentIsOverdue: LaterEvent<
  Pick<Payment, 'orderId' | 'rejections'> & { endsAt: number; isPutOff: boolean }
> = {
  name: 'payment is overdue',
  run(backend, { orderId, rejections, endsAt, isPutOff }) {
    const payment = paymentOf(backend, orderId)
    const isWaiting = payment?.status === 'PENDING' || payment?.status === 'REJECTED'
    // After another receipt it waits anew.
    if (!isWaiting || payment.rejections !== rejections) return
    const order = findOrder(backend, orderId)!
    // Nobody could send a receipt while the backend was off. Only once, as it may be off at that hour of every day.
    if (!isPutOff && backend.clock.now() > endsAt + HOUR * 1000) {
      planDeadline(backend, orderId, { isPutOff: true })
      return tellBuyer(backend, order, 'order_payable', deadlineText(timeFromNow(backend)))
    }
    endOrder(backend, order)
    tellBoth(backend, order, 'order_cancelled', inLines(NO_RECEIPT, MONEY_SENT))
  },
}
