/*
 * Follows listings through publishing, review, sale and deletion, with requests like those of the
 * app. Each test starts a world of its own, so none depends on what another has left. Time moves
 * only where a test lets it pass, which is how a review comes due and a new day begins. Where a
 * state is hard to reach by requests, or an answer does not show what is stored, the tests go to
 * the database directly.
 */
import { expect, test } from 'vitest'
import type { DealerVehicleForm } from '../../src/api/dealer-vehicles'
import type { RegionCodes } from '../../src/api/dictionaries'
import { startWorld, type Client } from '../testing/world'

const DEALER = '13800000001'

/**
 * The file is named after its category, so an address tells which photo it belongs to.
 */
const photo = (category: DealerVehicleForm['images'][number]['category']) => ({
  category,
  url: `${category}.jpg`,
})

/** What the app sends of a form with nothing in it that may be left out. */
const form: DealerVehicleForm = {
  brandId: 13,
  seriesId: 1301,
  modelId: 13012,
  title: '冰川白七座，一手女车主',
  year: 2024,
  mileage: 1.5,
  price: 168_000,
  energyType: 'Hybrid',
  gearboxType: 'Automatic',
  countryCode: 'CHN000000',
  provinceCode: 'CN-ZJ',
  cityCode: 'CN-ZJ-HZ',
  districtCode: '',
  vin: 'lsvaa4182e2184847',
  coverImage: 'main.jpg',
  images: [photo('main')],
  tagIds: [1],
  highlightIds: [24],
}
/**
 * A set of several categories, used where an existing listing is edited.
 */
const photos = [photo('main'), photo('side'), photo('console')]

/** What a listing says besides its photos and its place, which come back as more than was sent. */
const facts: Required<
  Omit<DealerVehicleForm, keyof RegionCodes | 'coverImage' | 'images' | 'drivingLicenceUrl'>
> = {
  ...{ brandId: 13, seriesId: 1301, modelId: 13012, title: 'Wei 蓝山', vin: 'LSVAA4182E2184847' },
  ...{ year: 2023, mileage: 2.5, price: 158_000, suggestedPrice: 200_000, powerHp: 238 },
  ...{ energyType: 'Hybrid', gearboxType: 'Automatic', emissionStandard: '6', driveType: 'AWD' },
  ...{ bodyStructure: 'SUV', colorExterior: 'red', colorInterior: 'black', displacement: '2.0' },
  ...{ transferCount: 1, keyCount: 2, regDate: '2023-05-31', manufactureDate: '2023-03-01' },
  ...{ insuranceDueDate: '2027-05-31', description: 'As new', tagIds: [1], highlightIds: [24] },
}

/**
 * Relies on the list beginning with the latest listing, so it has to be asked before another one
 * is published.
 */
const newest = async (dealer: Client) => (await dealer('GET /user/dealer/vehicles')).list[0]!

