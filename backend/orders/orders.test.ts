/*
 * Drives car, service and other orders through a running backend, from the checkout to delivery or
 * cancellation, with the buyer's and the dealer's calls side by side. Each test that talks to the
 * backend starts a world of its own, signs its people in by contact, places orders through the
 * shared trade helpers and then reads the result back over the API. Reviews, shipping, deadlines
 * and simulated people act when the test moves the clock with pass, which counts in seconds, so a
 * status has to be checked after the right pass. Lists of orders, news and logistics come newest
 * first, and many checks rely on taking the first entry.
 */
import { readFileSync } from 'node:fs'
import sharp from 'sharp'
import { expect, test } from 'vitest'
import { createTokens } from '../accounts/sessions'
import type { Side } from '../contracts/documents'
import { PNG_URL } from '../contracts/signature'
import { DAY } from '../core/clock'
import { LANGS } from '../core/texts'
import { createBackend } from '../server'
import {
  BUYER,
  CAR,
  car,
  confirmCar,
  DEALER,
  expectStatus,
  order,
  PICTURE,
  questionNextOrder,
  read,
  signAll,
  signatureImage,
  upload,
  wish,
} from '../testing/trade'
import { startWorld, type Client } from '../testing/world'
import { statusName, STATUSES } from './statuses'

/**
 * The dealer who sells the item that a wish without a car in it falls back to, which is why the
 * test about money changes prices under this contact and not under DEALER.
 */
const OTHER_DEALER = '13800000001'

/**
 * Gives the types of the news about one order, newest first. The page of 100 keeps older entries
 * from falling off the list, since the filter by order runs only after the page has been fetched.
 */
const newsOf = async (client: Client, id: number) => {
  const { list } = await client('GET /user/notifications', { pageSize: 100 })
  return list.filter(({ refId }) => refId === id).map(({ type }) => type)
}

// Follows one car order through its whole life. PENDING_PAYMENT is the status before the dealer
// has confirmed the car; the money is asked for later, in PAYMENT_REVIEW, when both sides have
// signed and the contract review is over.
test('a car is ordered, signed for, paid at the second try, shipped and received', async () => {
  const world = await startWorld()
  const { pass, signIn } = world
  const [buyer, dealer] = [signIn(BUYER), signIn(DEALER)]
  questionNextOrder(world, true)
  const id = await order(buyer, { ...car(), currency: 'RUB', remark: 'With winter tyres' })
  // Somebody who is not the buyer sees the car as locked as soon as it is ordered, before the
  // dealer has done anything.
  expect(await signIn('marina@example.com')('GET /common/vehicles/:id', { id: CAR })).toMatchObject(
    { locked: true },
  )
  // The dealer already has one open sample order, so the new one makes two, and it comes first in
  // the list.
  const { total, list } = await dealer('GET /user/dealer/v2/orders', {
    status: 'PENDING_PAYMENT',
    orderType: 'used_car,new_car',
  })
  expect([total, list[0]!.id]).toEqual([2, id])

  await confirmCar(world, id)
  await expectStatus(buyer, id, 'PENDING_CONTRACT')
  await signAll(world, id)
  await expectStatus(buyer, id, 'PENDING_CONTRACT_REVIEW')
  // The review of the contract needs time to pass. After it the order waits in PAYMENT_REVIEW,
  // while the payment order within it is still PENDING because no receipt has been sent.
  pass(20)
  const { paymentOrder, status } = await read(buyer, id)
  expect([status, paymentOrder!.status]).toEqual(['PAYMENT_REVIEW', 'PENDING'])

  const payment = { id: paymentOrder!.id }
  // Uploads the given number of receipts and sends them in one call. The files are uploaded anew
  // each time, so a second call never repeats the keys of the first.
  const pay = async (count: number) => {
    const files = await Promise.all(
      Array.from({ length: count }, () => upload(world, BUYER, 'receipt.jpg')),
    )
    await buyer('POST /user/buyer/v2/payment-orders/:id/proof', payment, { files })
  }
  await pay(5)
  // The limit counts what was sent before: five receipts are waiting, and one more would make six,
  // though this call brings just one.
  await expect(pay(1)).rejects.toMatchObject({ message: 'At most 5 receipts can be sent' })
  pass(20)
  // A refusal moves the receipts from proofFiles to rejectedFiles. With proofFiles empty the count
  // starts again, so the single receipt sent next is accepted even though five were sent earlier.
  expect(await buyer('GET /user/buyer/v2/payment-orders/:id', payment)).toMatchObject({
    status: 'REJECTED',
    rejectReason: expect.stringContaining('cannot be read'),
    proofFiles: [],
    rejectedFiles: Array(5).fill(expect.stringContaining('.jpg')),
  })
  await expectStatus(buyer, id, 'PAYMENT_REVIEW')
  await pay(1)
  pass(20)
  await expectStatus(buyer, id, 'PAID')
  // The same vehicle call answers each viewer differently: the buyer gets the id of the order,
  // anybody else gets 0.
  const ownOrder = async (contact: string) =>
    (await signIn(contact)('GET /common/vehicles/:id', { id: CAR }))!.ownOrderId
  expect([await ownOrder(BUYER), await ownOrder('marina@example.com')]).toEqual([id, 0])
  // Once the order is paid, a further receipt is a conflict. It is refused for the state of the
  // order, not for the number of files.
  await expect(pay(1)).rejects.toMatchObject({ code: 409 })

  pass(60)
  await expectStatus(buyer, id, 'SHIPPED')
  // Taken before the clock moves on, because the expected arrival disappears from the last stop
  // when it is reached. It is compared with the time of that stop further down.
  const [latest] = (await buyer('GET /user/buyer/v2/orders/:id/logistics', { id })).list
  pass(100)
  const { list: stops } = await dealer('GET /user/dealer/v2/orders/:id/logistics', { id })
  expect(stops.map(({ location }) => location)).toEqual([
    'Khorgos Gateway',
    'Khorgos Gateway',
    'Khorgos border crossing',
    'Ningbo',
    'Hangzhou',
  ])
  // The last stop comes when it was expected.
  expect([stops[0]!.eta, stops[0]!.eventTime]).toEqual(['', latest!.eta])
  // Kept as a function so that the same call can be made twice: the first completes the order, the
  // second must be refused and not be taken as a silent repeat.
  const confirmReceipt = () => buyer('POST /user/buyer/v2/orders/:id/confirm-delivery', { id })
  await confirmReceipt()
  await expect(confirmReceipt()).rejects.toMatchObject({
    message: 'The order is already completed',
  })
  expect(await dealer('GET /user/dealer/v2/orders/:id', { id })).toMatchObject({
    status: 'COMPLETED',
    remark: 'With winter tyres',
    vehicleConfirmed: 1,
  })
  // The exact list, read from the bottom up, also shows what sends no news to the buyer: handing
  // in a receipt, for example, adds no entry of its own.
  expect(await newsOf(buyer, id)).toEqual([
    'order_delivered',
    'order_shipped',
    'order_paid',
    'order_receipt_rejected',
    'order_payable',
    'order_contract',
  ])
  expect(await newsOf(dealer, id)).toContain('order_received')
})

