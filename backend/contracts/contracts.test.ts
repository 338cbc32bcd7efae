/*
 * Checks what the documents of an order say, and who may open, sign or hand them in, by playing
 * buyers and dealers against a started backend. The page writer is mocked so that the text of each
 * row and the name on each seal also land in `written`. The two reading helpers empty that list,
 * open a preview and give back what was drawn meanwhile; the other helpers bring an order to the
 * state that a test needs. Since the tests share the list, whatever looks at it has to come right
 * after the reading that it judges.
 */
import { Readable } from 'node:stream'
import { expect, onTestFinished, test, vi } from 'vitest'
import type { OrderDocumentType } from '../../src/api/contracts'
import { sameInAll } from '../core/texts'
import { saveFile } from '../files/store'
import { PLATFORM } from '../payments/bank-accounts'
import { BUYER, car, confirmCar, DEALER, order } from '../testing/trade'
import { startWorld, type Client, type World } from '../testing/world'
import { DOCUMENTS } from './document-texts'
import type { Cell } from './page-writer'
import { drawSignature, PNG_URL } from './signature'

/**
 * Filled by the mocked writer in the order of drawing, and emptied in place, since the mock and
 * the helpers hold the same array.
 */
const written: string[] = []

// Vitest lifts this call above the imports, so the factory may touch `written` only inside the
// functions that run later, when a page is drawn. The real writer still does its work, so a PDF
// comes out as usual.
vi.mock(import('./page-writer'), async (load) => {
  const real = await load()
  return {
    ...real,
    createWriter(title, footer) {
      const writer = real.createWriter(title, footer)
      const row = (...cells: Cell[]) => {
        written.push(...cells.map(({ text }) => text))
        writer.row(...cells)
      }
      // The prefix is what seals() looks for, so the two have to change together.
      const stamp = (name: string, x: number) => {
        written.push(`seal of ${name}`)
        writer.stamp(name, x)
      }
      // The spread copies own properties only, which works as long as the real writer is a plain
      // object; its other methods go through unrecorded.
      return { ...writer, row, stamp }
    },
  }
})

/**
 * Gives only what is drawn during this request: a preview that draws nothing would come back as an
 * empty string, not as the text of the last reading.
 */
async function read(buyer: Client, id: number): Promise<string> {
  written.length = 0
  const documentType = 'CONTRACT'
  await buyer('GET /user/buyer/v2/orders/:id/contracts/:documentType/preview', { id, documentType })
  return written.join('\n')
}

async function readAsDealer(dealer: Client, id: number): Promise<string> {
  written.length = 0
  const documentType = 'DEALER_CONTRACT'
  await dealer('GET /user/dealer/v2/orders/:id/contracts/:documentType/preview', {
    id,
    documentType,
  })
  return written.join('\n')
}

/**
 * The PNG drawn for the number 1, behind the prefix PNG_URL, as the body of a signing request; `as
 * const` keeps documentType a literal, which the typed route asks for.
 */
const signature = { documentType: 'CONTRACT', signatureImage: PNG_URL + drawSignature(1) } as const

/** The sample order of a buyer whose contracts are to be signed, and the phone number of its dealer. */
async function orderToSign({ backend, signIn }: World, email = 'alexey@example.com') {
  const buyer = signIn(email)
  const { list } = await buyer('GET /user/buyer/v2/orders', { status: 'PENDING_CONTRACT' })
  const { id } = list[0]!
  const order = await buyer('GET /user/buyer/v2/orders/:id', { id })
  // The seller signs in by phone, which is looked up in the database by the sellerId of the order.
  const { phone } = backend.db.one<{ phone: string }>(
    'select phone from orders join users on users.id = sellerId where orders.id = :id',
    { id },
  )!
  // Changing the price draws the documents up anew, so tests also use this to bring changed rows
  // into a contract. It touches the first item only.
  const reprice = (unitPrice: number) =>
    signIn(phone)(
      'PUT /user/dealer/v2/orders/:id/price',
      { id },
      { unitPrice, amount: 0, itemId: order.items[0]!.itemRowId },
    )
  return { ...order, buyer, dealer: signIn(phone), email, phone, reprice }
}

