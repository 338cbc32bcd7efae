import type { Backend } from '../core/backend'
import { DAY, timeFromNow } from '../core/clock'
import { planInRealTime, type LaterEvent } from '../core/later'
import { fill, inLines, texts, type Lang, type Texts } from '../core/texts'
import { endOrder, MONEY_SENT } from '../orders/cancel'
import { tellBoth } from '../orders/news'
import { findOrder } from '../orders/order'
import { paymentOf, type Payment } from './payment'

/** The 5 working days that the contract gives a buyer, and time for the receipt. */
const LONGEST_WAIT = 10 * DAY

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

/** By the clock of Greenwich, which is behind those of nearly all buyers: none of them reads a day that comes too late. */
function dayText(time: number): Texts {
  const format = { day: 'numeric', month: 'long', timeZone: 'UTC' } as const
  const dayIn = (lang: Lang) => new Intl.DateTimeFormat(lang, format).format(time)
  // Figures stand apart from Chinese letters, as in all texts.
  return texts(dayIn('zh').replace(/\d+/g, ' $& '), dayIn('en'), dayIn('ru'))
}

const endOfWait = (since: string) => Date.parse(since) + LONGEST_WAIT * 1000

/** What the buyer of a car reads whose payment waits for a receipt since then. */
export const deadlineText = (since: string): Texts => fill(ENDS_ON, dayText(endOfWait(since)))

/** Lets the order of a car end when its payment waits too long: nobody else can buy it meanwhile. */
export function planDeadline(
  backend: Backend,
  orderId: number,
  since = timeFromNow(backend),
): void {
  const { rejections } = paymentOf(backend, orderId)!
  const seconds = (endOfWait(since) - backend.clock.now()) / 1000
  planInRealTime(backend, paymentIsOverdue, { orderId, rejections }, seconds)
}

export const paymentIsOverdue: LaterEvent<Pick<Payment, 'orderId' | 'rejections'>> = {
  name: 'payment is overdue',
  run(backend, { orderId, rejections }) {
    const payment = paymentOf(backend, orderId)
    const isWaiting = payment?.status === 'PENDING' || payment?.status === 'REJECTED'
    // After another receipt it waits anew.
    if (!isWaiting || payment.rejections !== rejections) return
    const order = findOrder(backend, orderId)!
    endOrder(backend, order)
    tellBoth(backend, order, 'order_cancelled', inLines(NO_RECEIPT, MONEY_SENT))
  },
}
