import { expect, test } from 'vitest'
import { isPositiveNumberText, parseAmountText, parseDecimalText } from './typed-number'

test.each([
  ['12.5', 12.5],
  ['12,5', 12.5],
  ['１２．５', 12.5],
  ['12。5', 12.5],
  [' 1 250,5', 1250.5],
  ['1,234', 1.234],
  ['12.', 12],
  ['.5', 0.5],
  ['2.0T', 2],
  ['-3', -3],
  ['1e5', 1],
  ['', NaN],
  ['.', NaN],
  ['about 5', NaN],
  ['Infinity', NaN],
])('"%s" is typed for %d', (typed, number) => expect(parseDecimalText(typed)).toBe(number))

test.each([
  ['1,200', 1200],
  ['1,234,500.50', 1_234_500.5],
  ['1 200,50', 1200.5],
  ['1200,5', 1200.5],
  ['1，200', 1200],
  // On the way to other digits or marks.
  ['1,250000', 1_250_000],
  ['1,50,000', 150_000],
  ['12,', 12],
])('"%s" amounts to %d', (typed, sum) => expect(parseAmountText(typed)).toBe(sum))

test('nothing, 0 and less are no positive number', () => {
  expect(['', '0', '0,00', '-1', 'x', '0,01'].map(isPositiveNumberText)).toEqual([
    ...[false, false, false, false, false, true],
  ])
})
