/*
 * Checks where a post is cut: five lines of 25 characters, or of 16 beside a cover, allow 125 or
 * 80.
 */
import { expect, test } from 'vitest'
import { postExcerpt } from './post-excerpt'

const letters = (count: number) => 'x'.repeat(count)

// Each limit is tried exactly and with one character more. A line break uses up a line however
// short it is, and blanks before the cut go.
test.each([
  { text: '', hasCover: false, shown: '' },
  { text: letters(125), hasCover: false, shown: letters(125) },
  { text: letters(126), hasCover: false, shown: `${letters(125)}…` },
  { text: letters(80), hasCover: true, shown: letters(80) },
  { text: letters(81), hasCover: true, shown: `${letters(80)}…` },
  { text: 'a\nb\nc\nd\ne\nf', hasCover: false, shown: 'a\nb\nc\nd\ne…' },
  { text: `${letters(120)} \t   more`, hasCover: false, shown: `${letters(120)}…` },
  // The emoji takes two places, of which one is left.
  { text: `${letters(124)}😀`, hasCover: false, shown: `${letters(124)}…` },
])('of "$text" (cover: $hasCover) the card shows "$shown"', ({ text, hasCover, shown }) => {
  expect(postExcerpt(text, hasCover)).toBe(shown)
})