test('a listing fails its first review, passes the second, and is found, ordered and deleted', async () => {
  const { guest, pass, signIn } = await startWorld()
  const dealer = signIn(DEALER)
  // The shop has cars from the start, so later figures are compared with these and not with fixed
  // numbers.
  const figures = await dealer('GET /user/dealer/dashboard')
  // This VIN has 17 characters, but one of them is the letter I, which no VIN contains. It is
  // accepted when sent and fails only in the review.
  await dealer('POST /user/dealer/vehicles', { ...form, vin: 'LSVAA4182E2I84847' })
  const { id, ...listed } = await newest(dealer)
  expect(listed).toMatchObject({
    title: form.title,
    status: 3,
    auditStatus: 0,
    tags: ['Inspected'],
  })
  expect(await dealer('GET /user/dealer/dashboard')).toMatchObject({
    onSaleCount: figures.onSaleCount,
    pendingCount: figures.pendingCount + 1,
    dailyUsed: figures.dailyUsed + 1,
  })
  // Counts in how many of four public places the car appears: the list by keyword, the
  // recommendations, the search by VIN and the dealer's page. For the recommendations and the
  // dealer's page it has to come first.
  const found = async () =>
    [
      ...(await guest('GET /common/vehicles', { keyword: '一手女车主' })).list,
      ...(await guest('GET /common/recommend', { type: 'used_car' })).list.slice(0, 1),
      ...((await guest('GET /common/search', { keyword: form.vin })).groups?.usedCar?.list ?? []),
      ...(await guest('GET /common/dealers/:id', { id: 1 })).vehicleList.slice(0, 1),
    ].filter((car) => car.id === id).length
  // Nothing is public while the review is pending.
  expect(await found()).toBe(0)

  pass(30)
  expect(await newest(dealer)).toMatchObject({ id, status: 3, auditStatus: -1 })
  const { list: notices } = await dealer('GET /user/notifications', { cat: 'sys' })
  expect(notices[0]).toMatchObject({
    refId: id,
    title: `Listing not approved: ${form.title}`,
    content: expect.stringContaining('The VIN must have 17 letters'),
  })
  // A listing that failed its review cannot be put on sale by its status; it has to be edited.
  await expect(
    dealer('POST /user/dealer/vehicles/:id/status', { id }, { status: 1 }),
  ).rejects.toMatchObject({ code: 409 })

  // The right VIN starts a second review, and until that ends the car stays out of sight.
  await dealer('PUT /user/dealer/vehicles/:id', { id }, form)
  expect(await found()).toBe(0)
  pass(30)
  expect(await found()).toBe(4)

  const buyer = signIn('timur@example.com')
  await buyer('POST /common/vehicle-favorites', { vehicleId: id })
  const { list: addresses } = await buyer('GET /user/partner/addresses')
  const item = {
    itemType: 'used_car',
    itemId: id,
    qty: 1,
    currency: 'CNY',
    addressId: addresses[0]!.id,
    channel: 'bank_transfer',
    remark: '',
  } as const
  // The order holds the car from here on, though nothing has been paid yet.
  const { results } = await buyer('POST /user/buyer/v2/checkout/submit', { items: [item] })
  expect(await dealer('GET /user/dealer/vehicles/:id', { id })).toMatchObject({ locked: true })
  const held = [
    () => dealer('PUT /user/dealer/vehicles/:id', { id }, form),
    () => dealer('POST /user/dealer/vehicles/:id/status', { id }, { status: 0 }),
    () => dealer('DELETE /user/dealer/vehicles/:id', { id }),
  ]
  // Editing, taking off sale and deleting are all refused while the order is open.
  for (const call of held) await expect(call()).rejects.toMatchObject({ code: 409 })

  // Cancelling releases the car; without this the deletion below would be refused like the one
  // before.
  await buyer('POST /user/buyer/v2/orders/:id/cancel', { id: results[0]!.orderId }, { reason: '' })
  await dealer('DELETE /user/dealer/vehicles/:id', { id })
  expect(await found()).toBe(0)
  // Whoever has ordered the car still reaches its dealer.
  await buyer('POST /common/im/conversation/init', { vehicleId: id, dealerUserId: 0 })
  // To its own dealer, too, a deleted listing is like one that does not exist.
  await expect(dealer('GET /user/dealer/vehicles/:id', { id })).rejects.toMatchObject({ code: 65 })
  // The car was marked as a favourite above so that its disappearance can be seen here.
  expect(
    (await buyer('GET /common/vehicle-favorites')).list.map((car) => car.vehicleId),
  ).not.toContain(id)
  // The car on sale is gone from the figures, but the listing still counts towards the day's
  // limit.
  expect(await dealer('GET /user/dealer/dashboard')).toMatchObject({
    onSaleCount: figures.onSaleCount,
    dailyUsed: figures.dailyUsed + 1,
  })
})

test.each(['switched off', 'deleted'])(
  'the owner hears what became of the listing of a member who is %s meanwhile',
  async (fate) => {
    const { pass, signIn } = await startWorld()
    // The number belongs to a member whom the owner adds in the next step, with the right to
    // publish and no other.
    const [owner, phone] = [signIn(DEALER), '13900000002']
    await owner('POST /user/dealer/sub-accounts', { phone, permissions: ['publish'] })
    await signIn(phone)('POST /user/dealer/vehicles', { ...form, vin: 'LSVAA4182E2I84847' })
    // The member just added is the last in the list.
    const { id } = (await owner('GET /user/dealer/sub-accounts')).list.at(-1)!
    if (fate === 'deleted') await owner('DELETE /user/dealer/sub-accounts/:id', { id })
    else await owner('PUT /user/dealer/sub-accounts/:id', { id }, { permissions: [], status: 0 })
    // The review ends only now, when the member can no longer be told, so the notice has to reach
    // the owner.
    pass(30)
    const { list } = await owner('GET /user/notifications', { cat: 'sys' })
    expect(list[0]!.title).toBe(`Listing not approved: ${form.title}`)
  },
)

