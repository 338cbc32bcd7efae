import { isNotFoundError } from '@/api/api-error'
import { submitCheckoutItems, type CheckoutItem } from '@/api/checkout'
import { ORDER_STATUS_CANCELLED } from '@/api/order-status'
import { fetchBuyerOrder } from '@/api/orders'
import { sendTries } from '@/api/write-tries'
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

/** The orders of an earlier submission that are still open. Without any, the buyer has come to buy again. */
async function openOrders(
  earlier: Submission,
  { orderIds, errMsgs }: CheckoutOutcome,
): Promise<CheckoutOutcome | undefined> {
  const areOpen = await Promise.all(orderIds.map(isOrderOpen))
  if (areOpen.includes(true)) return { orderIds: orderIds.filter((_, at) => areOpen[at]), errMsgs }
  forgetSubmission(earlier)
  return undefined
}

/** What the page has ordered already, for as long as that is open. */
export async function findPlacedOrders(page: CheckoutPage): Promise<CheckoutOutcome | undefined> {
  const earlier = earlierSubmission(page)
  return earlier?.outcome && openOrders(earlier, earlier.outcome)
}

/** Sends the items under the name of a submission, of which the backend takes one try. */
async function send(
  submission: Submission,
  page: CheckoutPage,
  items: readonly CheckoutItem[],
): Promise<CheckoutOutcome> {
  const latest = JSON.stringify(items)
  const tries = [
    items,
    ...submission.tries.filter((earlier) => JSON.stringify(earlier) !== latest),
  ].filter((tried) => tried.length > 0)
  if (tries.length === 0) return { orderIds: [], errMsgs: [] }

  const pages = [...submission.pages, page.key]
  const sent = { ...submission, pages, tries, sentAt: Date.now() }
  keepSubmission(sent)
  const { reply } = await sendTries(tries, (tried) =>
    submitCheckoutItems(sent.writeId, { items: [...tried] }),
  )
  const isOrder = ({ ok, orderId }: (typeof reply.results)[number]) => ok && orderId > 0
  const outcome = {
    orderIds: reply.results.filter(isOrder).map(({ orderId }) => orderId),
    errMsgs: reply.results
      .filter((result) => !isOrder(result) && result.errMsg)
      .map(({ errMsg }) => errMsg),
  }
  if (outcome.orderIds.length > 0) keepSubmission({ ...sent, tries: [], outcome })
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
    const outcome = earlier.outcome ?? (await send(earlier, page, items))
    const found = await openOrders(earlier, outcome)
    if (found) return found
  }
  return send(newSubmission(page), page, items)
}
