/*
 * Runs the reply cache against real keys, token changes and files, on a clock that stands still
 * until a test moves it. Most tests write page replies through `write` and get them back through
 * `read`; some look into the cache folder to see what is left on disk. Tokens and cached files are
 * removed after each test, because both decide what the next one would read.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { setLocale } from '@/locale/locale'
import { filesAt, removePath } from '@/platform/files/folders'
import { readTextFile, writeTextFile } from '@/platform/files/text-files'
import { cacheTtlFor } from './cache-rules'
import {
  clearUserApiCache,
  hashText,
  queryJson,
  readApiCache,
  writeApiCache,
} from './response-cache'
import { clearSessionTokens, renewTokens, saveTokens } from './tokens'

const LIST_MS = 300_000
const GUEST = '/cache/api-cache/v1/guest'
const read = (page: number) => readApiCache('/common/vehicles', { page })
/**
 * The url has a query of its own that `read` does not give: it is stripped before the key is made,
 * and only `{ page }` tells replies apart.
 */
const write = (page: number, reply: unknown = `page ${page}`) =>
  writeApiCache('GET', '/common/vehicles?from=home', { page }, reply)

beforeEach(() => vi.useFakeTimers({ now: 1_800_000_000_000 }))
afterEach(() => {
  clearSessionTokens()
  removePath('/cache/api-cache')
  vi.useRealTimers()
})

// For "abc" the steps are 97, then 131 * 97 + 98 = 12805, then 131 * 12805 + 99 = 1677554. The
// long text is there for the range: the remainder keeps its hash below 2147483647.
test.each([
  ['', '0'],
  ['abc', '1677554'],
  ['Русский 中文 '.repeat(40), hashText('Русский 中文 '.repeat(40))],
])('the hash of "%s" is %s', (text, hash) => {
  expect(hashText(text)).toBe(hash)
  expect(Number(hash)).toBeLessThan(2147483647)
})

// 0 means that the reply is not kept at all.
test.each([
  ['/common/vehicles', LIST_MS],
  ['/common/vehicles/new', LIST_MS],
  ['/common/vehicles/123', 60_000],
  ['/common/vehicles/new/series/5', 60_000],
  ['/common/dict/config', 86_400_000],
  ['/common/v2/fx-rates', 3_600_000],
  ['/common/auth/me', 0],
  ['/common/vehicles/123/comments', 0],
])('%s is kept for %i ms', (path, ttl) => {
  expect(cacheTtlFor(path)).toBe(ttl)
})

test('a query is the same one only with its fields in the same order; an empty one is none', () => {
  expect([undefined, null, {}].map(queryJson)).toEqual(['', '', ''])
  expect(queryJson({ a: 1, b: 2 })).not.toBe(queryJson({ b: 2, a: 1 }))
  // `JSON.stringify` throws on a circular value; the query then becomes a fixed text instead of
  // failing the call.
  const circular: Record<string, unknown> = {}
  circular.self = circular
  expect(queryJson(circular)).toBe('{!invalid}')
})

test('a reply is served for its time, to its language and query', async () => {
  write(1)
  expect([read(1), read(2)]).toEqual(['page 1', undefined])
  // The language is part of the key, so the Chinese reply is merely not found and is there again
  // after switching back.
  await setLocale('ru')
  expect(read(1)).toBeUndefined()
  await setLocale('zh')
  // A reply as old as its time to live is still served; one millisecond more and the read removes
  // it, leaving an empty index.
  vi.advanceTimersByTime(LIST_MS)
  expect(read(1)).toBe('page 1')
  vi.advanceTimersByTime(1)
  expect(read(1)).toBeUndefined()
  expect(filesAt(GUEST)).toMatchObject([{ path: `${GUEST}/.index`, size: 0 }])

  write(1)
  // With the clock set back, the reply was written in the future and is not served either.
  vi.setSystemTime(0)
  expect(read(1)).toBeUndefined()
})

