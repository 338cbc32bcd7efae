/*
 * Calls the partner routes as a guest, against the sample firms of a started world. It first
 * follows the cursor through the whole list, then tries the filters for services, country and
 * keyword, and last reads a single firm and one that does not exist. The expected values are tied
 * to the sample data, so changes there may need changes here.
 */
import { expect, test } from 'vitest'
import { startWorld } from '../testing/world'

test('partners are read stretch by stretch, and every filter finds some of them', async () => {
  const { guest } = await startWorld()
  const ids: number[] = []
  let cursor = 0
  // Feeds each cursor into the next call until hasMore is false; a cursor that stood still would
  // keep the loop from ending.
  for (let hasMore = true; hasMore;) {
    const page = await guest('GET /common/foreign-partner/list', { cursor, limit: 20 })
    ids.push(...page.list.map(({ id }) => id))
    ;({ nextCursor: cursor, hasMore } = page)
  }
  // With 20 rows a page, more than 40 ids prove that at least three pages were read.
  expect(ids.length).toBeGreaterThan(40)
  // A set drops duplicates, so equal sizes mean that no firm came twice.
  expect(new Set(ids).size).toBe(ids.length)

  // A limit of 100 is the most that the route grants and exceeds the number of sample firms, so
  // one page holds all matches.
  const found = async (query: object) =>
    (await guest('GET /common/foreign-partner/list', { ...query, limit: 100 })).list
  for (const { code } of (await guest('GET /common/service-types')).list) {
    const firms = await found({ serviceTypes: [code] })
    // The code is given as the message, to show which service has too few firms.
    expect(firms.length, code).toBeGreaterThan(1)
    expect(firms.every(({ serviceTypes }) => serviceTypes.includes(code))).toBe(true)
  }
  const inGeorgia = await found({ countryCode: 'GEO000000' })
  expect(new Set(inGeorgia.map(({ countryName }) => countryName))).toEqual(new Set(['Georgia']))
  // The words stand in another order than in "Poti Port Brokers" and without its capitals, and
  // both must be found.
  expect(await found({ keyword: 'broker poti' })).toHaveLength(1)

  const { partner } = await guest('GET /common/foreign-partner/:id', { id: 1 })
  expect(partner).toMatchObject({ cityName: 'Vladivostok', contactPhone: '+7 423 200-14-01' })
  await expect(guest('GET /common/foreign-partner/:id', { id: 999 })).rejects.toMatchObject({
    code: 65,
  })
})