/** Hands in a scan with this content. */
async function handIn(
  { backend, signIn }: World,
  contact: string,
  id: number,
  documentType: OrderDocumentType,
  content: string,
): Promise<void> {
  // The contact has to belong to the side that signs this type, because the route is chosen by the
  // type alone.
  const user = signIn(contact)
  const { userId } = await user('GET /common/auth/me')
  // The content tells scans apart: the same string twice stands for the same scan, and another
  // string for a different one.
  const file = { name: 'scan.pdf', type: '', content: Readable.from([`%PDF-1.4 ${content}`]) }
  const { key: fileKey } = await saveFile(backend, userId, file)
  const body = { documentType, fileKey }
  if (documentType === 'DEALER_CONTRACT')
    await user('POST /user/dealer/v2/orders/:id/contract/upload', { id }, body)
  else await user('POST /user/buyer/v2/orders/:id/contract/upload', { id }, body)
}

test('a contract stays in the language in which it was drawn up, and bears the day in China and the whole address', async () => {
  const { backend, signIn } = await startWorld()
  const openOrder = async (buyer: Client) =>
    (await buyer('GET /user/buyer/v2/orders', { status: 'PENDING_CONTRACT' })).list[0]!
  // 21:00 UTC on 1 January is 05:00 on 2 January in China, eight hours ahead, so a date taken in
  // UTC would show the wrong day. The update has no condition and moves all orders.
  const fiveInTheMorning = '2027-01-01T21:00:00Z'
  backend.db.run('update orders set createdAt = :time, contractSentAt = :time', {
    time: fiveInTheMorning,
  })

  // He used the app in Russian then, and in English now.
  const alexey = signIn('alexey@example.com', 'en')
  const { id, orderNo } = await openOrder(alexey)
  const contract = await read(alexey, id)
  // The order number carries the same day, 2 January 2027, as 270102.
  expect(orderNo).toMatch(/^VM270102/)
  expect(contract).toContain('Договор купли-продажи')
  expect(contract).not.toContain('Sales Contract')
  expect(contract).toContain('2027-01-02')

  // The opposite case: his contract was drawn up in English, and opening the app in Russian must
  // not change that.
  const omar = signIn('omar@example.com', 'ru')
  const inEnglish = await read(omar, (await openOrder(omar)).id)
  expect(inEnglish).toContain('Sales Contract')

  // His whole address, with Dubai named once as emirate and city.
  expect(contract).toContain('Россия, Приморский край, Владивосток, Первореченский')
  expect(inEnglish).toContain('United Arab Emirates, Dubai, Jebel Ali, ')
})

test('a document keeps its words and what it says of the dealer and the car, until it is drawn up anew', async () => {
  const { backend, signIn } = await startWorld()
  const { db } = backend
  const buyer = signIn('alexey@example.com')
  const { list } = await buyer('GET /user/buyer/v2/orders', { status: 'PENDING_CONTRACT' })
  const { id, vehicleId } = list[0]!
  const { dealerId, phone, vin } = db.one<{ dealerId: number; phone: string; vin: string }>(
    `select users.dealerId, phone, vin from vehicles join users using (dealerId)
     where vehicles.id = :vehicleId and type = 'dealer'`,
    { vehicleId },
  )!
  const dealer = signIn(phone)
  const moveTo = (address: string) =>
    db.update('dealers', dealerId, { companyAddress: sameInAll(address) })

  // The address has to change before the price does: the new price draws the documents up anew,
  // and only then do they take in First Street.
  moveTo('First Street')
  const [line] = (await buyer('GET /user/buyer/v2/orders/:id', { id })).items
  const price = { unitPrice: 20_000, amount: 0, itemId: line!.itemRowId }
  await dealer('PUT /user/dealer/v2/orders/:id/price', { id }, price)
  const { clauses } = DOCUMENTS.CONTRACT
  const [agreed] = clauses
  // DOCUMENTS is one object for the whole module, so the clause is put back even if the test
  // fails; otherwise later tests would read 'Reworded'.
  onTestFinished(() => void (clauses[0] = agreed!))
  expect(await read(buyer, id)).toContain(agreed!.zh)
  // From here on the template and the drawn contract differ. Signing must not fetch the new
  // wording.
  clauses[0] = sameInAll('Reworded')
  await buyer('POST /user/buyer/v2/orders/:id/contract/sign', { id }, signature)
  await dealer('POST /user/dealer/v2/orders/:id/cancel', { id }, { reason: 'Sold' })

  // Dealer and car change only after the documents were drawn up, and the order is cancelled by
  // now, yet both sides can still open what they had.
  moveTo('Second Street')
  db.update('vehicles', vehicleId, { vin: 'LSVAA4182E2184847' })
  const signed = await read(buyer, id)
  expect(signed).toContain(vin)
  expect(signed).toContain(agreed!.zh)
  expect(await readAsDealer(dealer, id)).toContain('First Street')
})