test('each token has its own replies, which go with it', () => {
  write(1, 'of a guest')
  saveTokens('token', 'refresh', 0, 0)
  expect([read(1), filesAt(GUEST)]).toEqual([undefined, []])
  write(1, 'of the user')
  expect(read(1)).toBe('of the user')
  // A renewed token changes the bucket as a new sign-in does, so replies kept under the old one
  // could not be found again.
  renewTokens('newer', 'refresh', 0, 0)
  expect([read(1), filesAt('/cache/api-cache')]).toEqual([undefined, []])
  write(1, 'of the user')
  clearSessionTokens()
  expect(filesAt('/cache/api-cache')).toEqual([])
})

test('the reply unused for longest makes room for the 121st', () => {
  for (let page = 1; page <= 120; page++) write(page)
  // All pages were written at the same moment. Reading page 1 a millisecond later makes it the
  // latest used, so page 2 goes instead.
  vi.advanceTimersByTime(1)
  read(1)
  write(121)
  expect([read(1), read(2), read(3), read(121)]).toEqual([
    'page 1',
    undefined,
    'page 3',
    'page 121',
  ])
  // A reply this long is not kept, and page 1 is gone after it too, though it was just read.
  write(122, 'x'.repeat(3_000_001))
  expect([read(1), read(122)]).toEqual([undefined, undefined])
})

test('at a start, replies that no index names make room, and the others are served', () => {
  write(1)
  // Imitates a new start: the files, index included, are read first, then cleared through the
  // cache and put back behind its back. `7.json` is not in that index, and the unchanged number of
  // files shows that it went.
  const kept = filesAt(GUEST).map(({ path }) => [path, readTextFile(path)] as const)
  clearUserApiCache()
  for (const [path, text] of [...kept, [`${GUEST}/7.json`, 'of another tab'] as const])
    writeTextFile(path, text)
  expect(read(1)).toBe('page 1')
  expect(filesAt(GUEST)).toHaveLength(kept.length)
})

test('a write drops what it makes untrue, details below a list included; reading drops nothing', () => {
  write(1)
  writeApiCache('GET', '/common/vehicles/7', undefined, 'detail')
  writeApiCache('GET', '/common/banners', undefined, { list: [] })
  writeApiCache('GET', '/user/notifications', { page: 1 }, 'first page')
  writeApiCache('GET', '/user/notifications', { page: 2 }, 'second page')
  expect(readApiCache('/user/notifications', { page: 1 })).toBe('first page')

  // Drops the list and, by its path as prefix, the detail `/common/vehicles/7`; banners and both
  // notification pages stay.
  writeApiCache('PUT', '/user/dealer/vehicles/7', {}, null)
  expect([read(1), readApiCache('/common/banners')]).toEqual([undefined, { list: [] }])
  const paths = readTextFile(`${GUEST}/.index`)
    .split('\n')
    .map((line) => line.split('|')[1])
  expect(paths.sort()).toEqual(['/common/banners', '/user/notifications', '/user/notifications'])
})

test('damaged, foreign and missing files are no replies', () => {
  write(1)
  const entry = filesAt(GUEST).find(({ path }) => path.endsWith('.json'))!.path
  const stored = readTextFile(entry)
  for (const text of [
    '{',
    'null',
    stored.replace('"v":1', '"v":2'),
    stored.replace('{\\"page\\":1}', ''),
  ]) {
    writeTextFile(entry, text)
    expect(read(1)).toBeUndefined()
  }
  write(1)
  // A write after the folder has vanished has to create it again.
  removePath('/cache/api-cache')
  expect(read(1)).toBeUndefined()
  write(1)
  expect(read(1)).toBe('page 1')
})

test('a reply that an older version of the app has kept gets the fields that are new', async () => {
  writeApiCache('GET', '/common/brands', undefined, { list: [{ id: 7 }] })
  // Loaded for its empty reply of the brands call, from which the read fills the missing `name`.
  await import('./dictionaries')
  expect(readApiCache('/common/brands')!.list[0]).toMatchObject({ id: 7, name: '' })
})
