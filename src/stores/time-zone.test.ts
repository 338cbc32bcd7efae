/*
 * Checks how the stored time zone is restored and how a pick is kept, with the real storage and
 * zone modules.
 */
import { expect, test, vi } from 'vitest'

test.each([
  ['Asia/Tokyo', 'Asia/Tokyo'],
  ['Asia/Tashkent', 'auto'],
  ['auto', 'auto'],
  ['', 'auto'],
])('with "%s" stored the app starts in the zone "%s"', async (stored, zone) => {
  // The zone lives in a module variable, so without a fresh module "Asia/Tokyo" from the first row
  // would still be set when "Asia/Tashkent" is ignored.
  vi.resetModules()
  const { writeText } = await import('@/platform/storage')
  const { currentTimeZone, restoreTimeZone } = await import('./time-zone')
  writeText('velmor.timezone', stored)
  restoreTimeZone()
  expect(currentTimeZone.value).toBe(zone)
})

test('a picked zone is kept, an unknown one ignored', async () => {
  const { readText } = await import('@/platform/storage')
  const { currentTimeZone, setTimeZone } = await import('./time-zone')
  // The order counts: "Mars/Olympus" must leave the zone picked just before it.
  for (const [picked, zone] of [
    ['Europe/Moscow', 'Europe/Moscow'],
    ['Mars/Olympus', 'Europe/Moscow'],
    ['auto', 'auto'],
  ] as const) {
    setTimeZone(picked)
    expect([currentTimeZone.value, readText('velmor.timezone')]).toEqual([zone, zone])
  }
})
