import { expect, onTestFinished, test, vi } from 'vitest'
import { sameInAll } from '../core/texts'
import { startWorld, type Client } from '../testing/world'
import { DOCUMENTS } from './document-texts'
import type { Cell } from './page-writer'
import { drawSignature, PNG_URL } from './signature'

const written: string[] = []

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
      return { ...writer, row }
    },
  }
})

async function read(buyer: Client, id: number): Promise<string> {
  written.length = 0
  const documentType = 'CONTRACT'
  await buyer('GET /user/buyer/v2/orders/:id/contracts/:documentType/preview', { id, documentType })
  return written.join('\n')
}

test('a contract stays in the language in which it was drawn up, and bears the day in China and the whole address', async () => {
  const { backend, signIn } = await startWorld()
  const openOrder = async (buyer: Client) =>
    (await buyer('GET /user/buyer/v2/orders', { status: 'PENDING_CONTRACT' })).list[0]!
  const fiveInTheMorning = '2027-01-01T21:00:00Z'
  backend.db.run('update orders set createdAt = :time, contractSentAt = :time', {
    time: fiveInTheMorning,
  })

  // He used the app in Russian then, and in English now.
  const alexey = signIn('alexey@example.com', 'en')
  const { id, orderNo } = await openOrder(alexey)
  const contract = await read(alexey, id)
  expect(orderNo).toMatch(/^VM270102/)
  expect(contract).toContain('Договор купли-продажи')
  expect(contract).not.toContain('Sales Contract')
  expect(contract).toContain('2027-01-02')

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

  moveTo('First Street')
  const [line] = (await buyer('GET /user/buyer/v2/orders/:id', { id })).items
  const price = { unitPrice: 20_000, amount: 0, itemId: line!.itemRowId }
  await dealer('PUT /user/dealer/v2/orders/:id/price', { id }, price)
  const { clauses } = DOCUMENTS.CONTRACT
  const [agreed] = clauses
  onTestFinished(() => void (clauses[0] = agreed!))
  expect(await read(buyer, id)).toContain(agreed!.zh)
  clauses[0] = sameInAll('Reworded')
  const signature = {
    documentType: 'CONTRACT',
    signatureImage: PNG_URL + drawSignature(1),
  } as const
  await buyer('POST /user/buyer/v2/orders/:id/contract/sign', { id }, signature)
  await dealer('POST /user/dealer/v2/orders/:id/cancel', { id }, { reason: 'Sold' })

  moveTo('Second Street')
  db.update('vehicles', vehicleId, { vin: 'LSVAA4182E2184847' })
  const signed = await read(buyer, id)
  expect(signed).toContain(vin)
  expect(signed).toContain(agreed!.zh)
  const documentType = 'DEALER_CONTRACT'
  await dealer('GET /user/dealer/v2/orders/:id/contracts/:documentType/preview', {
    id,
    documentType,
  })
  expect(written).toContain('First Street')
})
