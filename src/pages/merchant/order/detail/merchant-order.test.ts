/*
 * Checks the rules behind a dealer's order page: bar actions, price lock, status line, documents
 * tip and goods rows. The functions are called directly, without a component, on orders built from
 * a few fields with fillHoles adding the rest. Most expectations are the short ending of a message
 * key, which the test completes with its prefix.
 */
import { beforeAll, expect, test } from 'vitest'
import type { OrderDocumentStatus } from '@/api/contracts'
import { DealerOrderDetail } from '@/api/orders'
import { setLocale } from '@/locale/locale'
import { fillHoles } from '@/utils/record'
import { documentsTipKey } from './documents-tip'
import { buildMerchantGoods } from './merchant-goods'
import { buildMerchantOrderBar } from './merchant-order-bar'
import { repriceLockReason } from './reprice-lock'
import { merchantStatusLineKey } from './status-line'

// The goods test at the end compares English texts such as "Edit price", so the locale has to be
// set first.
beforeAll(() => setLocale('en'))

/**
 * The changes come after the default type, so a case can replace "used_car", as the service rows
 * do.
 */
const orderWith = (changes: object) =>
  fillHoles({ orderType: 'used_car', ...changes }, DealerOrderDetail)

/** The states of contract, invoice and dealer contract. */
const documents = (...states: OrderDocumentStatus[]) =>
  states.map((status, index) => {
    // Types go by position, so a case names its states in the order contract, invoice, dealer
    // contract; no states give an empty list.
    return { documentType: ['CONTRACT', 'INVOICE', 'DEALER_CONTRACT'][index], status }
  })
const OPEN = documents('unsigned', 'unsigned', 'unsigned')
/**
 * The dealer's contract is handed in while the other two are unsigned: the next move is the
 * buyer's.
 */
const SENT = documents('unsigned', 'unsigned', 'uploaded')

// Each string lists the keys in the order shown, with a star on the primary one. The
// PENDING_CONTRACT rows with OPEN differ only in vehicleConfirmed: at 1, cancelOrder disappears.
// With SENT the dealer has nothing left to sign, so no action is primary.
test.each([
  ['PENDING_PAYMENT', {}, 'cancelOrder contact confirmVehicle*'],
  ['PENDING_PAYMENT', { documents: OPEN }, 'cancelOrder contact'],
  ['PENDING_CONTRACT', {}, 'cancelOrder contact confirmVehicle*'],
  ['PENDING_CONTRACT', { documents: OPEN }, 'cancelOrder contact sign*'],
  ['PENDING_CONTRACT', { documents: OPEN, vehicleConfirmed: 1 }, 'contact sign*'],
  ['PENDING_CONTRACT', { documents: SENT, vehicleConfirmed: 1 }, 'contact'],
  ['PENDING_PAYMENT', { orderType: 'service' }, 'cancelOrder contact'],
  ['PENDING_CONTRACT', { orderType: 'service' }, 'cancelOrder contact'],
  ['PENDING_CONTRACT_REVIEW', { documents: OPEN }, 'contact'],
  ['PAID_OUT', {}, 'contact'],
  ['COMPLETED', {}, 'contact'],
  ['CANCELLED', {}, ''],
  ['DISPUTED', {}, 'contact aftersale*'],
])('in %s, %j, the bar offers "%s"', (status, changes, bar) => {
  const shown = buildMerchantOrderBar(orderWith({ status, ...changes }))
  expect(shown.map(({ key, isPrimary }) => key + (isPrimary ? '*' : '')).join(' ')).toBe(bar)
})

// The payment is judged before the order: REVIEW locks a PENDING_PAYMENT order that would
// otherwise be open, while REJECTED locks nothing. PENDING decides nothing either, so
// PAYMENT_REVIEW itself gives "Status".
test.each([
  ['PENDING_PAYMENT', undefined, ''],
  ['PENDING_CONTRACT', 'REJECTED', ''],
  ['PENDING_PAYMENT', 'REVIEW', 'InFlight'],
  ['PAYMENT_REVIEW', 'PAYING', 'InFlight'],
  ['PAYMENT_REVIEW', 'PENDING', 'Status'],
  ['PAID', 'PAID', 'Paid'],
])('in %s with a payment that is %s, the price is locked: "%s"', (status, payment, reason) => {
  const order = orderWith({ status, ...(payment && { paymentOrder: { status: payment } }) })
  // The && keeps an expected "" empty instead of turning it into the bare prefix.
  expect(repriceLockReason(order)).toBe(reason && `merchantOrderDetail.repriceLocked${reason}`)
})

