/*
 * Drives the partner list through its filters with only the HTTP call mocked, and reads from the
 * recorded requests what was asked for. The watchers run after a change, not during it, so each
 * step awaits nextTick before the next one; without that, several choices would merge into one
 * request. The tags of a partner are checked here too.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope, nextTick } from 'vue'
import { sendRequest } from '@/api/http'
import { setLocale } from '@/locale/locale'
import { partnerServiceTags } from './service-types'
import { usePartnerList } from './use-partner-list'

vi.mock('@/api/http', () => ({ sendRequest: vi.fn() }))

const TYPES = [
  { code: 'repair', nameZh: '维修', nameEn: 'Repair', nameRu: 'Ремонт' },
  { code: 'tire', nameZh: '轮胎', nameEn: 'Tyres', nameRu: '' },
  { code: 'other', nameZh: '其他', nameEn: 'Other', nameRu: 'Другое' },
]

/** What the list was asked for, without what was left out. */
const asked = () =>
  vi
    .mocked(sendRequest)
    .mock.calls.filter(([{ url }]) => url.endsWith('/list'))
    .map(([{ data }]) => JSON.parse(JSON.stringify(data)))

beforeEach(async () => {
  vi.mocked(sendRequest).mockReset()
  // One mock answers both the dictionary and the list, told apart by the end of the URL.
  vi.mocked(sendRequest).mockImplementation(async ({ url }) => ({
    list: url.endsWith('service-types') ? TYPES : [],
    hasMore: false,
    nextCursor: 0,
  }))
  await setLocale('en')
})

test('each choice is asked for once, and "All" asks for what is there already', async () => {
  const list = effectScope().run(usePartnerList)!
  await list.partners.load()
  list.serviceValue.value = 'repair'
  await nextTick()
  list.searchText.value = ' auto '
  list.search()
  // The second search sets the same keyword again, which triggers nothing: there is one request
  // for both.
  list.search()
  await nextTick()
  // "all" drops serviceTypes from the query, but the keyword "auto" stays and is sent on.
  list.serviceValue.value = 'all'
  await nextTick()
  expect(list.hasActiveFilter.value).toBe(true)
  // Four values change in one tick and bring a single request, the last of the five below.
  list.reset()
  await nextTick()
  expect(list.hasActiveFilter.value).toBe(false)

  const first = { cursor: 0, limit: 20 }
  expect(asked()).toEqual([
    first,
    { ...first, serviceTypes: ['repair'] },
    { ...first, serviceTypes: ['repair'], keyword: 'auto' },
    { ...first, keyword: 'auto' },
    first,
  ])
})

test('a search that is deleted no longer filters', async () => {
  const list = effectScope().run(usePartnerList)!
  list.searchText.value = 'auto'
  list.search()
  await nextTick()
  // No search() follows: emptying the text is enough to clear the keyword.
  list.searchText.value = ''
  await nextTick()
  expect(list.hasActiveFilter.value).toBe(false)
})

// Tags follow the dictionary, so "repair" comes before "tire" whatever the partner's order.
// "other" is left out, and so is "tire" in Russian, where its name is empty.
test.each([
  ['en', ['tire', 'other', 'repair'], ['Repair', 'Tyres']],
  ['ru', ['tire', 'repair'], ['Ремонт']],
  ['zh', ['paint'], []],
])('in %s %o are %o', (language, codes, tags) => {
  expect(partnerServiceTags(codes, TYPES, language)).toEqual(tags)
})