test('a receipt is a picture that can be opened, whatever it is called, and a signed copy is a PDF', async () => {
  const world = await startWorld()
  const buyer = world.signIn(BUYER)
  // Places a new order for each file, so that an earlier receipt cannot influence the next result.
  // The default item is no car: it can be ordered repeatedly and has a payment order at once,
  // without a contract. A refusal is turned into its message, so one helper serves both the
  // accepted and the refused files.
  const pay = async (name: string, bytes: Buffer | string) => {
    const id = await order(buyer, {})
    const files = [await upload(world, BUYER, name, bytes)]
    const { paymentOrder } = await read(buyer, id)
    return buyer('POST /user/buyer/v2/payment-orders/:id/proof', paymentOrder!, { files }).then(
      () => 'taken',
      ({ message }) => message,
    )
  }
  const photo = sharp({ create: { width: 400, height: 300, channels: 3, background: 'teal' } })
  const jpeg = await photo.jpeg().toBuffer()
  for (const [name, bytes] of [
    ['receipt.jpg', jpeg],
    ['receipt.png', PICTURE],
    ['receipt.webp', await photo.webp().toBuffer()],
  ] as const)
    expect(await pay(name, bytes), name).toBe('taken')
  // Each file fails in its own way: no bytes, plain text under a picture's name, a drawing in SVG,
  // a JPEG that starts correctly but ends halfway, and a GIF, which is a real picture but not of
  // an accepted kind.
  for (const [name, bytes] of [
    ['empty.jpg', ''],
    ['text.png', 'Paid, believe me'],
    ['drawing.png', '<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>'],
    ['broken.jpg', jpeg.subarray(0, jpeg.length / 2)],
    ['moving.gif', await photo.gif().toBuffer()],
  ] as const)
    expect(await pay(name, bytes), name).toMatch('cannot be opened')

  const id = await order(buyer, car())
  await confirmCar(world, id)
  // The name ends in .pdf, but the content is the plain word Signed. The upload itself succeeds;
  // the refusal comes when the file is handed in as the signed contract.
  const fileKey = await upload(world, BUYER, 'contract.pdf', 'Signed')
  const sign = buyer(
    'POST /user/buyer/v2/orders/:id/contract/upload',
    { id },
    { documentType: 'CONTRACT', fileKey },
  )
  await expect(sign).rejects.toMatchObject({ message: 'Please upload a PDF' })
})

// Checks that the preview, the order, its line and its payment order agree on one whole number.
// The quantity of 7 would reveal a total that was rounded separately from the unit price.
test('money adds up in every currency, after a changed price as well', async () => {
  const world = await startWorld()
  const { signIn } = world
  const [buyer, dealer] = [signIn(BUYER), signIn(OTHER_DEALER)]
  for (const currency of ['CNY', 'USD', 'RUB', 'EUR']) {
    const item = await wish(buyer, { qty: 7, currency })
    const preview = await buyer('POST /user/buyer/v2/checkout/preview', { items: [item] })
    const id = await order(buyer, item)
    // Compares the three places that hold the sum and ties them to the unit price times 7. It
    // returns the id of the line, which the price change below needs.
    const expectSum = async (sum: number) => {
      const { amount, items, paymentOrder } = await read(buyer, id)
      expect(Number.isInteger(sum)).toBe(true)
      expect([amount, items[0]!.amount, paymentOrder!.amount]).toEqual([sum, sum, sum])
      expect(items[0]!.unitPrice * 7).toBe(sum)
      return items[0]!.itemRowId
    }
    const itemId = await expectSum(preview.units[0]!.priceFcy)
    // The amount of 5 is deliberately wrong. The sum ends up as 700, so the backend works it out
    // from the unit price and does not take the amount that was sent.
    const price = { amount: 5, itemId }
    const change = (unitPrice: number) =>
      dealer('PUT /user/dealer/v2/orders/:id/price', { id }, { ...price, unitPrice })
    // A unit price of 99.6 becomes 100, and 7 times 100 is 700. Rounding the total instead would
    // give 697, which does not fit a whole unit price.
    await change(99.6)
    // Zero, a negative price and one too large to count with are refused, and the sum of 700
    // checked afterwards shows that none of them left a trace.
    for (const unitPrice of [0, -5, 1e300])
      await expect(change(unitPrice)).rejects.toMatchObject({ code: 409 })
    await expectSum(700)
  }
})

