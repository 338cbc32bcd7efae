/*
 * Checks the link built for each language: the order of the coordinates, the escaped name and the
 * shift for a point in China.
 */
import { expect, test } from 'vitest'
import { buildMapNavUrl } from './map-nav-url'

/**
 * Longitude 37.6 lies below 72.004, where the shifted area begins, so even the "zh" link keeps
 * this point as it is.
 */
const MOSCOW = [55.7558, 37.6173] as const
const BEIJING = [39.916527, 116.397128] as const

test.each([
  ['ru', MOSCOW, 'https://yandex.ru/maps/?rtext=~55.7558,37.6173'],
  ['en', MOSCOW, 'https://www.google.com/maps/dir/?api=1&destination=55.7558,37.6173'],
  ['en', BEIJING, 'https://www.google.com/maps/dir/?api=1&destination=39.916527,116.397128'],
  [
    'zh',
    MOSCOW,
    'https://uri.amap.com/navigation?to=37.6173,55.7558,A%20%26%20B&mode=car&callnative=1',
  ],
])('in %s the way to %o is %s', (language, [latitude, longitude], url) => {
  expect(buildMapNavUrl(latitude, longitude, 'A & B', language)).toBe(url)
})

test('a map in China gets the point where it draws it', () => {
  // The "zh" link writes longitude first, the reverse of the parameters of buildMapNavUrl.
  const [longitude, latitude] = new URL(buildMapNavUrl(...BEIJING, '', 'zh')).searchParams
    .get('to')!
    .split(',')
  expect(Number(longitude)).toBeCloseTo(116.403372, 5)
  expect(Number(latitude)).toBeCloseTo(39.917931, 5)
})
