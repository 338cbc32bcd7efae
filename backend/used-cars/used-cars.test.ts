/*
 * Checks the routes for used cars, favourites and comments from the outside, as a guest or a
 * signed-in user would call them. Each test starts its own world with the sample data, so what one
 * writes does not reach the next. Most expectations compare a count before and after, or with the
 * unfiltered list, in place of fixed totals; ids such as 1001 and 1002, however, come from the
 * order of the sample cars. The database is touched directly where a test needs a row or state
 * that it does not get through a route.
 */
import { expect, test } from 'vitest'
import type { UsedCarListQuery } from '../../src/api/used-cars'
import { startWorld } from '../testing/world'
import { isVin } from './vin'

const BUYER = 'alexey@example.com'

test('the list pages, and every filter has an effect', async () => {
  const { guest } = await startWorld()
  const all = await guest('GET /common/vehicles', { page: 1, pageSize: 20 })
  expect(all.total).toBeGreaterThan(60)
  expect(all.list).toHaveLength(20)
  expect(all.list.every((car) => isVin(car.vin))).toBe(true)

  // Brand, series and model are taken from a listed car, so these three filters are sure to have a
  // match.
  const car = all.list[3]!
  const filters: UsedCarListQuery[] = [
    { brandId: car.brandId },
    { seriesId: car.seriesId },
    { modelId: car.modelId },
    { priceMax: 30_000 },
    { priceMin: 200_000 },
    { yearMin: 2023 },
    { yearMax: 2018 },
    { mileageMin: 10 },
    { mileageMax: 2 },
    { energyType: 'Diesel' },
    { gearboxType: 'Manual' },
    { driveType: 'AWD' },
    { bodyStructure: 'Pickup' },
    { emissionStandard: 'China 5' },
    { colorExterior: 'Green' },
    { dealerType: 'self' },
    { provinceCode: 'CN-ZJ' },
    { cityCode: 'CN-ZJ-HZ' },
    { highlightIds: [23, 21] },
    { keyword: 'byd song' },
    { keyword: '宋plus' },
  ]
  // A filter that is ignored would return the full total, and one that is broken would return 0;
  // both bounds are needed to notice either. One car a page is enough, as only the total is read.
  for (const filter of filters) {
    const { total } = await guest('GET /common/vehicles', { ...filter, pageSize: 1 })
    expect(total, JSON.stringify(filter)).toBeGreaterThan(0)
    expect(total, JSON.stringify(filter)).toBeLessThan(all.total)
  }
  // The quote must stay part of the searched text. Spliced into the SQL, the condition after it
  // would match each row.
  expect((await guest('GET /common/vehicles', { keyword: "xyz' or 1=1 --" })).total).toBe(0)
})

test('a car is found by its VIN, but a short name is no part of one', async () => {
  const { guest } = await startWorld()
  const find = (keyword: string) => guest('GET /common/vehicles', { keyword, pageSize: 50 })
  // VINs made by makeVin hold an H before a six-digit number, so "H9" also occurs in those whose
  // number starts with 9. Such cars of other series must not turn up.
  const names = (await find('H9')).list.map(({ seriesName }) => seriesName)
  expect(new Set(names)).toEqual(new Set(['H9']))

  const [car] = (await find('monjaro')).list
  // The whole VIN, its closing number, and its beginning in small letters, which shows that case
  // does not matter.
  for (const part of [car!.vin, car!.vin.slice(-6), car!.vin.slice(0, 12).toLowerCase()])
    expect((await find(part)).list).toContainEqual(car)
})

test('deals come with the largest saving first', async () => {
  const { guest } = await startWorld()
  const { list } = await guest('GET /common/vehicles/best-value', { pageSize: 6 })
  // A price of 90 000 against 120 000 saves 0.25. A suggested price of 0, which some sample cars
  // have, would give minus infinity and fail the last check.
  const savings = list.map((car) => 1 - car.price / car.suggestedPrice)
  // Sorts a copy, because sort works in place and would otherwise compare the list with itself.
  expect(savings).toEqual([...savings].sort((a, b) => b - a))
  expect(savings.at(-1)).toBeGreaterThan(0)
})

