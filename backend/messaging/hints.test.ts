/*
 * Checks that translate recognises a known line whose gap is filled with a car's name.
 */
import { expect, test } from 'vitest'
import { translate } from './hints'

test('a buyer’s line is read in its language, also around the Chinese name of a car', () => {
  const line = 'Hello, I am interested in the 瑞虎8 PLUS.'
  expect(translate(line, 'zh')).toBe('您好，想了解一下 瑞虎8 PLUS。')
  expect(translate(line, 'en')).toBe('')
})
