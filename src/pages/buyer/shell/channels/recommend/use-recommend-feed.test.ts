/*
 * Runs the recommendation feed against mocks of the HTTP call, the response cache and the session.
 * Each test fills `replies`, starts the feed through `feedOf` and compares the joined row keys,
 * the loading and failure state, or the names of the calls made. A key is n for a new car or u for
 * a used one, followed by its id. `calls` starts empty in each test and is emptied again by
 * `splice(0)` between steps.
 */
import { effectScope } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'
import { ApiError } from '@/api/api-error'
import { sendRequest, type RequestOptions } from '@/api/http'
import { readApiCache } from '@/api/response-cache'
import { fetchFeedAhead } from './feed-ahead'
import { useRecommendFeed } from './use-recommend-feed'

vi.mock('@/api/http', () => ({ sendRequest: vi.fn() }))
vi.mock('@/api/response-cache', () => ({ readApiCache: vi.fn() }))
// Vitest lifts `vi.mock` above the imports, so the factory has to import `ref` itself.
vi.mock('@/stores/session', async () => ({ isGuest: (await import('vue')).ref(false) }))

type Query = { type?: string; page: number; pageSize: number }
type Reply = { list: object[]; total?: number }

const newCars = (...ids: number[]) =>
  ids.map((seriesId) => ({ seriesId, coverImage: `https://x/${seriesId}`, energyType: '' }))
const usedCars = (...ids: number[]) =>
  ids.map((id) => ({ id, coverImage: `key/${id}`, energyType: '', location: null }))

/** The backend's answers by call; what is not named is an empty page. */
let replies: Record<string, Reply | Error>
/**
 * A recommendation is named by its type, as in "new_car 1"; the full lists send no type and are
 * told apart by the end of their path, as in "new 1".
 */
const callName = (url: string, { type, page }: Query) =>
  `${type ?? (url.endsWith('/new') ? 'new' : 'used')} ${page}`

let calls: string[]
beforeEach(() => {
  calls = []
  // Also replaces the implementation that the cache test sets, so that its rows do not turn up in
  // later tests.
  vi.mocked(readApiCache).mockReturnValue(undefined)
  vi.mocked(sendRequest).mockImplementation(async ({ url, data }: RequestOptions) => {
    const name = callName(url, data as Query)
    calls.push(name)
    const reply = replies[name] ?? { list: [], total: 0 }
    if (reply instanceof Error) throw reply
    return reply as never
  })
})

function feedOf() {
  // The composable runs inside an effect scope, as it would in a component. `run` gives undefined
  // only for a stopped scope, hence the assertion.
  const feed = effectScope().run(useRecommendFeed)!
  return { ...feed, keys: () => feed.rows.value.map(({ key }) => key).join(' ') }
}

test('two pages of recommendations, then all that is on offer; each offer once', async () => {
  replies = {
    'new_car 1': { list: newCars(1, 2, 3) },
    'used_car 1': { list: usedCars(1) },
    'new_car 2': { list: newCars(3, 4) },
    'used_car 2': { list: usedCars(1, 2) },
    'new 1': { list: newCars(1, 2, 3, 4), total: 4 },
    'used 1': { list: usedCars(1, 2), total: 21 },
    'used 2': { list: usedCars(5), total: 21 },
    'used 3': { list: usedCars(6), total: 21 },
  }
  const feed = feedOf()
  await feed.load()
  expect(feed.keys()).toBe('n1 u1 n2 n3')
  await feed.loadMore()
  expect(feed.keys()).toBe('n1 u1 n2 n3 n4 u2')
  expect(calls.splice(0)).toEqual(['new_car 1', 'used_car 1', 'new_car 2', 'used_car 2'])

  // The first page brings nothing new and is followed by the next.
  await feed.loadMore()
  // Page 3 of the feed is page 1 of the full lists. Its cars are all shown already, but 10 read of
  // 21 means there is more, so the same call goes on to page 2.
  expect(calls.splice(0)).toEqual(['new 1', 'used 1', 'new 2', 'used 2'])
  await feed.loadMore()
  await feed.loadMore()
  // Only the first of the two calls asks for anything: after page 3, 30 are read of 21 and the
  // feed has ended.
  expect(calls).toEqual(['new 3', 'used 3'])
  expect(feed.keys()).toBe('n1 u1 n2 n3 n4 u2 u5 u6')
})

test('what the cache holds shows at once, and stays when the backend cannot be reached', async () => {
  replies = { 'new_car 1': new ApiError(-1, '') }
  const cached: Record<string, object[]> = {
    'used_car 1': usedCars(1, 2),
    'new 1': newCars(1),
  }
  vi.mocked(readApiCache).mockImplementation((path: string, query?: unknown) => {
    const list = cached[callName(path, query as Query)]
    return list && ({ list } as never)
  })
  const feed = feedOf()
  const loaded = feed.load()
  await expect.poll(() => feed.keys()).toBe('n1 u1 u2')
  expect(feed.loading.value).toBe(false)
  await loaded
  expect([feed.keys(), !!feed.failure.value]).toEqual(['n1 u1 u2', false])
})

test('a first page that was asked for ahead shows at once, and is not asked for again', async () => {
  replies = { 'new_car 1': { list: newCars(1) }, 'used_car 1': { list: usedCars(1) } }
  fetchFeedAhead()
  // A timer fires after the promise callbacks that are queued, so the answers are in before the
  // feed is made.
  await new Promise((resolve) => setTimeout(resolve))
  const feed = feedOf()
  const loaded = feed.load()
  // Looked at before `loaded` is awaited: the rows have to be there without waiting for any
  // request.
  expect([feed.keys(), feed.loading.value]).toEqual(['n1 u1', false])
  await loaded
  // The two calls are those made ahead; the load itself has added none.
  expect([feed.keys(), calls.splice(0).length]).toEqual(['n1 u1', 2])

  // Pulled down, it is; and so is one that has failed ahead.
  await feed.load()
  expect(calls.splice(0)).toHaveLength(2)
  const answers = replies
  // The mock looks into `replies` when it is called, so the request ahead meets the error, while
  // the load below finds the good answers again and asks anew.
  replies = { 'new_car 1': new ApiError(-1, '') }
  fetchFeedAhead()
  const next = feedOf()
  replies = answers
  await next.load()
  expect(next.keys()).toBe('n1 u1')
})

test('a feed without anything to show says that it failed', async () => {
  // New cars get the default empty page and the cache holds nothing, so there are no rows that
  // could stand in for the failed request.
  replies = { 'used_car 1': new ApiError(-1, '') }
  const feed = feedOf()
  await feed.load()
  expect([!!feed.failure.value, feed.loading.value]).toEqual([true, false])
})
