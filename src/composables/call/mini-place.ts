import { CALL_KIND_VIDEO } from './call-signal'

const UNITS_PER_WINDOW = 750
const USUAL_WIDTH = 393
/** On a phone that lies on its side, the window grows no further. */
const WIDEST = 480
const MARGIN = 24
const TOP = 240

export interface MiniPlace {
  x: number
  y: number
  w: number
  h: number
}

/** Where the small window of a call stands at first, in px: at the right, below the page's header. */
export function miniPlace(kind: string, windowWidth: number, safeAreaTop: number): MiniPlace {
  const width = windowWidth > 0 ? windowWidth : USUAL_WIDTH
  const px = (units: number) => (units * Math.min(width, WIDEST)) / UNITS_PER_WINDOW
  const [w, h] = kind === CALL_KIND_VIDEO ? [px(200), px(268)] : [px(160), px(160)]
  return { x: width - w - px(MARGIN), y: Math.max(px(TOP), safeAreaTop), w, h }
}
