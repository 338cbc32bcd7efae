/*
 * Tests the app log, the update check and the shared links through the routes that the app calls.
 * Each test starts a world of its own, so rows and offers don't carry over from one to the next.
 * The two factories give complete requests, in which a test changes only what it is about.
 */
import { expect, test } from 'vitest'
import type { AppLogBatch, AppLogEvent } from '../../src/api/app-log'
import { startWorld } from '../testing/world'
import { lastLogged } from './app-log'
import { setAppOffer, type AppOffer } from './app-version'

const event = (eventId: string): AppLogEvent => ({
  eventId,
  occurredAt: 1_790_000_000_000,
  logType: 'crash',
  level: 'fatal',
  message: 'Boom',
  stack: '',
  pagePath: '/pages/buyer/shell/shell',
  traceId: '',
  breadcrumb: [],
})

const batch = (logs: AppLogEvent[]): AppLogBatch => ({
  appKey: 'velmor',
  platform: 'unknown',
  appVersion: '1.0.0',
  buildNo: '10000',
  osVersion: '',
  deviceModel: '',
  deviceId: 'device',
  lang: 'en',
  logs,
})

test('a reported event is kept once, and an unreadable one refused for good', async () => {
  const { backend, guest } = await startWorld()
  await guest('POST /common/app-log', batch([event('a'), event('b')]))
  await guest('POST /common/app-log', batch([event('b')]))
  // Three events were sent, but "b" came twice, so two rows remain.
  expect(lastLogged(backend)).toHaveLength(2)
  // One is no object at all; the other has a number for its time, but one beyond the range of
  // Date.
  for (const odd of [null as never, { ...event('d'), occurredAt: 1e300 }]) {
    const unreadable = guest('POST /common/app-log', batch([event('c'), odd]))
    await expect(unreadable).rejects.toMatchObject({ code: 51 })
  }
  // Still two: "c" was readable, yet it shared its batch with an odd event and was not stored
  // either.
  expect(lastLogged(backend)).toHaveLength(2)
})

// 2.0.0 has the code 20000. That is more than 10000, but not more than itself, so in the last row
// even a forced offer finds nothing.
test.each([
  ['none', '2.0.0', '10000', 'none', false],
  ['optional', '2.0.0', '10000', 'app', false],
  ['forced', '2.0.0', '10000', 'app', true],
  ['forced', '2.0.0', '20000', 'none', false],
] as const)('with %s %s on offer, version code %s finds %s', async (...row) => {
  const [kind, version, versionCode, updateType, forceUpdate] = row
  const { backend, guest } = await startWorld()
  setAppOffer(backend, { kind, version, notes: 'Faster\nSmaller' } satisfies AppOffer)
  const installed = { appKey: 'velmor', platform: 'android', currentVersion: '1.0.0', versionCode }
  expect(await guest('GET /common/app-version', installed)).toMatchObject({
    updateType,
    forceUpdate,
  })
})

test('a shared link opens its thing in the app', async () => {
  const { server } = await startWorld()
  const goal = async (url: string) => (await server.inject(url)).headers.location
  expect(await goal('/ru/vehicles/42')).toBe('/#/pages/buyer/vehicle/detail-used/detail-used?id=42')
  // The id must be digits to its end, so "42x" leads to the start page.
  expect(await goal('/en/vehicles/42x')).toBe('/')
  // Every plain object inherits a "constructor"; the Map of pages has no such key, so this kind is
  // unknown.
  expect(await goal('/en/constructor/1')).toBe('/')
  expect(await goal('/m/')).toBe('/')
})
