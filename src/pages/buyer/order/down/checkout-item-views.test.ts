/*
 * Checks how the backend's answer, the currency it was asked in and the seller's price together
 * decide what one line of the checkout shows.
 */
import { beforeAll, expect, test } from 'vitest'
import { CheckoutPreviewUnit } from '@/api/checkout'
import { setLocale } from '@/locale/locale'
import { fillHoles } from '@/utils/record'
import { buildCheckoutItemViews } from './checkout-item-views'
import type { CheckoutGood } from './load-checkout'

beforeAll(() => setLocale('en'))

const inspection: CheckoutGood = {
  ...{ itemType: 'service', itemId: 1, qty: 3 },
  ...{ title: 'Inspection', coverImage: '', price: 680 },
}

// Amounts cover all three units, so 2100 is shown as 2100 / 3 = ¥700. An amount of 0 makes that
// quotient 0 as well, and the seller's 680 a unit takes its place.
test.each([
  ['accepted', { ok: true, priceFcy: 2100, reason: '' }, 'CNY', [true, '', 2100, '¥700']],
  ['refused', { ok: false, priceFcy: 2100, reason: 'Sold' }, 'CNY', [false, 'Sold', 0, '¥680']],
  ['priced in dollars', { ok: true, priceFcy: 290, reason: '' }, 'USD', [true, '', 0, '¥680']],
  ['without an answer', undefined, 'CNY', [false, '', 0, '¥680']],
] as const)('an item that is %s', (_, answer, currency, expected) => {
  // Without an answer this is an empty map.
  const units = new Map(
    answer && [['service:1', fillHoles({ ...answer }, CheckoutPreviewUnit)] as const],
  )
  const [line] = buildCheckoutItemViews([inspection], { currency, units }, 'CNY')
  expect([line!.ok, line!.reason, line!.amount, line!.priceText]).toEqual(expected)
})
