/*
 * Runs the receipt upload without a component and with the picker, storage, payment requests and
 * toasts mocked. A test picks pictures, submits them, and changes the payment, its price or the
 * session at a chosen moment in between. What counts is which pictures stay pending, which payment
 * receives the files and what the buyer is told. The mocked `reload` stands for the owner of the
 * payment, so a test that needs fresh data after it replaces the payment there.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope, shallowRef } from 'vue'
import { ApiError } from '@/api/api-error'
import { uploadOssFile } from '@/api/object-storage'
import {
  fetchPaymentOrder,
  PaymentOrder,
  submitPaymentProof,
  type PaymentStatus,
} from '@/api/payments'
import { setLocale } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { chooseImages } from '@/utils/choose-images'
import { fillHoles } from '@/utils/record'
import { useProofUpload } from './use-proof-upload'

vi.mock('@/platform/device/toast', () => ({ showToast: vi.fn(), hideToast: vi.fn() }))
vi.mock('@/utils/choose-images', () => ({ chooseImages: vi.fn() }))
vi.mock('@/api/object-storage', () => ({ uploadOssFile: vi.fn() }))
vi.mock('@/api/payments', async (original) => ({
  ...(await original<object>()),
  submitPaymentProof: vi.fn(async () => {}),
  fetchPaymentOrder: vi.fn(),
}))
// Reads the variable at each call, so a test can change the session halfway through an upload.
vi.mock('@/api/tokens', () => ({ getSessionId: () => session }))

let session: string
beforeEach(async () => {
  await setLocale('en')
  session = 'first'
  // Drops calls and behaviour left by the test before, hence the mocks are given theirs again
  // below.
  vi.resetAllMocks()
  // The browser may hand over more than was asked for.
  vi.mocked(chooseImages).mockResolvedValue({
    paths: ['/a', '/b', '/c', '/d', '/e', '/f'],
    sizes: [],
  })
  // Answers with the default sum of 47 USD for whatever id is asked, so the price check passes
  // unless a test says otherwise. Only amount and currency are compared, not the status.
  vi.mocked(fetchPaymentOrder).mockImplementation(async (id) => paymentWith('PENDING', 0, id))
  vi.mocked(uploadOssFile).mockImplementation(async (path) => ({ key: `key${path}`, bucket: '' }))
})

const paymentWith = (status: PaymentStatus, sentCount: number, id = 1, amount = 47) =>
  fillHoles(
    {
      id,
      status,
      amount,
      currency: 'USD',
      channel: 'bank_transfer',
      proofFiles: Array(sentCount).fill('sent.jpg'),
    },
    PaymentOrder,
  )

/**
 * The scope owns the watcher and computed values that a component would own otherwise. Assigning
 * `payment` replaces the whole payment, as a reload or a change of page would.
 */
function receiptsOf(first: PaymentOrder) {
  const payment = shallowRef<PaymentOrder | undefined>(first)
  const reload = vi.fn(async (): Promise<boolean> => true)
  const receipts = effectScope().run(() => useProofUpload(() => payment.value, reload))!
  return { payment, reload, receipts }
}

const NOTHING = { countText: '', countOk: false, canAdd: false, uploadText: '', submitText: '' }
const EMPTY = 'Upload the payment receipt after the transfer (images, up to 5)'

// Two of five leave room for more, so the button stays and asks to re-upload; five leave none, and
// its text is empty. A paid payment takes nothing, whatever its count.
test.each([
  ['PENDING', 0, { countText: EMPTY, canAdd: true, uploadText: 'Upload payment receipt' }],
  [
    'REVIEW',
    2,
    {
      countText: '✓ Receipt submitted (2), pending review',
      ...{ countOk: true, canAdd: true, uploadText: 'Re-upload' },
    },
  ],
  ['REVIEW', 5, { countText: '✓ Receipt submitted (5), pending review', countOk: true }],
  ['PAID', 0, {}],
  // It is there to be seen, and waits for nothing.
  ['PAID', 2, { urls: ['sent.jpg', 'sent.jpg'], countOk: true }],
] as const)('%s with %s receipts', (status, sentCount, shown) => {
  expect(receiptsOf(paymentWith(status, sentCount)).receipts.view).toMatchObject({
    ...NOTHING,
    ...shown,
  })
})

test('as many are picked as there is room for, and what is picked is sent in its order', async () => {
  const { payment, reload, receipts } = receiptsOf(paymentWith('REVIEW', 3))
  await receipts.onPick()
  // Three of five are sent, which leaves room for two; the six paths that come back are cut to
  // that.
  expect(chooseImages).toHaveBeenCalledWith({ count: 2, drawable: true })
  expect(receipts.view).toMatchObject({
    pendingPaths: ['/a', '/b'],
    countText: '2 selected (up to 5) — tap the button below to submit',
    canAdd: false,
    submitText: 'Submit receipt',
  })

  reload.mockImplementation(async () => {
    payment.value = paymentWith('REVIEW', 5)
    return true
  })
  const done = receipts.onSubmit()
  expect(receipts.submitting).toBe(true)
  // An impatient finger.
  await receipts.onSubmit()
  await done
  // One call only: the second tap came while this payment was busy.
  expect(vi.mocked(submitPaymentProof).mock.calls).toEqual([[1, { files: ['key/a', 'key/b'] }]])
  expect(receipts.view).toMatchObject({ pendingPaths: [], countOk: true })
})

