/*
 * Takes one service of a shop through its life: saved, changed, taken off sale and deleted, with a
 * look at what buyers, the shop itself and another shop see of it. Then it fills the shop beyond
 * what buyers are given at once, and ends with forms that are refused. The steps build on each
 * other: the count taken near the start is used again for the deletion and for the filling.
 */
import { expect, test } from 'vitest'
import { startWorld } from '../testing/world'

const form = {
  categoryId: 412,
  title: ' Battery report ',
  description: '',
  price: 199.5,
  externalUrl: '',
  coverImage: 'report.jpg',
  images: ['report.jpg'],
  sortOrder: 99,
}

test('a service is on sale as soon as it is saved, until it is taken off', async () => {
  const { guest, signIn } = await startWorld()
  const dealer = signIn('13800000001')
  // The service that buyers see last in the shop. The form's sortOrder of 99 puts the new one
  // there.
  const offered = async () =>
    (await guest('GET /common/v2/dealers/:id/service-products', { id: 1 })).list.at(-1)!
  await dealer('POST /user/dealer/v2/service-products', form)
  const { id, ...product } = await offered()
  expect(product).toMatchObject({ title: 'Battery report', price: 199.5 })

  const firstPage = await dealer('GET /user/dealer/v2/service-products')
  // Without a pageSize a page has 20 entries, and this shop has at least as many.
  expect(firstPage.list).toHaveLength(20)
  const { list, total } = await dealer('GET /user/dealer/v2/service-products', { pageSize: 100 })
  expect(list).toHaveLength(total)
  expect(list.at(-1)).toMatchObject({ id, status: 1, categoryName: 'Battery check' })
  // The form sends back the addresses that it was given.
  const { coverImage, images } = list.at(-1)!
  const changed = { ...form, price: 150, coverImage, images }
  await dealer('PUT /user/dealer/v2/service-products/:id', { id }, changed)
  // The addresses come back as they were sent, so saving them has not turned them into other
  // files.
  expect(await offered()).toMatchObject({ price: 150, coverImage, images })

  await dealer('POST /user/dealer/v2/service-products/:id/status', { id }, { status: 0 })
  // Buyers now find another service at the end of the list.
  expect((await offered()).id).not.toBe(id)
  const offSale = await dealer('GET /user/dealer/v2/service-products', { pageSize: 1, status: 0 })
  // The total of 1 also says that nothing else in this shop was off sale.
  expect([offSale.total, offSale.list[0]!.id]).toEqual([1, id])

  const stranger = signIn('13800000002')
  // Its own people still see it as buyers did.
  const whoSeesIt = [dealer, stranger, guest].map(
    async (caller) => (await caller('GET /common/v2/service-products/:id', { id })).item?.id,
  )
  // The others get an answer without an item, not a failure.
  expect(await Promise.all(whoSeesIt)).toEqual([id, undefined, undefined])
  const theirs = await stranger('GET /user/dealer/v2/service-products', { pageSize: 100 })
  expect(theirs.list.map((own) => own.id)).not.toContain(id)
  // These are functions so that each request starts only when its own expectation awaits it.
  for (const change of [
    () => stranger('PUT /user/dealer/v2/service-products/:id', { id }, form),
    () => stranger('POST /user/dealer/v2/service-products/:id/status', { id }, { status: 1 }),
    () => stranger('DELETE /user/dealer/v2/service-products/:id', { id }),
  ])
    await expect(change()).rejects.toMatchObject({ code: 65 })
  await dealer('DELETE /user/dealer/v2/service-products/:id', { id })
  expect((await dealer('GET /user/dealer/v2/service-products')).total).toBe(total - 1)

  // So many are read at once; the shop itself goes on to the next page.
  for (let count = total; count < 230; count++)
    await dealer('POST /user/dealer/v2/service-products', form)
  // The deletion left total - 1 services and the loop added 230 - total, which makes 229. Buyers
  // get the first 200 of them.
  const all = await guest('GET /common/v2/dealers/:id/service-products', { id: 1 })
  expect(all.list).toHaveLength(200)
  const rest = await dealer('GET /user/dealer/v2/service-products', { page: 2, pageSize: 200 })
  expect([rest.total, rest.list.length]).toEqual([229, 29])

  // Each case spoils one field: a category that is not one of services, a title of blanks only,
  // and a price of zero.
  for (const wrong of [{ categoryId: 1 }, { title: ' ' }, { price: 0 }])
    await expect(
      dealer('POST /user/dealer/v2/service-products', { ...form, ...wrong }),
    ).rejects.toMatchObject({ code: 409 })
})
