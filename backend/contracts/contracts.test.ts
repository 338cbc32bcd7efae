import { expect, test, vi } from 'vitest'
import { startWorld, type Client } from '../testing/world'
import type { Cell } from './page-writer'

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
