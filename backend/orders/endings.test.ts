import { expect, onTestFinished, test } from 'vitest'
import type { Backend } from '../core/backend'
import { DAY, HOUR, MINUTE } from '../core/clock'
import { passTime } from '../core/later'
import { createBackend } from '../server'
import {
  BUYER,
  car,
  confirmCar,
  DEALER,
  expectStatus,
  order,
  pay,
  questionNextOrder,
  read,
  signAll,
} from '../testing/trade'
import { startWorld, type World } from '../testing/world'

async function paidCar(world: World, offer = {}): Promise<number> {
  questionNextOrder(world, false)
  const id = await order(world.signIn(BUYER), car())
  await confirmCar(world, id, offer)
  await signAll(world, id)
  world.pass(20)
  await pay(world, id)
  return id
}

async function paidService(world: World, remark = ''): Promise<number> {
  questionNextOrder(world, false)
  const id = await order(world.signIn(BUYER), { remark })
  await pay(world, id)
  return id
}

/** What an account was told last. Sessions are over before some orders are, so each call signs in anew. */
const newest = async ({ signIn }: World, contact: string) => {
  const { title, content } = (await signIn(contact)('GET /user/notifications')).list[0]!
  return `${title.split(':')[0]}: ${content}`
}

const UNCONFIRMED =
  'Order completed: Completed without the buyer’s confirmation. If anything is wrong, please contact support'

test('a delivered car whose buyer stays silent is completed on the day that both sides have read', async () => {
  const world = await startWorld()
  const { pass, signIn } = world
  const id = await paidCar(world)
  pass(3 * MINUTE)
  expect(await read(signIn(BUYER), id)).toMatchObject({
    status: 'DELIVERED',
    completesAt: '2026-10-25T11:00:00Z',
  })
  for (const contact of [BUYER, DEALER])
    expect(await newest(world, contact)).toBe(
      'Delivered: Without the buyer’s confirmation, the order will be completed on October 25',
    )
  pass(10 * DAY)
  await expectStatus(signIn(BUYER), id, 'DELIVERED')
  pass(3 * HOUR)
  expect(await read(signIn(BUYER), id)).toMatchObject({
    status: 'COMPLETED',
    completesAt: '2026-10-25T11:00:00Z',
  })
  for (const contact of [BUYER, DEALER]) expect(await newest(world, contact)).toBe(UNCONFIRMED)
})

test('a day that passed while the backend was off comes again, once', async () => {
  const world = await startWorld()
  const { backend, pass, signIn } = world
  const id = await paidCar(world)
  pass(3 * MINUTE)
  const disputed = await paidService(world)
  const complaint = { description: 'A scratch', imageKeys: [] }
  await signIn(BUYER)('POST /user/buyer/v2/orders/:id/dispute', { id: disputed }, complaint)
  const startAfter = (days: number) => {
    backend.clock.moveTo!(backend.clock.now() + days * DAY * 1000)
    pass(1)
  }
  startAfter(20)
  expect(await read(signIn(BUYER), id)).toMatchObject({
    status: 'DELIVERED',
    completesAt: '2026-11-14T11:00:00Z',
  })
  expect(await newest(world, BUYER)).toContain('November 14')
  await expectStatus(signIn(BUYER), disputed, 'DISPUTED')
  startAfter(20)
  for (const ended of [id, disputed]) await expectStatus(signIn(BUYER), ended, 'COMPLETED')
})