// PAID_OUT shares the line of PAID, and a status outside the table reads as COMPLETED. A service
// without wording of its own, as in DISPUTED, gets the general line.
test.each([
  ['PAID_OUT', 'new_car', 'PAID'],
  ['A_LATER_ONE', 'used_car', 'COMPLETED'],
  ['PENDING_PAYMENT', 'service', ''],
  ['SHIPPED', 'service', ''],
  ['PAID', 'service', 'PAID_service'],
  ['DELIVERED', 'service', 'DELIVERED_service'],
  ['PAYMENT_REVIEW', 'service', 'PAYMENT_REVIEW'],
  ['DISPUTED', 'service', 'DISPUTED'],
])('%s of a %s reads as "%s"', (status, orderType, line) => {
  expect(merchantStatusLineKey(orderWith({ status, orderType }))).toBe(
    line && `merchantOrderDetail.sub.${line}`,
  )
})

test('the dealer reads who has signed, who transports the car, and what to do about money for a cancelled order', () => {
  const lineOf = (order: object) => merchantStatusLineKey(orderWith(order))
  const sub = 'merchantOrderDetail.sub.'
  expect(lineOf({ status: 'PENDING_CONTRACT', buyerSigned: true })).toBe(
    `${sub}PENDING_CONTRACT_signed`,
  )
  expect(lineOf({ status: 'PENDING_CONTRACT', documents: SENT })).toBe(
    'merchantOrderDetail.signWaitBuyer',
  )
  expect(lineOf({ status: 'PAID', logisticsMode: 'offline' })).toBe(`${sub}PAID_offline`)
  const paymentOrder = { status: 'VOIDED' }
  expect(lineOf({ status: 'CANCELLED', paymentOrder })).toBe(`${sub}CANCELLED_payment`)
})

test('nobody has paid before there is a receipt', () => {
  const lineWith = (proofFiles: string[]) =>
    merchantStatusLineKey(orderWith({ status: 'PAYMENT_REVIEW', paymentOrder: { proofFiles } }))
  // An empty list of receipts is what makes it unpaid; one file brings back the usual line.
  expect(lineWith([])).toBe('merchantOrderDetail.sub.PAYMENT_REVIEW_unpaid')
  expect(lineWith(['receipt.jpg'])).toBe('merchantOrderDetail.sub.PAYMENT_REVIEW')
})

// A seal is awaited only when something is uploaded, nothing is signed and the dealer owes no
// signature. One signed document among uploaded ones therefore gives "", and so do voided ones.
test.each([
  [documents(), 'docNone'],
  [OPEN, ''],
  [SENT, 'signWaitBuyer'],
  [documents('signed', 'signed', 'unsigned'), ''],
  [documents('signed', 'uploaded', 'uploaded'), ''],
  [documents('uploaded', 'uploaded', 'uploaded'), 'signWaitSeal'],
  [documents('voided', 'voided', 'voided'), ''],
])('of documents %j the dealer reads "%s"', (docs, tip) => {
  expect(documentsTipKey(orderWith({ documents: docs }))).toBe(tip && `merchantOrderDetail.${tip}`)
})

test('the price of a car can be changed, that of its freight cannot', () => {
  const order = {
    ...{ status: 'PENDING_CONTRACT', currency: 'USD', exchangeRate: 7.1, amount: 1000 },
    items: [
      { itemRowId: 7, itemType: 'used_car', title: 'Car', unitPrice: 800, amount: 800 },
      { itemRowId: 8, itemType: 'logistics', title: 'Freight', unitPrice: 200, amount: 200 },
    ],
  }
  const { rows, totalActionText, totalActionDisabled } = buildMerchantGoods(orderWith(order))
  expect(rows).toMatchObject([
    { key: 7, subText: 'Unit $800', actionText: 'Edit price', actionDisabled: false },
    { key: 8, isFee: true, actionText: '' },
  ])
  expect([totalActionText, totalActionDisabled]).toEqual(['Adjust price', false])

  // A second car makes two goods lines, so the quick action on the total has no single line to
  // change and disappears. The copy stands after the freight, at index 2, and keeps its action
  // text although PAID disables it.
  const items = [...order.items, { ...order.items[0], itemRowId: 9 }]
  const locked = buildMerchantGoods(orderWith({ ...order, status: 'PAID', items }))
  expect(locked.totalActionText).toBe('')
  expect(locked.rows[2]).toMatchObject({ actionText: 'Edit price', actionDisabled: true })
})
