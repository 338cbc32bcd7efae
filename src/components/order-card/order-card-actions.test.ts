/*
 * Checks which buttons a listed order gets and in what order, by flattening the result of
 * `buildOrderCardActions` into one string such as `pay*,cancelOrder`. The tables cover both roles;
 * the buyer's rows run once for a car and once for a service.
 */
import { expect, test } from 'vitest'
import { buildOrderCardActions } from './order-card-actions'

/** The buttons in their order, the primary one with a star. */
const actionsOf = (...card: Parameters<typeof buildOrderCardActions>) =>
  buildOrderCardActions(...card)
    .map(({ key, isPrimary }) => key + (isPrimary ? '*' : ''))
    .join()

// The buyer's `sign` is filtered out, so PENDING_CONTRACT has no starred button. Where the filter
// leaves nothing, as for a service that is PAID_OUT, `detail` fills the gap.
test.each([
  ['PENDING_PAYMENT', 'cancelOrder,contact', 'pay*,cancelOrder'],
  ['PENDING_CONTRACT', 'cancelOrder,contact,contract', 'cancelOrder'],
  ['PENDING_CONTRACT_REVIEW', 'contact,contract', 'detail'],
  ['PAYMENT_REVIEW', 'payment*,contact,contract', 'payment*'],
  ['PAID_OUT', 'contact,contract', 'detail'],
  ['SHIPPED', 'tracking*,contact,contract', 'tracking*'],
  ['DELIVERED', 'confirmDelivery*,contact,tracking,contract', 'confirmDelivery*,tracking'],
  ['COMPLETED', 'contact,contract', 'detail'],
  ['CANCELLED', 'detail', 'detail'],
  ['DISPUTED', 'aftersale*,contact,contract', 'aftersale*'],
  ['LATER', 'contact,contract', 'detail'],
])('a buyer’s order in %s: %s for a car, %s for a service', (status, car, service) => {
  expect(actionsOf(status, 'buyer', 'used_car', true)).toBe(car)
  expect(actionsOf(status, 'buyer', 'service', true)).toBe(service)
})

test('nothing to see on a map: no such button, and never a card without any', () => {
  // With `canTrack` false, `tracking` goes. The car keeps two buttons, while the service has none
  // left and falls back to `detail`.
  expect(actionsOf('SHIPPED', 'buyer', 'new_car', false)).toBe('contact,contract')
  expect(actionsOf('SHIPPED', 'buyer', 'service', false)).toBe('detail')
})

// `detail` is moved to the end and loses its star even where it is the primary action. It is
// dropped for PENDING_PAYMENT and beside `sign`, which lead to the same page.
test.each([
  ['PENDING_PAYMENT', 'used_car', 'confirmVehicle*,contact,cancelOrder'],
  ['PENDING_PAYMENT', 'service', 'contact,cancelOrder'],
  ['PENDING_CONTRACT', 'used_car', 'contact,cancelOrder,detail'],
  ['PENDING_CONTRACT', 'used_car', 'sign*,contact,cancelOrder', 'the buyer has signed'],
  ['SHIPPED', 'used_car', 'contact,detail'],
  ['CANCELLED', 'used_car', 'detail'],
  ['DISPUTED', 'service', 'aftersale*,contact,detail'],
])('a merchant’s order in %s (%s): %s %s', (status, orderType, actions, buyerSigned = '') => {
  // The optional fourth column serves twice: it is printed in the test's title, and any text in it
  // means that the buyer has signed.
  expect(actionsOf(status, 'merchant', orderType, false, !!buyerSigned)).toBe(actions)
})
