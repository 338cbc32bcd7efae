/*
 * Checks how the answer to a VIN lookup turns into form values, and how labels written elsewhere
 * find their option. `decode` runs `mapVinDecode` on small lists in memory and reduces each value
 * to its text, so that the cases compare plain strings. The last two tables call the matchers
 * directly, as their rules on ambiguous labels are easier to see without the mapping around them.
 */
import { expect, test } from 'vitest'
import { VinLookupResult } from '@/api/vin'
import { fillHoles } from '@/utils/record'
import { mapVinDecode } from './map-vin-decode'
import { matchModelOption, matchOptionByLabel } from './match-option'
import type { ChainKey } from './publish-choices'
import type { PublishFieldKey } from './publish-fields'

/**
 * The "#" keeps codes apart from labels: a label passed on where a code belongs would find nothing
 * in `BELOW`.
 */
const options = (...labels: string[]) => labels.map((label) => ({ value: `#${label}`, label }))

const OFFERED: Partial<Record<PublishFieldKey, string[]>> = {
  brand: ['BYD', 'Geely'],
  energyType: ['Plug-in hybrid', 'Electric'],
  gearboxType: ['Automatic'],
}
const BELOW: Record<string, string[]> = { '#Geely': ['Monjaro'], '#Monjaro': ['2022款 2.0T', 'EV'] }

const decode = async (car: Partial<VinLookupResult>) => {
  const { updates, modelMissing } = await mapVinDecode(fillHoles(car, VinLookupResult), {
    optionsOf: (key) => options(...(OFFERED[key] ?? [])),
    loadOptionsBelow: async (field: ChainKey, code) =>
      options(...(BELOW[code] ?? [])).map((option) => ({ ...option, field })),
  })
  const texts = Object.entries(updates).map(([key, value]) => [key, value.text])
  return { modelMissing, ...Object.fromEntries(texts) }
}

// "AWD" is missing from the result because `OFFERED` has no drive types. 159800 is above 10,000
// and is divided to 15.98, while 17.5 is only padded to 17.50.
test('a car that is known whole fills the form', async () => {
  expect(
    await decode({
      ...{ brand_name: 'Geely', series_name: 'Monjaro', name: '2022款 2.0T', year: '2022' },
      ...{ displacement: '2.0T', zdml: '238', market_date: '2022.03', price: '159800' },
      ...{ market_price: '17.5', rlxs: 'Electric', gearbox: 'Automatic 8', driven_type: 'AWD' },
    }),
  ).toEqual({
    ...{ brand: 'Geely', series: 'Monjaro', model: '2022款 2.0T', modelMissing: false },
    ...{ title: 'Monjaro  2022款 2.0T', year: '2022', displacement: '2.0', powerHp: '238' },
    ...{ manufactureDate: '2022-03-01', price: '15.98', suggestedPrice: '17.50' },
    ...{ energyType: 'Electric', gearboxType: 'Automatic' },
  })
})

// Edge cases: a displacement of 0 stays but a power of 0 is dropped, and a price of exactly 10000
// is not divided. An unknown series loads no models, so none is reported missing.
test.each<[Partial<VinLookupResult>, object]>([
  [{}, { modelMissing: false }],
  [
    { displacement: '0', zdml: '0', year: 'new', price: '10000' },
    { displacement: '0', price: '10000.00', modelMissing: false },
  ],
  [{ market_date: '2022.03.15' }, { manufactureDate: '2022-03-15', modelMissing: false }],
  [
    { brand_name: 'Geely', series_name: 'Monjaro' },
    { brand: 'Geely', series: 'Monjaro', title: 'Monjaro', modelMissing: true },
  ],
  [
    { brand_name: 'Geely', series_name: 'Tang' },
    { brand: 'Geely', title: 'Tang', modelMissing: false },
  ],
  [{ series_name: 'M'.repeat(40) }, { title: 'M'.repeat(35), modelMissing: false }],
])('%j fills %j', async (car, filled) => expect(await decode(car)).toEqual(filled))

// "6" does not find "16", since a single character must match a whole label.
test.each([
  ['Electric', ['Plug-in', 'Electric'], 'Electric'],
  ['Electric car', ['Plug-in', 'Electric'], 'Electric'],
  ['6', ['16', '6'], '6'],
  ['6', ['16'], undefined],
  ['', ['a'], undefined],
])('"%s" means, of %j, %s', (text, labels, found) =>
  expect(matchOptionByLabel(options(...labels), text)?.label).toBe(found),
)

// A different year is accepted only while one candidate is left: two namesakes, or two labels that
// merely contain "Max", give nothing.
test.each([
  ['2023款 Max', ['2022款 Max', '2023款 Max'], '2023款 Max'],
  ['2023款 Max', ['2022款 Max', '2023款  Max'], '2023款  Max'],
  ['2023款 Max', ['2022款 Max', 'Pro'], '2022款 Max'],
  ['2023款 Max', ['2021款 Max', '2022款 Max'], undefined],
  ['2023款 Max', ['2022款 Max AWD', 'Pro'], '2022款 Max AWD'],
  ['2023款 Max', ['Max AWD', 'Max 2WD'], undefined],
  ['2023款', ['2022款 Max'], undefined],
  ['', ['Max'], undefined],
])('the model "%s" means, of %j, %s', (name, labels, found) =>
  expect(matchModelOption(options(...labels), name)?.label).toBe(found),
)
