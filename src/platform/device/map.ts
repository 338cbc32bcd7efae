import { openOutside } from './outside'

const MAP_URL = 'https://www.openstreetmap.org/'
const ZOOM = 12

/** Opens a map with a mark at the point, in decimal degrees. False when nothing opened. */
export function openMapPoint(latitude: number, longitude: number): boolean {
  const mark = `mlat=${latitude}&mlon=${longitude}`
  return openOutside(`${MAP_URL}?${mark}#map=${ZOOM}/${latitude}/${longitude}`)
}
