/*
 * Checks the keys of the emoji drawings by their number and by samples that must be there or be
 * left out.
 */
import { expect, it } from 'vitest'
import { emojiDrawings } from './emoji-pictures.mjs'

it('draws the emoji that the app recognises, under the code points that people type', () => {
  const emoji = emojiDrawings()
  expect(emoji.size).toBe(1914)
  const typed = ['a9', '31-fe0f-20e3', '1f1e8-1f1f3', '2764-fe0f-200d-1f525']
  // Comparing what is missing makes a failure name the keys.
  expect(typed.filter((key) => !emoji.has(key))).toEqual([])
  const skinTonesAndLoneLetters = ['1f3fb', '1f44d-1f3fd', '1f1e8', 'e50a']
  expect(skinTonesAndLoneLetters.filter((key) => emoji.has(key))).toEqual([])
})
