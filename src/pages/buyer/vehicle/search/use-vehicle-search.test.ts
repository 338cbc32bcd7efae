/*
 * Drives the whole search composable against a faked backend whose answers the tests release by
 * hand. Each catalogue request lands in a shared list in the order of asking, and a test then
 * answers or fails any entry by its index. That makes late, overtaken and failed answers
 * repeatable, which is what most of the expectations are about. Suggestions are tested apart, on a
 * fake clock.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { ApiError } from '@/api/api-error'
import {
  fetchSearchSuggest,
  searchCatalog,
  SearchResponse,
  SuggestResponse,
  type SearchQuery,
} from '@/api/search'
import { setLocale } from '@/locale/locale'
import { fillHoles } from '@/utils/record'
import { useVehicleSearch } from './use-vehicle-search'

// The rest of the module stays real, because the tests need its response classes to fill in
// records.
vi.mock('@/api/search', async (actual) => ({
  ...(await actual<object>()),
  searchCatalog: vi.fn(),
  fetchSearchSuggest: vi.fn(),
}))

/** What the backend was asked for; it answers when it is told to, in any order. */
let calls: {
  query: SearchQuery
  find: (groups: Record<string, number>) => void
  fail: () => void
}[]

/** A group with so many hits, of which a page holds two. */
const groupOf = (total: number) => {
  // The ids depend on the total, so the rows tell which answer they came from: a total of 2 gives
  // ids 3 and 4, a total of 1 gives id 2.
  const list = [1, 2].slice(0, total).map((id) => ({ id: id + total }))
  return { total, list }
}

beforeAll(() => setLocale('en'))
beforeEach(() => {
  // A fresh list for each test, so that the indexes start at 0 again.
  calls = []
  vi.mocked(searchCatalog).mockImplementation(
    (query) =>
      new Promise((resolve, reject) => {
        const find = (totals: Record<string, number>) => {
          const groups = Object.entries(totals).map(([kind, total]) => [kind, groupOf(total)])
          resolve(fillHoles({ groups: Object.fromEntries(groups) }, SearchResponse))
        }
        calls.push({ query, find, fail: () => reject(new ApiError(-1, '')) })
      }),
  )
})

/**
 * The composable sets up a watcher and a dispose hook, which need a scope to belong to outside a
 * component.
 */
const startSearch = () => effectScope().run(useVehicleSearch)!
/** Lets what was answered come through. */
const settle = () => new Promise((done) => setTimeout(done))

test('hits of one kind need no overview, those of several lead to a list of each', async () => {
  const { searchByKeyword, selectTab, view, tabs, sections, hits } = startSearch()
  void searchByKeyword(' byd ')
  expect(calls[0]!.query).toMatchObject({ keyword: 'byd', type: 'all', page: 1, pageSize: 20 })
  calls[0]!.find({ video: 2 })
  await settle()
  // A single group with hits becomes the active tab by itself, so its list is asked for without a
  // tap, and no tabs are offered.
  expect([tabs.value, calls[1]!.query.type]).toEqual([[], 'video'])
  calls[1]!.find({ video: 2 })
  await settle()
  expect(sections.value).toMatchObject([{ kind: 'video', rows: [{ id: 3 }, { id: 4 }] }])

  void searchByKeyword('byd')
  calls[2]!.find({ usedCar: 30, dealer: 1 })
  await settle()
  expect(sections.value.map(({ kind }) => kind)).toEqual(['usedCar', 'dealer'])
  selectTab('usedCar')
  calls[3]!.find({ usedCar: 30 })
  await settle()
  // The second page is on its way when another tab is chosen.
  void hits.loadMore()
  selectTab('dealer')
  // The used cars' second page arrives after the switch and must not end up among the dealers.
  calls[4]!.find({ usedCar: 30 })
  calls[5]!.find({ dealer: 1 })
  await settle()
  expect(calls[4]!.query).toMatchObject({ type: 'usedCar', page: 2 })
  expect(sections.value).toMatchObject([{ kind: 'dealer', rows: [{ id: 2 }] }])
  selectTab('all')
  // Going back to the overview uses the answer already held, so there is no seventh request.
  expect([view.value, calls.length]).toEqual(['results', 6])
})

test('only the newest search counts, and an edit is newer too', async () => {
  const { keyword, searchByKeyword, onKeywordChange, submit, view, sections } = startSearch()
  void searchByKeyword('old')
  void searchByKeyword('new')
  calls[1]!.find({ usedCar: 1, dealer: 1 })
  // The older search fails after the newer one has been answered; the failure must not replace the
  // results.
  calls[0]!.fail()
  await settle()
  expect([view.value, sections.value.length]).toEqual(['results', 2])

  void submit()
  onKeywordChange('new one')
  expect(view.value).toBe('idle')
  // The edit has already withdrawn this search, so its failure changes neither the view nor the
  // text.
  calls[2]!.fail()
  await settle()
  expect([view.value, keyword.value]).toEqual(['idle', 'new one'])

  void submit()
  calls[3]!.fail()
  await settle()
  expect(view.value).toBe('failed')
  void submit()
  calls[4]!.find({})
  await settle()
  expect(view.value).toBe('empty')
})

test('a brand narrows the search until it is tapped again', async () => {
  const { searchByKeyword, selectBrand, asked } = startSearch()
  void searchByKeyword('ev')
  void selectBrand(3, 'BYD')
  // The brand is set before any answer arrives, so the second tap can already see it and widen the
  // search.
  expect(asked.value).toMatchObject({ brandId: 3, brandName: 'BYD' })
  void selectBrand(3, 'BYD')
  expect(calls.map(({ query }) => query.brandId)).toEqual([undefined, 3, undefined])
})

test('suggestions are asked for when the fingers rest, and go with the text', async () => {
  vi.useFakeTimers()
  const brands = Array.from({ length: 8 }, (_, id) => ({ id, name: `Brand ${id}` }))
  const vehicles = [{ type: 'newCar', id: 7, title: 'A car' }]
  vi.mocked(fetchSearchSuggest).mockResolvedValue(fillHoles({ brands, vehicles }, SuggestResponse))
  const { onKeywordChange, submit, suggestRows, view } = startSearch()
  // The edits are 200 ms apart and each restarts the wait of 300 ms, so none has run out when the
  // loop ends.
  for (const text of ['b', 'br', ' bra']) {
    onKeywordChange(text)
    await vi.advanceTimersByTimeAsync(200)
  }
  expect(fetchSearchSuggest).not.toHaveBeenCalled()
  // 200 ms have passed since the last edit; these 100 complete the wait, and only the last text is
  // sent, trimmed.
  await vi.advanceTimersByTimeAsync(100)
  expect(vi.mocked(fetchSearchSuggest).mock.calls).toEqual([[{ keyword: 'bra' }]])
  // Of eight brands the first five remain, and n7 is the new car with id 7.
  expect(suggestRows.value.map(({ key }) => key).join()).toBe('b0,b1,b2,b3,b4,n7')
  expect(view.value).toBe('suggestions')

  onKeywordChange('brand')
  // One millisecond short of the wait, so the blank text still cancels the request.
  await vi.advanceTimersByTimeAsync(299)
  onKeywordChange(' ')
  await vi.advanceTimersByTimeAsync(1000)
  expect([view.value, vi.mocked(fetchSearchSuggest).mock.calls.length]).toEqual(['idle', 1])
  // A blank keyword starts no search, so the page stays idle.
  await submit()
  expect(view.value).toBe('idle')
  vi.useRealTimers()
})
