/*
 * Tests the parts of the service form without its page: the payload, the order of its problems,
 * the flat list of categories and the search through the pages. Only fetchDealerServiceProducts is
 * mocked; the rest of its module stays real, as fillHoles needs ServiceProduct.
 */
import { expect, test, vi } from 'vitest'
import { CategoryNode } from '@/api/dictionaries'
import { fetchDealerServiceProducts, ServiceProduct } from '@/api/service-products'
import { fillHoles } from '@/utils/record'
import { findService } from './find-service'
import { flattenServiceCategories } from './service-categories'
import { emptyServiceForm, serviceProblem, storedService } from './service-payload'

vi.mock('@/api/service-products', async (original) => ({
  ...(await original<object>()),
  fetchDealerServiceProducts: vi.fn(),
}))

/**
 * The cover comes second among the images, so the payload has to move it to the front and must not
 * name it twice.
 */
const product = fillHoles(
  {
    ...{ id: 7, categoryId: 3, title: 'Check', description: 'On site', price: 680.5 },
    ...{ externalUrl: 'https://a/b', coverImage: 'a', images: ['b', 'a', 'c'], sortOrder: 2 },
  },
  ServiceProduct,
)

test('a stored service that is sent back unchanged stays as it is, the cover first', () => {
  const { id, categoryId, title, description, price, externalUrl, coverImage, sortOrder } = product
  expect(id).toBe(7)
  expect(storedService(product)).toEqual({
    ...{ categoryId, title, description, price, externalUrl, coverImage, sortOrder },
    images: ['a', 'b', 'c'],
  })
})

// Each row gets past the checks that the rows before it fail. "6.801.200" is reported as no figure
// rather than as a missing price, and "1,200" passes as an amount.
test.each([
  [{}, 'merchantServicePublish.errCategory'],
  [{ categoryId: '3', title: ' ' }, 'merchantServicePublish.errTitle'],
  [{ categoryId: '3', title: 'a', price: '0' }, 'merchantServicePublish.errPrice'],
  [{ categoryId: '3', title: 'a', price: '6.801.200' }, 'common.errFigure'],
  [{ categoryId: '3', title: 'a', price: '1,200', sortOrder: 'first' }, 'common.errFigure'],
  [{ categoryId: '3', title: 'a', price: '1,200' }, ''],
])('a form with %j: "%s"', (entered, problem) =>
  expect(serviceProblem({ ...emptyServiceForm(), ...entered })).toBe(problem),
)

test('a category stands below the one around it', () => {
  // The first level has no mark, the second only the indent, and the third one branch after it:
  // depth 2 repeats the branch 2 - 1 times.
  const node = (id: number, ...children: object[]) => ({ id, name: `c${id}`, children })
  const tree = fillHoles([node(1, node(2, node(3))), node(4)], [CategoryNode])
  expect(flattenServiceCategories(tree).map(({ label }) => label)).toEqual([
    ...['c1', '\u3000c2', '\u3000─ c3', 'c4'],
  ])
})

test('a service is looked for until the list ends', async () => {
  const rows = Array.from({ length: 60 }, (_, index) => ({ ...product, id: index + 1 }))
  vi.mocked(fetchDealerServiceProducts).mockImplementation(async (query) => {
    const { page = 1, pageSize = 20 } = query ?? {}
    return { total: 60, page, list: rows.slice((page - 1) * pageSize, page * pageSize) }
  })
  expect((await findService(55))?.id).toBe(55)
  expect(await findService(99)).toBeUndefined()
  // Two calls for each search: 55 is on the second page of 50, and for 99 the second page is the
  // last, since 2 * 50 reaches the total of 60.
  expect(fetchDealerServiceProducts).toHaveBeenCalledTimes(4)
})