// Each side asks its own route for the document that SIGNED_BY gives to the other, and both are
// refused with the same code.
test('a document is opened by the side that signs it', async () => {
  const { id, buyer, dealer } = await orderToSign(await startWorld())
  await expect(
    buyer('GET /user/buyer/v2/orders/:id/contracts/:documentType/preview', {
      id,
      documentType: 'DEALER_CONTRACT',
    }),
  ).rejects.toMatchObject({ code: 65 })
  await expect(
    dealer('GET /user/dealer/v2/orders/:id/contracts/:documentType/preview', {
      id,
      documentType: 'CONTRACT',
    }),
  ).rejects.toMatchObject({ code: 65 })
})

/** Whose seals a document that was just read has. */
const seals = () => [...new Set(written.filter((text) => text.startsWith('seal of ')))]
/**
 * Seals are recorded under the Chinese name of a firm, whatever language stands beside it.
 */
const OURS = `seal of ${PLATFORM.name.zh}`

test('below a sealed contract stand our seal and what was signed in the app; of a scan its day is told', async () => {
  const world = await startWorld()
  const { buyer, dealer, email, id, phone } = await orderToSign(world)
  await handIn(world, phone, id, 'DEALER_CONTRACT', 'dealer')
  // Another scan can still take its place.
  expect(await readAsDealer(dealer, id)).not.toContain('handed in')

  // The buyer signs one document in the app and hands the other in as a scan, so that both ways
  // are covered before time passes.
  await buyer('POST /user/buyer/v2/orders/:id/contract/sign', { id }, signature)
  await handIn(world, email, id, 'INVOICE', 'invoice')
  world.pass(20)
  expect(await readAsDealer(dealer, id)).toContain('Signed copy handed in on 2026-10-15')
  // Still judges the dealer's contract, the last one read; the next reading empties the list.
  expect(seals()).toEqual([OURS])
  // The Russian label for a signed copy ends in 'передан' and the day, so its absence shows that a
  // signature made in the app is not reported as a scan.
  expect(await read(buyer, id)).not.toContain('передан 2026')
  expect(seals()).toEqual([OURS])
})

test('a sample dealer has handed in his contract with his own seal', async () => {
  const { server, signIn } = await startWorld()
  const dealer = signIn('13800000001')
  const [sold] = (await dealer('GET /user/dealer/v2/orders', { status: 'PAID' })).list
  const { documents } = await dealer('GET /user/dealer/v2/orders/:id', sold!)
  // Documents are added in the order of SIGNED_BY, where the dealer's contract comes last.
  const { contractNo, uploadedFileUrl } = documents.at(-1)!
  // Cuts off all that stands before /files, since inject is given a path here and not a whole
  // address.
  const copy = () => server.inject(uploadedFileUrl.replace(/^.*(?=\/files)/, ''))
  // The copy is fetched as a file and not through a reading helper, so the list is emptied by
  // hand.
  written.length = 0
  const first = await copy()
  expect(first.headers['content-type']).toBe('application/pdf')
  expect(written.join()).toContain(contractNo)
  expect(seals()).toEqual(['seal of 杭州蓝途汽车贸易'])
  // Opening the copy again has to give the very same bytes.
  expect((await copy()).rawPayload).toEqual(first.rawPayload)
})

test('a scan serves one order, and one price', async () => {
  const world = await startWorld()
  const one = await orderToSign(world)
  const other = await orderToSign(world, 'omar@example.com')
  const dealersCopy = ({ id, phone }: typeof one, content: string) =>
    handIn(world, phone, id, 'DEALER_CONTRACT', content)
  // The second scan takes the place of the first: 'contract 1' now belongs to this order, and
  // 'contract 2' is free for another one.
  await dealersCopy(one, 'contract 2')
  await dealersCopy(one, 'contract 1')
  await expect(dealersCopy(other, 'contract 1')).rejects.toMatchObject({
    message: expect.stringContaining('another order'),
  })
  // It has stood in the wrong place only until another one came.
  await dealersCopy(other, 'contract 2')

  // The new price makes 'contract 1' a copy signed for an earlier price, so it is refused even for
  // its own order, and a fresh scan is needed.
  await one.reprice(20_000)
  await expect(dealersCopy(one, 'contract 1')).rejects.toMatchObject({
    message: expect.stringContaining('before the price changed'),
  })
  await dealersCopy(one, 'contract 3')
  // One scan may serve both of the buyer's documents within an order. With the dealer's copy
  // already in, the last upload completes the signing and moves the order on to review.
  for (const documentType of ['CONTRACT', 'INVOICE'] as const)
    await handIn(world, one.email, one.id, documentType, 'both in one')
  expect((await one.buyer('GET /user/buyer/v2/orders/:id', one)).status).toBe(
    'PENDING_CONTRACT_REVIEW',
  )
})

