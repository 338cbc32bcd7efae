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

/** Whether there is still something to do for the buyer. An order that cannot be read counts as such: better none than two. */
async function isOrderOpen(orderId: number): Promise<boolean> {
  try {
    const { status, paymentOrder } = await fetchBuyerOrder(orderId)
    return status !== ORDER_STATUS_CANCELLED && !(paymentOrder && isPaymentClosed(paymentOrder))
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
 * changed his note since, or the items can no longer be ordered because they are his. If another page has made that try
 * and its orders are closed by now, the buyer has come to buy again.
 */
export async function submitCheckout(
  page: CheckoutPage,
  items: readonly CheckoutItem[],
): Promise<CheckoutOutcome> {
  const earlier = earlierSubmission(page)
  if (earlier) {
    const outcome = await send(earlier, page, items)
    const { orderIds } = outcome
    if (orderIds.length > 0) {
      const isOwn = earlier.pages[0] === page.key
      if (isOwn || (await Promise.all(orderIds.map(isOrderOpen))).includes(true)) return outcome
      keepSubmission({ ...earlier, outcome })
    }
  }
  return items.length > 0 ? send(newSubmission(page), page, items) : { orderIds: [], errMsgs: [] }
}
