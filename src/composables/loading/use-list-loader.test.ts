/*
 * Runs the list loader against a backend in memory and checks what it asks for and what it shows
 * when replies fail, come late or overtake each other. `listOf` ties a list to a `Backend`; a test
 * changes the cars there, calls the list and compares its rows with them. While `isHeld` is set,
 * new calls wait, so that a test can act in between and have them answered in an order of its
 * choice. The scope and `guest` are put back after each test, since they would otherwise reach
 * into the next one.
 */
import { effectScope, nextTick, ref, type EffectScope, type Ref } from 'vue'
import { afterEach, beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { ApiError } from '@/api/api-error'
import { setLocale } from '@/locale/locale'
import { isGuest } from '@/stores/session'
import type { ListPaging, ListReply } from './list-pages'
import { useListLoader, type ListLoaderOptions } from './use-list-loader'

// Vitest lifts this call above the imports, so the factory has to fetch `ref` itself. With these
// values a user is signed in until a test sets `guest`.
vi.mock('@/stores/session', async () => {
  const { ref } = await import('vue')
  return { isGuest: ref(false), sessionHasToken: ref(true) }
})
const guest = isGuest as Ref<boolean>
const reportError = vi.fn()
vi.stubGlobal('reportError', reportError)

interface Car {
  id: number
  text?: string
}
type Query = string | undefined
type Call = { page: number; pageSize: number; query: Query; cursor: number }

/** A list at the backend. Calls are answered at once, or on `answer` while it is held. */
class Backend {
  cars: Car[]
  calls: Call[] = []
  isHeld = false
  isDown = false
  /**
   * One function for each held call that has no answer yet, in the order in which the calls were
   * made.
   */
  private waiting: (() => void)[] = []

  constructor(count: number) {
    this.cars = carsOf(1, count)
  }

  /**
   * An arrow function, because `listOf` hands it over without its object and it still has to find
   * `this`. Page 2 of size 20 is the rows at index 20 to 39; a page past the end is an empty list,
   * not an error.
   */
  fetchPage = ({ page, pageSize }: ListPaging, query: Query, cursor: number) => {
    this.calls.push({ page, pageSize, query, cursor })
    // The answer is what the backend holds when it is asked, however late it arrives.
    const reply = {
      total: this.cars.length,
      list: this.cars.slice((page - 1) * pageSize).slice(0, pageSize),
    }
    // Fixed at the time of the call, like the reply: a call made while the backend is down fails
    // even when `isDown` is cleared before its answer.
    const isDown = this.isDown
    return new Promise<ListReply<Car>>((resolve, reject) => {
      const settle = () => (isDown ? reject(new ApiError(-1, '')) : resolve(reply))
      // `isHeld` counts at the time of the call, too. Clearing it lets later calls through but
      // leaves those that wait to `answer`.
      if (this.isHeld) this.waiting.push(settle)
      else settle()
    })
  }

  get pages() {
    return this.calls.map(({ page }) => page)
  }

  /** Lets the n-th of the held calls have its answer. */
  async answer(index = 0) {
    // Taking a call out moves the later ones forward, so after `answer(1)` the oldest is still at
    // 0. When no call waits at that index this throws, so each `answer` also proves that the list
    // has asked.
    this.waiting.splice(index, 1)[0]!()
    await settled()
  }

  /**
   * Changes the backend alone. The list hears of it through `removeRow`, or finds out with its
   * next reply.
   */
  remove(id: number) {
    this.cars = this.cars.filter((car) => car.id !== id)
  }
}

/**
 * Both ends are included, and `carsOf(1, 0)` is empty, which makes `new Backend(0)` a backend
 * without rows.
 */
const carsOf = (first: number, last: number): Car[] =>
  Array.from({ length: last - first + 1 }, (_, index) => ({ id: first + index }))
/**
 * A timer fires only after the promise callbacks that are already due, so the list has dealt with
 * a reply by then. With fake timers this would not settle by itself; those tests move the clock
 * instead.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve))

let scope: EffectScope
beforeAll(() => setLocale('en'))
// The list is created inside this scope, so that stopping it ends the watchers of the list as
// closing a page would.
beforeEach(() => void (scope = effectScope()))
afterEach(() => {
  scope.stop()
  guest.value = false
})

function listOf(backend: Backend, options: Partial<ListLoaderOptions<Car, Car, Query>> = {}) {
  const list = scope.run(() =>
    useListLoader<Car, Car, Query>({
      fetchPage: backend.fetchPage,
      keyOf: (car) => car.id,
      ...options,
    }),
  )!
  const ids = () => list.rows.value.map(({ id }) => id)
  return { ...list, ids }
}

const idsOf = (cars: Car[]) => cars.map(({ id }) => id)

// Without `hasMore` in the reply, a further page exists while page times size is below the total:
// 20 rows end after page 1, as 20 < 20 is false, while 21 need page 2. Five scrolls are more than
// any case has pages, so a superfluous call would show.
test.each([
  [0, [1]],
  [20, [1]],
  [21, [1, 2]],
  [45, [1, 2, 3]],
])('%i rows are read in pages %j and no further', async (count, pages) => {
  const backend = new Backend(count)
  const list = listOf(backend)
  expect(list.loading.value).toBe(true)
  await list.load()
  for (let scroll = 0; scroll < 5; scroll++) await list.loadMore()

  expect(backend.pages).toEqual(pages)
  expect(list.ids()).toEqual(idsOf(backend.cars))
  expect(list.total.value).toBe(count)
  expect(list.isEmpty.value).toBe(count === 0)
  expect(list.isComplete.value).toBe(count > 0)
})

test.each([
  ['the first page', [[3], [], []]],
  ['a later page', [[], [27], []]],
  [
    'every page, several rows',
    [
      [1, 2, 20],
      [21, 5],
      [30, 6],
    ],
  ],
  ['a whole page', [idsOf(carsOf(1, 20)), [], []]],
])('rows removed from %s make the list skip none and show none twice', async (_, removals) => {
  const backend = new Backend(70)
  const list = listOf(backend)
  await list.load()
  // Each round removes its rows and then reads on. With row 3 gone, 19 of the rows read are left,
  // so the next page is floor(19 / 20) + 1 = 1 again: it brings row 21, which has moved up into
  // it, and the rows already shown are not added twice. Going on with page 2 would skip row 21.
  for (const ids of removals) {
    for (const id of ids) {
      backend.remove(id)
      list.removeRow(id)
    }
    await list.loadMore()
  }
  while (!list.isComplete.value) await list.loadMore()
  expect(list.ids()).toEqual(idsOf(backend.cars))
  expect(list.total.value).toBe(backend.cars.length)
})

test('a list whose rows are all removed goes on by itself to those that are left', async () => {
  const backend = new Backend(22)
  const list = listOf(backend)
  await list.load()
  backend.cars = backend.cars.slice(20)
  for (let id = 1; id <= 20; id++) list.removeRow(id)
  // No row is shown at this moment, but the backend still has two, so the list must not call
  // itself empty.
  expect(list.isEmpty.value).toBe(false)
  await settled()
  expect(list.ids()).toEqual([21, 22])
  backend.cars = []
  for (const id of [21, 22]) list.removeRow(id)
  expect([list.isEmpty.value, list.total.value]).toEqual([true, 0])
})

test('a removal while pages are on their way: they are asked for again, and the row does not come back', async () => {
  const backend = new Backend(45)
  const list = listOf(backend)
  await list.load()

  backend.isHeld = true
  void list.loadMore()
  backend.remove(7)
  list.removeRow(7)
  // The call at 1 is the one for page 1 that the removal caused, and it is answered first. The
  // older reply for page 2 was cut while row 7 still existed, so it begins with row 21, which is
  // now the end of page 1; it must be dropped.
  await backend.answer(1)
  await backend.answer()
  expect(backend.pages).toEqual([1, 2, 1])
  expect(list.ids()).toEqual(idsOf(backend.cars.slice(0, 20)))
  expect(list.loadingMore.value).toBe(false)

  void list.load()
  backend.remove(8)
  list.removeRow(8)
  // This reply still contains row 8. It is not shown, and the list stays in its loading state
  // until the reply to the repeated call is there.
  await backend.answer(0)
  expect(list.loading.value).toBe(true)
  await backend.answer()
  expect(list.loading.value).toBe(false)
  expect(list.ids()).toEqual(idsOf(backend.cars.slice(0, 20)))
})

test('rows that others have added on top push none into the list twice', async () => {
  const backend = new Backend(30)
  const list = listOf(backend)
  await list.load()
  // Everything moves down by one, so page 2 now begins with row 20, which is shown already. Its
  // key tells that it is a duplicate. Row 99 itself stays out until page 1 is read again.
  backend.cars = [{ id: 99 }, ...backend.cars]
  await list.loadMore()
  expect(list.ids()).toEqual(idsOf(carsOf(1, 30)))
})

test('a further page that failed is asked for again by a tap alone; the rows stay and no error shows', async () => {
  const backend = new Backend(45)
  const list = listOf(backend)
  await list.load()
  backend.isDown = true
  // Only the first of the three scrolls makes a call. After the failure `loadMore` gives false at
  // once, so that scrolling does not hammer a dead line; `retryMore` asks each time.
  for (let scroll = 0; scroll < 3; scroll++) expect(await list.loadMore()).toBe(false)
  expect([list.moreFailed.value, backend.pages]).toEqual([true, [1, 2]])
  await list.retryMore()
  backend.isDown = false
  await list.retryMore()
  expect([list.moreFailed.value, backend.pages]).toEqual([false, [1, 2, 2, 2]])
  expect(list.ids()).toHaveLength(40)
  expect(list.failure.value).toBeUndefined()
})

test('a first load that fails says why; a reload that fails keeps what is shown', async () => {
  const backend = new Backend(45)
  const list = listOf(backend)
  backend.isDown = true
  expect(await list.load()).toBe(false)
  expect(list.errorTitle.value).toBe('Network error, please try again later')
  expect([list.errorText.value, list.isEmpty.value, list.loading.value]).toEqual(['', false, false])

  backend.isDown = false
  expect(await list.load()).toBe(true)
  await list.loadMore()
  backend.isDown = true
  // The 40 rows stay and so does the place where they end: the next `loadMore` brings rows 41 to
  // 45 rather than starting over.
  await list.load()
  expect(list.failure.value).toBeUndefined()
  backend.isDown = false
  await list.loadMore()
  expect(list.ids()).toEqual(idsOf(carsOf(1, 45)))
})

test('of overlapping loads only the last counts, in whatever order the replies come', async () => {
  const backend = new Backend(45)
  const filter = ref('old')
  const list = listOf(backend, { query: () => filter.value })
  await list.load()

  backend.isHeld = true
  void list.loadMore()
  void list.load()
  // A load makes the further page that is on its way pointless, so its sign goes at once and not
  // only with its reply.
  expect(list.loadingMore.value).toBe(false)
  backend.cars = carsOf(100, 130)
  filter.value = 'new'
  void list.load()
  // Three calls wait: the further page, the load with the old filter and the load with the new
  // one. The newest is answered first, and the two late replies must change neither rows nor
  // total.
  await backend.answer(2)
  expect(list.loading.value).toBe(false)
  await backend.answer(1)
  await backend.answer(0)
  expect(list.ids()).toEqual(idsOf(carsOf(100, 119)))
  expect(list.total.value).toBe(31)
})

test('the late reply of an overtaken load leaves the next page alone that is on its way by then', async () => {
  const backend = new Backend(60)
  const list = listOf(backend)
  backend.isHeld = true
  void list.load()
  void list.load()
  await backend.answer(1)
  // Waits behind the overtaken load, which is therefore still at 0 and is answered next. That
  // reply must neither end the loading of this page nor mark it as failed.
  void list.loadMore()
  await backend.answer(0)
  expect([list.loadingMore.value, list.moreFailed.value]).toEqual([true, false])
  await backend.answer()
  expect([list.ids().length, list.moreFailed.value]).toEqual([40, false])
})

test('another filter drops the rows at once, the same one keeps them all, also when it fails', async () => {
  const backend = new Backend(45)
  const filter = ref({ brandIds: [1] })
  const readCached = () => ({ total: 45, list: carsOf(1, 20) })
  const list = scope.run(() =>
    useListLoader({
      // A new object on each call, so the list has to compare queries by content. By identity,
      // each load would look like another filter and drop the rows.
      query: () => ({ ...filter.value }),
      fetchPage: (paging, { brandIds }) => backend.fetchPage(paging, brandIds.join(), 0),
      readCached: (_, { brandIds }) => (brandIds.includes(1) ? readCached() : undefined),
      keyOf: ({ id }) => id,
    }),
  )!
  await list.load()
  await list.loadMore()
  backend.isDown = true
  await list.load()
  // The cached page for this query has only 20 rows; it must not take the place of the 40 that are
  // shown.
  expect(list.rows.value).toHaveLength(40)

  filter.value = { brandIds: [2] }
  const loaded = list.load()
  expect([list.rows.value, list.total.value, list.loading.value]).toEqual([[], 0, true])
  await loaded
  expect(list.failure.value).toMatchObject({ code: -1 })

  filter.value = { brandIds: [1] }
  // The backend is still down. The 20 rows come from the cache, and while they are shown the
  // failed call is not told as a failure.
  await list.load()
  expect([list.rows.value.length, list.failure.value]).toEqual([20, undefined])
})

test('the cached page shows at once, without its loading state, until the new one is there', async () => {
  const backend = new Backend(45)
  const cached = vi.fn(() => ({ total: 9, list: [{ id: 7 }, { id: 8 }] }))
  const list = listOf(backend, { readCached: cached, query: () => 'suv' })
  backend.isHeld = true
  void list.load()
  expect(cached).toHaveBeenCalledWith({ page: 1, pageSize: 20 }, 'suv')
  expect(list.ids()).toEqual([7, 8])
  expect([list.loading.value, list.total.value]).toEqual([false, 9])
  // By its total of 9 the cached list ends on page 1, so there is nothing to wait for: this
  // settles although the load is still held.
  expect(await list.loadMore()).toBe(false)
  await backend.answer()
  expect(list.ids()[0]).toBe(1)
})

test.each([
  ['goes on to the next one when it is there', false, [1, 2], 40],
  ['waits for no more when it does not come', true, [1], 2],
])('the end of a cached page, reached before the new one, %s', async (_, isDown, pages, count) => {
  const backend = new Backend(45)
  const readCached = () => ({ total: 45, list: carsOf(1, 2) })
  const list = listOf(backend, { readCached })
  backend.isHeld = true
  backend.isDown = isDown
  void list.load()
  await settled()
  // Here the cached total of 45 promises more, so `loadMore` waits for the new first page instead
  // of asking for page 2 from the end of a cached one. When that page fails, no second call is
  // made and the two cached rows stay.
  void list.loadMore()
  expect(list.loadingMore.value).toBe(true)
  backend.isHeld = false
  await backend.answer()
  expect([list.loadingMore.value, backend.pages, list.ids().length]).toEqual([false, pages, count])
})

// A reply without rows, a list that is a number, and a read that throws because it calls
// undefined. None of them may end the loading state or break the load.
test.each([
  ['is empty', () => ({ total: 0, list: [] })],
  ['cannot be read', () => ({ total: 1, list: 0 as unknown as Car[] })],
  ['cannot be had', () => (undefined as never as () => undefined)()],
])('a cached page that %s is none', async (_, readCached) => {
  const backend = new Backend(1)
  const list = listOf(backend, { readCached })
  backend.isHeld = true
  void list.load()
  await settled()
  expect([list.loading.value, list.ids()]).toEqual([true, []])
  await backend.answer()
  expect(list.ids()).toEqual([1])
})

test('a refresh brings all that is shown up to date without a sign of loading', async () => {
  const backend = new Backend(70)
  const list = listOf(backend)
  await list.load()
  await list.loadMore()

  backend.isHeld = true
  backend.cars = backend.cars.map((car) => ({ ...car, text: 'paid' }))
  backend.remove(3)
  void list.refresh()
  expect([list.loading.value, list.ids().length]).toEqual([false, 40])
  // The refresh asks for its 40 rows in one call, and this one asks for page 3 beside it. Row 3 is
  // gone at the backend, so page 3 begins with row 42; the refreshed part ends with row 41 and
  // closes the gap. Both replies count, in either order of arrival.
  void list.loadMore()
  await backend.answer(1)
  await backend.answer()
  expect(list.ids()).toEqual(idsOf(backend.cars.slice(0, 60)))
  expect(list.rows.value.every(({ text }) => text === 'paid')).toBe(true)

  backend.isHeld = false
  while (!list.isComplete.value) await list.loadMore()
  expect(list.ids()).toEqual(idsOf(backend.cars))
})

// For 300 rows, `sizeFor` takes 300 / 100 = 3 calls of 100 rows each. A source that cuts its own
// pages stays at 20 and needs 15 calls.
test.each([
  ['in few large ones', {}, [100, 100, 100]],
  ['in as many where the list cuts them itself', { ownPages: true }, Array(15).fill(20)],
])('a refresh reads the rows of many pages %s', async (_, options, sizes) => {
  const backend = new Backend(330)
  const list = listOf(backend, options)
  await list.load()
  while (list.rows.value.length < 300) await list.loadMore()
  backend.calls = []
  await list.refresh()
  expect(backend.calls.map(({ pageSize }) => pageSize)).toEqual(sizes)
  expect(list.ids()).toEqual(idsOf(carsOf(1, 300)))
  // Reading on returns to pages of 20, so the 300 rows covered lead to page 16, which brings rows
  // 301 to 320.
  await list.loadMore()
  expect(list.ids()).toEqual(idsOf(carsOf(1, 320)))
})

test('an older refresh does not undo a newer one, and a failed one changes nothing', async () => {
  const backend = new Backend(1)
  const list = listOf(backend)
  await list.load()
  backend.isHeld = true
  void list.refresh()
  backend.cars = [{ id: 1, text: 'shipped' }]
  void list.refresh()
  await backend.answer(1)
  await backend.answer()
  expect(list.rows.value).toEqual([{ id: 1, text: 'shipped' }])

  backend.isHeld = false
  backend.isDown = true
  await list.refresh()
  expect([list.rows.value.length, list.failure.value]).toEqual([1, undefined])
})

test('a refresh that found no network is tried again until it comes through, unless a load has begun since', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const backend = new Backend(1)
  const list = listOf(backend)
  await list.load()
  backend.cars = carsOf(1, 2)
  backend.isDown = true
  expect(await list.refresh()).toBe(false)
  backend.isDown = false
  await vi.advanceTimersByTimeAsync(2000)
  // Three calls: the load, the refresh that failed and its repetition.
  expect([list.ids(), backend.calls.length]).toEqual([[1, 2], 3])

  backend.isDown = true
  await list.refresh()
  // This load fails as well, but it puts an end to the repetition of the refresh: the count stays
  // at five however far the clock moves.
  await list.load()
  await vi.advanceTimersByTimeAsync(100_000)
  expect(backend.calls).toHaveLength(5)
})

test('a list in the old language is tried again until it comes in the new one, also when a pull has failed since', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const backend = new Backend(45)
  const language = ref('en')
  const list = listOf(backend, { reloadOn: [language] })
  await list.load()
  await list.loadMore()
  backend.isDown = true
  language.value = 'ru'
  await vi.advanceTimersByTimeAsync(1000)
  expect(list.ids()).toHaveLength(40)
  // Unlike after a plain refresh, a load in between must not end the attempts here, because the
  // rows shown are still in the old language.
  await list.load()
  backend.isDown = false
  backend.cars = backend.cars.map((car) => ({ ...car, text: 'по-русски' }))
  await vi.advanceTimersByTimeAsync(2000)
  expect(list.rows.value).toEqual(backend.cars.slice(0, 40))
  const count = backend.calls.length
  await vi.advanceTimersByTimeAsync(100_000)
  expect(backend.calls).toHaveLength(count)
})

test('a refresh during a load never brings the rows of the filter before back', async () => {
  const backend = new Backend(3)
  const filter = ref('suv')
  const list = listOf(backend, { query: () => filter.value })
  await list.load()
  backend.isHeld = true
  filter.value = 'sedan'
  void list.load()
  void list.refresh()
  // Both waiting calls have to ask for the new filter; a refresh with the query of the rows last
  // shown would bring those back.
  await backend.answer()
  await backend.answer()
  expect(backend.calls.map(({ query }) => query)).toEqual(['suv', 'sedan', 'sedan'])
  expect(list.loading.value).toBe(false)
})

test('a reply for a page that was closed changes nothing', async () => {
  const backend = new Backend(3)
  const list = listOf(backend)
  backend.isHeld = true
  void list.load()
  scope.stop()
  await backend.answer()
  expect(list.ids()).toEqual([])
})

test('language and currency changed together load the list once, and only a list that was loaded', async () => {
  const backend = new Backend(3)
  const [language, currency] = [ref('en'), ref('CNY')]
  const list = listOf(backend, { reloadOn: [language, currency] })
  language.value = 'zh'
  await nextTick()
  expect(backend.calls).toEqual([])

  await list.load()
  language.value = 'ru'
  // Both change before the watchers run, which happens once for the two, so one call follows and
  // not two.
  currency.value = 'RUB'
  await nextTick()
  await settled()
  expect(backend.pages).toEqual([1, 1])
})

test('a list of the user empties with the sign-out and asks nothing for a guest', async () => {
  const backend = new Backend(3)
  const list = listOf(backend, { needs: 'user' })
  await list.load()
  backend.isHeld = true
  void list.refresh()
  guest.value = true
  await nextTick()
  // The reply to the refresh arrives after the sign-out and must not bring the user's rows back.
  await backend.answer()
  expect([list.ids(), list.total.value, list.isEmpty.value]).toEqual([[], 0, true])
  expect(await list.refresh()).toBe(false)
  expect(backend.calls).toHaveLength(2)

  backend.isHeld = false
  // Signing in again loads the list without a call to `load`.
  guest.value = false
  await nextTick()
  await settled()
  expect(list.ids()).toEqual([1, 2, 3])
})

test('a list by cursor goes on where the last reply says', async () => {
  const cursors: number[] = []
  const list = scope.run(() =>
    useListLoader({
      fetchPage: async (_, __, cursor) => {
        cursors.push(cursor)
        // The first page is asked for with cursor 0, then 5, then 10. The reply for 10 has
        // `hasMore` false, so the two remaining scrolls ask for nothing.
        return { list: [{ id: cursor }], nextCursor: cursor + 5, hasMore: cursor < 10 }
      },
      keyOf: ({ id }) => id,
    }),
  )!
  await list.load()
  for (let scroll = 0; scroll < 4; scroll++) await list.loadMore()
  expect(cursors).toEqual([0, 5, 10])
})

test('a further page without a new row is followed by the next, three at most', async () => {
  const pages: number[] = []
  const list = scope.run(() =>
    useListLoader({
      fetchPage: async ({ page }) => {
        pages.push(page)
        // Pages 1 to 5 repeat the same row. The first scroll gives up after pages 2, 3 and 4; the
        // second finds nothing new on page 5 and stops at page 6, which has a new row.
        return { list: [{ id: page < 6 ? 1 : page }], hasMore: true }
      },
      keyOf: ({ id }) => id,
    }),
  )!
  await list.load()
  await list.loadMore()
  expect(pages).toEqual([1, 2, 3, 4])
  await list.loadMore()
  expect(pages).toEqual([1, 2, 3, 4, 5, 6])
})

test.each(['load', 'refresh'] as const)(
  'a row that is changed in its place is not undone by a %s from before',
  async (operation) => {
    const backend = new Backend(2)
    // The cache keeps row 2 without its text, so it could undo the change just as a late reply
    // could.
    const list = listOf(backend, { readCached: () => ({ list: carsOf(1, 2), total: 2 }) })
    await list.load()
    backend.isHeld = true
    void list[operation]()
    await settled()
    backend.cars = [{ id: 1 }, { id: 2, text: '4 pieces' }]
    list.updateRow(2, (car) => ({ ...car, text: '4 pieces' }))
    expect(list.rows.value).toEqual(backend.cars)
    await backend.answer()
    expect(list.rows.value).toEqual(backend.cars)
    // The first reply was cut before the change, so the list has asked once more; this answer
    // would throw if it had not.
    await backend.answer()
    expect(list.rows.value).toEqual(backend.cars)
  },
)

test('an empty list is brought up to date without a sign of loading or of a failure', async () => {
  const backend = new Backend(0)
  const list = listOf(backend)
  await list.load()
  backend.isHeld = true
  backend.isDown = true
  void list.refresh()
  expect(list.isEmpty.value).toBe(true)
  await backend.answer()
  expect(list.isEmpty.value).toBe(true)
  backend.isDown = false
  backend.cars = carsOf(1, 1)
  void list.refresh()
  await backend.answer()
  expect(list.ids()).toEqual([1])
})

test('the skeleton of another filter is no end to go on from', async () => {
  const backend = new Backend(45)
  const list = listOf(backend)
  await list.load()
  backend.isHeld = true
  void list.load()
  // No cached page is shown while this load runs, so the scroll is dropped rather than put off: no
  // page 2 follows the reply.
  void list.loadMore()
  await backend.answer()
  await settled()
  expect([backend.pages, list.loadingMore.value]).toEqual([[1, 1], false])
})

test('a mistake in the code goes to the log, and the user reads the usual text', async () => {
  const mistake = new TypeError('undefined has no length')
  // Throws after the backend has answered well, so the error is no `ApiError`. It must reach
  // `reportError` unchanged, while its own message stays out of the texts for the user.
  const toRows = () => {
    throw mistake
  }
  const list = listOf(new Backend(1), { toRows })
  await list.load()
  expect(reportError).toHaveBeenLastCalledWith(mistake)
  expect([list.errorTitle.value, list.errorText.value]).toEqual([
    'Failed to load',
    'Network error, please try again',
  ])
})
