/*
 * Changes one or two facts of a sound listing and checks which fields are then doubted, and in
 * what order.
 */
import { expect, test } from 'vitest'
import { listingDoubts } from './listing-doubts'

const sound = { vin: 'LSJ1301B2PH166431', price: 285_000, suggestedPrice: 320_000, mileage: 4 }

// A guide price of 320,000 allows prices from 32,000 to 640,000, so 28,500 is odd. One of
// 9,000,000 allows up to 18,000,000, so 12,000,000 passes although it exceeds the general limit of
// 10,000,000, which counts only without a usable guide price.
test.each<[string, Partial<typeof sound>, string[]]>([
  ['as it should be', {}, []],
  ['without a guide price', { suggestedPrice: undefined }, []],
  ['a VIN from Europe', { vin: 'wvwzzz1kzaw000001' }, ['vin']],
  ['yuan in place of 10,000 yuan', { price: 2_850_000_000 }, ['price']],
  [
    'the same without a guide price',
    { price: 2_850_000_000, suggestedPrice: undefined },
    ['price'],
  ],
  ['a digit too few', { price: 28_500 }, ['price']],
  ['a rare car', { price: 12_000_000, suggestedPrice: 9_000_000 }, []],
  ['a guide price in yuan', { suggestedPrice: 3_200_000_000 }, ['suggestedPrice']],
  [
    'both prices in yuan',
    { price: 2_850_000_000, suggestedPrice: 3_200_000_000 },
    ['price', 'suggestedPrice'],
  ],
  ['a mileage that was passed over', { mileage: 0 }, ['mileage']],
  ['km in place of 10,000 km', { mileage: 35_000 }, ['mileage']],
])('%s', (_, typed, fields) => {
  const listing = { ...sound, ...typed }
  expect(listingDoubts(listing).map(({ field }) => field)).toEqual(fields)
  // Nobody has to think again about what was published like that.
  expect(listingDoubts(listing, listing)).toEqual([])
})
