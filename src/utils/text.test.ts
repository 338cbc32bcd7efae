/*
 * Pins how the text helpers join and shorten, above all where one character, such as 🚗, takes two
 * UTF-16 units.
 */
import { expect, test } from 'vitest'
import {
  deleteLastChar,
  firstChar,
  joinWithDots,
  joinNonEmpty,
  truncateCodePoints,
  truncateText,
} from './text'

test('empty texts are left out when joined', () => {
  expect(joinNonEmpty(['Haval', '', 'H6', '2023'], ' · ')).toBe('Haval · H6 · 2023')
  expect(joinNonEmpty(['', ''], ', ')).toBe('')
  expect(joinWithDots(['Velmor', '', '2 days ago', '1.3万 reads'])).toBe(
    'Velmor\u00a0· 2\u00a0days\u00a0ago\u00a0· 1.3万\u00a0reads',
  )
})

test.each([
  ['', ''],
  ['Иван', 'И'],
  ['🚗 Auto', '🚗'],
])('the first character of "%s"', (text, first) => {
  expect(firstChar(text)).toBe(first)
})

test('an emoji is deleted as a whole', () => {
  expect(deleteLastChar('ab🚗')).toBe('ab')
  expect(deleteLastChar('ab')).toBe('a')
  expect(deleteLastChar('')).toBe('')
})

test('a limit never leaves half a character', () => {
  // The car fills units 2 and 3 of 'ab🚗'. A limit of 3 would cut between them, so it drops to 2
  // and the car goes as a whole; 4 keeps both halves.
  expect(truncateText('ab🚗', 3)).toBe('ab')
  expect(truncateText('ab🚗', 4)).toBe('ab🚗')
  expect(truncateText('ab', 9)).toBe('ab')
  expect(truncateText('ab', 0)).toBe('')
  expect(truncateCodePoints('🚗'.repeat(3000), 2048)).toBe('🚗'.repeat(2048))
  expect(truncateCodePoints('ab', -1)).toBe('')
})
