// The tariff of the Russian customs for one passenger car.

/** A private person for own use, a private person who sells the car on, or a firm. */
export type ImporterType = 'fiz' | 'fizper' | 'ur'

/** Under 3 years, from 3, from 5 and from 7 years on. */
export type AgeBracket = 'age0' | 'age3' | 'age5' | 'age7'

export type EngineType = 'gasoline' | 'diesel' | 'electric'

/** What the tariff goes by. */
export interface TariffFacts {
  ageBracket: AgeBracket
  importerType: ImporterType
  engineType: EngineType
  /** Cubic centimetres, 0 when none is known. */
  displacementCc: number
  /** Absent when not given. */
  powerHp?: number
  /** A car built in series, which never counts as a small one. */
  isSeries: boolean
}

export const CUSTOMS_VAT_RATE = 0.22

/** Customs values in roubles, each included, and the fee up to each; one more above the last. */
const CLEARANCE_FEE_STEPS = [
  200_000, 450_000, 1_200_000, 2_700_000, 4_200_000, 5_500_000, 7_000_000,
]
const CLEARANCE_FEE_AMOUNTS = [1067, 2134, 4924, 13_541, 16_524, 21_344, 27_540, 30_000]

/** Above so many horsepower, so many roubles for each. */
const EXCISE_HP_STEPS = [0, 90, 150, 200, 300, 400, 500]
const EXCISE_RUB_PER_HP = [0, 64, 613, 1004, 1711, 1771, 1829]

/** Up to so many cubic centimetres, euros for each by age; the last row is for all above. */
const DUTY_CC_STEPS = [1000, 1500, 1800, 2300, 3000]
const DUTY_EUR_PER_CC: readonly Readonly<Record<AgeBracket, number>>[] = [
  { age0: 3.5, age3: 1.5, age5: 3, age7: 3 },
  { age0: 5.5, age3: 1.7, age5: 3.2, age7: 3.2 },
  { age0: 5.5, age3: 2.5, age5: 3.5, age7: 3.5 },
  { age0: 5.5, age3: 2.7, age5: 4.8, age7: 4.8 },
  { age0: 5.5, age3: 3, age5: 5, age7: 5 },
  { age0: 5.5, age3: 3.6, age5: 5.7, age7: 5.7 },
]

/** Up to so many cubic centimetres, the coefficients under 3 years and from then on. */
const RECYCLING_CC_STEPS = [1000, 2000, 3000, 3500]
const RECYCLING_COEFFS = [
  [10.82, 27.6],
  [40.04, 74.64],
  [112.53, 170.36],
  [129.2, 197.8],
  [164.53, 216.29],
] as const
/** The displacement by which a car counts that has none, or whose own does not matter. */
const RECYCLING_USUAL_CC = 2000

/** A small car has up to so much of both. */
const SMALL_CAR_CC_MAX = 3000
const SMALL_CAR_HP_MAX = 160
const SMALL_CAR_COEFFS = [0.17, 0.26] as const

const EV_HP_STEPS = [80, 100, 130, 160, 190, 220]
const EV_RECYCLING_COEFFS = [0.17, 49.56, 65.88, 78, 92.4, 109.68, 109.68]

/** The row for a value: that of the first step which it does not pass, else the one after the last. */
function rowFor<Row>(value: number, steps: readonly number[], rows: readonly Row[]): Row {
  const index = steps.findIndex((step) => value <= step)
  return rows[index < 0 ? steps.length : index]!
}

/** The duty on each cubic centimetre, in euros. */
export function dutyEurPerCc({ ageBracket, engineType, displacementCc }: TariffFacts): number {
  if (engineType === 'electric') return 0
  return rowFor(displacementCc, DUTY_CC_STEPS, DUTY_EUR_PER_CC)[ageBracket]
}

/** The fee for handling a car of that customs value, both in roubles. */
export function clearanceFee(customsValueRub: number): number {
  return rowFor(customsValueRub, CLEARANCE_FEE_STEPS, CLEARANCE_FEE_AMOUNTS)
}

/** The excise on each horsepower, in roubles. */
export function exciseRubPerHp(powerHp: number): number {
  const index = EXCISE_HP_STEPS.findLastIndex((step) => powerHp > step)
  return EXCISE_RUB_PER_HP[index] ?? 0
}

/** The duty is a share of the value, and excise and VAT are due as well. */
export function isValueBasedDuty({ importerType, engineType }: TariffFacts): boolean {
  return importerType === 'ur' || engineType === 'electric'
}

const isSmallCar = ({ displacementCc, powerHp = 0 }: TariffFacts): boolean =>
  displacementCc <= SMALL_CAR_CC_MAX && powerHp <= SMALL_CAR_HP_MAX

/** What the base of the recycling fee is multiplied by. */
export function recyclingCoefficient(facts: TariffFacts): number {
  const { ageBracket, importerType, engineType, displacementCc, powerHp, isSeries } = facts
  const isElectric = engineType === 'electric'
  const isOwnUse = importerType === 'fiz'
  const column = ageBracket === 'age0' ? 0 : 1

  if (isOwnUse && !isElectric && !isSeries && isSmallCar(facts)) return SMALL_CAR_COEFFS[column]
  if (isOwnUse && isElectric && powerHp !== undefined)
    return rowFor(powerHp, EV_HP_STEPS, EV_RECYCLING_COEFFS)
  const countedCc = isElectric || isSeries ? RECYCLING_USUAL_CC : displacementCc
  return rowFor(countedCc, RECYCLING_CC_STEPS, RECYCLING_COEFFS)[column]
}
