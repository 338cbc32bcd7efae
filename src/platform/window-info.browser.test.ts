import { expect, test } from 'vitest'
import { h } from 'vue'
import { page } from 'vitest/browser'
import { show } from './elements/testing'
import { rpxToPx } from './window-info'

test.each([
  [390, 390],
  [844, 480],
])('styles and scripts agree on the rpx of a window %i px wide', async (width, expected) => {
  await page.viewport(width, 844)
  const host = show(() => h('div', { style: 'width: calc(750 * var(--rpx))' }))
  expect(host.firstElementChild!.getBoundingClientRect().width).toBeCloseTo(expected, 1)
  // The browser tells of another size a moment after the styles have taken it.
  await expect.poll(() => rpxToPx(750)).toBeCloseTo(expected, 1)
})
