/*
 * Checks that toggling keeps the order and takes out every duplicate.
 */
import { expect, test } from 'vitest'
import { toggleCode } from './toggle-code'

test('a code goes in at the end, and out wherever it is', () => {
  expect(toggleCode(['2', '1'], '3')).toEqual(['2', '1', '3'])
  expect(toggleCode(['1', '2', '1'], '1')).toEqual(['2'])
})
