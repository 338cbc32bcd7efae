/*
 * Asks a started world through its routes, mostly as a guest, for what buyers see of dealer 1: its
 * page, its people, its cars and its place in lists. The tests rely on the sample data, such as
 * two staff accounts and one video that is switched off.
 */
import { expect, test } from 'vitest'
import { setFrozen } from '../accounts/freeze'
import { dealerMembers } from '../accounts/users'
import { startWorld } from '../testing/world'

test('a dealer’s page names its people and how fast they answer', async () => {
  const { guest, server } = await startWorld()
  const { dealer } = await guest('GET /common/dealers/:id', { id: 1 })
  expect(dealer?.replyAgg).toMatchObject({ dataSufficient: true, seconds: expect.any(Number) })
  const { list } = await guest('GET /common/dealers/:id/members', { id: 1 })
  // The order counts: the main account comes first, then the staff. Without samples the average is
  // null, not 0.
  expect(list).toMatchObject([
    { nickname: '周琳', role: 'main', replyDataSufficient: true },
    { nickname: '王磊', role: 'sub', position: 'sales' },
    { nickname: '李娜', role: 'sub', replySampleCount: 0, replyAvgSeconds: null },
  ])
  const [video] = dealer!.introVideos
  expect((await server.inject(video!.url)).headers['content-type']).toBe('video/webm')

  // An unknown id is not refused: the page comes without `dealer`, the members as an empty list.
  expect((await guest('GET /common/dealers/:id', { id: 99 })).dealer).toBeUndefined()
  expect((await guest('GET /common/dealers/:id/members', { id: 99 })).list).toEqual([])
})

test('a shop is in no public list while all its accounts are frozen', async () => {
  const { backend, guest } = await startWorld()
  const id = 1
  // Eight answers on where the shop shows. The last compares the count in the stats with the total
  // of the list, so it stays true while both leave out the same shops.
  const listed = async () => {
    const [dealers, { vehicleList, dealer }, services, cars, found, recommended, stats] = [
      await guest('GET /common/dealers', { pageSize: 200 }),
      await guest('GET /common/dealers/:id', { id }),
      await guest('GET /common/v2/dealers/:id/service-products', { id }),
      await guest('GET /common/vehicles', { pageSize: 200 }),
      await guest('GET /common/search', { keyword: 'Lantu', type: 'dealer' }),
      await guest('GET /common/recommend', { type: 'used_car', pageSize: 200 }),
      await guest('GET /common/dealers/stats'),
    ]
    const isTheirs = ({ dealerId }: { dealerId: number }) => dealerId === id
    return [
      dealers.list.some((each) => each.id === id),
      vehicleList.length > 0,
      dealer!.vehicleCount > 0,
      services.list.length > 0,
      cars.list.some(isTheirs),
      found.groups!.dealer!.total > 0,
      recommended.list.some(isTheirs),
      stats.dealerCount === dealers.total,
    ]
  }
  const people = dealerMembers(backend, id)
  const all = await listed()
  // All must be true at first, or the comparisons below would prove little.
  expect(all).not.toContain(false)
  for (const [index, person] of people.entries()) {
    setFrozen(backend, person.id, true)
    // A single account that is not frozen keeps the shop in the lists.
    if (index < people.length - 1) expect(await listed()).toEqual(all)
  }
  // The same lists were asked just before the last freeze, so a kept reply that outlived it would
  // show here.
  expect(await listed()).toEqual([false, false, false, false, false, false, false, true])
  // Who has an order there still finds the shop.
  expect((await guest('GET /common/dealers/:id', { id })).dealer?.id).toBe(id)
  setFrozen(backend, people[0]!.id, false)
  expect(await listed()).toEqual(all)
})

test('buyers get all pages of a large shop, and no video that it has switched off', async () => {
  const { guest, signIn } = await startWorld()
  const page = (number: number) =>
    guest('GET /common/dealers/:id', { id: 1 }, { page: number, pageSize: 20 })
  // Three pages of 20 hold 60 cars at most; a larger sample shop would need a fourth.
  const pages = await Promise.all([1, 2, 3].map(page))
  const cars = pages.flatMap(({ vehicleList }) => vehicleList.map(({ id }) => id))
  const { dealer, total } = pages[0]!
  // The set drops repeated ids, so a car that came twice in place of another would leave it
  // smaller than the total.
  expect([new Set(cars).size, dealer!.vehicleCount]).toEqual([total, total])

  // The owner still reads both videos, which shows that the second is hidden from buyers and not
  // absent.
  const { introVideos } = await signIn('13800000001')('GET /user/dealer/shop')
  expect(introVideos.map(({ enabled }) => enabled)).toEqual([true, false])
  const { list } = await guest('GET /common/dealers', { keyword: 'Lantu' })
  for (const shown of [dealer!, list[0]!])
    expect(shown.introVideos.map(({ sort }) => sort)).toEqual([1])
})
