import type { CartLine } from '@/api/cart'
import { submitCheckoutItems, type CheckoutItem } from '@/api/checkout'
import { sendTries } from '@/api/write-tries'
import { readText, removeText, writeText } from '@/platform/storage'
import { sessionUserId } from '@/stores/session'
import { readJsonRecord } from '@/utils/json-record'
import { randomUuid } from '@/utils/random-id'
import { checkoutUnitKey } from './checkout-units'

/** What has become of a submission: one order or several, and why others were refused. */
export interface CheckoutOutcome {
  orderIds: readonly number[]
  errMsgs: readonly string[]
}

/** A submission that has no answer yet. It may have made its orders all the same. */
interface OpenSubmission {
  /** Who has ordered; he may have to sign in again before he hears of it. */
  buyerId: number
  /** What the buyer has come to order. The rest may change from one try to the next. */
  units: string
  writeId: string
  /** What was sent under this name, the latest first. */
  tries: (readonly CheckoutItem[])[]
}

/** Kept on the device: the buyer may close the app before he tries again. */
const STORAGE_KEY_OPEN_SUBMISSION = 'velmor.openSubmission'

function openSubmission(
  items: readonly CheckoutItem[],
  ordered: readonly CartLine[],
): OpenSubmission {
  const buyerId = sessionUserId.value
  const units = ordered.map(checkoutUnitKey).join()
  const open = readJsonRecord<OpenSubmission>(readText(STORAGE_KEY_OPEN_SUBMISSION))
  const isSame = open?.buyerId === buyerId && open.units === units
  const { writeId = randomUuid(), tries: earlier = [] } = isSame ? open : {}
  const sent = JSON.stringify(items)
  return {
    buyerId,
    units,
    writeId,
    tries: [items, ...earlier].filter(
      (tried, at) => tried.length > 0 && (at === 0 || JSON.stringify(tried) !== sent),
    ),
  }
}

/**
 * Orders the items, once: where an earlier try has come through, its orders are the outcome, even if the buyer has
 * changed his note since, or the items can no longer be ordered because they are his.
 *
 * @param units all that the buyer has come to order
 */
export async function submitCheckout(
  items: readonly CheckoutItem[],
  units: readonly CartLine[],
): Promise<CheckoutOutcome> {
  const submission = openSubmission(items, units)
  if (submission.tries.length === 0) return { orderIds: [], errMsgs: [] }
  writeText(STORAGE_KEY_OPEN_SUBMISSION, JSON.stringify(submission))
  const { writeId, tries } = submission
  const send = (tried: readonly CheckoutItem[]) =>
    submitCheckoutItems(writeId, { items: [...tried] })
  const { results } = (await sendTries(tries, send)).reply
  removeText(STORAGE_KEY_OPEN_SUBMISSION)

  const isOrder = ({ ok, orderId }: (typeof results)[number]) => ok && orderId > 0
  return {
    orderIds: results.filter(isOrder).map(({ orderId }) => orderId),
    errMsgs: results
      .filter((result) => !isOrder(result) && result.errMsg)
      .map(({ errMsg }) => errMsg),
  }
}
