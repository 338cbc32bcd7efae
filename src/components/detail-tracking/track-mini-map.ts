import { isLocated, type GeoPoint } from '../order-card/order-card-view'

/** The map in units of the layout, 750 of which make the width of the screen. */
const MAP_WIDTH = 686
const MAP_HEIGHT = 236

/** In percent of the map, from its left and from its top. */
interface MapPlace {
  left: number
  top: number
}

export interface TrackMiniMapView {
  start: MapPlace
  current: MapPlace
  /** The way between the two: its length in units of the layout, and its direction in degrees. */
  way: { length: number; angle: number }
}

/** Where a value lies between two ends, given that it lies so between the lowest of all and the highest. */
function scaleToRange(
  value: number,
  lowest: number,
  span: number,
  low: number,
  high: number,
): number {
  return span > 0 ? low + ((high - low) * (value - lowest)) / span : (low + high) / 2
}

/**
 * Places the start of a journey and where it has come to on a small map, north up. The newest point comes first;
 * undefined when nobody has reported one.
 */
export function buildTrackMiniMap(points: readonly GeoPoint[]): TrackMiniMapView | undefined {
  const located = points.filter(isLocated)
  const [newest] = located
  const oldest = located.at(-1)
  if (!newest || !oldest) return undefined

  const lats = located.map(({ lat }) => lat)
  const lngs = located.map(({ lng }) => lng)
  const north = Math.max(...lats)
  const west = Math.min(...lngs)
  const placeOf = ({ lat, lng }: GeoPoint): MapPlace => ({
    left: scaleToRange(lng, west, Math.max(...lngs) - west, 12, 84),
    top: scaleToRange(north - lat, 0, north - Math.min(...lats), 18, 74),
  })
  const start = placeOf(oldest)
  const current = placeOf(newest)
  const x = ((current.left - start.left) / 100) * MAP_WIDTH
  const y = ((current.top - start.top) / 100) * MAP_HEIGHT
  return {
    start,
    current,
    way: { length: Math.hypot(x, y), angle: (Math.atan2(y, x) * 180) / Math.PI },
  }
}