test('a closed way to pay says why, and takes no order', async () => {
  const { signIn } = await startWorld()
  const buyer = signIn(BUYER)
  const items = [await wish(buyer, car()), await wish(buyer, {})]
  const { units } = await buyer('POST /user/buyer/v2/checkout/preview', { items })
  // Turns each way to pay into true when it is open and into its reason when it is not. The car
  // has two ways, the second closed because it is a vehicle; the other item has just one.
  const reasons = units.map(({ channelOptions }) =>
    channelOptions!.map(({ available, unavailableReason }) => available || unavailableReason),
  )
  expect(reasons).toEqual([[true, 'vehicle'], [true]])

  // Takes the second way of the car, the closed one, and uses it for both items. The submit call
  // itself succeeds and refuses each item in its own result, so a caller has to look at ok for
  // each of them.
  const [, closed] = units[0]!.channels
  const { results } = await buyer('POST /user/buyer/v2/checkout/submit', {
    items: items.map((item) => ({ ...item, channel: closed! })),
  })
  const refused = { ok: false, errMsg: 'This payment method is not available' }
  expect(results).toMatchObject([refused, refused])
})

test('the checkout says why it has not what its address names', async () => {
  const { signIn } = await startWorld()
  const buyer = signIn(BUYER)
  const items = await Promise.all(
    [
      { itemId: 99 },
      { qty: 11 },
      // An address can be typed by hand.
      { itemType: 'constructor' as 'service' },
    ].map((item) => wish(buyer, item)),
  )
  const { units } = await buyer('POST /user/buyer/v2/checkout/preview', { items })
  // An accepted unit would show up as false here, so the three texts also prove that each unit was
  // refused, in the order in which the items were sent.
  expect(units.map(({ ok, reason }) => !ok && reason)).toEqual([
    'No longer available',
    'More than can be ordered at once',
    'No longer available',
  ])
})

test('a changed price voids what was signed', async () => {
  const world = await startWorld()
  const [buyer, dealer] = [world.signIn(BUYER), world.signIn(DEALER)]
  const id = await order(buyer, car())
  const [line] = (await read(buyer, id)).items
  // Confirming can set a new price in the same step. It also adds the transport as a second line,
  // so the order amounts to 30,000 plus that line.
  await confirmCar(world, id, { itemId: line!.itemRowId, unitPrice: 30_000 })
  const { amount, items } = await read(buyer, id)
  expect(items.map(({ itemType }) => itemType)).toEqual(['used_car', 'LOGISTICS'])
  expect(amount).toBe(30_000 + items[1]!.amount)

  const sign = 'POST /user/buyer/v2/orders/:id/contract/sign'
  await buyer(sign, { id }, { documentType: 'CONTRACT', signatureImage })
  // Reads the flag from the dealer's list. It stays false after the contract alone and turns true
  // once the invoice is signed too, as the buyer has two documents to sign.
  const isDealersTurn = async () =>
    (await dealer('GET /user/dealer/v2/orders', { status: 'PENDING_CONTRACT' })).list[0]!
      .buyerSigned
  expect(await isDealersTurn()).toBe(false)
  await buyer(sign, { id }, { documentType: 'INVOICE', signatureImage })
  expect(await isDealersTurn()).toBe(true)
  // Cuts the middle part out of the contract number: a letter for the document and a number for
  // its version, such as C1 for the first contract.
  const contracts = async () =>
    (await buyer('GET /user/buyer/v2/orders/:id/contracts', { id })).list.map(
      ({ contractNo, status }) => [contractNo.split('-')[1], status],
    )
  expect((await contracts())[0]).toEqual(['C1', 'signed'])
  const change = (itemId: number) =>
    dealer('PUT /user/dealer/v2/orders/:id/price', { id }, { unitPrice: 29_500, amount: 0, itemId })
  // The price of the transport line cannot be changed by the dealer, only that of the car line.
  await expect(change(items[1]!.itemRowId)).rejects.toMatchObject({ code: 65 })
  // Whoever sells with the one who changes it sees it, too.
  await world.server.ready()
  // A second connection of the same dealer stands for the colleague. The listener is attached
  // before the price changes, as a message that arrives earlier would be lost and the test would
  // wait in vain.
  const colleague = await world.server.injectWS(`/api/ws?token=${world.tokensOf(DEALER).token}`)
  const event = new Promise((resolve) => colleague.once('message', resolve)).then(String)
  await change(line!.itemRowId)
  expect(await event).toContain('notification')
  colleague.terminate()
  // The signatures are gone and each of the three documents has moved from version 1 to version 2,
  // also the one that nobody had signed yet.
  expect(await contracts()).toEqual([
    ['C2', 'unsigned'],
    ['P2', 'unsigned'],
    ['D2', 'unsigned'],
  ])
  await signAll(world, id)
  // Once both sides have signed the new version, the price is fixed and the same change that
  // worked before is a conflict.
  await expect(change(line!.itemRowId)).rejects.toMatchObject({ code: 409 })
})

test('a buyer reads what a new price is for: the car until the contract is there, then the whole order', async () => {
  const world = await startWorld()
  const [buyer, dealer] = [world.signIn(BUYER), world.signIn(DEALER)]
  const id = await order(buyer, { ...car(), currency: 'EUR' })
  const itemId = (await read(buyer, id)).items[0]!.itemRowId
  const change = (unitPrice: number) =>
    dealer('PUT /user/dealer/v2/orders/:id/price', { id }, { unitPrice, amount: 0, itemId })
  // Keeps the part of the title before the colon, since what follows it is not under test, and
  // joins it to the full text of the message.
  const news = async () =>
    (await buyer('GET /user/notifications')).list
      .filter(({ refId }) => refId === id)
      .map(({ title, content }) => `${title.split(':')[0]}: ${content}`)
  // The clock starts on October 15 and both sides have ten days to sign, which gives October 25.
  // The line is missing from news sent before there is a contract.
  const lastDay = '.\nUnless both sides have signed, the order will be cancelled on October 25'

  await change(14_000)
  // Its reply was lost.
  await change(14_000)
  await confirmCar(world, id, { itemId, unitPrice: 20_000 })
  // The same 14,000 as at the start now counts as a change, because confirming set 20,000. Sending
  // it twice again gives one piece of news and one new version: the contract ends as C2, not C3.
  await change(14_000)
  await change(14_000)
  const { amount } = await read(buyer, id)
  expect(amount).toBeGreaterThan(14_000)
  expect(await news()).toEqual([
    `New price: The order total is now ${amount.toLocaleString('en')} EUR${lastDay}`,
    `Contract to sign: The car now costs 20,000 EUR${lastDay}`,
    'New price: The car now costs 14,000 EUR',
  ])
  const { list } = await buyer('GET /user/buyer/v2/orders/:id/contracts', { id })
  expect(list[0]!.contractNo).toMatch(/-C2$/)
})