test('a dealer reads back every fact of his listing: what came empty would be erased by his next save', async () => {
  const { signIn } = await startWorld()
  const dealer = signIn(DEALER)
  const id = 1001
  // The facts are spread last and replace what the plain form says, such as its title and year.
  await dealer('PUT /user/dealer/vehicles/:id', { id }, { ...form, ...facts })
  expect(await dealer('GET /user/dealer/vehicles/:id', { id })).toMatchObject(facts)
})

test('an edited listing is what was sent, but for translations and the kept licence', async () => {
  const { backend, pass, signIn } = await startWorld()
  const dealer = signIn(DEALER)
  const id = 1001
  // Sends a whole form each time. What neither the form nor the changes contain is absent from the
  // request, which for most facts means that it is erased.
  const edit = (changes: Partial<DealerVehicleForm>) =>
    dealer('PUT /user/dealer/vehicles/:id', { id }, { ...form, images: photos, ...changes })
  const before = await dealer('GET /user/dealer/vehicles/:id', { id })
  // The listing has a key count and has passed its review, so the loss of both can be noticed
  // later.
  expect(before).toMatchObject({ keyCount: 2, auditStatus: 1 })

  await edit({ title: before.title, drivingLicenceUrl: 'licence.jpg' })
  const after = await dealer('GET /user/dealer/vehicles/:id', { id })
  // The key count was not sent and is read back as 0, a missing date as an empty text.
  expect(after).toMatchObject({ title: before.title, description: '', keyCount: 0, regDate: '' })
  // The file name is followed by a query in the address, so only the middle is compared.
  expect(after.drivingLicenceUrl).toContain('/licence.jpg?')
  const chinese = await signIn(DEALER, 'zh')('GET /user/dealer/vehicles/:id', { id })
  // The title was sent back in the language it was read in, unchanged, so the Chinese one has not
  // been overwritten by it.
  expect(chinese.title).not.toBe(before.title)

  await edit({ coverImage: after.coverImage })
  const { coverImage, licence } = backend.db.one<{ coverImage: string; licence: string }>(
    'select coverImage, drivingLicenceUrl as licence from vehicles where id = :id',
    { id },
  )!
  // The cover was sent as the address it was read from and is stored as the bare name. The licence
  // was not sent and is still there.
  expect([coverImage, licence]).toEqual(['main.jpg', 'licence.jpg'])
  // An empty text removes the licence, unlike leaving it out.
  await edit({ drivingLicenceUrl: '' })
  expect((await dealer('GET /user/dealer/vehicles/:id', { id })).drivingLicenceUrl).toBe('')

  // The form sends no 0: a known one stays, any other count is taken back.
  for (const [stored, kept] of [
    [0, 0],
    [2, null],
    [null, null],
  ]) {
    backend.db.update('vehicles', id, { transferCount: stored, keyCount: stored })
    await edit({})
    // Read from the table, because the route does not tell null from 0: a key count that had been
    // taken back was read as 0 above.
    const row = backend.db.one('select transferCount, keyCount from vehicles where id = :id', {
      id,
    })
    expect(row).toEqual({ transferCount: kept, keyCount: kept })
  }
  await edit({ transferCount: 3 })
  expect(await dealer('GET /user/dealer/vehicles/:id', { id })).toMatchObject({ transferCount: 3 })

  // What is taken off sale during the review stays off after it.
  const setStatus = (status: 0 | 1) =>
    dealer('POST /user/dealer/vehicles/:id/status', { id }, { status })
  // Both numbers are needed: the first says whether the car is on sale, sold or waiting, the
  // second how its review went.
  const state = async () => {
    const { status, auditStatus } = await dealer('GET /user/dealer/vehicles/:id', { id })
    return [status, auditStatus]
  }
  // The edits above have sent the listing into review, so this takes it off sale while it waits.
  await setStatus(0)
  pass(30)
  expect(await state()).toEqual([0, 1])
  // The review has been passed in the meantime, so the car goes on sale at once, without a second
  // one.
  await setStatus(1)
  expect(await state()).toEqual([1, 1])
  await edit({})
  // Any edit, even one that repeats the same form, brings a listing on sale back into review.
  expect(await state()).toEqual([3, 0])

  // One that waits for its review goes on sale by itself, or else when it is listed again.
  await expect(setStatus(1)).rejects.toMatchObject({
    message: expect.stringContaining('under review'),
  })
  await setStatus(0)
  await setStatus(1)
  // Listing it again before the review has ended only puts it back in the queue: 3, not 1.
  expect(await state()).toEqual([3, 0])
  pass(30)
  expect(await state()).toEqual([1, 1])
})