test('a car that buyer and dealer transport themselves waits for its buyer’s word from the payment on', async () => {
  const world = await startWorld()
  const { pass, signIn } = world
  const offline = { offline: true, departurePort: '' }
  const id = await paidCar(world, offline)
  expect(await newest(world, BUYER)).toBe(
    'Payment confirmed: Without the buyer’s confirmation, the order will be completed on December 14',
  )
  pass(59 * DAY)
  await expectStatus(signIn(BUYER), id, 'PAID')
  const { list } = await signIn(BUYER)('GET /user/buyer/v2/orders/:id/logistics', { id })
  expect(list).toEqual([])
  pass(2 * DAY)
  await expectStatus(signIn(BUYER), id, 'COMPLETED')
  expect(await newest(world, DEALER)).toBe(UNCONFIRMED)

  const other = await startWorld()
  const confirmed = await paidCar(other, offline)
  await other.signIn(BUYER)('POST /user/buyer/v2/orders/:id/confirm-delivery', { id: confirmed })
  other.pass(61 * DAY)
  expect(await read(other.signIn(BUYER), confirmed)).toMatchObject({
    status: 'COMPLETED',
    completesAt: '',
  })
})

/** The state of a world under a new backend, as after an update. */
async function startAgain({ backend }: World): Promise<Backend> {
  backend.db.close()
  const { settings, clock } = backend
  const { backend: next, server } = await createBackend({ ...settings, clock })
  onTestFinished(() => server.close())
  return next
}

test('orders that waited before they had a last day get one at the next start', async () => {
  const world = await startWorld()
  const { backend, pass, signIn } = world
  const { db } = backend
  const delivered = await paidCar(world)
  pass(3 * MINUTE)
  const unpaid = await order(signIn('marina@example.com'), { itemId: 2 })
  const sample = db.one<{ id: number }>(
    "select orderId as id from payments where status = 'REJECTED' and endsAt <> ''",
  )!
  const { endsAt } = db.one<{ endsAt: string }>(
    'select endsAt from payments where orderId = :id',
    sample,
  )!

  // As the tables and the planned events were before.
  db.run("update payments set endsAt = ''")
  db.run("update orders set completesAt = ''")
  db.run("update orders set status = 'SHIPPED' where logisticsMode = 'offline' and status = 'PAID'")
  db.run("delete from later where name = 'buyer is silent about a delivery'")
  db.run(
    "update later set data = :data where name = 'payment is overdue' and data ->> 'orderId' = :id",
    {
      ...sample,
      data: { orderId: sample.id, rejections: 1, endsAt: Date.parse(endsAt), isPutOff: false },
    },
  )
  const next = await startAgain(world)

  const dates = next.db.all<{ id: number; date: string }>(
    `select orders.id, completesAt || coalesce(payments.endsAt, '') as date
     from orders left join payments on orderId = orders.id where date <> ''`,
  )
  expect(dates).toContainEqual({ id: sample.id, date: endsAt })
  expect(dates).toContainEqual({ id: delivered, date: '2026-10-25T11:00:00Z' })
  expect(dates.map(({ id }) => id)).not.toContain(unpaid)
  const offline = next.db.one<{ status: string; completesAt: string }>(
    "select status, completesAt from orders where logisticsMode = 'offline' and status <> 'COMPLETED'",
  )
  expect(offline).toEqual({ status: 'PAID', completesAt: '2026-12-14T11:00:00Z' })
  passTime(next, 11 * DAY)
  const statusOf = (id: number) =>
    next.db.one<{ status: string }>('select status from orders where id = :id', { id })!.status
  expect([sample.id, delivered].map(statusOf)).toEqual(['CANCELLED', 'COMPLETED'])
})

test('a service that nobody has done, and a complaint planned to close within minutes, go on waiting', async () => {
  const world = await startWorld()
  const { db } = world.backend
  const service = await paidService(world)
  const car = await paidCar(world)
  world.pass(3 * MINUTE)
  const complaint = { description: 'A scratch', imageKeys: [] }
  await world.signIn(BUYER)('POST /user/buyer/v2/orders/:id/dispute', { id: car }, complaint)

  // A real shop's service was delivered within a minute, and a complaint closed after three.
  db.run('update users set isSample = 0 where dealerId = 1')
  db.run("update orders set status = 'DELIVERED', completesAt = '' where id = :service", {
    service,
  })
  db.run("update later set at = :soon where name = 'dispute is settled'", {
    soon: world.backend.clock.now() + 3 * MINUTE * 1000,
  })
  const next = await startAgain(world)

  const statuses = () =>
    [service, car].map(
      (id) =>
        next.db.one<{ status: string }>('select status from orders where id = :id', { id })!.status,
    )
  passTime(next, 2 * DAY)
  expect(statuses()).toEqual(['PAID', 'DISPUTED'])
  passTime(next, 2 * DAY)
  expect(statuses()).toEqual(['PAID', 'COMPLETED'])
})

