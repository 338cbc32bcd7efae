import { isNotFoundError } from '@/api/api-error'
import { submitCheckoutItems, type CheckoutItem } from '@/api/checkout'
import { ORDER_STATUS_CANCELLED } from '@/api/order-status'
import { fetchBuyerOrder } from '@/api/orders'
import { isPaymentClosed } from '@/components/pay-sheet/payment-view'
import {
  earlierSubmission,
  forgetSubmission,
  keepSubmission,
  newSubmission,
  type CheckoutOutcome,
  type CheckoutPage,
  type Submission,
} from './submissions'

/**
 * Whether the buyer, who has heard nothing of an order and sends it again, means that one: not if he has cancelled it
 * since, nor if he has paid it and comes from another page. One that cannot be read counts: better none than two.
 */
async function isMeant(orderId: number, isOwn: boolean): Promise<boolean> {
  try {
    const { status, paymentOrder } = await fetchBuyerOrder(orderId)
    const isClosed = !isOwn && paymentOrder && isPaymentClosed(paymentOrder)
    return status !== ORDER_STATUS_CANCELLED && !isClosed
  } catch (failure) {
    return !isNotFoundError(failure)
  }
}

/** What the page has ordered already: it makes no other orders. */
export const findPlacedOrders = (page: CheckoutPage): CheckoutOutcome | undefined =>
  earlierSubmission(page)?.outcome

/** Sends the items under the name of a submission, of which the backend takes one try. */
async function send(
  submission: Submission,
  page: CheckoutPage,
  items: readonly CheckoutItem[],
): Promise<CheckoutOutcome> {
  const pages = [...submission.pages, page.key]
  const sent = { ...submission, pages, sentAt: Date.now() }
  keepSubmission(sent)
  const { results } = await submitCheckoutItems(sent.writeId, { items: [...items] })
  const isOrder = ({ ok, orderId }: (typeof results)[number]) => ok && orderId > 0
  const outcome = {
    orderIds: results.filter(isOrder).map(({ orderId }) => orderId),
    errMsgs: results
      .filter((result) => !isOrder(result) && result.errMsg)
      .map(({ errMsg }) => errMsg),
  }
  if (outcome.orderIds.length > 0) keepSubmission({ ...sent, outcome })
  else forgetSubmission(sent)
  return outcome
}

/**
 * Orders the items, once: where an earlier try has come through, its orders are the outcome, even if the buyer has
 * changed his note since, or the items can no longer be ordered because they are his.
 */
export async function submitCheckout(
  page: CheckoutPage,
  items: readonly CheckoutItem[],
): Promise<CheckoutOutcome> {
  const earlier = earlierSubmission(page)
  if (earlier) {
    const outcome = await send(earlier, page, items)
    const isOwn = earlier.pages[0] === page.key
    const areMeant = await Promise.all(outcome.orderIds.map((id) => isMeant(id, isOwn)))
    if (areMeant.includes(true)) return outcome
    // He buys anew, and only another page still leads to them.
    if (areMeant.length > 0)
      keepSubmission({
        ...earlier,
        outcome,
        pages: earlier.pages.filter((key) => key !== page.key),
      })
  }
  return items.length > 0 ? send(newSubmission(page), page, items) : { orderIds: [], errMsgs: [] }
}
