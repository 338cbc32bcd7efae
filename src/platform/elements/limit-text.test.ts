import { expect, test } from 'vitest'
import { cutText, limitChange } from './limit-text'

const FAMILY = '👨‍👩‍👧' // 8 units

test.each([
  ['abc', 2, 'ab'],
  ['a😀b', 2, 'a'],
  [`a${FAMILY}`, 8, 'a'],
  ['🇨🇳🇷🇺', 7, '🇨🇳'],
  ['é'.normalize('NFD'), 1, ''],
  ['abc', 0, ''],
])('%s in %d units is %s', (text, units, cut) => {
  expect(cutText(text, units)).toBe(cut)
})

test.each([
  { name: 'new text at the end', before: 'abcd', after: 'abcdef', caret: 6, kept: 'abcde' },
  { name: 'new text in the middle', before: 'abcd', after: 'abXYcd', caret: 4, kept: 'abXcd' },
  { name: 'no half of an emoji', before: 'abcd', after: 'abcd😀', caret: 6, kept: 'abcd' },
  {
    name: 'an emoji in place of another',
    before: '😀abcde',
    after: '😁abcde',
    caret: 2,
    kept: 'abcde',
  },
  {
    name: 'text that is too long already',
    before: 'abcdefg',
    after: 'abcdXefg',
    caret: 5,
    kept: 'abcdefg',
  },
  { name: 'less of it', before: 'abcdefg', after: 'abcdef', caret: 6, kept: 'abcdef' },
])('keeps of $name what fits', ({ before, after, caret, kept }) => {
  expect(limitChange(before, after, caret, 5)).toBe(kept)
})
