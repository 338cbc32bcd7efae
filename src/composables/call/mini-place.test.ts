import { expect, test } from 'vitest'
import { miniPlace } from './mini-place'

test.each([
  ['video', 393, 0, { x: 275.624, y: 125.76, w: 104.8, h: 140.432 }],
  ['audio', 0, 0, { x: 296.584, y: 125.76, w: 83.84, h: 83.84 }],
  ['audio', 393, 150, { x: 296.584, y: 150, w: 83.84, h: 83.84 }],
])(
  'the small window of a call: %s, %i px wide, %i px of them kept free',
  (kind, width, top, place) => {
    const found = miniPlace(kind, width, top)
    for (const key of ['x', 'y', 'w', 'h'] as const) expect(found[key]).toBeCloseTo(place[key])
  },
)
