/*
 * Checks how a text is cut into emoji and words, and which picture path an emoji gets, against the
 * real key list. Emoji runs are written in brackets, so each table row shows both where the cut
 * falls and which kind a run has.
 */
import { expect, test } from 'vitest'
import { EMOJI_PALETTE } from '../emoji-panel/components/emoji-palette'
import { emojiTextRuns, twemojiImagePath } from './emoji'

/** The runs of a text, emoji in brackets. */
const runs = (text: string) =>
  emojiTextRuns(text).map((run) => (run.emoji ? `[${run.text}]` : run.text))

test.each([
  ['', []],
  ['Hi 😀!', ['Hi ', '[😀]', '!']],
  ['😀😄', ['[😀]', '[😄]']],
  ['👍🏽 ok', ['👍🏽 ok']],
  ['🇨🇳🇷🇺', ['[🇨🇳]', '[🇷🇺]']],
  ['🇨 x', ['🇨 x']],
  ['1️⃣ 15 #', ['[1️⃣]', ' 15 #']],
  ['1\u20e3', ['1\u20e3']],
  ['⌚', ['⌚']],
  ['😀\u200da', ['[😀]', '\u200da']],
  ['❤️🔥 ❤️‍🔥', ['[❤️]', '[🔥]', ' ', '[❤️‍🔥]']],
  ['🏴󠁧󠁢󠁳󠁣󠁴󠁿', ['[🏴󠁧󠁢󠁳󠁣󠁴󠁿]']],
  ['\ud83d x', ['\ud83d x']],
])('%j has the runs %j', (text, expected) => {
  expect(runs(text)).toEqual(expected)
})

test('every emoji of the picker is one', () => {
  // Joined without separators, the palette also shows that no emoji takes in the beginning of its
  // neighbour, which would merge two runs.
  expect(runs(EMOJI_PALETTE.join(''))).toEqual(EMOJI_PALETTE.map((emoji) => `[${emoji}]`))
  expect(new Set(EMOJI_PALETTE).size).toBe(274)
})

test.each([
  ['✌️', '270c'],
  ['❤️‍🔥', '2764-fe0f-200d-1f525'],
  ['', undefined],
  ['👍👎', undefined],
])('the picture of "%s" is %s', (emoji, key) => {
  expect(twemojiImagePath(emoji)).toBe(key ? `/static/twemoji/72x72/${key}.png` : '')
})
