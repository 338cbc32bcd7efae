/*
 * Runs the quotes composable against a stubbed request function and checks which questions reach
 * the backend, and in which order. The stub answers quote lists and place lists by their address,
 * and the guest state is a plain ref that a test can flip. Each test opens the composable in an
 * effect scope of its own, which is stopped afterwards so that its watchers do not react in the
 * next test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope, nextTick, type EffectScope, type Ref } from 'vue'
import { sendRequest } from '@/api/http'
import { setLocale } from '@/locale/locale'
import { isGuest } from '@/stores/session'
import { useLogisticsQuotes } from './use-logistics-quotes'

vi.mock('@/api/http', () => ({ sendRequest: vi.fn() }))
vi.mock('@/stores/session', async () => ({ isGuest: (await import('vue')).ref(true) }))

const place = (code: string) => ({ code, name: code, ancestors: [] })
const placesAt = (url: string) => (url.endsWith('origins') ? ['A', 'B'] : ['X']).map(place)

/** Three pages for each question. */
const quotesAt = ({ page, pageSize }: { page: number; pageSize: number }) => ({
  list: Array.from({ length: pageSize }, (_, index) => ({ routeId: page * pageSize + index })),
  total: 3 * pageSize,
})

/**
 * Each quote request as "origin destination page size". Empty codes leave their blanks, so "  1
 * 20" is page 1 of all routes.
 */
const asked = () =>
  vi
    .mocked(sendRequest)
    .mock.calls.filter(([{ url }]) => url.endsWith('quote-list'))
    .map(([{ data }]) => Object.values(data as object).join(' '))

let scope: EffectScope
const open = () => (scope = effectScope()).run(useLogisticsQuotes)!
afterEach(() => scope.stop())

beforeEach(async () => {
  vi.mocked(sendRequest).mockReset()
  // The reset also drops the implementation, so it is given again before each test.
  vi.mocked(sendRequest).mockImplementation(async ({ url, data }) =>
    url.endsWith('quote-list') ? quotesAt(data as never) : { list: placesAt(url) },
  )
  await setLocale('en')
})

test('all routes come first, and further pages go with what was searched for', async () => {
  const { quotes, originValue, destValue, search } = open()
  await quotes.load()
  // The menu names a place that nobody has searched for yet.
  expect([originValue.value, destValue.value]).toEqual(['A', ''])
  // Picked but not searched for: page 2 must still go out with the empty codes of page 1.
  originValue.value = 'B'
  await quotes.loadMore()
  destValue.value = 'X'
  await search()
  destValue.value = ''
  await quotes.loadMore()
  expect(asked()).toEqual(['  1 20', '  2 20', 'B X 1 20', 'B X 2 20'])
})

test('who signs in gets the same routes anew, with their prices', async () => {
  const { quotes, search } = open()
  await quotes.load()
  // The first load has put origin "A" into the menu, so this search sends "A" without any pick.
  await search()
  ;(isGuest as Ref<boolean>).value = false
  await nextTick()
  // What a guest is told of a price would now look like the whole of it.
  expect(quotes.rows.value).toEqual([])
  // The last two are alike: signing in repeats the searched route from page 1.
  expect(asked()).toEqual(['  1 20', 'A  1 20', 'A  1 20'])
})
