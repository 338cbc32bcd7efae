/*
 * Checks amounts written in full and in the short Chinese form, with the place of the symbol, the
 * rounding and the empty text for 0 or less.
 */
import { expect, test } from 'vitest'
import { formatCurrencyAmount, formatMoney, placeCurrencySymbol } from './money-format'

test.each([
  [1234.5, 'RUB', '1,235\u00a0₽'],
  [1234, 'USD', '$1,234'],
  [9999, 'CNY', '¥9,999'],
  [1_250_000, 'CNY', '¥1,250,000'],
  [1000, 'GBP', 'GBP\u00a01,000'],
  [1000, '', '1,000'],
  [0, 'EUR', ''],
  [-5, 'EUR', ''],
])('%s in %s is %s', (amount, code, text) => {
  expect(formatMoney(amount, code)).toBe(text)
})

// The amount is rounded before its form is chosen, so 9999.5 becomes 10,000 and then 1万. Only
// ".00" is dropped, which is why 9.80 keeps its zero.
test.each([
  [9999, '¥9,999'],
  [9999.5, '¥1万'],
  [10_000, '¥1万'],
  [10_050, '¥1.01万'],
  [98_000, '¥9.80万'],
  [123_456, '¥12.35万'],
  [1_000_000, '¥100万'],
])('Chinese writes a price of %s CNY as %s', (amount, text) => {
  expect(formatCurrencyAmount(amount, 'CNY', 'zh')).toBe(text)
})

test('a compact amount keeps its currency', () => {
  expect(placeCurrencySymbol('1.4M', 'RUB')).toBe('1.4M\u00a0₽')
})
