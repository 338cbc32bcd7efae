import { currentLocale } from '@/locale/locale'
import { readText } from '@/platform/storage'
import { readJsonRecord } from '@/utils/json-record'
import { msSince } from '@/utils/ms-since'
import { fillHoles } from '@/utils/record'
import {
  clearCacheBucket,
  dropCacheEntry,
  loadCacheIndex,
  readCacheFile,
  writeCacheEntry,
} from './cache-files'
import { cacheTtlFor, droppedBy } from './cache-rules'
import { emptyReplies } from './empty-replies'
import type { Endpoint, EndpointQuery, EndpointReply } from './endpoints'
import { STORAGE_KEY_ACCESS_TOKEN } from './token-keys'

const FORMAT_VERSION = 1

interface CacheEntry {
  v: number
  m: string
  u: string
  q: string
  /** Time of writing, in ms. */
  at: number
  ttl: number
  d: unknown
}

/** The keys of the calls that the cache has answered in this run: their screens show content already. */
const servedFromCache = new Set<string>()

/** A number made of the text, as digits. */
export function hashText(text: string): string {
  let hash = 0
  for (let index = 0; index < text.length; index++) {
    hash = (131 * hash + text.charCodeAt(index)) % 2147483647
  }
  return String(hash)
}

export const stripQuery = (url: string) => url.split('?')[0]!

/** The data of a request as text: the same data in another order gives another one. */
export function queryJson(data: unknown): string {
  try {
    const json = JSON.stringify(data) ?? ''
    return json === 'null' || json === '{}' ? '' : json
  } catch {
    return '{!invalid}'
  }
}

/** Where the replies of the current access token are kept. */
export function cacheBucket(): string {
  const token = readText(STORAGE_KEY_ACCESS_TOKEN)
  return token ? hashText(token) : 'guest'
}

export function cacheKey(method: string, path: string, query: string): string {
  return hashText([cacheBucket(), method, path, query, currentLocale.value].join('|'))
}

/** Names whose reply, and in which language, a call made now gets. */
export const cacheScope = () => `${cacheBucket()}|${currentLocale.value}`

/** Whether `readApiCache` has answered this call in this run. */
export function isServedFromCache(url: string, data: unknown): boolean {
  return servedFromCache.has(cacheKey('GET', stripQuery(url), queryJson(data)))
}

type GetPath = Endpoint extends infer E ? (E extends `GET ${infer Path}` ? Path : never) : never

/** The reply that the same GET got earlier, while it is fresh; for a first paint before the call itself. */
export function readApiCache<Path extends GetPath>(
  path: Path,
  query?: EndpointQuery<`GET ${Path}`>,
): EndpointReply<`GET ${Path}`> | undefined {
  if (!cacheTtlFor(path)) return
  const q = queryJson(query)
  const key = cacheKey('GET', path, q)
  const bucket = cacheBucket()
  const text = readCacheFile(bucket, key, path)
  if (!text) return

  const entry = readJsonRecord<CacheEntry>(text) ?? {}
  const { v, m, u, q: cachedQuery = '', at = 0, ttl = 0, d } = entry
  const matches = v === FORMAT_VERSION && m === 'GET' && u === path && cachedQuery === q
  if (!matches || ttl <= 0 || msSince(at) > ttl) {
    dropCacheEntry(bucket, key)
    return
  }
  servedFromCache.add(key)
  return fillHoles(d, emptyReplies.get(`GET ${path}`)) as EndpointReply<`GET ${Path}`>
}

/** Keeps the reply of a GET that has a time to live; a successful write drops the replies it makes untrue. */
export function writeApiCache(method: string, url: string, data: unknown, reply: unknown): void {
  const u = stripQuery(url)
  const bucket = cacheBucket()
  if (method !== 'GET') {
    const stale = droppedBy(u)
    if (stale.length === 0) return
    for (const { k, u: kept } of loadCacheIndex(bucket)) {
      if (stale.some((path) => kept === path || kept.startsWith(`${path}/`))) {
        dropCacheEntry(bucket, k)
      }
    }
    return
  }
  const ttl = cacheTtlFor(u)
  if (!ttl) return
  const q = queryJson(data)
  const at = Date.now()
  const entry: CacheEntry = { v: FORMAT_VERSION, m: method, u, q, at, ttl, d: reply }
  writeCacheEntry(bucket, cacheKey(method, u, q), u, JSON.stringify(entry))
}

/** Forgets all replies of the current access token; run before the token changes. */
export function clearUserApiCache(): void {
  clearCacheBucket(cacheBucket())
  servedFromCache.clear()
}
