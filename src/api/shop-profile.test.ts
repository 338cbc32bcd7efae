/*
 * Checks that the number of filled profile items and the percentage made from it agree, from an
 * empty shop to a complete one. A row takes one of two shared bases as it is or changes a single
 * field of it, so a failing row points to one rule.
 */
import { expect, test } from 'vitest'
import { DealerShop } from '@/api/shop'
import { fillHoles } from '@/utils/record'
import { countProfileItems, profileCompletionPercent, type ShopProfileSource } from './shop-profile'

const EMPTY: ShopProfileSource = fillHoles({}, DealerShop)
const FULL: ShopProfileSource = {
  enterpriseName: 'Lantu',
  logo: 'logo.png',
  shopCity: 'Hangzhou',
  companyIntro: 'Cars',
  companyAddress: 'Road 1',
  mainBrands: [1],
  scopeTags: ['used_car'],
  serviceTags: ['delivery'],
  scale: { employees: 3 },
}

// With nine items, one is 11.1 and rounds to 11, while eight are 88.9 and round to 89.
test.each<[string, ShopProfileSource, number, number]>([
  ['nothing', EMPTY, 0, 0],
  ['only a name', { ...EMPTY, enterpriseName: 'Lantu' }, 1, 11],
  ['a scale of zeros', { ...EMPTY, scale: { showroomArea: 0, employees: 0 } }, 0, 0],
  ['all but its brands', { ...FULL, mainBrands: [] }, 8, 89],
  ['everything', FULL, 9, 100],
])('a shop that tells %s', (_, shop, count, percent) => {
  expect(countProfileItems(shop)).toBe(count)
  expect(profileCompletionPercent(count)).toBe(percent)
})
