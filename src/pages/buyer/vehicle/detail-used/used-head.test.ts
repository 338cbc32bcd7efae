/*
 * Checks the texts and decisions that a used car's page takes from its record: price, saving,
 * availability, stamp, band cells, specification rows and chips. A stub answers the dictionary
 * request with an empty reply, so raw values such as "AWD" can be expected as they are. The `car`
 * helper gives a record in which most facts are unknown, and a test overrides just those it is
 * about. Locale and currency are shared settings, set anew before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { RequestOptions } from '@/api/http'
import type { UsedCarDetail } from '@/api/used-cars'
import { loadDictConfig } from '@/composables/texts/dict-labels'
import { setLocale } from '@/locale/locale'
import { setCurrency } from '@/stores/currency'
import { fillHoles } from '@/utils/record'
import { unbrokenDate } from '@/utils/text'
import {
  buildStatusStamp,
  buildUsedBandCells,
  buildUsedGuideText,
  buildUsedIdentity,
  buildUsedPriceSub,
  buildUsedPriceView,
  buildUsedSpecRows,
  isUsedCarBuyable,
  unbuyableText,
} from './used-head'

// A dictionary without options: all values show as they are.
vi.mock('@/api/http', () => ({
  sendRequest: async ({ emptyReply }: RequestOptions) => fillHoles({}, emptyReply),
}))

const tag = (name: string) => ({ id: 0, type: '', name })

/** An electric car of whose other facts nothing is known. */
const car = (facts: Partial<UsedCarDetail>) =>
  ({
    title: 'L7 Max',
    brandName: 'Li Auto',
    seriesName: '',
    modelName: '',
    price: 100_000,
    suggestedPrice: 0,
    mileage: 3.5,
    energyType: 'Electric',
    displacement: '0',
    gearboxType: '',
    driveType: 'AWD',
    bodyStructure: '',
    emissionStandard: '',
    colorExterior: 'White',
    colorInterior: '',
    regDate: '',
    manufactureDate: '',
    insuranceDueDate: '',
    transferCount: -1,
    keyCount: -1,
    vin: '',
    tags: [],
    highlights: [],
    ...facts,
  }) as unknown as UsedCarDetail

// One test below switches to USD; setting the currency here again keeps that from reaching the
// others.
beforeEach(async () => {
  await setLocale('en')
  await loadDictConfig()
  setCurrency('CNY')
})

// Saving ¥400 of ¥100,000 is 0.4%, which rounds to 0 and is not told; ¥500 is 0.5% and rounds up
// to 1%. A guide price below the asking price is still shown but gives no saving, and one of 0
// gives neither text.
test.each([
  [99_600, 100_000, 'Guide price ¥100k', ''],
  [99_500, 100_000, 'Guide price ¥100k', 'Save 1%'],
  [100_000, 90_000, 'Guide price ¥90k', ''],
  [100_000, 0, '', ''],
])('a car at %s that was %s when new: "%s", "%s"', (price, guidePrice, guideText, saveOffText) => {
  expect(buildUsedPriceView(price, guidePrice).saveOffText).toBe(saveOffText)
  expect(buildUsedGuideText(car({ suggestedPrice: guidePrice }))).toBe(guideText)
})

// The lock outweighs the status: a locked car with status 2 has the trading stamp, not the sold
// one. Status 0 without a lock cannot be bought, yet has no stamp.
test.each([
  [{ status: 1, locked: false }, true, undefined],
  [{ status: 1, locked: true }, false, { text: 'Another buyer trading', neutral: false }],
  [{ status: 2, locked: true }, false, { text: 'Another buyer trading', neutral: false }],
  [{ status: 2, locked: false }, false, { text: 'Sold', neutral: true }],
  [{ status: 0, locked: false }, false, undefined],
] as const)('%o can be bought: %s', (availability, canBuy, stamp) => {
  expect(isUsedCarBuyable(availability)).toBe(canBuy)
  expect(buildStatusStamp(availability)).toEqual(stamp)
})

test('nobody holds a car that its dealer has taken off sale', () => {
  const held = 'Another buyer is in transaction, or this vehicle is already sold'
  expect(unbuyableText({ status: 0, locked: false })).toBe('This vehicle is no longer available')
  expect(unbuyableText({ status: 0, locked: true })).toBe(held)
  expect(unbuyableText({ status: 2, locked: false })).toBe(held)
})

test('only what is known is told, and no transfer is something to know', () => {
  // The key count stays at -1 and is left out, while 0 transfers is a known fact and is told. The
  // expected date has non-breaking hyphens and the amount a non-breaking space.
  expect(buildUsedPriceSub(car({ transferCount: 0, insuranceDueDate: '2027-03-14' }))).toBe(
    '≈\u00a0$13.8k · 0 ownership transfer(s) · Insurance until 2027\u201103\u201114',
  )
  // Prices are now in dollars, so the approximate dollar amount disappears and the key count
  // stands alone.
  setCurrency('USD')
  expect(buildUsedPriceSub(car({ keyCount: 2 }))).toBe('2 key(s)')

  const textsOf = (facts: Partial<UsedCarDetail>) =>
    buildUsedBandCells(car(facts)).map(({ text }) => text)
  // A mileage of 3.5 reads "35k km" in English. The registration date and region are unknown and
  // give no cell.
  expect(textsOf({ transferCount: 0 })).toEqual(['35k km', '0'])
  // A mileage of 0 counts as unknown, unlike a transfer count of 0.
  expect(textsOf({ mileage: 0, regDate: '2023-04-01' })).toEqual([unbrokenDate('2023-04-01')])

  // The empty model name falls back to the title, and a single known colour comes without a slash.
  // The displacement "0" and the guide price 0 give no row.
  expect(buildUsedSpecRows(car({}))).toEqual([
    { label: 'Model name', value: 'L7 Max' },
    { label: 'Fuel type', value: 'Electric' },
    { label: 'Drive type', value: 'AWD' },
    { label: 'Exterior / Interior', value: 'White' },
  ])
})

test('the first of all tags and highlights stands out', () => {
  // The nameless tag comes first on purpose: it must neither become a chip nor use up the "hot"
  // tone.
  const highlights = [tag(''), tag('Inspected'), tag('One owner')]
  expect(buildUsedIdentity(car({ highlights }))).toEqual({
    eyebrow: 'Li Auto',
    name: 'L7 Max',
    meta: 'Electric · AWD',
    chips: [
      { text: 'Inspected', tone: 'hot' },
      { text: 'One owner', tone: 'plain' },
    ],
  })
})