test('either side can cancel until both have signed: the car is free again, its documents are void', async () => {
  const world = await startWorld()
  const [buyer, other, dealer] = [BUYER, 'marina@example.com', DEALER].map((contact) =>
    world.signIn(contact),
  ) as [Client, Client, Client]
  const first = await order(buyer, car())
  // Asks the preview and the submit for the same car and requires the same reason from both, so
  // that the checkout page cannot promise what the order then refuses. A refused item carries the
  // order id 0.
  const reasonOf = async (client: Client) => {
    const items = [await wish(client, car())]
    const { units } = await client('POST /user/buyer/v2/checkout/preview', { items })
    const { results } = await client('POST /user/buyer/v2/checkout/submit', { items })
    expect(results[0]).toMatchObject({ ok: false, orderId: 0, errMsg: units[0]!.reason })
    return units[0]!.reason
  }
  expect(await reasonOf(buyer)).toBe('You have already ordered this car')
  expect(await reasonOf(other)).toBe('Another buyer is in transaction')

  const asDealer = (id: number, reason: string) =>
    dealer('POST /user/dealer/v2/orders/:id/cancel', { id }, { reason })
  // A dealer must give a reason, and a blank does not count as one, because the buyer reads it as
  // the text of the news. A buyer may cancel with an empty reason, as the helper below does.
  await expect(asDealer(first, ' ')).rejects.toMatchObject({ code: 409 })
  await asDealer(first, 'Sold in the showroom')
  const { list } = await buyer('GET /user/notifications')
  expect(list[0]).toMatchObject({
    title: expect.stringMatching(/^Order cancelled: ./),
    content: 'Sold in the showroom',
  })

  const asBuyer = (client: Client, id: number) =>
    client('POST /user/buyer/v2/orders/:id/cancel', { id }, { reason: '' })
  // That this order can be placed at all shows that the cancelled one released the car. The third
  // and fourth order prove the same for the cancellations before them.
  const second = await order(other, car())
  await confirmCar(world, second)
  await asBuyer(other, second)
  const { list: papers } = await other('GET /user/buyer/v2/orders/:id/contracts', { id: second })
  // Confirming made three documents, and cancelling voids them instead of removing them, so they
  // can still be listed.
  expect(papers.map(({ status }) => status)).toEqual(['voided', 'voided', 'voided'])
  await expect(asDealer(second, 'Sold')).rejects.toMatchObject({
    message: 'The order is already cancelled',
  })

  const third = await order(buyer, car())
  await confirmCar(world, third)
  await asDealer(third, 'Sold')
  await expectStatus(buyer, third, 'CANCELLED')

  const fourth = await order(buyer, car())
  await confirmCar(world, fourth)
  await signAll(world, fourth)
  // After both signatures neither side can cancel any more, and both get the same message.
  const locked = { message: expect.stringContaining('no longer be cancelled') }
  await expect(asDealer(fourth, 'Sold')).rejects.toMatchObject(locked)
  await expect(asBuyer(buyer, fourth)).rejects.toMatchObject(locked)
})

test('a car that is signed for and not paid is free again after ten days, and both sides read why', async () => {
  const world = await startWorld()
  const { pass, signIn } = world
  questionNextOrder(world, true)
  const id = await order(signIn(BUYER), car())
  await confirmCar(world, id)
  await signAll(world, id)
  pass(20)
  // Sessions are over before the money is.
  const newest = async (contact: string) =>
    (await signIn(contact)('GET /user/notifications')).list[0]!
  // The clock of the tests begins on October 15.
  expect(await newest(BUYER)).toMatchObject({
    title: expect.stringMatching(/^Please pay/),
    content: 'Without a receipt, the order will be cancelled on October 25',
  })

  // A receipt that comes in time counts, also when it is refused: the buyer gets the same time again.
  pass(5 * DAY)
  const files = [await upload(world, BUYER, 'receipt.jpg')]
  const payment = (await read(signIn(BUYER), id)).paymentOrder!
  await signIn(BUYER)('POST /user/buyer/v2/payment-orders/:id/proof', payment, { files })
  pass(20)
  expect(await newest(BUYER)).toMatchObject({
    title: expect.stringMatching(/^Receipt not accepted/),
    content: expect.stringMatching(/cannot be read[^]*\n.* October 30$/),
  })
  const { endsAt } = (await read(signIn(BUYER), id)).paymentOrder!
  expect(endsAt).toBe('2026-10-30T11:00:00Z')
  // Ten days after the refusal the order is still open, and one more day cancels it. The two steps
  // enclose the deadline, so a change to its length in either direction is noticed.
  pass(10 * DAY)
  await expectStatus(signIn(BUYER), id, 'PAYMENT_REVIEW')
  pass(DAY)
  // The payment order is voided but keeps the refused receipt, so what the buyer had sent can
  // still be looked up after the cancellation.
  expect(await read(signIn(BUYER), id)).toMatchObject({
    status: 'CANCELLED',
    paymentOrder: { status: 'VOIDED', rejectedFiles: [expect.stringContaining('.jpg')] },
  })
  for (const contact of [BUYER, DEALER])
    expect(await newest(contact)).toMatchObject({
      title: expect.stringMatching(/^Order cancelled/),
      content: 'No readable receipt came in time.\nIf money has been sent, please contact support',
    })
  // The upload still works after the cancellation; it is handing the file in that is refused, with
  // a hint to contact support, as money may have been sent.
  const late = { files: [await upload(world, BUYER, 'receipt.jpg')] }
  await expect(
    signIn(BUYER)('POST /user/buyer/v2/payment-orders/:id/proof', payment, late),
  ).rejects.toMatchObject({ message: expect.stringContaining('please contact support') })
  // Another buyer can order the car again, which shows that the deadline has released it.
  await order(signIn('marina@example.com'), car())
})

