/*
 * Checks how withQuery joins, encodes, repeats and leaves out fields.
 */
import { expect, test } from 'vitest'
import { withQuery } from './query'

test.each([
  ['/a', undefined, '/a'],
  ['/a', { none: undefined, no: null }, '/a'],
  ['/a?lang=ru', { page: 1, q: 'Лада & co', on: false, empty: '' }, null],
  ['/a', { brand: ['a/b', 'c', null], size: [] }, '/a?brand=a%2Fb&brand=c'],
])('%s with %o', (url, query, expected) => {
  // A null in the table stands for this long address; false and empty text stay in.
  expect(withQuery(url, query)).toBe(
    expected ?? '/a?lang=ru&page=1&q=%D0%9B%D0%B0%D0%B4%D0%B0%20%26%20co&on=false&empty=',
  )
})
