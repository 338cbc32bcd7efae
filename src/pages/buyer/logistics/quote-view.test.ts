/*
 * Checks how a quote becomes the texts of a row, and how a route menu is labelled. Rows are built
 * from one sample quote with some fields changed, so each expectation shows what a single change
 * does. The locale is set once before the tests, since the expected texts are English.
 */
import { beforeAll, expect, test } from 'vitest'
import { LogisticsQuote } from '@/api/logistics'
import { setLocale } from '@/locale/locale'
import { fillHoles } from '@/utils/record'
import { buildRouteMenu, toQuoteRow } from './quote-view'

const SHANGHAI = { code: 'CNSHA', name: 'Shanghai', ancestors: ['China'] }
const MOSCOW = { code: 'RUMOW', name: 'Moscow', ancestors: ['Russia', 'Europe'] }
const places = { origins: [SHANGHAI], dests: [MOSCOW] }

const quote = {
  ...{ originCode: 'CNSHA', destCode: 'RUMOW', companyName: 'FESCO', pricingMode: 'VEHICLE' },
  ...{ price: 1950, currency: 'USD', effectiveTo: '2026-11-30' },
}
const rowOf = (changes: object, isGuest = false) =>
  toQuoteRow(fillHoles({ ...quote, ...changes }, LogisticsQuote), places, isGuest)

beforeAll(() => setLocale('en'))

test('a quote tells the route, the carrier and the price', () => {
  expect(rowOf({})).toEqual({
    originName: 'Shanghai',
    destName: 'Moscow',
    meta: 'Russia · FESCO · Per vehicle',
    priceText: '$1,950',
    noteText: 'Valid until 2026-11-30',
  })
  // "X" is no listed destination, so the code stands for the name and the country drops out of the
  // meta line. "PALLET" has no message key and is shown raw.
  expect(rowOf({ destCode: 'X', pricingMode: 'PALLET', effectiveTo: '' })).toMatchObject({
    ...{ destName: 'X', meta: 'FESCO · PALLET', noteText: '' },
  })
})

// A price of 0 gives an empty text, which must not be masked into bare asterisks.
test.each([
  [3, 'USD', '$3***'],
  [3, 'RUB', '3\u00a0₽***'],
  [0, 'USD', ''],
])('a guest reads %s %s as "%s"', (price, currency, priceText) => {
  expect(rowOf({ price, currency }, true)).toMatchObject({ priceText, noteText: 'Sign in' })
})

test.each([
  ['', 'Origin Select'],
  ['CNSHA', 'Origin Shanghai'],
  ['CNTSN', 'Origin CNTSN'],
])('the menu with "%s" chosen says "%s"', (value, label) => {
  expect(buildRouteMenu(value, places.origins, 'buyerLogistics.originBox').label).toBe(label)
})