test('a buyer whose last day passed while the backend was off gets the time again, once', async () => {
  const world = await startWorld()
  const { backend, pass, signIn } = world
  const buyer = signIn(BUYER)
  const id = await order(buyer, car())
  await confirmCar(world, id)
  await signAll(world, id)
  pass(20)
  // Jumps over whole days in one move and then lets one second pass, as a backend does that starts
  // again after being off. The clock counts in milliseconds and DAY in seconds, hence the factor
  // of 1000.
  const startAfter = (days: number) => {
    backend.clock.moveTo!(backend.clock.now() + days * DAY * 1000)
    pass(1)
  }
  // From October 15, 21 days lead to November 5, long after the deadline of October 25. The order
  // is kept and gets ten new days, until November 15.
  startAfter(21)
  await expectStatus(signIn(BUYER), id, 'PAYMENT_REVIEW')
  const [newest] = (await signIn(BUYER)('GET /user/notifications')).list
  expect(newest!.content).toBe('Without a receipt, the order will be cancelled on November 15')
  expect((await read(signIn(BUYER), id)).paymentOrder!.endsAt).toBe('2026-11-15T11:00:00Z')
  // Nine days lead to November 14, one day before the new deadline, and two more to November 16.
  // This time the passed deadline cancels the order, as the time is given again just once.
  startAfter(9)
  await expectStatus(signIn(BUYER), id, 'PAYMENT_REVIEW')
  startAfter(2)
  await expectStatus(signIn(BUYER), id, 'CANCELLED')
})

test('a stranger gets nothing of an order, nor does staff without the permission', async () => {
  const world = await startWorld()
  const { signIn } = world
  const id = await order(signIn(BUYER), car())
  await confirmCar(world, id)
  // Takes the payment order from a sample service order of another buyer. The caller in the first
  // check below is thus a stranger both to the car order and to this payment.
  const { id: paymentId } = (
    await signIn('alexey@example.com')('GET /user/buyer/v2/orders', { orderType: 'service' })
  ).list[0]!.paymentOrder!
  const receipt = await upload(world, 'alexey@example.com', 'receipt.jpg')

  const documentType = 'CONTRACT'
  // Starts the calls at once and returns their promises without waiting. That is fine here because
  // they are expected to fail, so none changes what another one sees. A new call on a buyer's
  // order belongs in this list.
  const asBuyer = (client: Client) => [
    read(client, id),
    client('GET /user/buyer/v2/orders/:id/contracts', { id }),
    client('GET /user/buyer/v2/orders/:id/contracts/:documentType/preview', { id, documentType }),
    client(
      'POST /user/buyer/v2/orders/:id/contract/sign',
      { id },
      { documentType, signatureImage },
    ),
    client('GET /user/buyer/v2/orders/:id/logistics', { id }),
    client('POST /user/buyer/v2/orders/:id/cancel', { id }, { reason: '' }),
    client('POST /user/buyer/v2/orders/:id/confirm-delivery', { id }),
    client(
      'POST /user/buyer/v2/orders/:id/contract/upload',
      { id },
      { documentType, fileKey: receipt },
    ),
    client('POST /user/buyer/v2/orders/:id/dispute', { id }, { description: 'x', imageKeys: [] }),
    client('GET /user/buyer/v2/payment-orders/:id', { id: paymentId }),
    client('POST /user/buyer/v2/payment-orders/:id/proof', { id: paymentId }, { files: [receipt] }),
    client(
      'PUT /user/buyer/v2/payment-orders/:id/channel',
      { id: paymentId },
      { channel: 'bank_transfer' },
    ),
  ]
  const asDealer = (client: Client) => [
    client('GET /user/dealer/v2/orders/:id', { id }),
    client('GET /user/dealer/v2/orders/:id/logistics', { id }),
    client('POST /user/dealer/v2/orders/:id/cancel', { id }, { reason: 'Mine' }),
    client('PUT /user/dealer/v2/orders/:id/price', { id }, { unitPrice: 1, amount: 1, itemId: 0 }),
    client('POST /user/dealer/orders/:id/contact', { id }),
    client(
      'POST /user/dealer/v2/orders/:id/contract/upload',
      { id },
      { documentType: 'DEALER_CONTRACT', fileKey: receipt },
    ),
    client('GET /user/dealer/v2/orders/:id/contracts/:documentType/preview', {
      id,
      documentType: 'DEALER_CONTRACT',
    }),
  ]
  // A call that succeeds has no reason and adds undefined to the set. A set of exactly one code
  // therefore proves that each call was refused, and for the same cause.
  const codes = async (calls: Promise<unknown>[]) => {
    const results = await Promise.allSettled(calls)
    return new Set(results.map((result) => (result as PromiseRejectedResult).reason?.code))
  }
  // Three kinds of refusal are kept apart: 65 for a signed-in user whose order it is not, 401 for
  // a guest and 403 for an account that lacks the permission for dealer orders.
  expect(await codes(asBuyer(signIn('liwei@example.com')))).toEqual(new Set([65]))
  expect(await codes(asBuyer(world.guest))).toEqual(new Set([401]))
  expect(await codes(asDealer(signIn(OTHER_DEALER)))).toEqual(new Set([65]))
  // Staff that looks after the shop, and a buyer
  expect(await codes(asDealer(signIn('13800000102')))).toEqual(new Set([403]))
  expect(await codes(asDealer(signIn(BUYER)))).toEqual(new Set([403]))

  // A receipt of somebody else proves nothing.
  const proof = signIn('alexey@example.com')(
    'POST /user/buyer/v2/payment-orders/:id/proof',
    { id: paymentId },
    { files: [await upload(world, BUYER, 'receipt.jpg')] },
  )
  await expect(proof).rejects.toMatchObject({ code: 409 })
  // Nor does a picture that anybody can have drawn.
  for (const file of ['drawn/', 'drawn/paper/receipt/1.svg'])
    await expect(
      signIn('alexey@example.com')(
        'POST /user/buyer/v2/payment-orders/:id/proof',
        { id: paymentId },
        { files: [file] },
      ),
    ).rejects.toMatchObject({ code: 409 })
})

