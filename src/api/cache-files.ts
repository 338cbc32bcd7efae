import { CACHE_FOLDER, listFolder, removePath } from '@/platform/files/folders'
import { moveTextFile, readTextFile, writeTextFile } from '@/platform/files/text-files'

const MAX_ENTRIES = 120
/** UTF-16 units of all entries of a bucket together. */
const MAX_LENGTH = 3_000_000

/** One line of a bucket's index. */
interface CacheIndexEntry {
  /** Key of the entry, and the name of its file. */
  k: string
  /** Path that was asked for. */
  u: string
  /** Time of the last writing or reading, in ms. */
  at: number
  /** Length of the entry's text. */
  sz: number
}

/** The indexes in use, by bucket; the entries touched last stand last. */
const cacheIndexes = new Map<string, CacheIndexEntry[]>()

const cacheDir = (bucket: string) => `${CACHE_FOLDER}api-cache/v1/${bucket}/`
const cacheFilePath = (bucket: string, key: string) => `${cacheDir(bucket)}${key}.json`
const INDEX_NAME = '.index'
const cacheIndexPath = (bucket: string) => `${cacheDir(bucket)}${INDEX_NAME}`

function parseIndexLine(line: string): CacheIndexEntry[] {
  const fields = line.split('|')
  if (fields.length !== 4) return []
  const [k, u, at, sz] = fields as [string, string, string, string]
  return [{ k, u, at: Number(at) || 0, sz: Number(sz) || 0 }]
}

/** Of two tabs, the one that saves its index last names only its own entries: nobody would ever remove the others. */
function dropUnnamed(bucket: string, index: readonly CacheIndexEntry[]) {
  const named = new Set([INDEX_NAME, ...index.map(({ k }) => `${k}.json`)])
  for (const name of listFolder(cacheDir(bucket)))
    if (!named.has(name)) removePath(cacheDir(bucket) + name)
}

/** The first call removes what the index does not name, so it comes before any entry is read or written. */
export function loadCacheIndex(bucket: string): readonly CacheIndexEntry[] {
  let index = cacheIndexes.get(bucket)
  if (!index) {
    index = readTextFile(cacheIndexPath(bucket)).split('\n').flatMap(parseIndexLine)
    cacheIndexes.set(bucket, index)
    dropUnnamed(bucket, index)
  }
  return index
}

function saveCacheIndex(bucket: string, index: CacheIndexEntry[]) {
  cacheIndexes.set(bucket, index)
  const lines = index.map(({ k, u, at, sz }) => [k, u, at, sz].join('|'))
  writeTextFile(cacheIndexPath(bucket), lines.join('\n'))
}

/** The index with the entry as the one used last. */
function touched(
  index: readonly CacheIndexEntry[],
  key: string,
  path: string,
  text: string,
): CacheIndexEntry[] {
  const others = index.filter(({ k }) => k !== key)
  return [...others, { k: key, u: path, at: Date.now(), sz: text.length }]
}

/** The text of an entry, "" when there is none. Reading saves an entry from being the next to go. */
export function readCacheFile(bucket: string, key: string, path: string): string {
  const index = loadCacheIndex(bucket)
  const text = readTextFile(cacheFilePath(bucket, key))
  if (text) saveCacheIndex(bucket, touched(index, key, path, text))
  return text
}

/** Stores an entry; the ones unused for longest make room for it. */
export function writeCacheEntry(bucket: string, key: string, path: string, text: string): void {
  if (!text) return
  const known = loadCacheIndex(bucket)
  const file = cacheFilePath(bucket, key)
  writeTextFile(`${file}.tmp`, text)
  moveTextFile(`${file}.tmp`, file)

  let index = touched(known, key, path, text)
  let length = index.reduce((sum, { sz }) => sum + sz, 0)
  while (index.length > MAX_ENTRIES || length > MAX_LENGTH) {
    const oldest = index.reduce((first, next) => (next.at < first.at ? next : first))
    removePath(cacheFilePath(bucket, oldest.k))
    length -= oldest.sz
    index = index.filter((entry) => entry !== oldest)
  }
  saveCacheIndex(bucket, index)
}

export function dropCacheEntry(bucket: string, key: string): void {
  removePath(cacheFilePath(bucket, key))
  const index = loadCacheIndex(bucket)
  const left = index.filter(({ k }) => k !== key)
  if (left.length < index.length) saveCacheIndex(bucket, left)
}

/** Removes the bucket with all its entries, also with those that another tab has stored. */
export function clearCacheBucket(bucket: string): void {
  cacheIndexes.delete(bucket)
  removePath(cacheDir(bucket))
}
