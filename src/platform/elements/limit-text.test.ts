/*
 * Runs cutText, limitChange and readChange over tables of cases and compares the text that
 * remains. The first table works on a bare text, the other two on a text before and after a
 * change, with the caret at the end of what changed. Lengths and carets count UTF-16 units, not
 * characters.
 */
import { expect, test } from 'vitest'
import { cutText, limitChange, readChange } from './limit-text'

const FAMILY = '👨‍👩‍👧' // 8 units

// A flag takes 4 units, so of two flags with room for 7 units one stays. Splitting by code points
// would leave half of the second, so this row needs Intl.Segmenter.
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

// For 'abbbcd' with the caret at 2, 4 units lie behind the caret, so at most 5 - 4 = 1 unit in
// front counts as old: 'a' + 'bbcd' remains. Without that bound the typed 'b' would pass for old
// text and the result would have 6 units.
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
  {
    name: 'a letter in front of its like',
    before: 'abbcd',
    after: 'abbbcd',
    caret: 2,
    kept: 'abbcd',
  },
  { name: 'less of it', before: 'abcdefg', after: 'abcdef', caret: 6, kept: 'abcdef' },
])('keeps of $name what fits', ({ before, after, caret, kept }) => {
  expect(limitChange(before, after, caret, 5)).toBe(kept)
})

const readFour = (typed: string) => typed.replace(/\D/g, '').slice(0, 4)

// With '10234' and the caret at 2 the reader finds '1023', which has lost the end '234', so the
// old number stays. In '<0123>' the marks make the old text look full, but '0123' still ends in
// '123' and is taken.
test.each([
  {
    name: 'a figure at the end of a full one',
    before: '1234',
    after: '12345',
    caret: 5,
    kept: '1234',
  },
  { name: 'one in the middle of it', before: '1234', after: '10234', caret: 2, kept: '1234' },
  { name: 'one that has room', before: '123', after: '1023', caret: 2, kept: '1023' },
  {
    name: 'a whole one in front of it',
    before: '1234',
    after: 'No. 56781234',
    caret: 8,
    kept: '5678',
  },
  {
    name: 'one with marks, as it was stored',
    before: '<123>',
    after: '<0123>',
    caret: 2,
    kept: '0123',
  },
])('reads of $name what it is for', ({ before, after, caret, kept }) => {
  expect(readChange(readFour, before, after, caret)).toBe(kept)
})