test('only a signature signs', async () => {
  const world = await startWorld()
  const buyer = world.signIn(BUYER)
  const id = await order(buyer, car())
  await confirmCar(world, id)
  const png = signatureImage.slice(PNG_URL.length)
  const claimingToBeHuge = Buffer.from(png, 'base64')
  // In a PNG the width stands at byte 16, after the 8 bytes of the file signature and the length
  // and type of the first chunk. The file stays small while its header claims a picture a million
  // pixels wide.
  claimingToBeHuge.writeUInt32BE(1_000_000, 16)
  // From nothing at all to nearly right: the prefix alone, three zero bytes behind it, a real
  // signature cut to 45 bytes, which still holds a complete header, the huge width, text that
  // would break out of a quoted attribute, and a link in place of the data.
  for (const image of [
    '',
    'Timur',
    PNG_URL,
    `${PNG_URL}AAAA`,
    PNG_URL + png.slice(0, 60),
    PNG_URL + claimingToBeHuge.toString('base64'),
    `${PNG_URL}"/><image href="file:///etc/passwd`,
    'https://example.com/signature.png',
  ]) {
    const body = { documentType: 'CONTRACT', signatureImage: image } as const
    const sign = buyer('POST /user/buyer/v2/orders/:id/contract/sign', { id }, body)
    // The start of the image serves as the label of the check, so a failure tells which entry of
    // the list was let through.
    await expect(sign, image.slice(0, 60)).rejects.toMatchObject({
      message: 'Please sign by hand first',
    })
  }
})

test('the simulated dealer confirms and signs, and the documents are real PDFs', async () => {
  const world = await startWorld()
  const { pass, server, signIn } = world
  const buyer = signIn(BUYER)
  const id = await order(buyer, car())
  // No dealer is connected, so within this minute the simulated one confirms the car and hands in
  // the dealer contract, the last of the documents.
  pass(60)
  await expectStatus(buyer, id, 'PENDING_CONTRACT')
  const { list } = await buyer('GET /user/buyer/v2/orders/:id/contracts', { id })
  expect(list.at(-1)).toMatchObject({ documentType: 'DEALER_CONTRACT', status: 'uploaded' })
  const { fileKey } = await buyer('GET /user/buyer/v2/orders/:id/contracts/:documentType/preview', {
    id,
    documentType: 'CONTRACT',
  })
  const file = await server.inject(`/api/common/oss/proxy?key=${fileKey}`)
  expect(file.headers['content-type']).toBe('application/pdf')
  // Looks at both ends of the file: a PDF opens with its header and closes with the end mark. The
  // class [^] also matches line breaks, which a dot would not.
  expect(file.body).toMatch(/^%PDF-[^]*%%EOF\s*$/)
})

test('what the simulated dealer signs is stored at once, whenever the backend stops', async () => {
  const { backend, pass, signIn } = await startWorld()
  const id = await order(signIn(BUYER), car())
  pass(60)
  // Closes the database directly, without shutting the server down first, so nothing that waits in
  // memory can still be written.
  backend.db.close()

  const { settings, clock } = backend
  // A second backend with the same settings and clock reads what the first one stored. Finding the
  // dealer's uploaded document there shows that it did not depend on an orderly stop. This server
  // is not part of the world, so the test closes it itself.
  const { backend: next, server } = await createBackend({ ...settings, clock })
  const signed = "select 1 from orderDocuments where orderId = :id and status = 'uploaded'"
  expect(next.db.one(signed, { id })).toBeDefined()
  await server.close()
})

test('a simulated dealer takes over once the real one has left, and ships', async () => {
  const world = await startWorld()
  const { pass, server, signIn, tokensOf } = world
  const buyer = signIn(BUYER)
  await server.ready()
  const socket = await server.injectWS(`/api/ws?token=${tokensOf(DEALER).token}`)
  questionNextOrder(world, false)
  const id = await order(buyer, car())
  // Two minutes would be enough for a simulated dealer, but the open connection of the real one
  // holds it back.
  pass(120)
  await expectStatus(buyer, id, 'PENDING_PAYMENT')
  socket.terminate()
  // Moves the clock by a minute on each try. The server notices the closed connection only after
  // some real time, so a single pass straight after terminate could still find the dealer present.
  const statusLater = async () => {
    pass(60)
    return (await read(buyer, id)).status
  }
  await expect.poll(statusLater).toBe('PENDING_CONTRACT')
  await signAll(world, id)
  pass(20)
  const { paymentOrder } = await read(buyer, id)
  const files = [await upload(world, BUYER, 'receipt.png')]
  await buyer('POST /user/buyer/v2/payment-orders/:id/proof', paymentOrder!, { files })
  pass(200)
  await expectStatus(buyer, id, 'DELIVERED')
})

