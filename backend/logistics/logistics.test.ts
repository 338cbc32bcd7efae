/*
 * Asks the logistics routes as a signed-in buyer and as a guest and compares what each gets. It
 * then checks that the places offered for choice match those that have quotes, and that the dates
 * of validity follow the backend's clock. The clock is moved last, because the dates expected
 * before belong to the month in which the world starts.
 */
import { expect, test } from 'vitest'
import { startWorld } from '../testing/world'

test('carriers’ prices can be compared by place, and guests see their first digit', async () => {
  const { backend, guest, signIn } = await startWorld()
  const buyer = signIn('alexey@example.com')
  const all = await buyer('GET /common/v2/logistics/quote-list', { originCode: '', destCode: '' })
  const route = { originCode: 'CNSHA', destCode: 'RUVVO' }
  const full = await buyer('GET /common/v2/logistics/quote-list', route)
  const masked = await guest('GET /common/v2/logistics/quote-list', route)
  expect(full.total).toBeGreaterThan(1)
  expect(all.total).toBeGreaterThan(100)
  for (const [index, { price, effectiveTo }] of full.list.entries()) {
    // With a single digit the masked price would equal the full one, and the next check would
    // prove nothing.
    expect(price).toBeGreaterThan(9)
    expect(masked.list[index]!.price).toBe(Number(String(price)[0]))
    expect(effectiveTo).toBe('2026-11-30')
  }

  // Every place that can be chosen has offers.
  const quotes = (await buyer('GET /common/v2/logistics/quote-list', { pageSize: 1000 })).list
  const origins = await guest('GET /common/v2/logistics/route-origins')
  const destinations = await guest('GET /common/v2/logistics/route-dests')
  expect(new Set(quotes.map(({ originCode }) => originCode)).size).toBe(origins.list.length)
  expect(new Set(quotes.map(({ destCode }) => destCode)).size).toBe(destinations.list.length)
  // The first place is on the coast, from where cars go by land, too.
  const fromFirst = quotes.filter(({ originCode }) => originCode === origins.list[0]!.code)
  expect(new Set(fromFirst.map(({ destCode }) => destCode)).size).toBe(destinations.list.length)
  // As many different ids as there are quotes in total: no id is given twice, and the page of 1000
  // has cut nothing off.
  expect(new Set(quotes.map(({ routeId }) => routeId)).size).toBe(all.total)

  // Some ports can be chosen for an address and have no price yet.
  const { list: ports } = await guest('GET /common/dict/ports', { countryCode: 'RUS000000' })
  const offered = destinations.list.map(({ code }) => code)
  const missing = ports.filter(({ portCode }) => !offered.includes(portCode))
  // An array is matched with its length, so exactly one port is without a price.
  expect(missing).toMatchObject([{ minPrice: 0, price: 0 }])

  // In China the next month has begun.
  backend.clock.moveTo!(Date.parse('2026-10-31T20:00:00Z'))
  // The new time is 04:00 on 1 November in China, so both dates have moved on by a month.
  const [quote] = (await guest('GET /common/v2/logistics/quote-list', route)).list
  expect(quote).toMatchObject({ effectiveFrom: '2026-11-01', effectiveTo: '2026-12-31' })
})
