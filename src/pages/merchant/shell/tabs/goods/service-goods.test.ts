/*
 * Checks what the service list is asked for under each filter, and how a product becomes a row of
 * the goods.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { ServiceProduct } from '@/api/service-products'
import { setLocale } from '@/locale/locale'
import { fillHoles } from '@/utils/record'
import { buildServiceListQuery, toServiceGoodsCard } from './service-goods'

vi.mock('@/platform/pages/navigation', () => ({ openPage: vi.fn() }))

// The expected rows hold translated words such as "Order 3" and "Negotiable", so the language has
// to be fixed first.
beforeAll(() => setLocale('en'))

test.each([
  ['all', '', {}],
  ['onSale', 'check', { status: 1, keyword: 'check' }],
  ['offline', '', { status: 0 }],
])('the filter "%s" with the search "%s" asks for %j', (filter, keyword, asked) => {
  const paging = { page: 1, pageSize: 20 }
  expect(buildServiceListQuery(paging, { filter, keyword })).toEqual({ ...paging, ...asked })
})

// The second product has no cover, category or price: the first picture, the sort order alone and
// the word for a negotiable price take their places.
test.each<[Partial<ServiceProduct>, object]>([
  [
    { coverImage: 'cover', images: ['first'], categoryName: 'Checks', sortOrder: 3, price: 680 },
    { coverImage: 'cover', metaRows: ['Checks · Order 3'], priceText: '¥680', onSale: false },
  ],
  [
    { images: ['first'], status: 1 },
    { coverImage: 'first', metaRows: ['Order 0'], priceText: 'Negotiable', onSale: true },
  ],
])('a service with %j shows %j', (known, shown) => {
  expect(toServiceGoodsCard(fillHoles(known, ServiceProduct))).toMatchObject(shown)
})
