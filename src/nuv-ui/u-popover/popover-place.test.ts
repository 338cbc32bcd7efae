/*
 * Checks the pure placing arithmetic with a panel of 160 by 60 in a window of 400 by 800, without
 * any DOM. Unless a case gives its own, the target spans 150 to 250 across and 300 to 340 down.
 */
import { expect, test } from 'vitest'
import { placePopover, type PopoverOffset } from './popover-place'

const rect = (left: number, top: number, width: number, height: number) => ({
  ...{ left, top, width, height },
  right: left + width,
  bottom: top + height,
})

const place = (placement: string, target = rect(150, 300, 100, 40), offset?: PopoverOffset) =>
  placePopover(placement, offset, {
    target,
    panel: { width: 160, height: 60 },
    window: { width: 400, height: 800 },
  })

test.each([
  ['top', { side: 'top', left: 120, top: 226, arrow: 80 }],
  ['bottom', { side: 'bottom', left: 120, top: 354, arrow: 80 }],
  ['bottom-start', { left: 150, arrow: 50 }],
  ['bottom-end', { left: 90, arrow: 110 }],
])('%s lies along the target, with the arrow at its middle', (placement, expected) => {
  // Centred, the panel starts at 200 - 80 = 120; above the target its top is 300 - 14 - 60 = 226.
  expect(place(placement)).toMatchObject(expected)
})

test.each([
  ['left', { side: 'left', left: 26, top: 290, arrow: 30 }],
  ['right-start', { side: 'right', left: 214, top: 300, arrow: 20 }],
  ['', { side: 'right', left: 214, top: 290 }],
])('"%s" lies beside the target', (placement, expected) => {
  // A side needs 160 + 14 + 8 = 182 px, so the target moves to leave 200 px free on the side in
  // question. An empty placement falls back to the right.
  expect(
    place(placement, rect(200 - (placement === 'left' ? 0 : 100), 300, 100, 40)),
  ).toMatchObject(expected)
})

test('a small target has the panel shifted, so that the arrow has room', () => {
  // Half the target is 10, not above 17, so the panel shifts by 10 - 25 = -15.
  expect(place('bottom-start', rect(200, 300, 20, 20))).toMatchObject({ left: 185, arrow: 25 })
})

test.each<[string, PopoverOffset, number]>([
  ['a number', 6, 156],
  ['a list', [10, 4], 160],
  ['an object', { x: 5 }, 155],
])('%s shifts it', (_, offset, left) => {
  expect(place('bottom-start', undefined, offset).left).toBe(left)
})

test('it stays in the window: shifted along its side, or on the other one', () => {
  expect(place('top', rect(10, 300, 40, 40))).toMatchObject({ side: 'top', left: 8, arrow: 22 })
  expect(place('top', rect(150, 50, 100, 40))).toMatchObject({ side: 'bottom', top: 104 })
  expect(place('bottom', rect(150, 740, 100, 40)).side).toBe('top')
  // Left and right both offer only 150 px, so the first side with room is taken.
  expect(place('left', rect(150, 300, 100, 40)).side).toBe('bottom')
})
