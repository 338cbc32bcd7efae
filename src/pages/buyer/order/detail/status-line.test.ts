/*
 * Checks which message key describes the state of an order to its buyer. The orders are written
 * with the few fields that matter and completed by fillHoles. The tests cover status together with
 * type and payment, orders that have ended, signed documents, and transport that the buyer
 * arranges.
 */
import { expect, test } from 'vitest'
import { BuyerOrderDetail } from '@/api/orders'
import type { OrderStatus, OrderType } from '@/api/order-status'
import type { OrderDocument } from '@/components/contract-sheet/order-documents'
import { fillHoles } from '@/utils/record'
import { statusLineKey } from './status-line'

const SUB = 'buyerOrderDetail.sub.'

// A refused payment outweighs the line for services, as the third row shows. Receipts matter while
// a payment is due or under review, so PAID with one receipt keeps its plain line. A status that
// the tables lack reads like COMPLETED.
test.each<[OrderStatus, OrderType, payment: string, receipts: number, key: string]>([
  ['PENDING_PAYMENT', 'used_car', '', 0, `${SUB}PENDING_PAYMENT`],
  ['PENDING_PAYMENT', 'service', 'PENDING', 0, `${SUB}PENDING_PAYMENT_service`],
  ['PENDING_PAYMENT', 'service', 'REJECTED', 0, `${SUB}PAYMENT_REVIEW_rejected`],
  ['PAYMENT_REVIEW', 'used_car', 'PENDING', 0, `${SUB}PAYMENT_REVIEW`],
  ['PAYMENT_REVIEW', 'used_car', 'REVIEW', 1, `${SUB}PAYMENT_REVIEW_sent`],
  ['PAYMENT_REVIEW', 'used_car', 'REJECTED', 0, `${SUB}PAYMENT_REVIEW_rejected`],
  ['PAID', 'used_car', 'PAID', 1, `${SUB}PAID`],
  ['PAID', 'service', 'PAID', 1, `${SUB}PAID_service`],
  ['DELIVERED', 'service', 'PAID', 1, `${SUB}DELIVERED_service`],
  ['NEWER' as OrderStatus, 'used_car', '', 0, `${SUB}COMPLETED`],
])('%s of a %s with a payment "%s" and %s receipts', (status, orderType, payment, count, key) => {
  // An empty payment status stands for an order without a payment; otherwise the count gives the
  // number of receipts, so 1 makes one "receipt.jpg".
  const paymentOrder = payment && { status: payment, proofFiles: Array(count).fill('receipt.jpg') }
  const order = fillHoles({ status, orderType, paymentOrder }, BuyerOrderDetail)
  expect(statusLineKey(order, [])).toBe(key)
})

test('what has ended with questions leads to support', () => {
  const lineOf = (order: object) => statusLineKey(fillHoles(order, BuyerOrderDetail), [])
  const paymentOrder = { status: 'VOIDED' }
  // With no trace of a payment or a contract, the plain line is right.
  expect(lineOf({ status: 'CANCELLED' })).toBe(`${SUB}CANCELLED`)
  // The proforma invoice that comes with the contract names the account.
  for (const known of [{ paymentOrder }, { timeline: { contractSentAt: '2026-10-15' } }])
    expect(lineOf({ status: 'CANCELLED', ...known })).toBe(`${SUB}CANCELLED_payment`)
  // An empty timeline raises no question; a completion date or a dispute in the lines below does,
  // and changes the key though the status is the same.
  expect(lineOf({ status: 'COMPLETED', timeline: {} })).toBe(`${SUB}COMPLETED`)
  expect(lineOf({ status: 'COMPLETED', completesAt: '2026-10-15' })).toBe(
    `${SUB}COMPLETED_unconfirmed`,
  )
  expect(lineOf({ status: 'COMPLETED', timeline: { disputedAt: '2026-10-15' } })).toBe(
    `${SUB}COMPLETED_disputed`,
  )
})

test('who has signed all is not asked to sign', () => {
  const order = fillHoles({ status: 'PENDING_CONTRACT' }, BuyerOrderDetail)
  // The contract is signed throughout, so the invoice decides.
  const documents = (invoice: string) =>
    [
      { documentType: 'CONTRACT', status: 'signed' },
      { documentType: 'INVOICE', status: invoice },
    ] as OrderDocument[]
  expect(statusLineKey(order, documents('unsigned'))).toBe(`${SUB}PENDING_CONTRACT`)
  // An invoice that is "uploaded" leaves the buyer nothing to sign, so he waits for the dealer.
  expect(statusLineKey(order, documents('uploaded'))).toBe('buyerOrderDetail.signWaitDealer')
  // An empty list proves no signature, so the ordinary request to sign stays.
  expect(statusLineKey(order, [])).toBe(`${SUB}PENDING_CONTRACT`)
})

test('who arranges the transport is not told that the dealer prepares it', () => {
  const order = { status: 'PAID', orderType: 'used_car', logisticsMode: 'offline' }
  expect(statusLineKey(fillHoles(order, BuyerOrderDetail), [])).toBe(`${SUB}PAID_offline`)
})
