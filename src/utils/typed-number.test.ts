/*
 * Runs each typed text through both parsers side by side, since they part ways over a comma before
 * three digits: a decimal mark for one, a thousands mark for the other. NaN marks a text that is
 * refused as a whole.
 */
import { expect, test } from 'vitest'
import { isPositiveNumberText, parseAmountText, parseDecimalText } from './typed-number'

test.each([
  ['12.5', 12.5, 12.5],
  ['12,5', 12.5, 12.5],
  ['１２．５', 12.5, 12.5],
  ['12。5', 12.5, 12.5],
  ['١٢٫٥', 12.5, 12.5],
  ['١٬٢٠٠٬٠٠٠', 1_200_000, 1_200_000],
  ['۱۲۵۰', 1250, 1250],
  ['\u200e1250\u200f', 1250, 1250],
  [' 1 250,5', 1250.5, 1250.5],
  ['1 200 000', 1_200_000, 1_200_000],
  ['1,200,000', 1_200_000, 1_200_000],
  ['1,234,500.50', 1_234_500.5, 1_234_500.5],
  ['12.', 12, 12],
  ['.5', 0.5, 0.5],
  ['-3', -3, -3],
  ['12.8万', 12.8, 12.8],
  ['2.0T', 2, 2],
  ['1200㎡', 1200, 1200],
  ['3 950 000,5 руб.', 3_950_000.5, 3_950_000.5],
  // A comma before three last digits.
  ['1,234', 1.234, 1234],
  ['1，234', 1.234, 1234],
  ['30,274150', 30.27415, NaN],
  // A price that was typed behind another one, and whatever else has two decimal marks.
  ['9.9312.8', NaN, NaN],
  ['9,9312,8', NaN, NaN],
  ['9.93万12.8', NaN, NaN],
  ['1.200.000', NaN, NaN],
  ['1.200,5', NaN, NaN],
  ['1,50,000', NaN, NaN],
  ['1e5', NaN, NaN],
  ['', NaN, NaN],
  ['.', NaN, NaN],
  ['about 5', NaN, NaN],
  ['Infinity', NaN, NaN],
])('"%s" is typed for %d, as a sum for %d', (typed, number, sum) => {
  // toEqual compares the pair by its content and takes NaN as equal to NaN, so refused texts need
  // no check of their own.
  expect([parseDecimalText(typed), parseAmountText(typed)]).toEqual([number, sum])
})

test('nothing, 0 and less are no positive number', () => {
  // '' and 'x' are read as NaN, which is not above 0; '0,01' is 0.01.
  expect(['', '0', '0,00', '-1', 'x', '0,01'].map(isPositiveNumberText)).toEqual([
    ...[false, false, false, false, false, true],
  ])
})
