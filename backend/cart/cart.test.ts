/*
 * Tries the cart routes, and ordering where it touches the cart, each test in a world of its own.
 * A sample user fills a cart and reads it back through the list. Where a test needs a state that
 * the cart routes don't bring about, such as a sold car, a frozen dealer or a row that would be
 * refused, it reaches into `backend` directly.
 */
import { expect, test } from 'vitest'
import { setFrozen } from '../accounts/freeze'
import { startWorld } from '../testing/world'

/**
 * Fits the body of a POST once a quantity is added, and serves as the path parameters of a PUT or
 * DELETE as it is.
 */
const car = { itemType: 'used_car', itemId: 1002 } as const
const service = { itemType: 'service', itemId: 1 } as const

test('the cart holds one of a car and up to ten of a service', async () => {
  const { signIn } = await startWorld()
  const buyer = signIn('alexey@example.com', 'ru')
  await buyer('POST /user/buyer/v2/cart', { item: { ...car, qty: 1 } })
  // Adding the same car again is no error: the sum of 2 is cut to 1.
  await buyer('POST /user/buyer/v2/cart', { item: { ...car, qty: 1 } })
  await buyer('POST /user/buyer/v2/cart', { item: { ...service, qty: 4 } })
  // Sets the quantity and doesn't add to it: 4 becomes 10, not 14.
  await buyer('PUT /user/buyer/v2/cart/:itemType/:itemId/qty', service, { qty: 10 })

  const { list } = await buyer('GET /user/buyer/v2/cart')
  // The newest row comes first, so the service stands before the car. Its title is Russian because
  // the client signed in with `ru`.
  expect(list).toMatchObject([
    { ...service, qty: 10, title: 'Полная проверка, 168 пунктов', purchasable: true },
    { ...car, qty: 1, purchasable: true, dealerName: 'Ханчжоу Биньцзян Драйв' },
  ])
  // One over the limit of a service, one below the least, and a second piece of a car. A change is
  // refused where adding would cut the number down.
  for (const [item, qty] of [
    [service, 11],
    [service, 0],
    [car, 2],
  ] as const)
    await expect(
      buyer('PUT /user/buyer/v2/cart/:itemType/:itemId/qty', item, { qty }),
    ).rejects.toMatchObject({ code: 400 })

  await buyer('DELETE /user/buyer/v2/cart/:itemType/:itemId', service)
  expect((await buyer('GET /user/buyer/v2/cart')).list).toHaveLength(1)
  expect((await signIn('timur@example.com')('GET /user/buyer/v2/cart')).list).toEqual([])
})

test('what is ordered leaves the cart in the number that was ordered', async () => {
  const { signIn } = await startWorld()
  const buyer = signIn('timur@example.com')
  const [address] = (await buyer('GET /user/partner/addresses')).list
  const wish = { currency: 'USD', channel: 'bank_transfer', remark: '', addressId: address!.id }
  await buyer('POST /user/buyer/v2/cart', { item: { ...service, qty: 3 } })
  const left: number[][] = []
  // Of 3, ordering 1 leaves 2. Ordering those 2 takes the row out, rather than leaving it with 0.
  for (const qty of [1, 2]) {
    await buyer('POST /user/buyer/v2/checkout/submit', { items: [{ ...service, qty, ...wish }] })
    left.push((await buyer('GET /user/buyer/v2/cart')).list.map((item) => item.qty))
  }
  expect(left).toEqual([[2], []])
})

test('a car that is sold meanwhile stays in the cart and says why it cannot be bought', async () => {
  const { backend, signIn } = await startWorld()
  const buyer = signIn('alexey@example.com')
  await buyer('POST /user/buyer/v2/cart', { item: { ...car, qty: 1 } })
  // `findOffer` reads status 2 as sold.
  backend.db.update('vehicles', car.itemId, { status: 2 })
  expect((await buyer('GET /user/buyer/v2/cart')).list[0]).toMatchObject({
    purchasable: false,
    reason: 'Sold',
  })
  const again = buyer('POST /user/buyer/v2/cart', { item: { ...car, qty: 1 } })
  await expect(again).rejects.toMatchObject({ message: 'Sold' })
})

test('a car that the buyer has ordered cannot be bought again', async () => {
  const { backend, signIn } = await startWorld()
  const buyer = signIn('alexey@example.com')
  // An order in this state isn't cancelled, so its car counts as ordered by this buyer.
  const { list: orders } = await buyer('GET /user/buyer/v2/orders', { status: 'PENDING_CONTRACT' })
  const ordered = { ...car, itemId: orders[0]!.vehicleId, qty: 1 }
  const reason = 'You have already ordered this car'
  const add = buyer('POST /user/buyer/v2/cart', { item: ordered })
  await expect(add).rejects.toMatchObject({ message: reason })

  const { userId } = await buyer('GET /common/auth/me')
  // Written straight into the table, since the route has just refused this car.
  backend.db.insert('cart', { userId, ...ordered })
  const { list } = await buyer('GET /user/buyer/v2/cart')
  expect(list).toMatchObject([{ purchasable: false, reason }])
})

test('nobody buys from the own shop, from one whose accounts are frozen, or what does not exist', async () => {
  const { backend, signIn } = await startWorld()
  const dealer = signIn('13800000021')
  const add = (itemId: number) =>
    dealer('POST /user/buyer/v2/cart', { item: { ...car, itemId, qty: 1 } })
  await expect(add(car.itemId)).rejects.toMatchObject({ message: 'Sold by your own shop' })
  // An unknown car is not found, which differs from a refusal with a reason.
  await expect(add(99)).rejects.toMatchObject({ code: 65 })
  // The id is fetched as the dealer before the freeze sets in.
  setFrozen(backend, (await dealer('GET /common/auth/me')).userId, true)
  const late = signIn('timur@example.com')('POST /user/buyer/v2/cart', { item: { ...car, qty: 1 } })
  await expect(late).rejects.toMatchObject({ message: 'No longer on offer' })
})

test('whatever others do with the same things, a cart stays as it is', async () => {
  const { signIn } = await startWorld()
  const [buyer, stranger] = [signIn('alexey@example.com'), signIn('timur@example.com')]
  // Both carts hold the same service in the same number, so a statement that forgot the user would
  // show up in the buyer's 4.
  for (const client of [buyer, stranger])
    await client('POST /user/buyer/v2/cart', { item: { ...service, qty: 4 } })
  const quantities = async () =>
    (await buyer('GET /user/buyer/v2/cart')).list.map((item) => item.qty)

  await stranger('PUT /user/buyer/v2/cart/:itemType/:itemId/qty', service, { qty: 5 })
  expect(await quantities()).toEqual([4])
  const [address] = (await stranger('GET /user/partner/addresses')).list
  const wish = { currency: 'USD', channel: 'bank_transfer', remark: '', addressId: address!.id }
  // Ordering 2 of the stranger's 5 lowers a row; the DELETE below covers taking one out.
  await stranger('POST /user/buyer/v2/checkout/submit', {
    items: [{ ...service, qty: 2, ...wish }],
  })
  expect(await quantities()).toEqual([4])
  await stranger('DELETE /user/buyer/v2/cart/:itemType/:itemId', service)
  expect(await quantities()).toEqual([4])
})
