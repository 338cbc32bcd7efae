import { clamp } from '@/utils/clamp'

/** A place on the pad, in px from its top left. */
export interface CanvasPoint {
  readonly x: number
  readonly y: number
}

/** A place that the pen has passed. Its two control points lie on the way from the point before. */
export interface PenPoint extends CanvasPoint {
  /** Ms on the clock of the touch events. */
  readonly t: number
  /** Px a ms since the point before. */
  readonly speed: number
  /** 0 for the width of the whole stroke. */
  readonly lineWidth: number
  readonly controls?: readonly [CanvasPoint, CanvasPoint]
}

export interface PenStroke {
  readonly points: PenPoint[]
  readonly color: string
  readonly width: number
  /** A slow pen writes broad and a quick one thin, and corners are rounded. */
  readonly isPressure: boolean
}

export interface PenSettings {
  readonly minWidth: number
  readonly maxWidth: number
  /** Px a ms up to which the pen writes as broad as it can; at twice that it is as thin as it gets. */
  readonly minSpeed: number
}

/** Below this distance a segment has no straight part. */
const SHORT_PX = 2
/** How much the width changes from one point to the next at most. */
const WIDTH_CHANGE = 0.2

const between = (from: CanvasPoint, to: CanvasPoint, part: number): CanvasPoint => ({
  x: from.x + (to.x - from.x) * part,
  y: from.y + (to.y - from.y) * part,
})

export const distanceOf = (one: CanvasPoint, other: CanvasPoint) =>
  Math.hypot(one.x - other.x, one.y - other.y)

/** The two places between which a segment is straight: the quicker the pen, the closer they are to its middle. */
export function computeCurveControls(
  from: CanvasPoint,
  to: CanvasPoint,
  speed: number,
  minSpeed: number,
): [CanvasPoint, CanvasPoint] {
  if (distanceOf(from, to) <= SHORT_PX) return [between(from, to, 0.5), between(from, to, 0.5)]
  const quickness = clamp(speed / (10 * minSpeed), 0.1, 0.9)
  return [between(from, to, 0.2 + 0.3 * quickness), between(from, to, 0.8 - 0.3 * quickness)]
}

function widthAt(speed: number, points: readonly PenPoint[], settings: PenSettings): number {
  const { minWidth, maxWidth, minSpeed } = settings
  const thinning = (Math.max(speed, minSpeed) - minSpeed) / minSpeed
  const width = clamp(maxWidth - (maxWidth - minWidth) * thinning, minWidth, maxWidth)
  const [earlier, last] = points.slice(-2).map(({ lineWidth }) => lineWidth)
  if (!earlier || !last) return width
  return clamp(width, last * (1 - WIDTH_CHANGE), last * (1 + WIDTH_CHANGE))
}

/** Takes the pen to a place; false when it has not moved, or no time has passed. */
export function appendPenPoint(
  { points, isPressure }: PenStroke,
  place: CanvasPoint,
  t: number,
  settings: PenSettings,
): boolean {
  const last = points.at(-1)!
  const distance = distanceOf(last, place)
  if (t === last.t || distance === 0) return false
  const speed = distance / (t - last.t)
  points.push({
    ...place,
    t,
    speed,
    lineWidth: isPressure ? widthAt(speed, points, settings) : 0,
    controls: computeCurveControls(last, place, speed, settings.minSpeed),
  })
  return true
}

/** The same stroke on a smaller sheet. */
export function scaleStroke(stroke: PenStroke, part: number): PenStroke {
  const scale = ({ x, y }: CanvasPoint) => ({ x: x * part, y: y * part })
  const points = stroke.points.map((point) => ({
    ...point,
    ...scale(point),
    controls: point.controls && ([scale(point.controls[0]), scale(point.controls[1])] as const),
  }))
  return { ...stroke, points }
}
