import { expect, test } from 'vitest'
import { isPositiveNumberText, parseDecimalText, parseMoneyText } from './typed-number'

test.each([
  ['12.5', 12.5],
  ['12,5', 12.5],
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
  ['12,3456', 12.3456],
])('"%s" is a sum of %d', (typed, sum) => expect(parseMoneyText(typed)).toBe(sum))

test('nothing, 0 and less are no positive number', () => {
  expect(['', '0', '0,00', '-1', 'x', '0,01'].map(isPositiveNumberText)).toEqual([
    ...[false, false, false, false, false, true],
  ])
})
