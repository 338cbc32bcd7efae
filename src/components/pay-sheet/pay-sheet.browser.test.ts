/*
 * Mounts the payment sheet over a fake backend, a table of answers by path, so that the sheet's
 * real loading code runs. Each test fills the table, opens the sheet and changes answers while it
 * is open or closed, to see which data stays in sight, which is replaced and which failures the
 * user hears of.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { ApiError } from '@/api/api-error'
import { isBegunQuietly } from '@/api/error-toast'
import { sendRequest, type RequestOptions } from '@/api/http'
import { PayeeBankAccount, PaymentOrder } from '@/api/payments'
import { setLocale } from '@/locale/locale'
import { mount } from '@/testing/mount'
import { fillHoles } from '@/utils/record'
import PaySheet from './pay-sheet.vue'

vi.mock('@/api/http', () => ({ sendRequest: vi.fn(), sendWithTokens: vi.fn() }))
vi.mock('@/stores/session', async () => {
  const { ref } = await import('vue')
  return {
    isGuest: ref(false),
    sessionHasToken: ref(true),
    sessionUserId: ref(1),
    loadSession: vi.fn(),
  }
})

const BANK_PATH = '/user/partner/bank-account'
const BANK = fillHoles({ bankNameZh: 'Bank', accountNo: '5710' }, PayeeBankAccount)

/** What the backend answers to each path; a promise is a slow line. */
let answers: Record<string, unknown>
/** The calls whose failure the user is told of. */
let told: string[]
/**
 * Hands back the stored record too, so that a test can put a promise in its place and resolve it
 * with that record later.
 */
const setPayment = (id: number, payment: Partial<PaymentOrder>) =>
  (answers[`/user/buyer/v2/payment-orders/${id}`] = fillHoles(
    { id, channel: 'bank_transfer', status: 'PENDING', amount: 120, currency: 'USD', ...payment },
    PaymentOrder,
  ))

beforeEach(async () => {
  await setLocale('en')
  answers = { [BANK_PATH]: BANK }
  told = []
  vi.mocked(sendRequest).mockImplementation(async ({ url }: RequestOptions) => {
    // Asked before the first await, while the call is still being begun; a failure that was begun
    // quietly is not noted.
    if (answers[url] === undefined && !isBegunQuietly()) told.push(url)
    const answer = await answers[url]
    // Null is a valid answer, as for a currency without an account; only a path with no entry
    // fails.
    if (answer === undefined) throw new ApiError(-1, '')
    return answer as never
  })
})

function open(paymentId: number) {
  const { host, props } = mount(PaySheet, { show: true, paymentId, onClose: () => {} })
  const text = () => host.textContent
  const hasText = (part: string) => expect.poll(text).toContain(part)
  return { host, props, text, hasText }
}

test('opened again it shows what it holds, and soon what has become of it', async () => {
  setPayment(7, { status: 'REVIEW' })
  const { props, hasText, text } = open(7)
  await hasText('Under review')
  props.show = false
  await expect.poll(text).toBe('')

  let answer!: (payment: unknown) => void
  const paid = setPayment(7, { status: 'PAID' })
  // Takes the place of the record stored a line before, so the second reading hangs until the test
  // answers.
  answers['/user/buyer/v2/payment-orders/7'] = new Promise((resolve) => (answer = resolve))
  props.show = true
  // The answer is still out, so this text can only come from the payment held since the first
  // opening.
  await hasText('Under review')
  answer(paid)
  await hasText('no further action needed')
  expect(text()).not.toContain('Upload payment receipt')
})

test('a slow payment never stands in the place of another', async () => {
  let answer!: (payment: unknown) => void
  const slow = setPayment(7, { amount: 70 })
  answers['/user/buyer/v2/payment-orders/7'] = new Promise((resolve) => (answer = resolve))
  setPayment(8, { amount: 80 })
  const { props, hasText, text } = open(7)
  props.paymentId = 8
  await hasText('$80')
  answer(slow)
  // An absence cannot be polled for: the late answer first gets time to reach the page, where it
  // would show if it were taken.
  await new Promise((resolve) => setTimeout(resolve, 50))
  expect(text()).not.toContain('$70')
})

test('a missing account is told apart from one that did not load', async () => {
  answers[BANK_PATH] = null
  setPayment(7, {})
  await open(7).hasText('No receiving account is configured for this currency yet')

  // Without an entry the path fails, which leaves the account undefined instead of null, and the
  // sheet offers a retry.
  delete answers[BANK_PATH]
  const { host, hasText } = open(7)
  await hasText('Network error')
  expect(host.textContent).toContain('Upload payment receipt')
  const retry = () => host.querySelector<HTMLElement>('.page-state button')!.click()
  retry()
  // One entry for the opening and one for the retry: both are full loads, which do not read the
  // account quietly.
  await expect.poll(() => told).toEqual([BANK_PATH, BANK_PATH])
  answers[BANK_PATH] = BANK
  retry()
  await hasText('5710')
})

test('the account stays in sight when it cannot be read anew', async () => {
  setPayment(7, {})
  const { props, hasText, text } = open(7)
  await hasText('5710')
  props.show = false
  await expect.poll(text).toBe('')

  // The payment can still be read but its account cannot, so the refresh must keep the account
  // held for the same currency.
  delete answers[BANK_PATH]
  setPayment(7, { status: 'REVIEW' })
  props.show = true
  await hasText('Under review')
  expect(text()).toContain('5710')
  // The refresh behind a held payment reads the account quietly, so its failure is not announced.
  expect(told).toEqual([])
})

test.each([
  ['VOIDED', 'If you have already sent money, please contact support'],
  ['PAID', 'no further action needed'],
] as const)('%s, a payment asks for nothing', async (status, notice) => {
  setPayment(7, { status })
  const { host, hasText, text } = open(7)
  await hasText(notice)
  expect(text()).not.toContain('Amount due')
  expect(host.querySelector('.copy-row, [role=radio]')).toBeNull()
})

test('an online payment has neither bank details nor receipts, until a transfer is chosen', async () => {
  setPayment(7, { channel: 'paypal' })
  const { host, hasText } = open(7)
  await hasText('Tap the button below to pay')
  expect(host.querySelector('.copy-row, .proof-upload, [aria-checked=true]')).toBeNull()

  // Set before the tap, because the sheet reads the payment anew as soon as the channel request
  // has ended.
  setPayment(7, {})
  answers['/user/buyer/v2/payment-orders/7/channel'] = null
  host.querySelector<HTMLElement>('[role=radio]')!.click()
  await hasText('5710')
  // Looked for among all calls, since the refresh sends further requests after this one.
  expect(vi.mocked(sendRequest).mock.calls.map(([{ data }]) => data)).toContainEqual({
    channel: 'bank_transfer',
  })
})
