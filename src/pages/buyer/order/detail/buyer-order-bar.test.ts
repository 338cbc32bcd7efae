/*
 * Checks which buttons a buyer's order bar offers, each bar written as one string of keys in their
 * order, with "*" after the primary one. A table goes through the statuses for a car and for a
 * service. The other tests vary the signed documents, whether a map can show the shipment, and who
 * sees to the transport.
 */
import { expect, test } from 'vitest'
import type { OrderStatus, OrderType } from '@/api/order-status'
import type { BuyerOrderDetail } from '@/api/orders'
import type { OrderDocument } from '@/components/contract-sheet/order-documents'
import { buildBuyerOrderBar } from './buyer-order-bar'

/**
 * Unless told otherwise, the documents are unknown, the shipment can be tracked and the transport
 * is the platform's.
 */
const barOf = (
  status: string,
  orderType: OrderType,
  documents?: OrderDocument[],
  canTrack = true,
  logisticsMode: BuyerOrderDetail['logisticsMode'] = 'platform',
) =>
  buildBuyerOrderBar(
    { status: status as OrderStatus, orderType, logisticsMode },
    documents,
    canTrack,
  )
    .map(({ key, isPrimary }) => key + (isPrimary ? '*' : ''))
    .join()

// No documents are given here, so nothing counts as signed and PENDING_CONTRACT keeps its "sign*".
test.each([
  ['PENDING_PAYMENT', 'contact,cancelOrder', 'cancelOrder,pay*'],
  ['PENDING_CONTRACT', 'contact,cancelOrder,sign*', 'cancelOrder,sign*'],
  ['PENDING_CONTRACT_REVIEW', 'contact', ''],
  ['PAYMENT_REVIEW', 'contact,payment*', 'payment*'],
  ['PAID', 'contact', ''],
  ['SHIPPED', 'contact,tracking*', 'tracking*'],
  ['DELIVERED', 'tracking,contact,confirmDelivery*', 'tracking,confirmDelivery*'],
  ['COMPLETED', 'contact', ''],
  ['CANCELLED', '', ''],
  ['DISPUTED', 'contact,aftersale*', 'aftersale*'],
])('%s: "%s" for a car, "%s" for a service', (status, car, service) => {
  expect(barOf(status, 'new_car')).toBe(car)
  expect(barOf(status, 'service')).toBe(service)
})

test('what is signed is not to be signed again', () => {
  // The invoice alone varies; the dealer's contract and the receipt stay unsigned in both cases
  // and must not count against the buyer.
  const documents = (invoice: string) =>
    [
      { documentType: 'CONTRACT', status: 'signed' },
      { documentType: 'INVOICE', status: invoice },
      { documentType: 'DEALER_CONTRACT', status: 'unsigned' },
      // Of a type that is shown nowhere.
      { documentType: 'RECEIPT', status: 'unsigned' },
    ] as OrderDocument[]
  expect(barOf('PENDING_CONTRACT', 'used_car', documents('signed'))).toBe('contact,cancelOrder')
  expect(barOf('PENDING_CONTRACT', 'used_car', documents('unsigned'))).toContain('sign*')
})

test('a shipment that no map can show has no such button', () => {
  // Tracking was the primary action here, and no other button takes over its mark.
  expect(barOf('SHIPPED', 'used_car', [], false)).toBe('contact')
})

test('what buyer and dealer bring about between them can be confirmed as soon as it is paid', () => {
  const barWhen = (status: string) => [
    barOf(status, 'used_car', [], false, 'offline'),
    barOf(status, 'service', [], false, 'none'),
  ]
  // The bar is that of DELIVERED without tracking, whereas PAID with the platform's transport
  // offers a car no more than "contact".
  expect(barWhen('PAID')).toEqual(['contact,confirmDelivery*', 'confirmDelivery*'])
  // Before the payment is through, the bar is the same as with the platform's transport.
  expect(barWhen('PAYMENT_REVIEW')).toEqual(['contact,payment*', 'payment*'])
})
