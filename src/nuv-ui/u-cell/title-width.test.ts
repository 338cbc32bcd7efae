/*
 * Checks case by case that numbers and px texts fix a title's width, while rpx, percent, empty and
 * missing widths give undefined.
 */
import { expect, test } from 'vitest'
import { fixedTitleWidth } from './title-width'

test.each([
  [120, '120px'],
  ['120px', '120px'],
  ['120rpx', undefined],
  ['40%', undefined],
  ['', undefined],
  [undefined, undefined],
])('a title width of %s fixes %s', (width, fixed) => {
  expect(fixedTitleWidth(width)).toBe(fixed)
})
