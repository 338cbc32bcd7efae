/*
 * Checks the fee rows, the landed total and the line of rates as the texts that a buyer reads.
 * Locale, rates and currency are shared state, so they are set anew before each test.
 */
import { beforeEach, expect, test } from 'vitest'
import { setLocale } from '@/locale/locale'
import { fxRates, setCurrency } from '@/stores/currency'
import { buildFeeRows, buildLandedTotalText, buildRateText, checkoutCosts } from './checkout-costs'

beforeEach(async () => {
  await setLocale('en')
  // Foreign units for one CNY: 3,000 CNY are 414 dollars.
  fxRates.value = { CNY: 1, USD: 0.138, RUB: 11.5, EUR: 0.121 }
  setCurrency('CNY')
})

const FREIGHT = { min: 6800, max: 11_500 }

/** The rows and the sum as one line, with plain blanks. */
const textOf = (...given: Parameters<typeof checkoutCosts>) => {
  const costs = checkoutCosts(...given)
  const rows = buildFeeRows(costs).map(({ value }) => value)
  return `${rows.join(' + ')} = ${buildLandedTotalText(costs)}`.replaceAll('\u00a0', ' ')
}

// The sum adds the rounded amounts: 31,306 + 414 + 938 = 32,658 dollars. Freight is multiplied by
// the cars before rounding: 11,500 × 2 × 0.121 = 2,783 euros, an odd number that doubling a
// rounded amount could not give. Customs have no row but count in the total.
test.each([
  [
    'a car to a port',
    'CNY',
    222_900,
    1,
    FREIGHT,
    0,
    '¥222,900 + ¥3,000 – ¥5,000 + ¥6,800 – ¥11,500 = ¥232,700 – ¥239,400',
  ],
  [
    'in dollars',
    'USD',
    31_306,
    1,
    FREIGHT,
    0,
    '$31,306 + $414 – $690 + $938 – $1,587 = $32,658 – $33,583',
  ],
  [
    'two cars',
    'EUR',
    50_000,
    2,
    FREIGHT,
    0,
    '€50,000 + €726 – €1,210 + €1,646 – €2,783 = €52,372 – €53,993',
  ],
  [
    'through the customs',
    'RUB',
    2_500_000,
    1,
    undefined,
    1_350_401,
    '2,500,000 ₽ + 34,500 ₽ – 57,500 ₽ = 3,884,901 ₽ – 3,907,901 ₽',
  ],
  [
    'a port at one price',
    'CNY',
    100,
    1,
    { min: 900, max: 900 },
    0,
    '¥100 + ¥3,000 – ¥5,000 + ¥900 = ¥4,000 – ¥6,000',
  ],
  ['services alone', 'CNY', 680, 0, FREIGHT, 0, '¥680 = ¥680'],
  ['nothing that can be ordered', 'CNY', 0, 1, undefined, 0, '¥3,000 – ¥5,000 = '],
] as const)('%s', (_, currency, goods, cars, freight, customs, text) => {
  setCurrency(currency)
  expect(textOf(goods, cars, freight, customs)).toBe(text)
})

test('the rates tell what a foreign unit costs, as far as they are known', () => {
  expect(buildRateText().replaceAll('\u00a0', ' ')).toBe(
    'Reference rate: 7.2464 USD · 0.0870 RUB · 8.2645 EUR',
  )
  // Currencies without a rate drop out, which leaves the dollar at the end of the line.
  fxRates.value = { ...fxRates.value, RUB: 0, EUR: 0 }
  expect(buildRateText()).toMatch(/USD$/)
  // Without a rouble rate the customs of 1,000 roubles count as 0.
  expect(textOf(680, 0, undefined, 1000)).toBe('¥680 = ¥680')
})
