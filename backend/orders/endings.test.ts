/*
 * Follows orders to their ends by moving the clock of a test world: silence, missing signatures,
 * missing receipts and complaints each run out on a day that both sides can read. The helpers
 * bring an order to the point where a wait begins, and the tests then step to just before and just
 * after its end. The dates follow from a world that starts on October 15, 2026, so ten days lead
 * to October 25 and sixty to December 14. Some tests also leave the backend off for a while or
 * start a second one on the same data, to see that waits survive this.
 */
import { expect, onTestFinished, test } from 'vitest'
import type { Backend } from '../core/backend'
import { DAY, HOUR, MINUTE } from '../core/clock'
import { passTime } from '../core/later'
import { createBackend } from '../server'
import {
  BUYER,
  CAR,
  car,
  confirmCar,
  DEALER,
  expectStatus,
  order,
  pay,
  questionNextOrder,
  read,
  signAll,
  upload,
} from '../testing/trade'
import { startWorld, type World } from '../testing/world'

/**
 * Goes through the whole way to a paid car, in the order that the statuses demand: confirmed by
 * the dealer, signed by both sides, then paid. What is given as offer changes the confirmation,
 * such as OFFLINE. The first call sees to it that the receipt is accepted; tests that want it
 * turned down pass true instead.
 */
async function paidCar(world: World, offer = {}, itemId = CAR): Promise<number> {
  questionNextOrder(world, false)
  const id = await order(world.signIn(BUYER), car(itemId))
  await confirmCar(world, id, offer)
  await signAll(world, id)
  world.pass(20)
  await pay(world, id)
  return id
}

/**
 * The port is empty because an offline order leaves from none that the platform knows, and
 * confirmVehicle stores it so.
 */
const OFFLINE = { offline: true, departurePort: '' }

const complain = ({ signIn }: World, id: number, description = 'A scratch') =>
  signIn(BUYER)('POST /user/buyer/v2/orders/:id/dispute', { id }, { description, imageKeys: [] })

const write = ({ signIn }: World, id: number, content: string) =>
  signIn(BUYER)(
    'POST /user/conversations/:id/messages',
    { id },
    { msgType: 'text', content, fileUrl: '', fileName: '', fileSize: 0 },
  )

/**
 * The remark is where a buyer can name the car. Left empty, it makes a simulated shop ask for it
 * in the chat.
 */
async function paidService(world: World, remark = ''): Promise<number> {
  questionNextOrder(world, false)
  const id = await order(world.signIn(BUYER), { remark })
  await pay(world, id)
  return id
}

/** What an account was told last. Sessions are over before some orders are, so each call signs in anew. */
const newest = async ({ signIn }: World, contact: string) => {
  // The list starts with the newest. Whatever follows the colon of a title is cut off, so that
  // expectations need not know the order.
  const { title, content } = (await signIn(contact)('GET /user/notifications')).list[0]!
  return `${title.split(':')[0]}: ${content}`
}

const UNCONFIRMED =
  'Order completed: Completed without the buyer’s confirmation. If anything is wrong, please contact support'

// Delivered on October 15, the car has ten days. They end at a fixed hour, 11:00 UTC, and not
// exactly 240 hours after the delivery.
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
  // Ten days later it is October 25, but not yet 11:00, so the order still waits; three hours more
  // take it past the end.
  pass(10 * DAY)
  await expectStatus(signIn(BUYER), id, 'DELIVERED')
  pass(3 * HOUR)
  // The day stays readable after the end, which tells this completion from one by the buyer: that
  // leaves completesAt empty.
  expect(await read(signIn(BUYER), id)).toMatchObject({
    status: 'COMPLETED',
    completesAt: '2026-10-25T11:00:00Z',
  })
  for (const contact of [BUYER, DEALER]) expect(await newest(world, contact)).toBe(UNCONFIRMED)
})

const UNSIGNED = 'Order cancelled: No contract was fully signed in time'
/**
 * Once the dealer has confirmed, the buyer may have read the account in the proforma invoice, so
 * the notice has to think of money on its way.
 */
