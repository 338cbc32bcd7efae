/*
 * Checks where the ends of a journey land on the small map, and the length and angle of the way
 * between them.
 */
import { expect, test } from 'vitest'
import { buildTrackMiniMap } from './track-mini-map'

const SHANGHAI = { lat: 31, lng: 121 }
const VLADIVOSTOK = { lat: 43, lng: 132 }

test('without a place there is no map', () => {
  expect(buildTrackMiniMap([])).toBeUndefined()
  expect(buildTrackMiniMap([{ lat: 31, lng: 0 }])).toBeUndefined()
})

// Without any span both axes take the middle of their range: (12 + 84) / 2 = 48 and (18 + 74) / 2
// = 46.
test('a single place lies in the middle', () => {
  const middle = { left: 48, top: 46 }
  expect(buildTrackMiniMap([SHANGHAI])).toEqual({
    ...{ start: middle, current: middle },
    way: { length: 0, angle: 0 },
  })
})

test('north is up and east is right, whatever was not reported between', () => {
  const map = buildTrackMiniMap([VLADIVOSTOK, { lat: 0, lng: 0 }, SHANGHAI])!
  expect(map.start).toEqual({ left: 12, top: 74 })
  expect(map.current).toEqual({ left: 84, top: 18 })
  // The ends lie 84 - 12 = 72% apart across and 56% down; the angle is negative because top grows
  // downwards.
  expect(map.way.length).toBeCloseTo(Math.hypot(0.72 * 686, 0.56 * 236))
  expect(map.way.angle).toBeCloseTo(-14.97, 1)
})

test('a way due west is level', () => {
  const { start, current, way } = buildTrackMiniMap([{ lat: 31, lng: 100 }, SHANGHAI])!
  expect([start.top, current.top]).toEqual([46, 46])
  expect(way).toEqual({ length: expect.closeTo(0.72 * 686), angle: 180 })
})