test('the goods list counts each state by itself, and only the shop’s own', async () => {
  const { signIn } = await startWorld()
  const dealer = signIn(DEALER)
  // Only the total matters, so one car a page is enough.
  const count = async (query: object) =>
    (await dealer('GET /user/dealer/vehicles', { page: 1, pageSize: 1, ...query })).total
  const { onSaleCount, pendingCount } = await dealer('GET /user/dealer/dashboard')
  // No car is in two of these states, and together they cover the shop.
  const states = [
    { status: 1 },
    { auditStatus: 0 },
    { auditStatus: -1 },
    { status: 0 },
    { status: 2 },
  ]
  const counts = await Promise.all(states.map(count))
  expect(counts.slice(0, 2)).toEqual([onSaleCount, pendingCount])
  // A filter that finds nothing would pass the comparison of sums if its state had no cars to
  // begin with.
  expect(Math.min(...counts)).toBeGreaterThan(0)
  // The sum equals the unfiltered total, so a car counted twice or left out would show.
  expect(await count({})).toBe(counts.reduce((sum, each) => sum + each))

  const { list: sold } = await dealer('GET /user/dealer/vehicles', { status: 2 })
  await expect(
    dealer('POST /user/dealer/vehicles/:id/status', { id: sold[0]!.id }, { status: 1 }),
  ).rejects.toMatchObject({ message: 'This car is sold' })
  const { vin } = await newest(dealer)
  const lastFour = vin.slice(-4)
  // Figures as a Chinese keyboard may type them: 12 becomes １２. The search has to treat them as
  // the plain ones.
  const inWideFigures = lastFour.replace(/\d/g, (figure) => '０１２３４５６７８９'[Number(figure)]!)
  for (const keyword of [vin.toLowerCase(), lastFour, inWideFigures])
    expect(await count({ keyword })).toBe(1)
  const stranger = signIn('13800000002')
  const theirs = [
    () => stranger('GET /user/dealer/vehicles/:id', { id: 1001 }),
    () => stranger('PUT /user/dealer/vehicles/:id', { id: 1001 }, form),
    () => stranger('POST /user/dealer/vehicles/:id/status', { id: 1001 }, { status: 0 }),
    () => stranger('DELETE /user/dealer/vehicles/:id', { id: 1001 }),
  ]
  // Another shop gets the answer for an unknown id, which does not tell it that the listing
  // exists.
  for (const call of theirs) await expect(call()).rejects.toMatchObject({ code: 65 })
})

test('a dealer publishes a limited number of cars a day', async () => {
  const { backend, pass, signIn } = await startWorld()
  const dealer = signIn(DEALER)
  const { dailyLimit, dailyUsed } = await dealer('GET /user/dealer/dashboard')
  let published = 0
  // The counter gives each attempt a VIN of its own, from LSVAA4182E2110000 upwards, so that no
  // attempt fails for a VIN that the shop has already listed. It also moves on when the attempt is
  // refused.
  const publish = () =>
    dealer('POST /user/dealer/vehicles', { ...form, vin: `LSVAA4182E21${10_000 + published++}` })
  for (let used = dailyUsed; used < dailyLimit; used++) await publish()
  await expect(publish()).rejects.toMatchObject({ message: expect.stringContaining('limit') })
  // A full day in seconds, which leads into the next day in China whatever the hour was.
  pass(24 * 60 * 60)
  await publish()
  // What was published while the clock was ahead.
  backend.db.run("update vehicles set createdAt = '2099-01-01T00:00:00Z'")
  // Listings dated after the present moment do not count, or they would use up the limit of a day
  // that has not come.
  expect(await dealer('GET /user/dealer/dashboard')).toMatchObject({ dailyUsed: 0 })
})