const ONCE_CONFIRMED = `${UNSIGNED}.\nIf money has been sent, please contact support`
const unlessSigned = (day: string) =>
  `Unless both sides have signed, the order will be cancelled on ${day}`

// Plays two orders of the same car one after the other. The first is never confirmed; the second
// gets a new last day with each real step, and none for half a step or a repeated one.
test('a car is free again when nobody confirms it, and when no step to its contract comes within ten days', async () => {
  const world = await startWorld()
  const { backend, pass, signIn } = world
  const lastDayOf = async (id: number) => (await read(signIn(BUYER), id)).endsAt.slice(0, 10)
  // Nobody acts for the shop.
  backend.db.run('update users set isSample = 0 where phone = :DEALER', { DEALER })
  const forgotten = await order(signIn(BUYER), car())
  expect(await lastDayOf(forgotten)).toBe('2026-10-25')
  pass(10 * DAY)
  await expectStatus(signIn(BUYER), forgotten, 'PENDING_PAYMENT')
  // The hour is now past the one at which a day ends. That is why the ten days counted below run
  // to a date one later than plain addition gives.
  pass(4 * HOUR)
  for (const contact of [BUYER, DEALER]) expect(await newest(world, contact)).toBe(UNSIGNED)

  const id = await order(signIn(BUYER), car())
  pass(5 * DAY)
  await confirmCar(world, id)
  // Confirmed on October 30 in the afternoon: ten days end on November 9 after 11:00, so the next
  // end of a day is that of November 10.
  expect(await newest(world, BUYER)).toBe(`Contract to sign: ${unlessSigned('November 10')}`)
  pass(5 * DAY)
  const sign = async (documentType: 'CONTRACT' | 'INVOICE') => {
    const fileKey = await upload(world, BUYER, 'scan.pdf')
    const body = { documentType, fileKey }
    await signIn(BUYER)('POST /user/buyer/v2/orders/:id/contract/upload', { id }, body)
  }
  await sign('CONTRACT')
  // The invoice is still unsigned, so the buyer's step is not complete and the day does not move.
  expect(await lastDayOf(id)).toBe('2026-11-10')
  await sign('INVOICE')
  // With both papers in on November 4, the step counts, and the wait begins anew until November
  // 15.
  expect(await newest(world, DEALER)).toBe(`Buyer has signed: ${unlessSigned('November 15')}`)
  // A better scan is no new step.
  pass(5 * DAY)
  await sign('INVOICE')
  expect(await lastDayOf(id)).toBe('2026-11-15')
  // From November 9 to November 15, past the hour at which the day ends.
  pass(6 * DAY)
  expect(await read(signIn(BUYER), id)).toMatchObject({ status: 'CANCELLED', endsAt: '' })
  for (const contact of [BUYER, DEALER]) expect(await newest(world, contact)).toBe(ONCE_CONFIRMED)
  // Another buyer can have the same car only if its lock was released; otherwise the checkout
  // would say that it is gone.
  await order(signIn('marina@example.com'), car())
})