test('a merchant who opens the shop gets an order from a simulated buyer, who signs and pays', async () => {
  const world = await startWorld()
  const { backend, pass, server, signIn } = world
  const dealer = signIn(DEALER)
  const user = backend.db.one<{ id: number }>('select id from users where phone = :DEALER', {
    DEALER,
  })!
  await server.ready()
  // The connection itself brings the order: a simulated buyer comes because the merchant is
  // online. The token is made from the user's id, found by phone number.
  await server.injectWS(`/api/ws?token=${createTokens(backend, user.id).token}`)
  pass(60)
  const { list } = await dealer('GET /user/dealer/v2/orders', { status: 'PENDING_PAYMENT' })
  const { id } = list[0]!
  // One open order belongs to the samples, the second is that of the simulated buyer and, being
  // newer, comes first.
  expect(list).toHaveLength(2)
  // The merchant is there, so nobody else confirms the car or signs for the shop.
  pass(600)
  const statusNow = async () => (await dealer('GET /user/dealer/v2/orders/:id', { id })).status
  expect(await statusNow()).toBe('PENDING_PAYMENT')
  await confirmCar(world, id, { offline: true, departurePort: '' })
  pass(60)
  const { documents } = await dealer('GET /user/dealer/v2/orders/:id', { id })
  // The simulated buyer has signed the two documents on the buyer's side within the minute. The
  // third is the dealer's own and waits for the merchant's upload.
  expect(documents.map(({ status }) => status)).toEqual(['signed', 'signed', 'unsigned'])
  await dealer(
    'POST /user/dealer/v2/orders/:id/contract/upload',
    { id },
    { documentType: 'DEALER_CONTRACT', fileKey: await upload(world, DEALER, 'contract.pdf') },
  )
  // With the last document there, the simulated buyer pays and confirms the receipt without
  // further calls from the test, so the order runs through to COMPLETED.
  pass(600)
  expect(await statusNow()).toBe('COMPLETED')
})

test('simulated buyers give the cars back that a merchant never confirms', async () => {
  const { pass, server, signIn, tokensOf } = await startWorld()
  await server.ready()
  // Signs in anew on each call, as a session does not last over the days that pass between them.
  // The total counts all open orders, whatever the size of the page.
  const openNow = async () => {
    const query = { status: 'PENDING_PAYMENT', pageSize: 100 } as const
    return (await signIn(OTHER_DEALER)('GET /user/dealer/v2/orders', query)).total
  }
  const counts: number[] = []
  for (let day = 0; day < 8; day++) {
    const socket = await server.injectWS(`/api/ws?token=${tokensOf(OTHER_DEALER).token}`)
    pass(60)
    counts.push(await openNow())
    // The listener has to be in place before the connection is cut, and the day may pass only
    // after it has closed, or the merchant could still count as present during that day.
    const closed = new Promise((resolve) => socket.once('close', resolve))
    socket.terminate()
    await closed
    pass(DAY)
  }
  // One comes each day, and soon one goes for it.
  expect(new Set(counts.slice(3)).size).toBe(1)
})

test('a merchant writes to the buyer of an order, who gets its card', async () => {
  const { signIn } = await startWorld()
  const [dealer, buyer] = [signIn('13800000101'), signIn('alexey@example.com')]
  const [sold] = (await dealer('GET /user/dealer/v2/orders')).list
  const contact = () => dealer('POST /user/dealer/orders/:id/contact', { id: sold!.id })
  const { conversationId: id } = await contact()
  // Asking for contact again opens no second conversation but returns the first.
  expect((await contact()).conversationId).toBe(id)

  const send = (orderId: number) =>
    dealer(
      'POST /user/conversations/:id/messages',
      { id },
      {
        msgType: 'order_card',
        content: JSON.stringify({ orderId }),
        fileUrl: '',
        fileName: '',
        fileSize: 0,
      },
    )
  await send(sold!.id)
  const { list } = await buyer('GET /user/conversations/:id/messages', { id })
  // Only the id of the order was sent. The order number in the stored message shows that the
  // backend fills in the card itself.
  expect(list[0]!.content).toContain(sold!.orderNo)
  const { list: others } = await signIn('omar@example.com')('GET /user/buyer/v2/orders')
  // The merchant can send a card just for an order that belongs to the buyer in this conversation;
  // the order of another buyer is refused.
  await expect(send(others[0]!.id)).rejects.toMatchObject({ code: 65 })
})

test('staff that does not look after orders sees the card of one only when its buyer sends it', async () => {
  const { signIn } = await startWorld()
  const [staff, buyer] = [signIn('13800000102'), signIn('alexey@example.com')]
  const [sold] = (await signIn('13800000101')('GET /user/dealer/v2/orders')).list
  const { userId: dealerUserId } = await staff('GET /common/auth/me')
  const { conversationId: id } = await buyer('POST /common/im/conversation/init', {
    vehicleId: 0,
    dealerUserId,
  })
  const content = JSON.stringify({ orderId: sold!.id })
  const noFile = { fileUrl: '', fileName: '', fileSize: 0 }
  for (const msgType of ['order_card', 'contract_card'] as const) {
    const send = (who: Client) =>
      who('POST /user/conversations/:id/messages', { id }, { ...noFile, msgType, content })
    // The staff member is refused first, while the buyer can send the same content into the same
    // conversation. What counts is who sends it, not who takes part.
    await expect(send(staff)).rejects.toMatchObject({ code: 65 })
    await send(buyer)
  }
  const { list } = await staff('GET /user/conversations/:id/messages', { id })
  // Exactly two messages, one for each kind of card, so the refused attempts left nothing behind.
  // Once the buyer has sent them, the staff member may read the order number.
  expect(list.map(({ content }) => content.includes(sold!.orderNo))).toEqual([true, true])
})

