/*
 * Checks that readJsonRecord accepts objects alone: broken text, null, arrays and strings all give
 * undefined.
 */
import { expect, test } from 'vitest'
import { readJsonRecord } from './json-record'

test.each([
  ['{"a":1}', { a: 1 }],
  ['{}', {}],
  ['', undefined],
  ['{"a":', undefined],
  ['<html></html>', undefined],
  ['null', undefined],
  ['[{"a":1}]', undefined],
  ['"a"', undefined],
])('%s holds %j', (text, record) => {
  expect(readJsonRecord(text)).toEqual(record)
})