test('a service that is not paid ends after ten days, and its price stays once money may have been sent', async () => {
  const world = await startWorld()
  const { pass, signIn } = world
  // The receipt of this order is to be turned down, so that paying does not end the wait but
  // starts a new one.
  questionNextOrder(world, true)
  const id = await order(signIn(BUYER), {})
  const lastDay = 'Without a receipt, the order will be cancelled on October'
  expect(await newest(world, BUYER)).toBe(`Please pay: ${lastDay} 25`)
  const [inChinese] = (await signIn(BUYER, 'zh')('GET /user/notifications')).list
  // The Chinese title has a full-width colon, at which newest would not cut, so the title is
  // matched by itself.
  expect(inChinese!.title).toMatch(/^请付款：/)
  pass(5 * DAY)
  await pay(world, id)
  // Sent on October 20 and turned down, the receipt gives the buyer ten more days, until October
  // 30.
  expect(await newest(world, BUYER)).toContain(`${lastDay} 30`)
  const { status, items } = await read(signIn(BUYER), id)
  expect(status).toBe('PENDING_PAYMENT')
  const price = { unitPrice: 9000, amount: 0, itemId: items[0]!.itemRowId }
  // The order is back to waiting for money, yet its price is fixed: the buyer may have transferred
  // the old amount.
  await expect(
    signIn('13800000001')('PUT /user/dealer/v2/orders/:id/price', { id }, price),
  ).rejects.toMatchObject({ code: 409 })
  // October 20 and eleven days make October 31, one day past the new end.
  pass(11 * DAY)
  await expectStatus(signIn(BUYER), id, 'CANCELLED')
  expect(await newest(world, BUYER)).toContain('No readable receipt came in time')
})

// Four orders wait for different things while the backend is off twice for twenty days. A missed
// day is put off once, and a second miss without a step in between counts.
test('a day that passed while the backend was off comes again, once for each step', async () => {
  const world = await startWorld()
  const { backend, pass, signIn } = world
  const unsigned = await order(signIn(BUYER), car(1002))
  pass(MINUTE)
  const id = await paidCar(world)
  pass(3 * MINUTE)
  const disputed = await paidService(world)
  await complain(world, disputed)
  questionNextOrder(world, true)
  const unpaid = await order(signIn(BUYER), {})
  // Moves the clock without running what falls due on the way, as when the backend is off; the
  // single second afterwards then finds all of it late at once.
  const startAfter = (days: number) => {
    backend.clock.moveTo!(backend.clock.now() + days * DAY * 1000)
    pass(1)
  }
  startAfter(20)
  // It is November 4 now. The missed October 25 is replaced by ten days from the start, which is
  // November 14.
  expect(await read(signIn(BUYER), id)).toMatchObject({
    status: 'DELIVERED',
    completesAt: '2026-11-14T11:00:00Z',
  })
  const { list } = await signIn(BUYER)('GET /user/notifications')
  expect(list.map(({ content }) => content)).toEqual(
    expect.arrayContaining([
      unlessSigned('November 14'),
      expect.stringMatching(/confirmation.* November 14$/),
    ]),
  )
  await expectStatus(signIn(BUYER), unsigned, 'PENDING_CONTRACT')
  await expectStatus(signIn(BUYER), disputed, 'DISPUTED')
  // The receipt, turned down again, is a step of its own. Its day, November 14, is missed as well,
  // and may be put off once more, to December 4.
  await pay(world, unpaid)
  startAfter(20)
  await expectStatus(signIn(BUYER), unpaid, 'PENDING_PAYMENT')
  const { list: later } = await signIn(BUYER)('GET /user/notifications')
  // Who has paid is not asked for the money again.
  expect(later.find(({ refId }) => refId === unpaid)).toMatchObject({
    type: 'order_receipt_rejected',
    content: 'Without a receipt, the order will be cancelled on December 4',
  })
  // Neither of these orders had a step since its day was put off, so the second miss on November
  // 24 ends both the delivery and the unsigned contract. The complaint just closes, and its
  // service goes back to waiting.
  await expectStatus(signIn(BUYER), id, 'COMPLETED')
  await expectStatus(signIn(BUYER), disputed, 'PAID')
  await expectStatus(signIn(BUYER), unsigned, 'CANCELLED')
})

