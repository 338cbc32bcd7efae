import type { Backend } from '../core/backend'
import type { Texts } from '../core/texts'
import { addPastNotice } from '../notices/notify'
import { deadlineText } from '../payments/deadline'
import { rejectionText } from '../payments/receipts'
import { noticeOf, sellersOf, type News } from './news'
import type { Order } from './order'
import type { Step, Story } from './sample-story'

interface StepNews {
  step: Step
  news: News
  to: 'buyer' | 'sellers' | 'both'
  /** Services know no contracts and no shipping. */
  onlyCars?: true
}

/** What both sides were told as the order went on. */
const ROAD: StepNews[] = [
  { step: 'PENDING_PAYMENT', news: 'order_placed', to: 'sellers' },
  { step: 'PENDING_CONTRACT', news: 'order_contract', to: 'buyer', onlyCars: true },
  { step: 'PENDING_CONTRACT_REVIEW', news: 'order_signed', to: 'sellers', onlyCars: true },
  { step: 'PAYMENT_REVIEW', news: 'order_payable', to: 'buyer', onlyCars: true },
  { step: 'PAID', news: 'order_paid', to: 'both' },
  { step: 'SHIPPED', news: 'order_shipped', to: 'both', onlyCars: true },
  { step: 'DELIVERED', news: 'order_delivered', to: 'both' },
  { step: 'COMPLETED', news: 'order_received', to: 'sellers' },
]

const detailOf = (news: News, time: string) =>
  news === 'order_payable' ? deadlineText(time) : undefined

/** Fills the message centre of both sides with what an order of the sample data has brought. */
export function addPastNews(backend: Backend, order: Order, story: Story): void {
  const sellers = sellersOf(backend, order)
  const tell = (news: News, to: StepNews['to'], time: string, detail?: Texts) => {
    const readers = [
      ...(to === 'sellers' ? [] : [order.buyerId]),
      ...(to === 'buyer' ? [] : sellers),
    ]
    for (const reader of readers)
      addPastNotice(backend, reader, noticeOf(order, news, detail), time)
  }

  const { car, hasCome, last, payment, status, timeOf } = story
  for (const { step, news, to, onlyCars } of ROAD)
    if (hasCome(step) && (car || !onlyCars))
      tell(news, to, timeOf(step), detailOf(news, timeOf(step)))
  if (payment === 'REJECTED')
    tell('order_receipt_rejected', 'buyer', timeOf(last), rejectionText(order, timeOf(last)))
  if (status === 'CANCELLED') tell('order_cancelled', 'sellers', timeOf(last))
  if (status === 'DISPUTED') tell('order_disputed', 'sellers', timeOf(last))
}
