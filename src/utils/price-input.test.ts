import { expect, test } from 'vitest'
import { parsePriceInput, sanitizePriceInput } from './price-input'

test.each([
  ['12x.345', '12.34', 12.34],
  ['1.999', '1.99', 1.99],
  ['1200,50', '1200,50', 1200.5],
  ['1200,5', '1200,5', 1200.5],
  ['1,200', '1,200', 1200],
  ['1,200,000.50', '1,200,000.50', 1200000.5],
  ['3 950 000,5 ₽', '3950000,5', 3950000.5],
  ['12,', '12,', 12],
  ['RUB 1,250,000', '1,250,000', 1250000],
  ['１０５０。5', '1050.5', 1050.5],
  ['0', '0', 0],
  ['abc', '', 0],
  ['.', '', 0],
  // The 12 of "12.50" has been taken out, to write another one.
  ['.50', '.50', 0.5],
  ['9.9312.8', '9.9312.8', NaN],
  ['9.93.', '9.93.', NaN],
  // A digit or a mark that is put in or taken out leaves the others alone.
  ['1,50,000', '1,50,000', NaN],
  ['1,250000', '1,250000', NaN],
])('"%s" leaves "%s", which is %d', (typed, left, price) => {
  expect(sanitizePriceInput(typed)).toBe(left)
  expect(parsePriceInput(left)).toBe(price)
})
