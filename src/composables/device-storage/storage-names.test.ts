/*
 * Checks which name a device entry is shown under and whether it may be removed. The two mocks fix
 * the rules that are derived from the backend address and the crash folder, here "api" and
 * "crash".
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { setLocale } from '@/locale/locale'
import {
  CACHE_NAME_RULES,
  DATA_NAME_RULES,
  isCleanableData,
  isCleanableKey,
  isHiddenCacheEntry,
  KEY_NAME_RULES,
  storageDisplayName,
} from './storage-names'

vi.mock('@/utils/settings', () => ({ API_BASE_URL: 'https://api.velmor.example/v1' }))
vi.mock('../crash-capture/crash-files', () => ({ crashDir: '/cache/crash/' }))
beforeAll(() => setLocale('en'))

// "api-cache" contains the host rule "api" as well, but its own rule comes earlier. "tmp-491" fits
// no rule and gets the fallback.
test.each([
  ['api-cache', 'API cache'],
  ['api.velmor.example', 'Web cache'],
  ['com.hackemist.SDImageCache', 'Image cache'],
  ['crash', 'Crash logs'],
  ['tmp-491', 'Other cache'],
  ...['.nomedia', 'Default', 'com.apple.dyld', 'Snapshots'].map((raw) => [raw, '']),
])('the cache entry %s shows as "%s"', (raw, name) => {
  const shown = isHiddenCacheEntry(raw)
    ? ''
    : storageDisplayName(CACHE_NAME_RULES, raw, 'buyerMineStorage.kindOther')
  expect(shown).toBe(name)
})

// Without a rule or a fallback an entry keeps its own name. Removal compares the exact case, so
// "Log" stays.
test.each([
  ['com_tencent_imsdk_data', 'Local chat database', false],
  ['log', 'log', true],
  ['Log', 'Log', false],
])('the data entry %s shows as "%s"; it may go: %s', (raw, name, cleanable) => {
  expect([storageDisplayName(DATA_NAME_RULES, raw), isCleanableData(raw)]).toEqual([
    name,
    cleanable,
  ])
})

// Names are found by a part of the lower-case key, removal by the exact key or a prefix:
// "velmor.searchHistoryOff" therefore shares a name with the history but is kept.
test.each([
  ['velmor_token', 'Sign-in state', false],
  ['velmor_refresh_token', 'Sign-in state', false],
  ['velmor.locale', 'Language', false],
  ['velmor.fxRates.USD', 'FX rates cache', true],
  ['velmor.fxRates.ts', 'FX rates cache', true],
  ['velmor.searchHistory', 'Search history', true],
  ['velmor.searchHistoryOff', 'Search history', false],
  ['velmor.deviceId', 'velmor.deviceId', false],
])('the key %s shows as "%s"; it may go: %s', (key, name, cleanable) => {
  expect([storageDisplayName(KEY_NAME_RULES, key), isCleanableKey(key)]).toEqual([name, cleanable])
})
