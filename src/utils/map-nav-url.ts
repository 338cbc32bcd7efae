import { MAP_URLS } from './settings'

/** Krasovsky 1940, the ellipsoid that Chinese maps are drawn on. */
const GCJ02_A = 6_378_245
const GCJ02_EE = 0.006693421622965943

const { PI, sin, cos, sqrt, abs } = Math

const isInChina = (longitude: number, latitude: number) =>
  longitude >= 72.004 && longitude <= 137.8347 && latitude >= 0.8293 && latitude <= 55.8271

/** The point as maps in China place it, which are shifted by some hundred metres; elsewhere the point itself. */
export function wgs84ToGcj02(longitude: number, latitude: number): [number, number] {
  if (!isInChina(longitude, latitude)) return [longitude, latitude]
  const x = longitude - 105
  const y = latitude - 35
  /** Waves of half the circle's length divided by each number. */
  const waves = (of: number, ...terms: [height: number, length: number][]) =>
    (terms.reduce((sum, [height, length]) => sum + height * sin((of * PI) / length), 0) * 2) / 3
  const ripple = waves(x, [20, 1 / 6], [20, 1 / 2])
  const north =
    -100 +
    2 * x +
    3 * y +
    0.2 * y * y +
    0.1 * x * y +
    0.2 * sqrt(abs(x)) +
    ripple +
    waves(y, [20, 1], [40, 3]) +
    waves(y, [160, 12], [320, 30])
  const east =
    300 +
    x +
    2 * y +
    0.1 * x * x +
    0.1 * x * y +
    0.1 * sqrt(abs(x)) +
    ripple +
    waves(x, [20, 1], [40, 3]) +
    waves(x, [150, 12], [300, 30])

  const phi = (latitude * PI) / 180
  const m = 1 - GCJ02_EE * sin(phi) ** 2
  const degrees = 180 / PI
  return [
    longitude + (east * degrees) / ((GCJ02_A / sqrt(m)) * cos(phi)),
    latitude + (north * degrees) / ((GCJ02_A * (1 - GCJ02_EE)) / (m * sqrt(m))),
  ]
}

/** The way to a point, in the maps that readers of the language use. */
export function buildMapNavUrl(
  latitude: number,
  longitude: number,
  name: string,
  language: string,
): string {
  if (language === 'ru') return `${MAP_URLS.ru}/maps/?rtext=~${latitude},${longitude}`
  if (language === 'en')
    return `${MAP_URLS.en}/maps/dir/?api=1&destination=${latitude},${longitude}`
  const place = [...wgs84ToGcj02(longitude, latitude), encodeURIComponent(name)].join(',')
  return `${MAP_URLS.zh}/navigation?to=${place}&mode=car&callnative=1`
}
