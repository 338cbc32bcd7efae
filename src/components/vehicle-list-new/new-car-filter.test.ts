/*
 * Checks how a new car filter is counted, turned into a query and reset by section. The cases are
 * partial choices laid over the empty filter, so each one names only what it changes.
 */
import { expect, test } from 'vitest'
import {
  ANY_NEW_CAR,
  buildNewSeriesQuery,
  newFilterDirtyCount,
  resetNewFilterSection,
  type NewCarFilterState,
} from './new-car-filter'

const ALL: NewCarFilterState = {
  ...{ sort: 'price_asc', brandId: 3, brandName: 'BYD', energy: 'Electric' },
  ...{ body: 'SUV', gear: 'CVT', drive: 'AWD' },
}

// The order goes into the query but is not counted: sort, brand and gear together make 2.
test.each<[Partial<NewCarFilterState>, count: number, query: object]>([
  [{}, 0, {}],
  [{ sort: 'price_desc' }, 0, { sort: 'price_desc' }],
  [
    { sort: 'price_asc', brandId: 3, gear: 'CVT' },
    2,
    { brandId: 3, sort: 'price_asc', gearboxType: 'CVT' },
  ],
  [
    ALL,
    5,
    {
      ...{ brandId: 3, sort: 'price_asc', energyType: 'Electric', gearboxType: 'CVT' },
      ...{ bodyStructure: 'SUV', driveType: 'AWD' },
    },
  ],
])('%j counts %i and asks for %j', (choice, count, query) => {
  // Comparing texts rather than objects below also checks the order of the keys, and that choices
  // left at "any" are absent.
  const filter = { ...ANY_NEW_CAR, ...choice }
  expect(newFilterDirtyCount(filter)).toBe(count)
  // The cache knows a reply by this text.
  expect(JSON.stringify(buildNewSeriesQuery(filter, { page: 1, pageSize: 20 }))).toBe(
    JSON.stringify({ page: 1, pageSize: 20, ...query }),
  )
})

// "panel" clears body, gear and drive together, while brand and energy have items of their own.
test.each<[item: string, left: Partial<NewCarFilterState>]>([
  ['brand', { energy: 'Electric', body: 'SUV', gear: 'CVT', drive: 'AWD' }],
  ['energy', { brandId: 3, brandName: 'BYD', body: 'SUV', gear: 'CVT', drive: 'AWD' }],
  ['panel', { brandId: 3, brandName: 'BYD', energy: 'Electric' }],
])('resetting "%s" leaves the others and the order', (item, left) => {
  expect(resetNewFilterSection(ALL, item)).toEqual({ ...ANY_NEW_CAR, sort: 'price_asc', ...left })
})
