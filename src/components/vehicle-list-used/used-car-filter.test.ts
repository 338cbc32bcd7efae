/*
 * Checks the pure functions behind the used-car filter: how many choices count, which query they
 * make and what a reset leaves. Every case starts from the empty filter and lays a few fields over
 * it, so a row of the tables shows just what differs.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import {
  anyUsedCar,
  resetUsedFilterSection,
  usedFilterDirtyCount,
  usedFilterToQuery,
  type UsedCarFilterState,
} from './used-car-filter'

type Choice = Partial<UsedCarFilterState>

// Ages become years by the current date, so the clock is held in June 2026 (months count from 0).
// An age of at least 3 then means 2023 or earlier.
beforeAll(() => void vi.useFakeTimers({ now: new Date(2026, 5, 1) }))
afterAll(() => void vi.useRealTimers())

/**
 * Every field differs from its default. That makes 12 filters: keyword, brand, price, seven chips
 * and two ranges; the order is not counted.
 */
const ALL: Choice = {
  ...{ sort: 'price_asc', brandId: 3, brandName: 'BYD', priceKey: 'p5to10', keyword: 'EV' },
  ...{ body: 'SUV', color: 'Red', energy: 'Electric', gear: 'CVT', drive: 'AWD' },
  ...{ emission: 'China 6', dealer: 'self' },
  ...{ mileageLow: 5, mileageHigh: 10, ageLow: 2, ageHigh: 8 },
}

test.each<[Choice, count: number, query: object]>([
  [{}, 0, {}],
  [{ sort: 'year_desc' }, 0, { sort: 'year_desc' }],
  [{ priceKey: 'under3' }, 1, { priceMax: 30000 }],
  [{ priceKey: 'over20' }, 1, { priceMin: 200000 }],
  [{ mileageLow: 5 }, 1, { mileageMin: 5 }],
  [{ mileageHigh: 10 }, 1, { mileageMax: 10 }],
  [{ mileageHigh: 0 }, 1, { mileageMax: 0 }],
  [{ ageLow: 3 }, 1, { yearMax: 2023 }],
  [{ ageHigh: 5 }, 1, { yearMin: 2021 }],
  [
    ALL,
    12,
    {
      ...{ brandId: 3, priceMin: 50000, priceMax: 100000, yearMin: 2018, yearMax: 2024 },
      ...{ mileageMin: 5, mileageMax: 10, energyType: 'Electric', gearboxType: 'CVT' },
      ...{ emissionStandard: 'China 6', bodyStructure: 'SUV', driveType: 'AWD' },
      ...{ colorExterior: 'Red', dealerType: 'self', keyword: 'EV', sort: 'price_asc' },
    },
  ],
])('%j counts %i and asks for %j', (choice, count, query) => {
  // Compared as text, because the order of the fields matters as well; fields that are undefined
  // drop out of it.
  const filter = { ...anyUsedCar(''), ...choice }
  expect(usedFilterDirtyCount(filter)).toBe(count)
  // The cache knows a reply by this text.
  expect(JSON.stringify(usedFilterToQuery(filter))).toBe(JSON.stringify(query))
})

// Resetting the panel clears its seven chips and both ranges, so 12 becomes 3. Mileage is cleared
// by its own item and by the panel alike.
test.each<[item: string, left: number]>([
  ['brand', 11],
  ['price', 11],
  ['mileage', 11],
  // All but the keyword, the brand and the price.
  ['panel', 3],
])('resetting "%s" leaves %i filters and the order', (item, left) => {
  const filter = resetUsedFilterSection({ ...anyUsedCar(''), ...ALL }, item)
  expect([usedFilterDirtyCount(filter), filter.sort]).toEqual([left, 'price_asc'])
})