test('a detail tells the whole car; one that is not public is none', async () => {
  const { backend, guest } = await startWorld()
  const car = await guest('GET /common/vehicles/:id', { id: 1001 })
  expect(car).toMatchObject({ brandName: 'Li Auto', energyType: 'Range extender', status: 1 })
  expect(car!.configs.length).toBeGreaterThan(3)
  expect(car!.images[0]).toMatchObject({ category: 'main', url: car!.coverImage })
  expect(car!.dealer!.enterpriseName).toBe('Hangzhou Lantu Auto')

  // A hidden car and an id without a row get the same answer, null, so the caller cannot tell them
  // apart.
  const hidden = backend.db.one<{ id: number }>('select id from vehicles where status = 3')!
  expect(await guest('GET /common/vehicles/:id', hidden)).toBeNull()
  expect(await guest('GET /common/vehicles/:id', { id: 99 })).toBeNull()
})

test('no car of one owner has changed hands', async () => {
  const { backend } = await startWorld()
  const cars = backend.db.all<{ transferCount: number | null }>(
    'select transferCount from vehicles where exists (select 1 from json_each(tagIds) where value = 2)',
  )
  // Null is a count never given. Both values must occur, so the sample needs a one-owner car of
  // each kind.
  expect(new Set(cars.map(({ transferCount }) => transferCount))).toEqual(new Set([0, null]))
})

test('a car that another buyer holds is locked for everybody else', async () => {
  const { backend, guest, signIn } = await startWorld()
  // In SQLite a bare `lockedBy` holds for a number other than 0. The sample locks its cars for the
  // user who signs in below, and the holder must not see the car as locked.
  const { id } = backend.db.one<{ id: number }>('select id from vehicles where lockedBy')!
  expect((await guest('GET /common/vehicles/:id', { id }))!.locked).toBe(true)
  expect((await signIn('omar@example.com')('GET /common/vehicles/:id', { id }))!.locked).toBe(false)
})

test('a buyer keeps favourites', async () => {
  const { backend, guest, signIn } = await startWorld()
  const buyer = signIn(BUYER)
  // The sample may already hold favourites of this buyer, so later counts are measured from here.
  const before = (await buyer('GET /common/vehicle-favorites')).total
  await buyer('POST /common/vehicle-favorites', { vehicleId: 1002 })
  // Saving the same car twice must neither fail nor count twice. With 1001 added and removed
  // again, the total rises by exactly one.
  await buyer('POST /common/vehicle-favorites', { vehicleId: 1002 })
  await buyer('POST /common/vehicle-favorites', { vehicleId: 1001 })
  await buyer('DELETE /common/vehicle-favorites', { vehicleId: 1001 })
  const { list, total } = await buyer('GET /common/vehicle-favorites')
  const car = (await buyer('GET /common/vehicles/:id', { id: 1002 }))!
  expect([total, list[0]!.vehicleId, list[0]!.title]).toEqual([before + 1, 1002, car.title])
  expect(car.favorite).toBe(1)
  // The mark belongs to the caller: a guest sees 0 on the same car.
  expect((await guest('GET /common/vehicles/:id', { id: 1002 }))!.favorite).toBe(0)
  await expect(guest('GET /common/vehicle-favorites')).rejects.toMatchObject({ code: 401 })

  // A car under review is neither listed nor counted.
  backend.db.run('update vehicles set auditStatus = 0 where id = 1002')
  expect((await buyer('GET /common/vehicle-favorites')).total).toBe(before)
  // The statistics count by the same rule as the list.
  expect((await buyer('GET /user/stats')).favoriteCount).toBe(before)
})

