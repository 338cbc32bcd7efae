/*
 * Sends queries on a round trip: `pageUrl` writes an address, the real `parsePageUrl` takes it
 * apart and `usePageQuery` reads it back. The mocked `usePage` parses whatever `opened` holds, so
 * each reading test sets that variable first.
 */
import { expect, test, vi } from 'vitest'
import { parsePageUrl } from '@/platform/pages/page-url'
import {
  PAGE_CHAT,
  PAGE_LOGIN,
  PAGE_NEW_CAR_DETAIL,
  PAGE_RANK,
  PAGE_USED_CAR_LIST,
} from '@/utils/page-paths'
import { pageUrl } from '@/utils/page-url'
import { usePageQuery } from './use-page-query'

let opened = ''
// `opened` is read only when `usePage` is called, so every test sees its own address through the
// same mock.
vi.mock('@/platform/pages/page-hooks', () => ({ usePage: () => parsePageUrl(opened) }))

test('a page reads what its address was written with, and only what it knows', () => {
  const name = 'A & B = "Москва/好"?'
  opened = pageUrl(PAGE_CHAT, { conversationId: 7, peerName: name })
  expect(usePageQuery(PAGE_CHAT)).toEqual({ conversationId: 7, peerName: name, readOnly: '' })

  const inner = pageUrl(PAGE_USED_CAR_LIST, { keyword: 'a b&c' })
  opened = pageUrl(PAGE_LOGIN, { redirect: inner })
  expect(usePageQuery(PAGE_LOGIN)).toEqual({ redirect: inner, tab: '' })
  // An empty value is left out of the address, so an empty redirect gives the bare login path.
  expect([pageUrl(PAGE_RANK), pageUrl(PAGE_LOGIN, { redirect: '' })]).toEqual([
    PAGE_RANK,
    PAGE_LOGIN,
  ])
})

// `readNumber` takes 1 to 15 digits and nothing else: "-3", "4x" and "1.5" fail on a character,
// the 20 digits on length. A key that the page does not declare, such as `other`, is dropped.
test.each(['', '?id=', '?id=-3', '?id=4x', '?id=1.5', '?id=12345678901234567890', '?other=1'])(
  'an address that ends in "%s" names no car',
  (query) => {
    opened = PAGE_NEW_CAR_DETAIL + query
    expect(usePageQuery(PAGE_NEW_CAR_DETAIL)).toEqual({ id: 0, seriesId: 0 })
  },
)

test('the compiler knows the pages and what they are opened with', () => {
  // @ts-expect-error no such page
  expect(pageUrl('/pages/buyer/rank/ranks')).toBeDefined()
  // @ts-expect-error no conversation
  expect(pageUrl(PAGE_CHAT)).toBeDefined()
  // @ts-expect-error another key
  expect(pageUrl(PAGE_CHAT, { conversationId: 7, id: 7 })).toBeDefined()
  // @ts-expect-error no query
  expect(pageUrl(PAGE_RANK, { id: 7 })).toBeDefined()
})
