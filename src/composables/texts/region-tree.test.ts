/*
 * Checks that lists of regions are shared between callers, by counting the requests that reach the
 * mocked dictionary API.
 */
import { expect, test, vi } from 'vitest'
import { fetchGeoChildren } from '@/api/dictionaries'
import { setLocale } from '@/locale/locale'
import { loadRegionChildren } from './region-tree'

vi.mock('@/api/dictionaries')

test('each list of regions is asked for once a language, and again after a failure', async () => {
  await setLocale('en')
  const fetch = vi.mocked(fetchGeoChildren)
  fetch.mockRejectedValueOnce(new Error('no network'))
  await expect(loadRegionChildren('RUS')).rejects.toThrow('no network')

  fetch.mockImplementation(async (query) => ({ list: [{ code: query?.parentCode }] }) as never)
  const lists = await Promise.all(['RUS', 'KAZ', 'RUS'].map(loadRegionChildren))
  expect(lists.map(([first]) => first!.code)).toEqual(['RUS', 'KAZ', 'RUS'])
  // One failed request, then one each for "RUS" and "KAZ": the failure was not kept, and the
  // second "RUS" shares the first one's list.
  expect(fetch).toHaveBeenCalledTimes(3)

  await setLocale('ru')
  await loadRegionChildren('KAZ')
  // "KAZ" was loaded in English only, so Russian needs a request of its own.
  expect(fetch).toHaveBeenCalledTimes(4)
})