test('a status is called as in the app', () => {
  for (const lang of LANGS) {
    // The app's own texts are the measure. The path is relative, so the tests have to run from the
    // folder that holds src.
    const texts = JSON.parse(readFileSync(`src/locale/messages/${lang}.json`, 'utf8'))
    for (const status of STATUSES)
      for (const [side, keys] of Object.entries({ buyer: 'orderBuyer', dealer: 'orderMerchant' }))
        expect(statusName({ status, orderType: 'used_car' }, side as Side)[lang]).toBe(
          texts[`enum.${keys}.${status}`] ?? texts[`enum.order.${status}`],
        )
    // The third argument tells that the side has already signed, which gives PENDING_CONTRACT a
    // text of its own.
    const signed = { status: 'PENDING_CONTRACT', orderType: 'used_car' } as const
    for (const [side, keys] of Object.entries({ buyer: 'orderBuyer', dealer: 'orderMerchant' }))
      expect(statusName(signed, side as Side, true)[lang]).toBe(
        texts[`enum.${keys}.PENDING_CONTRACT_signed`],
      )
    // Services have names of their own for some statuses, as nothing is shipped or signed for
    // there in the way of a car.
    for (const [status, side, key] of [
      ['PENDING_PAYMENT', 'buyer', 'order.PENDING_PAYMENT_service'],
      ['PAID', 'buyer', 'order.PAID_service'],
      ['DELIVERED', 'dealer', 'orderMerchant.DELIVERED_service'],
    ] as const)
      expect(statusName({ status, orderType: 'service' }, side)[lang]).toBe(texts[`enum.${key}`])
  }
})

test('open orders keep an account from being deleted', async () => {
  const { signIn } = await startWorld()
  const check = await signIn(OTHER_DEALER, 'en')('GET /user/account/cancel-check')
  expect(check.canCancel).toBe(false)
  expect(check.blockers[0]).toMatchObject({
    role: 'seller',
    statusText: 'Awaiting your contract',
    memberName: expect.any(String),
  })
  const buyer = await signIn('alexey@example.com')('GET /user/account/cancel-check')
  // The set also makes sure that there is at least one blocker, as the check with every in the
  // next line would pass on an empty list.
  expect(new Set(buyer.blockers.map(({ role }) => role))).toEqual(new Set(['buyer']))
  expect(buyer.blockers.every(({ status }) => status !== 'COMPLETED')).toBe(true)
})

test('the platform sends no car to a port that it has no price for', async () => {
  const world = await startWorld()
  const buyer = world.signIn(BUYER)
  const [address] = (await buyer('GET /user/partner/addresses')).list
  // The address is changed before the order is placed, so the order is made for a port without a
  // freight price.
  const kaliningrad = { ...address!, countryCode: 'RUS000000', portCode: 'RUKGD' }
  await buyer('PUT /user/partner/addresses/:id', address!, kaliningrad)
  const id = await order(buyer, car())
  await expect(confirmCar(world, id)).rejects.toMatchObject({
    message: expect.stringContaining('no freight price'),
  })
  // The refused confirmation leaves the order open. The simulated dealer then confirms it with
  // transport arranged outside the platform, so the fee is 0 and the order can still go on to its
  // contract.
  world.pass(30)
  expect(await read(buyer, id)).toMatchObject({
    status: 'PENDING_CONTRACT',
    logisticsMode: 'offline',
    logisticsFee: 0,
  })
})

test('a sample buyer and the sample dealer have more orders than fit on a page', async () => {
  const { signIn } = await startWorld()
  const bought = await signIn('alexey@example.com')('GET /user/buyer/v2/orders', { page: 2 })
  const sold = await signIn(OTHER_DEALER)('GET /user/dealer/v2/orders', { page: 2 })
  const there = await signIn('alexey@example.com')('GET /user/buyer/v2/orders', { dealerId: 1 })
  expect(bought.list).not.toHaveLength(0)
  // The filter by dealer leaves the total unchanged, so the sample buyer has bought everything
  // from this one dealer.
  expect(there.total).toBe(bought.total)
  expect(sold.total).toBeGreaterThanOrEqual(bought.total)
  // The times are compared as text, which works because they share one format that runs from the
  // year down to the second.
  for (const { createdAt, lastProgressAt } of bought.list)
    expect(createdAt <= lastProgressAt).toBe(true)
})

test('one sample order goes on once its buyer is there, and the others keep their status', async () => {
  const { backend, pass, server, signIn, tokensOf } = await startWorld()
  const buyer = signIn('alexey@example.com')
  const statuses = async () =>
    (await buyer('GET /user/buyer/v2/orders', { pageSize: 100 })).list.map(({ status }) => status)
  const before = await statuses()
  // Ten minutes with nobody connected must change nothing, which keeps the samples as they are
  // until somebody looks at them.
  pass(600)
  expect(await statuses()).toEqual(before)

  await server.ready()
  await server.injectWS(`/api/ws?token=${tokensOf('alexey@example.com').token}`)
  await server.injectWS(`/api/ws?token=${tokensOf('omar@example.com').token}`)
  pass(600)
  // Just the newest order moves on, from PENDING_PAYMENT to PENDING_CONTRACT. The rest are
  // compared one by one with the list taken before.
  const [newest, ...others] = before
  expect(newest).toBe('PENDING_PAYMENT')
  expect(await statuses()).toEqual(['PENDING_CONTRACT', ...others])
  // The second buyer is connected as well, yet his open sample order stays where it was: being
  // there is not enough to set any sample order going.
  const omars = backend.db.one<{ count: number }>(
    `select count(*) as count from orders join users on users.id = buyerId
     where email = 'omar@example.com' and orders.status = 'PENDING_PAYMENT'`,
  )
  expect(omars!.count).toBe(1)
})
