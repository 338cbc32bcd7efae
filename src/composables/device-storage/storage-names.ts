import { translate, type MessageKey } from '@/locale/locale'
import { API_BASE_URL } from '@/utils/settings'
import { crashDir } from '../crash-capture/crash-files'

/** What an entry is called whose lower-case name has the text in it; the first rule that fits counts. */
export interface StorageNameRule {
  match: string
  key: MessageKey
}

const rule = (match: string, key: MessageKey): StorageNameRule => ({ match, key })

const crashFolder = crashDir.split('/').at(-2)!
/** Under this name the phone's web view keeps what it has loaded from the backend. */
const backendHost = new URL(API_BASE_URL).hostname.split('.')[0]!.toLowerCase()

export const CACHE_NAME_RULES: readonly StorageNameRule[] = [
  rule('sdimagecache', 'buyerMineStorage.kindImage'),
  rule('webkit', 'buyerMineStorage.kindWeb'),
  rule('fscacheddata', 'buyerMineStorage.kindWeb'),
  rule('liteav', 'buyerMineStorage.kindMedia'),
  rule('api-cache', 'buyerMineStorage.kindApi'),
  rule('imsdk_log', 'buyerMineStorage.kindLog'),
  rule(crashFolder, 'buyerMineStorage.kindCrash'),
  rule('kscrash', 'buyerMineStorage.kindCrash'),
  rule('ktvhttpcache', 'buyerMineStorage.kindMedia'),
  rule('tim_push', 'buyerMineStorage.kindPush'),
  rule('google-sdks-events', 'buyerMineStorage.kindMetrics'),
  // Last, since a host such as "api" would take other entries for its own.
  ...(backendHost ? [rule(backendHost, 'buyerMineStorage.kindWeb')] : []),
]

export const DATA_NAME_RULES: readonly StorageNameRule[] = [
  rule('com_tencent_imsdk_data', 'buyerMineStorage.dataChatLib'),
  rule('liteav', 'buyerMineStorage.dataMediaLib'),
  rule('wxstorage', 'buyerMineStorage.dataStoreFile'),
]

export const KEY_NAME_RULES: readonly StorageNameRule[] = [
  rule('velmor_token', 'buyerMineStorage.keyLogin'),
  rule('velmor_refresh_token', 'buyerMineStorage.keyLogin'),
  rule('velmor_access_expires_at', 'buyerMineStorage.keyLogin'),
  rule('velmor_refresh_expires_at', 'buyerMineStorage.keyLogin'),
  rule('velmor.locale', 'common.language'),
  rule('velmor.currency', 'common.displayCurrency'),
  rule('velmor.timezone', 'common.timezone'),
  rule('velmor.appupdate', 'buyerMineStorage.keyUpdate'),
  rule('velmor.searchhistory', 'buyerMineStorage.keySearchHistory'),
  rule('velmor.fxrates', 'buyerMineStorage.keyFxRates'),
  rule('velmor.apicache.', 'buyerMineStorage.kindApi'),
]

/** What an entry is called in the user's language; without a rule the fallback, or else its own name. */
export function storageDisplayName(
  rules: readonly StorageNameRule[],
  raw: string,
  fallback: MessageKey = '',
): string {
  const name = raw.toLowerCase()
  return translate(rules.find(({ match }) => name.includes(match))?.key ?? fallback) || raw
}

const HIDDEN_CACHE_NAMES = ['default', '.ds_store']
const HIDDEN_CACHE_FRAGMENTS = [
  'com.apple.',
  'apple.',
  'apple_',
  'dyld',
  'snapshot',
  'nsurlsession',
  'cloudkit',
  'webarchive',
  'com.google.',
  'com.facebook.',
]

/** Entries of the cache folder that belong to the system or to others: they are neither shown nor removed. */
export function isHiddenCacheEntry(raw: string): boolean {
  const name = raw.toLowerCase()
  return (
    name.startsWith('.') ||
    HIDDEN_CACHE_NAMES.includes(name) ||
    HIDDEN_CACHE_FRAGMENTS.some((fragment) => name.includes(fragment))
  )
}

/** Of the user's data only the runtime log may go. */
export const isCleanableData = (raw: string): boolean => raw === 'log'

const CLEANABLE_KEYS = ['velmor.searchHistory']
const CLEANABLE_KEY_PREFIXES = ['velmor.fxRates.', 'velmor.apiCache.']

/** What is stored under a key may go when it comes back by itself, and what was searched for. */
export const isCleanableKey = (key: string): boolean =>
  CLEANABLE_KEYS.includes(key) || CLEANABLE_KEY_PREFIXES.some((prefix) => key.startsWith(prefix))
