/*
 * Checks the way between a stored listing and its form in both directions: `listingValues` fills
 * the form and `buildPublishPayload` makes the listing to send. The two have to agree, since a
 * field lost on the way would be changed by a save in which nobody touched it. The other tests
 * cover typed numbers, photos that have no key yet, and stored values that the form cannot show as
 * they are.
 */
import { expect, test } from 'vitest'
import { listingValues, newListingValues, storedListing } from './listing-values'
import { buildPublishPayload } from './publish-payload'
import { typed, valueText } from './publish-values'
import { car, dictionary, emptySnapshot, filledSnapshot, photo } from './testing'

test('a stored listing that is sent back unchanged stays as it is', () => {
  const { brandId, seriesId, modelId, title, vin, year, mileage, price, suggestedPrice } = car
  const { energyType, gearboxType, emissionStandard, driveType, bodyStructure, powerHp } = car
  const { colorExterior, colorInterior, displacement, transferCount, keyCount, description } = car
  const { regDate, manufactureDate, insuranceDueDate, tagIds, highlightIds } = car
  const sent = buildPublishPayload(filledSnapshot, undefined)
  // `toEqual` passes over keys that are undefined, so this and the next check cannot notice an
  // undefined licence; the list of empty fields below does.
  expect(sent).toEqual(storedListing(car, dictionary))
  expect(sent).toEqual({
    ...{ brandId, seriesId, modelId, title, vin, year, mileage, price, suggestedPrice },
    ...{ energyType, gearboxType, emissionStandard, driveType, bodyStructure, powerHp },
    ...{ colorExterior, colorInterior, displacement, transferCount, keyCount, description },
    ...{ regDate, manufactureDate, insuranceDueDate, tagIds, highlightIds },
    ...{ countryCode: 'CN', provinceCode: 'ZJ', cityCode: 'HZ', districtCode: 'XH' },
    coverImage: 'a.jpg',
    images: [
      { category: 'main', url: 'a.jpg' },
      { category: 'side', url: 'b.jpg' },
    ],
  })
  // What comes back empty here is erased by the next save of a dealer who never touched it.
  const empty = Object.entries(sent).filter(([, value]) => value === undefined || value === '')
  expect(empty).toEqual([['drivingLicenceUrl', undefined]])
})

// 12,5 units become 12.5 × 10,000 = 125,000 yuan. The year, which has no value here, is sent as 0,
// while the optional numbers turn undefined.
test('numbers are typed with a comma too, and sent in yuan', () => {
  const values = {
    price: typed('12,5'),
    suggestedPrice: typed('0'),
    mileage: typed('3,25'),
    displacement: typed('2,0'),
    powerHp: typed(''),
    transferCount: typed('0'),
  }
  expect(buildPublishPayload({ ...emptySnapshot, values }, '')).toMatchObject({
    ...{ price: 125_000, mileage: 3.25, displacement: '2.0', year: 0 },
    ...{ suggestedPrice: undefined, powerHp: undefined, transferCount: undefined },
    drivingLicenceUrl: '',
  })
})

test('what is not uploaded is not sent, and the first main photo is the cover', () => {
  // The failed photo has an empty key, by which it is left out; its status is not looked at.
  const images = [
    photo({ key: '', status: 'error' }),
    photo({ key: 'b.jpg' }),
    photo({ key: 'c.jpg', category: 'main' }),
  ]
  // "x" and "0" give no positive id and are dropped; 5 and 3 keep their order.
  const form = buildPublishPayload(
    { ...emptySnapshot, images, tagCodes: ['x', '0', '5', '3'] },
    'key',
  )
  expect(form).toMatchObject({ coverImage: 'b.jpg', tagIds: [5, 3], drivingLicenceUrl: 'key' })
  expect(form.images.map(({ url }) => url)).toEqual(['b.jpg', 'c.jpg'])
})

test('what a listing does not tell stays empty in its form', () => {
  const bare = {
    ...car,
    price: 123_456,
    suggestedPrice: 0,
    powerHp: 0,
    keyCount: 0,
    location: null,
  }
  const values = listingValues(
    { ...bare, gearboxType: 'dct', colorExterior: 'teal', transferCount: -1 },
    dictionary,
  )
  const { price, suggestedPrice, powerHp, keyCount, transferCount, countryCode } = values
  // A key count of 0 is shown as "0", but a price or power of 0 and a negative transfer count are
  // shown as empty.
  expect([price, suggestedPrice, powerHp, keyCount, transferCount, countryCode]).toEqual(
    ['12.3456', '', '', '0', '', ''].map(typed),
  )
  // A value that is on offer no longer is kept, but for the colour, which buyers choose by.
  expect(values).toMatchObject({
    gearboxType: { code: 'dct', text: 'dct' },
    colorExterior: { code: '', text: '' },
  })
  expect(valueText(newListingValues(), 'year')).toBe(String(new Date().getFullYear()))
})