test('a comment reaches the dealer, who answers when nobody real does', async () => {
  const { pass, signIn } = await startWorld()
  const [buyer, dealer] = [signIn(BUYER), signIn('13800000007')]
  const id = 1006
  const unread = async () => (await buyer('GET /user/notifications/unread-by-cat')).interact
  const before = await unread()
  // The spaces around the content are there to be trimmed; the list below shows the text without
  // them.
  const { id: commentId } = await buyer(
    'POST /common/vehicles/:id/comments',
    { id },
    { parentId: 0, content: ' Is it still there? ' },
  )
  const notices = await dealer('GET /user/notifications', { cat: 'interact' })
  expect(notices.list[0]).toMatchObject({ type: 'new_comment', refId: id, isRead: 0 })

  // Moves the world's time on, so that the automatic answer arrives: one reply, and one more
  // unread notice for the buyer.
  pass(60)
  const { list } = await buyer('GET /common/vehicles/:id/comments', { id })
  expect(list[0]).toMatchObject({ id: commentId, content: 'Is it still there?' })
  expect(list[0]!.replies).toHaveLength(1)
  expect(await unread()).toBe(before + 1)

  // Answers of one's own stand below comments, never as comments.
  const answer = { parentId: commentId, content: 'Thanks!' }
  await buyer('POST /common/vehicles/:id/comments', { id }, answer)
  // The first entry is still the comment itself. Its replyCount of 2 is the automatic answer and
  // the buyer's own.
  const [mine] = (await buyer('GET /user/comments')).list
  expect(mine).toMatchObject({ id: commentId, vehicleId: id, replyCount: 2 })

  const remove = { id, commentId }
  // The dealer may answer the comment but not delete it; its writer may.
  await expect(
    dealer('DELETE /common/vehicles/:id/comments/:commentId', remove),
  ).rejects.toMatchObject({ code: 65 })
  await buyer('DELETE /common/vehicles/:id/comments/:commentId', remove)
  expect((await buyer('GET /user/comments')).list).not.toContainEqual(mine)
})

test('a car can be opened however much somebody has written below it', async () => {
  const { backend, guest } = await startWorld()
  const row = { vehicleId: 1002, userId: 1, content: 'No', createdAt: '2027-01-01' }
  const add = (parentId: number) => backend.db.insert('comments', { ...row, parentId })
  // One transaction spares a commit for each of the 6000 rows.
  backend.db.transaction(() => {
    const [calm, loud] = [add(0), add(0)]
    add(calm)
    for (let count = 0; count < 6000; count++) add(loud)
  })
  const { list } = await guest('GET /common/vehicles/:id/comments', { id: 1002 })
  // More than 6000 replies are stored, yet 5000 come back for the whole list, not for each
  // comment.
  expect(list.flatMap(({ replies }) => replies)).toHaveLength(5000)
  // The calm comment keeps its only reply although the other one goes over the limit.
  expect(list[1]!.replies).toHaveLength(1)
})

test('a stranger neither sees nor changes what a buyer has saved and written', async () => {
  const { signIn } = await startWorld()
  const [buyer, stranger] = [signIn(BUYER), signIn('timur@example.com')]
  const look = async (client: typeof buyer) => [
    await client('GET /common/vehicle-favorites'),
    await client('GET /user/comments'),
    await client('GET /user/stats'),
  ]
  // Taken before the buyer writes, to be compared with the same look afterwards.
  const theirs = await look(stranger)
  const comment = { parentId: 0, content: 'Is it still there?' }
  await buyer('POST /common/vehicles/:id/comments', { id: 1002 }, comment)
  await buyer('POST /common/vehicle-favorites', { vehicleId: 1002 })
  const own = await look(buyer)
  expect(await look(stranger)).toEqual(theirs)
  expect((await stranger('GET /common/vehicles/:id', { id: 1002 }))!.favorite).toBe(0)

  // The call goes through without an error, but it concerns the stranger's own favourites, so the
  // buyer's stay as they were.
  await stranger('DELETE /common/vehicle-favorites', { vehicleId: 1002 })
  expect(await look(buyer)).toEqual(own)
})
