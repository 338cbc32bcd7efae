/*
 * Feeds strokes of known speed to the pen and checks the widths it gives their points.
 */
import { expect, test } from 'vitest'
import { appendPenPoint, type PenStroke } from './pen-stroke'

const settings = { minWidth: 2, maxWidth: 6, minSpeed: 1.5 }

/** A stroke to the right that goes so many px in each ms. */
function write(...speeds: number[]) {
  // The first point has width 0, which exempts the first two segments from the limit on change; it
  // is cut from the result.
  const stroke: PenStroke = {
    points: [{ x: 0, y: 0, t: 0, speed: 0, lineWidth: 0 }],
    ...{ color: '#000', width: 4, isPressure: true },
  }
  let x = 0
  speeds.forEach((speed, index) =>
    appendPenPoint(stroke, { x: (x += speed), y: 0 }, index + 1, settings),
  )
  return stroke.points.slice(1).map(({ lineWidth }) => lineWidth)
}

// Full width up to 1.5 px a ms, least at 3; 2.25 is halfway, so 6 - 4 * 0.5 = 4.
test.each([
  { speed: 1, width: 6 },
  { speed: 2.25, width: 4 },
  { speed: 3, width: 2 },
  { speed: 30, width: 2 },
])('at $speed px a ms the pen writes $width px broad', ({ speed, width }) => {
  expect(write(speed)).toEqual([width])
})

test('the width changes by a fifth at most once the stroke is under way', () => {
  // Speed 3 alone would give 2, but each step keeps at least 0.8 of the last width: 6, 4.8, 3.84.
  expect(write(1, 1, 3, 3)).toEqual([6, 6, expect.closeTo(4.8), expect.closeTo(3.84)])
})

test('a pen that rests adds nothing', () => {
  expect(write(1, 0)).toHaveLength(1)
})