test('a listing says nothing that no car can have', async () => {
  const { signIn } = await startWorld()
  const dealer = signIn(DEALER)
  // Taken before the refused attempts, so that the last check also shows that none of them left a
  // listing behind.
  const { total } = await dealer('GET /user/dealer/vehicles')
  for (const wrong of [
    { year: -5 },
    { year: 0 },
    { year: 1989 },
    { year: 2028 },
    { mileage: -1 },
    { suggestedPrice: -1 },
    { powerHp: -1 },
    { transferCount: -1 },
    { keyCount: -1 },
  ])
    await expect(
      dealer('POST /user/dealer/vehicles', { ...form, ...wrong }),
      JSON.stringify(wrong),
    ).rejects.toMatchObject({ code: 409 })
  // The clock stands in 2026: a car of the next year is accepted, one of 2028 was refused above.
  await dealer('POST /user/dealer/vehicles', { ...form, year: 2027 })
  expect((await dealer('GET /user/dealer/vehicles')).total).toBe(total + 1)
})

test('a shop lists a car once, and not again before its order has ended', async () => {
  const { backend, signIn } = await startWorld()
  const { db } = backend
  const dealer = signIn(DEALER)
  // The same form, and so the same VIN, each time; only the dealer can differ.
  const publish = (by = dealer) => by('POST /user/dealer/vehicles', form)
  const edit = (id: number) => dealer('PUT /user/dealer/vehicles/:id', { id }, form)
  const isListed = { code: 422, message: 'Your shop already has a listing with this VIN' }
  const isOrdered = { code: 422, message: 'The car with this VIN is in an open order of your shop' }

  // Fetched before the car is published, as the newest listing would otherwise be that car itself.
  const another = await newest(dealer)
  const { id } = await publish()
  await expect(publish()).rejects.toMatchObject(isListed)
  await expect(edit(another.id)).rejects.toMatchObject(isListed)
  // A listing is not a duplicate of itself, so its own VIN does not stand in the way of an edit.
  await edit(id)
  // The rule holds within one shop: another dealer may list the same VIN.
  await publish(signIn('13800000007'))

  // Paid and on its way; then its listing is deleted.
  const order = db.one<{ id: number }>('select id from orders where dealerId = 1')!
  // The order is tied to the car and set on its way in the table, which spares the test payment
  // and shipping.
  db.update('orders', order.id, { vehicleId: id, status: 'SHIPPED' })
  db.update('vehicles', id, { status: 2 })
  await expect(publish()).rejects.toMatchObject(isOrdered)
  await dealer('DELETE /user/dealer/vehicles/:id', { id })
  // The listing is gone, but the order still has the car, so the VIN stays taken.
  await expect(publish()).rejects.toMatchObject(isOrdered)
  // Once the order has ended, the same VIN can be listed again.
  db.update('orders', order.id, { status: 'CANCELLED' })
  await publish()
})

test('who may only publish cars can change his own until it is reviewed', async () => {
  const { pass, signIn } = await startWorld()
  const seller = signIn('13800000103')
  // A colleague's listing, picked before the seller publishes one that would come first in the
  // list.
  const { id: other } = (await seller('GET /user/dealer/vehicles')).list[0]!
  const { id } = await seller('POST /user/dealer/vehicles', form)
  const change = (id: number) => seller('PUT /user/dealer/vehicles/:id', { id }, form)
  await change(id)
  // The permission to publish covers his own listing only, even though both belong to the same
  // shop.
  await expect(change(other)).rejects.toMatchObject({ code: 403 })
  pass(30)
  // After the review the change that worked above is refused for his own listing, too.
  await expect(change(id)).rejects.toMatchObject({ code: 403 })
})
