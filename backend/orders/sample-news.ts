/*
 * Writes the notices that a sample order would have brought had it really lived through its days.
 * ROAD is walked from the first step to the last, and each entry whose step has come, and which
 * fits the kind of order, is dated with the day of that step. What happens off the road, a
 * rejected receipt, a cancellation or a dispute, follows after it. The order must already be in
 * its final state, because the texts are made from it.
 */
import type { Backend } from '../core/backend'
import type { Texts } from '../core/texts'
import { addPastNotice } from '../notices/notify'
import { deadlineText } from '../payments/deadline'
import { rejectionText } from '../payments/receipts'
import { complaintText } from '../disputes/disputes'
import { noticeOf, sellersOf, type News } from './news'
import type { Order } from './order'
import { COMPLAINT } from './sample-data'
import type { Step, Story } from './sample-story'

interface StepNews {
  step: Step
  news: News
  to: 'buyer' | 'sellers' | 'both'
  /** All orders bring it when it is missing. */
  of?: (story: Story) => boolean
}

const isCar = ({ car }: Story) => car !== undefined
/**
 * An offline car brings neither the news of shipping nor that of delivery, though its story may
 * have passed both steps.
 */
const isShipped = ({ car, isOffline }: Story) => car !== undefined && !isOffline
const isService = ({ car }: Story) => car === undefined

/** What both sides were told as the order went on. */
const ROAD: StepNews[] = [
  { step: 'PENDING_PAYMENT', news: 'order_placed', to: 'sellers' },
  { step: 'PENDING_PAYMENT', news: 'order_payable', to: 'buyer', of: isService },
  { step: 'PENDING_CONTRACT', news: 'order_contract', to: 'buyer', of: isCar },
  { step: 'PENDING_CONTRACT_REVIEW', news: 'order_signed', to: 'sellers', of: isCar },
  { step: 'PAYMENT_REVIEW', news: 'order_payable', to: 'buyer', of: isCar },
  { step: 'PAID', news: 'order_paid', to: 'both' },
  { step: 'SHIPPED', news: 'order_shipped', to: 'both', of: isShipped },
  { step: 'DELIVERED', news: 'order_delivered', to: 'both', of: isShipped },
  { step: 'DELIVERED', news: 'order_done', to: 'both', of: isService },
  { step: 'COMPLETED', news: 'order_received', to: 'sellers' },
]

/**
 * Fills the message centre of both sides with what an order of the sample data has brought.
 *
 * @param completion until when it waits for its buyer's word
 */
export function addPastNews(
  backend: Backend,
  order: Order,
  story: Story,
  completion?: Texts,
): void {
  const sellers = sellersOf(backend, order)
  const tell = (news: News, to: StepNews['to'], time: string, detail?: Texts) => {
    // Leaves out the side that is not meant, so 'both' keeps the buyer and all sellers. Each
    // account gets a notice of its own.
    const readers = [
      ...(to === 'sellers' ? [] : [order.buyerId]),
      ...(to === 'buyer' ? [] : sellers),
    ]
    for (const reader of readers)
      addPastNotice(backend, reader, noticeOf(order, news, detail), time)
  }

  const { hasCome, last, payment, status, timeOf } = story
  // The deadline of a payment comes first, even when its step is the last one. The completion text
  // goes only with the step at which the order stands, as earlier news could not have known of it.
  const detailOf = ({ step, news }: StepNews) =>
    news === 'order_payable' ? deadlineText(timeOf(step)) : step === last ? completion : undefined
  for (const stepNews of ROAD) {
    const { step, news, to, of } = stepNews
    if (hasCome(step) && (!of || of(story))) tell(news, to, timeOf(step), detailOf(stepNews))
  }
  // A rejected receipt is dated like the step itself: with PAYMENT_REVIEW on day 1.2, an order 5
  // days old had it rejected 3.8 days ago.
  if (payment === 'REJECTED')
    tell('order_receipt_rejected', 'buyer', timeOf(last), rejectionText(timeOf(last)))
  // The last step of a cancelled order is PENDING_CONTRACT, so this follows the news of the
  // contract and bears the same time.
  if (status === 'CANCELLED') tell('order_cancelled', 'sellers', timeOf(last))
  if (status === 'DISPUTED')
    tell('order_disputed', 'sellers', timeOf(last), complaintText(COMPLAINT))
}
