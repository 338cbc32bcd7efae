/*
 * Checks the sums behind a landed price and the texts made of them. Ranges are built in CNY by
 * `landedRange`, then worded according to the locale, the currency and the customs. Locale and
 * currency are shared state, so the tests set what they rely on.
 */
import { afterEach, expect, test } from 'vitest'
import { setLocale, type Locale } from '@/locale/locale'
import { setCurrency } from '@/stores/currency'
import { approxUsdRangeText, approxUsdText, priceRangeText } from '@/stores/price-texts'
import type { Currency } from '@/utils/money-format'
import { landedRange, landedTotalText, landedUsdText } from './landed-cost'

/** Lines break only between the ends of a range. */
const plain = (text: string) => text.replaceAll('\u00a0', ' ')

// Otherwise a currency chosen in one test would carry over into the next.
afterEach(() => setCurrency('CNY'))

test('the way to the port is added to the price, and the freight once there is a port', () => {
  // The low end is 100,000 + 3000 + 0, the high end 100,000 + 5000 + 8000. Without a port the 8000
  // is ignored, though it is passed.
  expect(landedRange(100_000, 0, 8000, true)).toEqual({ min: 103_000, max: 113_000 })
  expect(landedRange(100_000, 0, 8000, false)).toEqual({ min: 103_000, max: 105_000 })
  expect(landedRange(0, 0, 0, false)).toEqual({ min: 3000, max: 5000 })
})

// Customs above zero turn the text into roubles, whatever the currency. The last row shows a rate
// of 11.5: 203,000 × 11.5 + 1,052,733 = 3,387,233.
test.each<[Locale, Currency, price: number, customsRub: number, text: string]>([
  ['en', 'CNY', 100_000, 0, '¥103k ~ ¥105k'],
  ['zh', 'USD', 100_000, 0, '$14,214 ~ $14,490'],
  // In short both ends would read alike.
  ['en', 'CNY', 1_200_000, 0, '¥1,203,000 ~ ¥1,205,000'],
  ['ru', 'USD', 100_000, 252_479, '1.4 млн ₽ ~ 1.5 млн ₽'],
  ['ru', 'CNY', 200_000, 1_052_733, '3,387,233 ₽ ~ 3,410,233 ₽'],
])('in %s and %s a price of %s with customs of %s lands at %s', async (...landing) => {
  const [locale, currency, price, customsRub, text] = landing
  await setLocale(locale)
  setCurrency(currency)
  expect(plain(landedTotalText(landedRange(price, 0, 0, false), customsRub))).toBe(text)
})

test('the total in dollars holds the customs too', async () => {
  await setLocale('en')
  const landed = landedRange(100_000, 0, 0, false)
  expect(plain(landedUsdText(landed, 0))).toBe('≈ $14.2k ~ $14.5k')
  // At 11.5 roubles the customs are 100,000 CNY, which makes the low end 203,000 CNY.
  expect(plain(landedUsdText(landed, 1_150_000))).toBe('≈ $28k ~ $28.3k')
})

test('an amount of nothing has no text, and a range of one amount no second end', async () => {
  await setLocale('en')
  // An end of 0 is left out, not shown as a zero.
  expect(plain(priceRangeText(0, 8000))).toBe('¥8k')
  expect(plain(priceRangeText(3000, 3000))).toBe('¥3k')
  expect(priceRangeText(0, 0)).toBe('')
  expect(plain(approxUsdRangeText(3000, 5000))).toBe('≈ $414 ~ $690')
  expect(approxUsdText(0)).toBe('')
  setCurrency('USD')
  expect(approxUsdRangeText(3000, 5000)).toBe('')
})