test('a sum that its buyer has not seen is shown first, and settled by the next tap', async () => {
  const { payment, reload, receipts } = receiptsOf(paymentWith('PENDING', 0))
  await receipts.onPick()
  const raised = paymentWith('PENDING', 0, 1, 9999)
  vi.mocked(fetchPaymentOrder).mockResolvedValue(raised)
  reload.mockImplementation(async () => {
    payment.value = raised
    return true
  })
  // The receipts were picked at 47 and 9999 is asked now. The attempt ends before any upload,
  // keeps the pictures, and takes the reloaded sum as the one the buyer has seen.
  await receipts.onSubmit()
  expect(showToast).toHaveBeenCalledWith('The price has changed. Please check the new total')
  expect(uploadOssFile).not.toHaveBeenCalled()
  expect(receipts.view.pendingPaths).toHaveLength(5)

  // Once more, while they go up.
  const raisedAgain = paymentWith('PENDING', 0, 1, 20_000)
  // The check before the uploads still finds 9999, the one after them 20,000, so the files go up
  // but are not submitted.
  vi.mocked(fetchPaymentOrder).mockResolvedValueOnce(raised).mockResolvedValue(raisedAgain)
  reload.mockImplementation(async () => {
    payment.value = raisedAgain
    return true
  })
  await receipts.onSubmit()
  expect(submitPaymentProof).not.toHaveBeenCalled()
  expect(receipts.view.pendingPaths).toHaveLength(5)
  // Both checks now match the sum that the last attempt showed.
  await receipts.onSubmit()
  expect(submitPaymentProof).toHaveBeenCalledOnce()
})

test('a picture that does not get through drops the others, and the payment is read anew', async () => {
  const { reload, receipts } = receiptsOf(paymentWith('PENDING', 0))
  await receipts.onPick()
  receipts.onRemove(0)
  // There is no picture at this place, so nothing changes.
  receipts.onRemove(9)
  expect(receipts.view.pendingPaths).toEqual(['/b', '/c', '/d', '/e'])
  vi.mocked(uploadOssFile).mockRejectedValueOnce(new ApiError(-1, ''))
  await receipts.onSubmit()
  expect(submitPaymentProof).not.toHaveBeenCalled()
  // The price had not changed, so this one reload is the one that follows every attempt to upload.
  expect(reload).toHaveBeenCalledOnce()
  expect(receipts.view.pendingPaths).toEqual([])
})

test('what was sent is told when the payment cannot tell it', async () => {
  const { reload, receipts } = receiptsOf(paymentWith('REVIEW', 3))
  // The payment could not be read anew, so a toast must tell of the success. It counts the two of
  // this attempt, not the five in all.
  reload.mockResolvedValue(false)
  await receipts.onPick()
  await receipts.onSubmit()
  expect(showToast).toHaveBeenCalledWith('✓ Receipt submitted (2), pending review')
})

test('receipts go to the payment that they were picked for, or nowhere', async () => {
  const { payment, receipts } = receiptsOf(paymentWith('PENDING', 0))
  const other = paymentWith('PENDING', 0, 2)

  const picking = receipts.onPick()
  // The payment changes while the picker is open, so its pictures are dropped when they arrive.
  payment.value = other
  await picking
  expect(receipts.view.pendingPaths).toEqual([])

  await receipts.onPick()
  // Here they were picked already, and the change of id clears them at once.
  payment.value = paymentWith('PENDING', 0, 3)
  expect(receipts.view.pendingPaths).toEqual([])

  payment.value = other
  await receipts.onPick()
  const sending = receipts.onSubmit()
  payment.value = paymentWith('PENDING', 0, 3)
  await receipts.onPick()
  // Being busy is kept by payment: the second one still sends while the third is free and holds
  // its own five pictures.
  expect([receipts.submitting, receipts.view.pendingPaths.length]).toEqual([false, 5])
  await sending
  expect(vi.mocked(submitPaymentProof).mock.calls.map(([id]) => id)).toEqual([2])
  // The end of the second one's upload must not clear what was picked for the third.
  expect(receipts.view.pendingPaths.length).toBe(5)

  // Somebody else has signed in while the pictures went up.
  const theirs = receipts.onSubmit()
  // The upload noted the first session when it began, and gives up after the first picture; the
  // one call counted below is that of the second payment.
  session = 'second'
  await theirs
  expect(submitPaymentProof).toHaveBeenCalledOnce()
})
