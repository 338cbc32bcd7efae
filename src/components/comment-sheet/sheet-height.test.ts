/*
 * Checks the limits on the height of the comment list, and how pulls on the handle change it or
 * close the sheet.
 */
import { expect, test, vi } from 'vitest'
import { clampSheetHeight, useCommentSheetHeight } from './sheet-height'

// With 800 - 229 - 34 = 537 px free, the window sets no limit below 480, so the drags meet only
// the fixed ones.
vi.mock('@/platform/window-info', () => ({
  windowInfo: () => ({ windowHeight: 800, safeAreaBottom: 34 }),
}))

// 600 - 229 leaves 371 for a tall list. 300 - 229 leaves 71, but the minimum of 160 wins.
test.each([
  [800, 34, 480, 320],
  [600, 0, 371, 320],
  [500, 0, 271, 271],
  [300, 0, 160, 160],
])('in a window of %i px with an inset of %i a list is %i px high, or %i', (...px) => {
  const [windowHeight, inset, tall, normal] = px
  const heights = [480, 320].map((wanted) => clampSheetHeight(wanted, windowHeight, inset))
  expect(heights).toEqual([tall, normal])
})

/** A finger on the handle, so many px further down each time. */
function drag(...ways: number[]) {
  const close = vi.fn()
  const { listStyle, resetHeight, handleListeners } = useCommentSheetHeight(close)
  resetHeight(false)
  for (const way of ways) {
    // Each pull is a touch of its own that begins at 400, so the ways do not add up when it is
    // decided whether to close.
    const touch = (clientY: number) => ({ targetTouches: [{ clientY }] }) as unknown as TouchEvent
    handleListeners.touchstart(touch(400))
    handleListeners.touchmove(touch(400 + way))
    handleListeners.touchend(touch(400 + way))
  }
  return [listStyle.value, close.mock.calls.length]
}

// Closing takes one pull of more than 56 px that ends at the minimum. 100 stops at 220; 160 gets
// from 320 to 160 and closes; after 159 and 1 the list is at 160, but 40 is too short.
test.each([
  { ways: [100], height: 220, closed: 0 },
  { ways: [200], height: 160, closed: 1 },
  { ways: [160, 40], height: 160, closed: 1 },
  { ways: [159, 1, 40], height: 160, closed: 0 },
  { ways: [-300], height: 480, closed: 0 },
])('pulled down by $ways px the list is $height px high', ({ ways, height, closed }) => {
  expect(drag(...ways)).toEqual([`height:${height}px`, closed])
})
