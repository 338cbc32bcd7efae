import type { CartLine } from '@/api/cart'
import { readText, writeText } from '@/platform/storage'
import { sessionUserId } from '@/stores/session'
import { readJsonRecord } from '@/utils/json-record'
import { randomUuid } from '@/utils/random-id'
import { checkoutUnitKey } from './checkout-units'

/** What has become of a submission: one order or several, and why others were refused. */
export interface CheckoutOutcome {
  orderIds: readonly number[]
  errMsgs: readonly string[]
}

/** An order as it was sent. Without an answer it may have been placed all the same. */
export interface Submission {
  /** Who has ordered; he may have to sign in again before he hears of it. */
  buyerId: number
  /** What he has come to order, and how many of each. The rest may change from one try to the next. */
  goods: string
  /** The keys of the pages that have sent it, that of the first one first. */
  pages: readonly string[]
  writeId: string
  sentAt: number
  outcome?: CheckoutOutcome
}

/** A page with all that the buyer has come to order there. */
export interface CheckoutPage {
  /** Names it in the browser's history, also after it has been loaded anew. */
  key: string
  units: readonly CartLine[]
}

/** So long the backend knows a submission by its name; sent later, it would be another order. */
const ANSWERS_KEPT_MS = 24 * 60 * 60 * 1000
const MOST_KEPT = 50

/** Kept on the device: phones close the browser behind the app of a bank, and the buyer may do so before he tries again. */
const STORAGE_KEY_SUBMISSIONS = 'velmor.submissions'

const goodsOf = (units: readonly CartLine[]) =>
  units
    .map((unit) => `${checkoutUnitKey(unit)}×${unit.qty}`)
    .sort()
    .join()

/** What this page has sent, or else what another one has sent for the same goods and has not heard of since. */
export function findSubmission(
  submissions: readonly Submission[],
  { key, units }: CheckoutPage,
  buyerId: number,
  now: number,
): Submission | undefined {
  const goods = goodsOf(units)
  const same = submissions.filter(
    (sent) =>
      sent.buyerId === buyerId &&
      sent.goods === goods &&
      (sent.outcome ?? sent.sentAt > now - ANSWERS_KEPT_MS),
  )
  return (
    same.findLast(({ pages }) => pages.includes(key)) ?? same.findLast(({ outcome }) => !outcome)
  )
}

const readSubmissions = () =>
  readJsonRecord<{ list: Submission[] }>(readText(STORAGE_KEY_SUBMISSIONS))?.list ?? []

function writeSubmissions(list: readonly Submission[]): void {
  writeText(STORAGE_KEY_SUBMISSIONS, JSON.stringify({ list: list.slice(-MOST_KEPT) }))
}

const othersThan = ({ writeId }: Submission) =>
  readSubmissions().filter((sent) => sent.writeId !== writeId)

export const earlierSubmission = (page: CheckoutPage): Submission | undefined =>
  findSubmission(readSubmissions(), page, sessionUserId.value, Date.now())

export const newSubmission = ({ units }: CheckoutPage): Submission => ({
  ...{ buyerId: sessionUserId.value, goods: goodsOf(units), pages: [] },
  ...{ writeId: randomUuid(), sentAt: 0 },
})

export const keepSubmission = (submission: Submission): void =>
  writeSubmissions([...othersThan(submission), submission])

export const forgetSubmission = (submission: Submission): void =>
  writeSubmissions(othersThan(submission))