// Nobody tells the platform when such a car arrives, so the wait is sixty days and starts with the
// payment: October 15 leads to December 14.
test('a car that buyer and dealer transport themselves waits for its buyer’s word from the payment on', async () => {
  const world = await startWorld()
  const { pass, signIn } = world
  const id = await paidCar(world, OFFLINE)
  expect(await newest(world, BUYER)).toBe(
    'Payment confirmed: Without the buyer’s confirmation, the order will be completed on December 14',
  )
  // December 13, a day before the end.
  pass(59 * DAY)
  await expectStatus(signIn(BUYER), id, 'PAID')
  const { list } = await signIn(BUYER)('GET /user/buyer/v2/orders/:id/logistics', { id })
  expect(list).toEqual([])
  pass(2 * DAY)
  await expectStatus(signIn(BUYER), id, 'COMPLETED')
  expect(await newest(world, DEALER)).toBe(UNCONFIRMED)

  const other = await startWorld()
  const confirmed = await paidCar(other, OFFLINE)
  await other.signIn(BUYER)('POST /user/buyer/v2/orders/:id/confirm-delivery', { id: confirmed })
  // The event planned at the payment still comes due, but finds an order that no longer waits for
  // its buyer, and must change nothing.
  other.pass(61 * DAY)
  expect(await read(other.signIn(BUYER), confirmed)).toMatchObject({
    status: 'COMPLETED',
    completesAt: '',
  })
})

/** The state of a world under a new backend, as after an update. */
async function startAgain({ backend }: World): Promise<Backend> {
  // Closed first, so that two backends never hold the same data. The old world is of no use
  // afterwards: whatever has to be compared must be read before, and time is passed on the
  // returned backend.
  backend.db.close()
  const { settings, clock } = backend
  const { backend: next, server } = await createBackend({ ...settings, clock })
  onTestFinished(() => server.close())
  return next
}

// Builds orders in different waits, strips them of their days and planned events, and expects the
// next start to give both back.
test('orders that waited before they had a last day get one at the next start', async () => {
  const world = await startWorld()
  const { backend, pass, signIn } = world
  const { db } = backend
  const delivered = await paidCar(world)
  pass(3 * MINUTE)
  const unpaid = await order(signIn('marina@example.com'), { itemId: 2 })
  const unconfirmed = await order(signIn('marina@example.com'), car(1002))
  questionNextOrder(world, false)
  const disputed = await paidCar(world, OFFLINE, 1005)
  await complain(world, disputed)
  // None of the orders made above had a receipt turned down, so this one comes from the data that
  // the world starts with.
  const sample = db.one<{ id: number }>(
    "select orderId as id from payments where status = 'REJECTED' and endsAt <> ''",
  )!
  const { endsAt } = db.one<{ endsAt: string }>(
    'select endsAt from payments where orderId = :id',
    sample,
  )!

  // As the tables and the planned events were before.
  db.run("update payments set endsAt = ''")
  db.run("update orders set endsAt = '', completesAt = ''")
  // awaitSilentBuyers has to turn this back into PAID, as the platform never ships what goes
  // offline.
  db.run("update orders set status = 'SHIPPED' where logisticsMode = 'offline' and status = 'PAID'")
  db.run(
    "delete from later where name in ('contract is overdue', 'buyer is silent about a delivery')",
  )
  // The column was emptied above, so the day of this payment survives only in the data of its
  // event, and has to be taken from there.
  db.run(
    "update later set data = :data where name = 'payment is overdue' and data ->> 'orderId' = :id",
    {
      ...sample,
      data: { orderId: sample.id, rejections: 1, endsAt: Date.parse(endsAt), isPutOff: false },
    },
  )
  const noticesOf = (backend: Backend) =>
    backend.db.one(
      "select count(*) from notices join users on userId = users.id where email = 'marina@example.com'",
    )
  // This buyer has only the unpaid and the unconfirmed order, and giving those a day must not send
  // her a new notice.
  const before = noticesOf(world.backend)
  const next = await startAgain(world)

  // Joins three days into one text. Being equal to a single date thus also proves that the other
  // two are empty.
  const dates = next.db.all<{ id: number; date: string }>(
    `select orders.id, completesAt || orders.endsAt || coalesce(payments.endsAt, '') as date
     from orders left join payments on orderId = orders.id where date <> ''`,
  )
  expect(dates).toContainEqual({ id: sample.id, date: endsAt })
  expect(dates).toContainEqual({ id: delivered, date: '2026-10-25T11:00:00Z' })
  expect(dates).toContainEqual({ id: disputed, date: '2026-12-14T11:00:00Z' })
  for (const id of [unpaid, unconfirmed])
    expect(dates).toContainEqual({ id, date: '2026-10-25T11:00:00Z' })
  expect(noticesOf(next)).toEqual(before)
  // The order in dispute does not count here, so this is another offline one from the starting
  // data, back from SHIPPED.
  const offline = next.db.one<{ status: string; completesAt: string }>(
    "select status, completesAt from orders where logisticsMode = 'offline' and status = 'PAID'",
  )
  expect(offline).toEqual({ status: 'PAID', completesAt: '2026-12-14T11:00:00Z' })
  // October 26 is past the ten-day waits. The complaint has closed by then too, but its offline
  // car goes on waiting until December 14.
  passTime(next, 11 * DAY)
  const statusOf = (id: number) =>
    next.db.one<{ status: string }>('select status from orders where id = :id', { id })!.status
  expect([sample.id, delivered, unpaid, unconfirmed, disputed].map(statusOf)).toEqual([
    ...['CANCELLED', 'COMPLETED', 'CANCELLED', 'CANCELLED', 'PAID'],
  ])
})

