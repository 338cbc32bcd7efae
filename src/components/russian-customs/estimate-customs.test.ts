/*
 * Checks the customs estimate from the raw car record and the buyer's input through to duty, fees,
 * taxes and total, then the helpers that read displacement, engine type and age. The clock is
 * frozen because the age bracket, and with it the rates, depends on today. The expected sums also
 * rest on the default exchange rates of the currency store, so a change there changes them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import {
  ageBracketOf,
  engineTypeOf,
  estimateRussianCustoms,
  needsDisplacementInput,
  needsPowerInput,
  resolveDisplacementCc,
  type CustomsChoices,
  type CustomsVehicleData,
} from './estimate-customs'

/**
 * Months count from 0 here, so this is 10 October 2026, at midnight UTC.
 */
const NOW = Date.UTC(2026, 9, 10)
const MS_PER_DAY = 86_400_000

/**
 * Only the date part is kept. `Date.parse` reads such a text as midnight UTC, like `NOW`, so the
 * age comes out in whole days.
 */
const daysAgo = (days: number) => new Date(NOW - days * MS_PER_DAY).toISOString().slice(0, 10)

/**
 * The middle of model year 2025 is some 1.3 years before `NOW`, so this car is 'age0' unless a
 * test says otherwise.
 */
const car = (facts: Partial<CustomsVehicleData>): CustomsVehicleData => ({
  displacement: '1.5',
  energyType: 'Gasoline',
  year: 2025,
  manufactureDate: '',
  ...facts,
})

const choices = (chosen: Partial<CustomsChoices> = {}): CustomsChoices => ({
  importerType: 'fiz',
  ageOverride: '',
  dispInput: '',
  powerInput: '',
  ...chosen,
})

