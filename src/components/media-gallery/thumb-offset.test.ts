/*
 * Checks that the current thumbnail is centred and the offset never negative.
 */
import { expect, test } from 'vitest'
import { thumbOffset } from './thumb-offset'

// At 375 px a thumb takes 62: 3 * 62 - 156.5 = 29.5, while 62 - 156.5 is raised to 0.
test.each([
  [0, 0],
  [1, 0],
  [3, 29.5],
])('of a window 375 px wide, picture %i lies in the middle at %f px', (index, px) => {
  expect(thumbOffset(index, 375)).toBe(px)
})