test('a service that nobody has done, and a complaint planned to close within minutes, go on waiting', async () => {
  const world = await startWorld()
  const { db } = world.backend
  const service = await paidService(world)
  const car = await paidCar(world)
  world.pass(3 * MINUTE)
  await complain(world, car)

  // A real shop's service was delivered within a minute, and a complaint closed after three.
  db.run('update users set isSample = 0 where dealerId = 1')
  // Without a sample user at its dealer the service counts as not brought, so the start has to set
  // it back to PAID and give it sixty days.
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
  // The closing was set to three minutes ahead. That the complaint is still open after two days
  // shows that the start has moved it.
  passTime(next, 2 * DAY)
  expect(statuses()).toEqual(['PAID', 'DISPUTED'])
  passTime(next, 2 * DAY)
  // After four days the complaint is closed. The car had been delivered, so its order completes,
  // while the service still has most of its sixty days.
  expect(statuses()).toEqual(['PAID', 'COMPLETED'])
})

test('a complaint reaches the dealer in the buyer’s words, and is closed after three days with the way to support', async () => {
  const world = await startWorld()
  const { pass, signIn } = world
  const id = await paidCar(world)
  pass(3 * MINUTE)
  // The blanks around the words are there to be trimmed: the notice quotes them without.
  await complain(world, id, ' Not what was promised ')
  expect(await newest(world, DEALER)).toBe('After-sales request: “Not what was promised”')
  await expect(
    signIn(BUYER)('POST /user/buyer/v2/orders/:id/confirm-delivery', { id }),
  ).rejects.toMatchObject({ message: expect.stringContaining('after-sales request') })

  // Nobody has the shop open, so that a simulated dealer asks.
  pass(MINUTE)
  const chats = () => signIn(BUYER)('GET /user/conversations')
  expect((await chats()).list[0]!.lastMessage).toMatch(/sorry.+What would settle it for you\?$/)
  // With the minute above, this stops just short of three days; the next hour crosses them.
  pass(3 * DAY - HOUR)
  await expectStatus(signIn(BUYER), id, 'DISPUTED')
  pass(HOUR)
  // Closed by the end of the complaint and not by silence, so no day is left, while the time of
  // the dispute stays on record.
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

test('a complaint about what has not come leaves its order open, until the day that it had', async () => {
  const world = await startWorld()
  const { pass, signIn } = world
  const id = await paidCar(world, OFFLINE)
  const waits = {
    status: 'PAID',
    completesAt: '2026-12-14T11:00:00Z',
    timeline: { disputedAt: '' },
  }
  // Twice, to show that a closed complaint neither uses up nor lengthens the wait: the order
  // returns to PAID with the same day, and the mark of the dispute is cleared.
  for (let times = 0; times < 2; times++) {
    await complain(world, id)
    pass(3 * DAY)
    expect(await read(signIn(BUYER), id)).toMatchObject(waits)
  }
  // Six days went into the complaints, so this is December 13, the day before the last.
  pass(53 * DAY)
  await complain(world, id)
  pass(DAY + HOUR)
  // An order in dispute does not wait for its buyer, so its last day cannot complete it.
  await expectStatus(signIn(BUYER), id, 'DISPUTED')
  pass(2 * DAY)
  // The complaint closes on December 16. The last day has passed by then, so the order completes
  // and does not go back to PAID.
  expect(await read(signIn(BUYER), id)).toMatchObject({
    status: 'COMPLETED',
    completesAt: '',
    timeline: { disputedAt: expect.stringMatching(/^2026/) },
  })
})

test('a simulated shop does a service after a complaint, too, and asks for no car that it knows', async () => {
  const world = await startWorld()
  const { pass, signIn } = world
  const id = await paidService(world)
  pass(MINUTE)
  const chat = async () => (await signIn(BUYER)('GET /user/conversations')).list[0]!
  // The car is named before the complaint, and the shop must still know it three days later.
  await write(world, (await chat()).id, 'The white X3')
  await complain(world, id)
  pass(3 * DAY)
  await expectStatus(signIn(BUYER), id, 'PAID')
  pass(MINUTE)
  expect((await chat()).lastMessage).not.toContain('which car')
  pass(MINUTE)
  await expectStatus(signIn(BUYER), id, 'DELIVERED')
  expect((await chat()).lastMessage).toMatch(/ · The white X3$/)

  // Whoever has not named it is asked again, and has a day again.
  const unanswered = await paidService(world)
  pass(MINUTE)
  await complain(world, unanswered)
  // Three days go to the complaint and 23 hours to the new question, so the day that the shop
  // grants for an answer is not over.
  pass(4 * DAY - HOUR)
  expect((await chat()).lastMessage).toContain('which car')
  await expectStatus(signIn(BUYER), unanswered, 'PAID')
  await write(world, (await chat()).id, 'The blue one')
  pass(2 * MINUTE)
  await expectStatus(signIn(BUYER), unanswered, 'DELIVERED')
  expect((await chat()).lastMessage).toMatch(/ · The blue one$/)
})

test('a simulated shop does a service for the car that it was told, and says so', async () => {
  const world = await startWorld()
  const { pass, signIn } = world
  // The line break is there on purpose: the chat below has to show the remark in one line.
  const id = await paidService(world, 'BMW X3,\nVIN LBV1Z3100KMB00001')
  pass(MINUTE)
  await expectStatus(signIn(BUYER), id, 'PAID')
  pass(MINUTE)
  // A service that is done has the ten days of a delivery, and no longer the sixty that began with
  // its payment.
  expect(await read(signIn(BUYER), id)).toMatchObject({
    status: 'DELIVERED',
    completesAt: '2026-10-25T11:00:00Z',
  })
  // A dot does not match a line break, so the pattern demands the advice and the day in two
  // separate lines.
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
  // The answer in the chat does what the remark does elsewhere: the shop goes on within two
  // minutes, long before its day is over.
  await write(world, chat!.id, 'The white X3')
  pass(2 * MINUTE)
  await expectStatus(signIn(BUYER), id, 'DELIVERED')
  const last = async () => (await signIn(BUYER)('GET /user/conversations')).list[0]!.lastMessage
  expect(await last()).toMatch(/ · The white X3$/)

  const silent = await paidService(world)
  // Nobody answers this time. An hour before the end of the day the shop still waits; then it does
  // the service all the same and says what it was not told.
  pass(DAY - HOUR)
  await expectStatus(signIn(BUYER), silent, 'PAID')
  pass(HOUR)
  await expectStatus(signIn(BUYER), silent, 'DELIVERED')
  expect(await last()).toContain('you have not told us for which car')
})
