/*
 * Checks what the functions made by `endpoint` hand to `sendRequest`, and that its outcome comes
 * back untouched. The http module is replaced by a mock, so nothing is sent and the recorded calls
 * are the result.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { updateCartQty } from './cart'
import { fetchDictConfig } from './dictionaries'
import { fetchUsedVehicle } from './used-cars'
import { sendRequest } from './http'
import { fetchNewSeries } from './new-cars'
import { fetchAppVersion } from './platform'

// Vitest moves this above the imports, so the endpoint modules already get the mock when they
// load.
vi.mock('./http', () => ({ sendRequest: vi.fn() }))

const request = vi.mocked(sendRequest)

// The tests compare the whole list of calls, so calls left from an earlier test would break them.
afterEach(() => request.mockReset())

const version = {
  appKey: 'app',
  platform: 'android',
  currentVersion: '1.0.0',
  versionCode: '10000',
}

test.each([
  ['neither', () => fetchDictConfig(), { method: 'GET', url: '/common/dict/config' }],
  [
    'a query after an id',
    () => fetchNewSeries(7, { page: 1 }),
    { method: 'GET', url: '/common/vehicles/new/series/7', data: { page: 1 } },
  ],
  [
    'a body after several values of the path',
    () => updateCartQty('service', 12, { qty: 3 }),
    { method: 'PUT', url: '/user/buyer/v2/cart/service/12/qty', data: { qty: 3 } },
  ],
  [
    'a flag',
    () => fetchAppVersion(version, true),
    { method: 'GET', url: '/common/app-version', data: version, silent: true },
  ],
])('an endpoint function with %s makes one request', (_, call, options) => {
  call()
  // The outer list demands exactly one call with one argument; `objectContaining` leaves room for
  // further options such as `emptyReply` and `effect`.
  expect(request.mock.calls).toEqual([[expect.objectContaining(options)]])
})

// `map` calls with 3, 0 and the array: 3 fills the path, and the 0 that follows is no object, so
// it is not sent as data.
test('an endpoint function can be mapped over ids', () => {
  ;[3, 4].map(fetchUsedVehicle)
  expect(request.mock.calls).toMatchObject([
    [{ method: 'GET', url: '/common/vehicles/3' }],
    [{ method: 'GET', url: '/common/vehicles/4' }],
  ])
})

test('the reply and the failure reach the caller as they are', async () => {
  request.mockResolvedValueOnce(null)
  await expect(fetchUsedVehicle(5)).resolves.toBeNull()
  // `toBe` asks for this very object, so wrapping or copying the failure would fail the test.
  const failure = { code: 65, message: '' }
  request.mockRejectedValueOnce(failure)
  await expect(fetchUsedVehicle(5)).rejects.toBe(failure)
})
