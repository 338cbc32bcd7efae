/*
 * Checks the keyword filter of the buyer's order list through the real route, against a started
 * test world.
 */
import { expect, test } from 'vitest'
import { startWorld } from '../testing/world'

test('a keyword finds orders by their number and their title in any language', async () => {
  const { signIn } = await startWorld()
  const buyer = signIn('alexey@example.com')
  const find = async (keyword: string) =>
    (await buyer('GET /user/buyer/v2/orders', { keyword, pageSize: 100 })).list
  const all = await find('')
  const { orderNo, title } = all[0]!
  // An order number belongs to one order, so the result must be exactly that one; titles may be
  // shared, so the later checks only ask that it is included.
  expect(await find(orderNo.toLowerCase())).toEqual([all[0]])
  expect(await find(title.toUpperCase())).toContainEqual(all[0])
  const chinese = (await signIn('alexey@example.com', 'zh')('GET /user/buyer/v2/orders')).list[0]!
  expect(await find(chinese.title)).toContainEqual(all[0])
  // Titles are stored with the names of their languages, which are no part of them.
  expect(await find('"en":')).toEqual([])
})