test('two firms in China settle in yuan, at the price of the listing while the order keeps it', async () => {
  const world = await startWorld()
  const { buyer, dealer, exchangeRate, id, reprice, vehicleId } = await orderToSign(
    world,
    'omar@example.com',
  )
  const listing = world.backend.db.one<{ price: number }>(
    'select price from vehicles where id = :vehicleId',
    { vehicleId },
  )!
  // The prices come in the order contract, invoice, dealer's contract; the two for the buyer are
  // not in yuan and give 0.
  const pricesInYuan = async () => {
    const { documents } = await dealer('GET /user/dealer/v2/orders/:id', { id })
    return documents.map(({ priceCny }) => priceCny)
  }
  expect(await pricesInYuan()).toEqual([0, 0, listing.price])
  expect(await readAsDealer(dealer, id)).toContain(`${listing.price.toLocaleString('en')} CNY`)
  expect(await read(buyer, id)).toContain(' USD')

  await reprice(14_000)
  // Once the price leaves that of the listing, yuan are worked out from dollars and rounded: at a
  // rate of 7.1234, 14,000 would give 99,727.6 and so 99,728.
  expect(await pricesInYuan()).toEqual([0, 0, Math.round(14_000 * exchangeRate)])
})

test('the buyer’s contract names the whole way, and a city that is the port once', async () => {
  const world = await startWorld()
  const { buyer, id, reprice, vehicleId } = await orderToSign(world)
  expect(await read(buyer, id)).toContain('по маршруту Ханчжоу — Нинбо — Владивосток')
  // City of the car, port of departure, and the way expected. Ningbo is both city and port and is
  // named once; Nansha is named together with its city Guangzhou, whether the car has a city code
  // or none.
  const places = [
    ['CN-ZJ-NB', 'CNNGB', 'Нинбо — Владивосток'],
    ['CN-GD-GZ', 'CNNSA', 'Наньша, Гуанчжоу — Владивосток'],
    ['', 'CNNSA', 'Наньша, Гуанчжоу — Владивосток'],
  ] as const
  for (const [index, [cityCode, departurePort, way]] of places.entries()) {
    world.backend.db.update('vehicles', vehicleId, { cityCode })
    world.backend.db.update('orders', id, { departurePort })
    // The price differs in each round, 20,000, then 20,001, then 20,002, so that the documents are
    // drawn up anew from the rows just changed.
    await reprice(20_000 + index)
    expect(await read(buyer, id)).toContain(`по маршруту ${way}`)
  }
})

test('a dealer whose car nobody loads is paid after its handover', async () => {
  const world = await startWorld()
  // The second offer has no port and is marked offline, so there is no loading from which the days
  // for payment could count.
  for (const [offer, term] of [
    [{}, 'loading'],
    [{ offline: true, departurePort: '' }, 'the handover'],
  ] as const) {
    const id = await order(world.signIn(BUYER), car())
    await confirmCar(world, id, offer)
    const contract = await readAsDealer(world.signIn(DEALER), id)
    expect(contract).toContain(`pay within 5 working days of ${term}.`)
    expect(contract).toContain(
      offer.offline ? '应在交车后 5 个工作日内付款' : '应在装运后 5 个工作日内付款',
    )
    // Ends the order of this round, so that the next round does not start beside an open one.
    await world.signIn(BUYER)('POST /user/buyer/v2/orders/:id/cancel', { id }, { reason: '' })
  }
})

test('what an earlier version has drawn up keeps its words, its way and its currency', async () => {
  const world = await startWorld()
  const { buyer, dealer, id } = await orderToSign(world)
  // Takes the clauses and the price in yuan out of the stored facts, so that the contracts must be
  // written without them. The wording then comes from EARLIER_CLAUSES, the way starts at the port,
  // and the dealer's price is shown in roubles.
  world.backend.db.run(
    "update orderDocuments set facts = json_remove(facts, '$.clauses', '$.priceCny')",
  )
  const buyers = await read(buyer, id)
  expect(buyers).toContain('по маршруту Нинбо — Владивосток')
  expect(buyers).toContain('本合同经双方签字、甲方盖章后生效')
  const dealers = await readAsDealer(dealer, id)
  expect(dealers).toContain(' RUB')
  expect(dealers).toContain('本合同经双方签字盖章后生效')
})