test('a complaint reaches the dealer in the buyer’s words, and is closed after three days with the way to support', async () => {
  const world = await startWorld()
  const { pass, signIn } = world
  const id = await paidCar(world, { offline: true, departurePort: '' })
  const dispute = { description: ' Not what was promised ', imageKeys: [] }
  await signIn(BUYER)('POST /user/buyer/v2/orders/:id/dispute', { id }, dispute)
  expect(await newest(world, DEALER)).toBe('After-sales request: “Not what was promised”')
  await expect(
    signIn(BUYER)('POST /user/buyer/v2/orders/:id/confirm-delivery', { id }),
  ).rejects.toMatchObject({ message: expect.stringContaining('after-sales request') })

  // Nobody has the shop open, so that a simulated dealer asks.
  pass(MINUTE)
  const chats = () => signIn(BUYER)('GET /user/conversations')
  expect((await chats()).list[0]!.lastMessage).toMatch(/sorry.+What would settle it for you\?$/)
  pass(3 * DAY - HOUR)
  await expectStatus(signIn(BUYER), id, 'DISPUTED')
  pass(HOUR)
  expect(await read(signIn(BUYER), id)).toMatchObject({
    status: 'COMPLETED',
    completesAt: '',
    timeline: { disputedAt: expect.stringMatching(/^2026/) },
  })
  for (const contact of [BUYER, DEALER])
    expect(await newest(world, contact)).toBe(
      'After-sales case closed: If anything is still open, please contact support.\n“Not what was promised”',
    )
})

test('a simulated shop does a service for the car that it was told, and says so', async () => {
  const world = await startWorld()
  const { pass, signIn } = world
  const id = await paidService(world, 'BMW X3,\nVIN LBV1Z3100KMB00001')
  pass(MINUTE)
  await expectStatus(signIn(BUYER), id, 'PAID')
  pass(MINUTE)
  expect(await read(signIn(BUYER), id)).toMatchObject({
    status: 'DELIVERED',
    completesAt: '2026-10-25T11:00:00Z',
  })
  expect(await newest(world, BUYER)).toMatch(
    /^Service done: The service is done\. Check .+\n.+ 25$/,
  )
  const { list } = await signIn(BUYER)('GET /user/conversations')
  expect(list[0]!.lastMessage).toMatch(
    /^The service is done: VM\S+ · BMW X3, VIN LBV1Z3100KMB00001$/,
  )
})

test('a simulated shop that was told no car asks for it, and waits for an answer or a day', async () => {
  const world = await startWorld()
  const { pass, signIn } = world
  const id = await paidService(world)
  pass(HOUR)
  await expectStatus(signIn(BUYER), id, 'PAID')
  const [chat] = (await signIn(BUYER)('GET /user/conversations')).list
  expect(chat!.lastMessage).toContain('which car is it for?')
  const message = {
    msgType: 'text',
    content: 'The white X3',
    fileUrl: '',
    fileName: '',
    fileSize: 0,
  }
  await signIn(BUYER)('POST /user/conversations/:id/messages', chat!, message as never)
  pass(2 * MINUTE)
  await expectStatus(signIn(BUYER), id, 'DELIVERED')
  const last = async () => (await signIn(BUYER)('GET /user/conversations')).list[0]!.lastMessage
  expect(await last()).toMatch(/ · The white X3$/)

  const silent = await paidService(world)
  pass(DAY - HOUR)
  await expectStatus(signIn(BUYER), silent, 'PAID')
  pass(HOUR)
  await expectStatus(signIn(BUYER), silent, 'DELIVERED')
  expect(await last()).toContain('you have not told us for which car')
})