beforeEach(() => void vi.useFakeTimers({ now: NOW, toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())

// A car of 100,000 CNY, which are 1,150,000 roubles or 12,100 euros by the default rates.
test.each([
  {
    what: 'petrol, 3 to 5 years, own use',
    vehicle: car({}),
    chosen: choices({ ageOverride: 'age3' }),
    customsDuty: [242_355, '1500cc × €1.7/cm³ = €2550'],
    recyclingFee: [5200, '20,000 × 0.26'],
    total: 252_479,
    effectiveRate: 22,
  },
  {
    what: 'petrol, under 3 years, own use',
    vehicle: car({ displacement: '1998 cc' }),
    chosen: choices(),
    customsDuty: [1_044_409, 'max(48% × €12100, 1998cc × €5.5/cm³) = €10989'],
    recyclingFee: [3400, '20,000 × 0.17'],
    total: 1_052_733,
    effectiveRate: 91.5,
  },
  {
    what: 'small petrol, under 3 years, where the value outweighs the displacement',
    vehicle: car({ displacement: '0.9' }),
    chosen: choices(),
    customsDuty: [552_000, 'max(48% × €12100, 900cc × €3.5/cm³) = €5808'],
    recyclingFee: [3400, '20,000 × 0.17'],
    total: 560_324,
    effectiveRate: 48.7,
  },
  {
    what: 'petrol, under 3 years, by a firm',
    vehicle: car({ displacement: '1998' }),
    chosen: choices({ importerType: 'ur', powerInput: '150' }),
    customsDuty: [1_044_409, '15% × 1,150,000 = 172,500 RUB'],
    exciseTax: [9600, '150hp × 64 RUB/hp'],
    vat: [484_882, '(2,204,009 × 22%)'],
    recyclingFee: [800_800, '20,000 × 40.04'],
    total: 2_344_615,
    effectiveRate: 203.9,
  },
  {
    what: 'electric, own use, power not known',
    vehicle: car({ displacement: '0', energyType: 'Electric' }),
    chosen: choices(),
    customsDuty: [172_500, '15% × 1,150,000 = 172,500 RUB'],
    exciseTax: [0, ''],
    vat: [290_950, '(1,322,500 × 22%)'],
    recyclingFee: [800_800, '20,000 × 40.04'],
    total: 1_269_174,
    effectiveRate: 110.4,
  },
  {
    what: 'electric, 5 years, own use, 218 hp',
    vehicle: car({ displacement: 'none', energyType: 'BEV', year: 2021 }),
    chosen: choices({ powerInput: '218' }),
    customsDuty: [230_000, '20% × 1,150,000 = 230,000 RUB'],
    exciseTax: [218_872, '218hp × 1004 RUB/hp'],
    vat: [351_752, '(1,598,872 × 22%)'],
    recyclingFee: [2_193_600, '20,000 × 109.68'],
    total: 2_999_148,
    effectiveRate: 260.8,
  },
])('$what', ({ vehicle, chosen, what: _what, total, effectiveRate, ...lines }) => {
  // In the firm's case 1998 cc × €5.5 = €10,989, or 1,044,409 roubles, exceeds 15% of the value
  // and becomes the duty. VAT is then taken on value, duty and excise: 1,150,000 + 1,044,409 +
  // 9,600 = 2,204,009.
  const estimate = estimateRussianCustoms(vehicle, 100_000, chosen)!
  const { customsDuty, exciseTax, vat, recyclingFee } = estimate
  // Brings each line to the `[amount, details]` form of the table and drops absent ones. An excise
  // or VAT line that a case does not list would be an extra key and fail the comparison.
  const shown = Object.entries({ customsDuty, exciseTax, vat, recyclingFee }).flatMap(
    ([name, line]) => (line ? [[name, [line.amount, line.details]]] : []),
  )
  expect(Object.fromEntries(shown)).toEqual(lines)
  // The value lies in the step up to 1,200,000 roubles, hence the fee of 4924. The rate is rounded
  // to one decimal: 252,479 of 1,150,000 is 21.95%, given as 22.
  expect(estimate).toMatchObject({
    customsValueRub: 1_150_000,
    customsValueEur: 12_100,
    handlingFee: { amount: 4924 },
    total,
    effectiveRate,
  })
})

test('without a displacement there is an estimate only for an electric car, or once it is typed', () => {
  const estimate = (vehicle: CustomsVehicleData, dispInput = '') =>
    estimateRussianCustoms(vehicle, 100_000, choices({ dispInput }))
  expect(estimate(car({ displacement: '', energyType: 'Electric' }))?.total).toBe(1_269_174)
  // Without an energy type there is no estimate, even though the displacement is known.
  expect(estimate(car({ energyType: '' }))).toBeUndefined()

  const unknown = car({ displacement: '' })
  expect(estimate(unknown)).toBeUndefined()
  expect(estimate(unknown, '0')).toBeUndefined()
  expect(estimate(unknown, '-1998')).toBeUndefined()
  expect(estimate(unknown, '1998')?.total).toBe(1_052_733)
  // On the way to "1998.5" the sum does not jump.
  expect(estimate(unknown, '1998.')?.total).toBe(1_052_733)
  // A comma groups thousands, whereas a point marks decimals: "1.998" is below 10, so it is taken
  // as litres and becomes 1998 cc.
  expect(estimate(unknown, '1,998')?.total).toBe(1_052_733)
  expect(estimate(unknown, '1.9.98')).toBeUndefined()
  expect(estimate(unknown, '1.998')).toEqual(estimate(unknown, '1998'))
  // Power is not asked for until a displacement is known. A typed "1" already counts as one litre,
  // so both fields are then needed.
  expect(needsPowerInput(unknown, '')).toBe(false)
  // The field must not go away under the first digit.
  expect([needsDisplacementInput(unknown), needsPowerInput(unknown, '1')]).toEqual([true, true])
})

test.each([
  ['1.5T', 1500],
  ['1498', 1498],
  ['2.0', 2000],
  ['100', 100_000],
  ['1998 ml', 1998],
  ['V6 3.0 л', 3000],
  ['0', undefined],
  ['no engine', undefined],
])('a displacement of "%s" is %s cc', (displacement, cc) => {
  // A unit decides between litres and cc. Without one, only a number above 100 is cc, so "100" is
  // read as litres. In "V6 3.0 л" the 6 is passed over because no unit follows it.
  expect(resolveDisplacementCc(car({ displacement }), '')).toBe(cc)
})

test.each([
  ['Diesel', 'diesel'],
  ['Electric', 'electric'],
  ['EV', 'electric'],
  ['Range extender', 'gasoline'],
])('%s runs by %s', (energyType, engineType) => {
  // "EV" counts only as the whole text, while "electric" may stand anywhere in it. What matches
  // neither these nor diesel falls back to petrol.
  expect(engineTypeOf(car({ energyType }))).toBe(engineType)
})

test.each([
  [{ manufactureDate: daysAgo(1095) }, 'age0'],
  [{ manufactureDate: daysAgo(1096) }, 'age3'],
  [{ manufactureDate: daysAgo(1827) }, 'age5'],
  [{ manufactureDate: 'long ago' }, 'age7'],
  [{ year: 2023 }, 'age3'],
  [{ year: 0 }, 'age7'],
])('%o is of age %s', (facts, bracket) => {
  // A year is 365.25 days, so three years are 1095.75 days and the bracket changes between 1095
  // and 1096. An unreadable date gives NaN, which fails each comparison and ends in 'age7'. Year 0
  // becomes 1900 in the `Date` constructor and ends there too.
  expect(ageBracketOf(car(facts), '')).toBe(bracket)
})
