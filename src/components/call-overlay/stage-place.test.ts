/*
 * Checks the size, first place and limits that `stageRoom` gives the small picture.
 */
import { expect, test } from 'vitest'
import { stageRoom } from './stage-place'

const PHONE = { windowWidth: 375, windowHeight: 812, safeAreaTop: 44 }

test('the small picture stays below the notch, beside the edges and above the keys', () => {
  // At 375 px one unit is half a px: 200 by 300 units become 100 by 150, and the right-most x is
  // 375 - 100 - 12 = 263.
  const { w, h, start, keepInside } = stageRoom(PHONE)
  expect([w, h]).toEqual([100, 150])
  expect(start).toEqual({ x: 263, y: 120 })
  expect(keepInside({ x: -50, y: -50 })).toEqual({ x: 12, y: 44 })
  expect(keepInside({ x: 999, y: 999 })).toEqual({ x: 263, y: 412 })
})

test('it stays in sight on a phone that lies on its side, and where the window is not known', () => {
  const onItsSide = { windowWidth: 750, windowHeight: 360, safeAreaTop: 0 }
  // Units grow only up to a width of 480, so w is 200 * 480 / 750 = 128. The keys leave no height
  // here, and the upper limit wins.
  const { w, start } = stageRoom(onItsSide)
  expect(w).toBe(128)
  expect(start.x).toBeCloseTo(606.64)
  expect(start.y).toBeCloseTo(15.36)
  expect(stageRoom({ windowWidth: 0, windowHeight: 0, safeAreaTop: 0 }).start.x).toBe(263)
})
