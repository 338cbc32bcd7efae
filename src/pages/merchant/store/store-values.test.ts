/*
 * Reads one sparse shop into form values, then checks what is saved for single changes, how
 * coordinates are stepped and which field is reported as no figure. The tests share `values` and
 * spread their changes over a copy, so none affects the next.
 */
import { expect, test } from 'vitest'
import { Region } from '@/api/dictionaries'
import { DealerShop, type DealerShopUpdate } from '@/api/shop'
import { fillHoles } from '@/utils/record'
import {
  buildShopUpdate,
  isSamePhoto,
  readStoreValues,
  stepCoord,
  type Coordinate,
  wrongFigure,
  type StoreValues,
} from './store-values'

const photo = (url: string, isMain: boolean) => ({ url, isMain, sort: 0 })
/**
 * Of the two main images the first becomes the door photo. The image without an address is left
 * out of the venue photos.
 */
const shop = fillHoles(
  {
    logo: 'logo.png',
    shopCity: 'Hangzhou',
    mainBrands: [3, 12],
    latitude: 30.5,
    scale: { employees: 4 },
    storefrontImages: [
      photo('a', false),
      photo('door', true),
      photo('', false),
      photo('second-door', true),
      photo('b', false),
    ],
  },
  DealerShop,
)
const values = readStoreValues(shop, Region)
const image = (key: string) => ({ key, localPath: '' })

// Addresses of one file may differ in their query, but not in their path. Each pair is compared
// both ways round, as the order must not matter.
test.each([
  ['a.png', 'https://files.example/files/a.png?Expires=1', true],
  ['https://files.example/a.png?Expires=1', 'https://files.example/a.png?Expires=2', true],
  ['https://files.example/1/side.webp', 'https://files.example/2/side.webp', false],
  ['', 'https://files.example/a.png', false],
])('the photo "%s" is that of "%s": %s', (one, other, isSame) => {
  expect(isSamePhoto(image(one), image(other))).toBe(isSame)
  expect(isSamePhoto(image(other), image(one))).toBe(isSame)
})

test('a shop is read into what its fields show', () => {
  expect(values).toMatchObject({
    logo: [image('logo.png')],
    banner: [],
    doorPhoto: [image('door')],
    venuePhotos: [image('a'), image('b')],
    mainBrands: ['3', '12'],
    latitude: '30.5',
    longitude: '',
    employees: '4',
    yearlyVolume: '',
    timezone: 'Asia/Shanghai',
  })
})

// The left side is the edit, whose keys serve as the changed fields, and the right side the exact
// body. One edited scale field sends all four, with null for the empty `stockVehicles`; changed
// venue photos send the door photo along and number the list anew.
test.each<[Partial<StoreValues>, DealerShopUpdate]>([
  [{ notice: 'Closed' }, { notice: 'Closed' }],
  [{ shopAddress: 'Road 5' }, { shopCity: 'Hangzhou', shopAddress: 'Road 5' }],
  [{ latitude: '' }, { latitude: null }],
  [
    { latitude: '31,2° N', longitude: '' },
    { latitude: 31.2, longitude: null },
  ],
  [{ mainBrands: ['12'] }, { mainBrands: [12] }],
  [
    { showroomArea: '1,200', yearlyVolume: '12,5' },
    { scale: { showroomArea: 1200, stockVehicles: null, employees: 4, yearlyVolume: 12.5 } },
  ],
  [{ logo: [] }, { logo: '' }],
  [
    { venuePhotos: [image('b')] },
    {
      storefrontImages: [
        { url: 'door', isMain: true, sort: 1 },
        { url: 'b', isMain: false, sort: 2 },
      ],
    },
  ],
])('%o is saved, and what belongs to it', (change, body) => {
  const changed = Object.keys(change) as (keyof StoreValues)[]
  expect(buildShopUpdate({ ...values, ...change }, changed)).toEqual(body)
})

// 89.99995 plus a step would be 90.00005 and is cut to 90. An empty field counts from 0, a decimal
// comma is understood, and "30.30.1" comes back untouched.
test.each<[Coordinate, string, number, string]>([
  ['latitude', '89.99995', 1, '90'],
  ['longitude', '', -1, '-0.0001'],
  ['longitude', '180', 1, '180'],
  ['latitude', '30,3', 1, '30.3001'],
  ['latitude', '30.30.1', 1, '30.30.1'],
])('%s %s, %i further', (field, typed, steps, text) => {
  expect(stepCoord(field, typed, steps)).toBe(text)
})

// An empty field is not a wrong one, and thousands separators in a count pass.
test.each<[Partial<StoreValues>, string | undefined]>([
  [{ longitude: 'east' }, 'longitude'],
  [{ latitude: '30,274150', employees: '1,200' }, undefined],
  [{ employees: '12.5.1' }, 'employees'],
  [{ yearlyVolume: '' }, undefined],
])('of %o, what is no figure is %s', (change, field) => {
  expect(wrongFigure({ ...values, ...change })).toBe(field)
})
