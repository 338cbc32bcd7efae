import type { Point } from '@/platform/elements/use-floating'
import { clamp } from '@/utils/clamp'

const UNITS_PER_WINDOW = 750
/** On a phone that lies on its side, the picture grows no further. */
const WIDEST = 480
const USUAL = { width: 375, height: 812 }
const SIZE = { w: 200, h: 300 }
const MARGIN = 24
/** At first it stands below the time of the call. */
const START = 240
/** Below it are the keys of the call, in two rows. */
const KEYS = 500

export interface StageWindow {
  windowWidth: number
  windowHeight: number
  safeAreaTop: number
}

/** Where the small one of the two pictures can stand, in px. */
export function stageRoom({ windowWidth, windowHeight, safeAreaTop }: StageWindow) {
  const width = windowWidth > 0 ? windowWidth : USUAL.width
  const height = windowHeight > 0 ? windowHeight : USUAL.height
  const px = (units: number) => (units * Math.min(width, WIDEST)) / UNITS_PER_WINDOW
  const size = { w: px(SIZE.w), h: px(SIZE.h) }
  const lowest = { x: px(MARGIN), y: Math.max(px(MARGIN), safeAreaTop) }
  const highest = { x: width - size.w - px(MARGIN), y: height - size.h - px(KEYS) }
  const keepInside = ({ x, y }: Point): Point => ({
    x: clamp(x, lowest.x, highest.x),
    y: clamp(y, lowest.y, highest.y),
  })
  return { ...size, keepInside, start: keepInside({ x: highest.x, y: px(START) }) }
}
