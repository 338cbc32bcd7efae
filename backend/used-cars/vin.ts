import { findModel, findSeries, type Model, type Series } from '../catalogue/catalogue'

const WEIGHTS = [8, 7, 6, 5, 4, 3, 2, 10, 0, 9, 8, 7, 6, 5, 4, 3, 2]
const VALUES: Record<string, number> = {
  ...{ A: 1, B: 2, C: 3, D: 4, E: 5, F: 6, G: 7, H: 8, J: 1, K: 2, L: 3, M: 4, N: 5, P: 7, R: 9 },
  ...{ S: 2, T: 3, U: 4, V: 5, W: 6, X: 7, Y: 8, Z: 9 },
}

/** The character that stands ninth in a VIN and follows from the others. */
function vinCheckDigit(vin: string): string {
  const sum = [...vin].reduce(
    (total, character, index) => total + (VALUES[character] ?? Number(character)) * WEIGHTS[index]!,
    0,
  )
  return sum % 11 === 10 ? 'X' : String(sum % 11)
}

/** Whether a text is written as a VIN, whatever its check digit says. */
export const looksLikeVin = (text: string): boolean => /^[A-HJ-NPR-Z0-9]{17}$/.test(text)

export const isVin = (text: string): boolean =>
  looksLikeVin(text) && vinCheckDigit(text) === text[8]

/** Puts the check digit into a VIN whose ninth character is still open. */
const completeVin = (vin: string): string => vin.slice(0, 8) + vinCheckDigit(vin) + vin.slice(9)

const TRIMS = 'ABCDEFGHJ'
const YEARS = 'ABCDEFGHJKLMNPRSTVWXY'
const FIRST_YEAR = 2010

/** Stands for a trim that nobody has told the decoding service of. */
const NEW_TRIM = 'Z'

/** A VIN as the makers of the catalogue give it: maker, series and trim, the year's letter, the works, and a number below 899 999. */
function makeVin(series: Series, trim: string, year: number, number: number): string {
  const maker = `L${'BSGVFH'[series.brand.id % 6]}${'VJEH'[series.id % 4]}`
  return completeVin(
    `${maker}${String(series.id).padStart(4, '0')}${trim}0${YEARS[year - FIRST_YEAR]}H${100_000 + number}`,
  )
}

export const vinOf = ({ id, series }: Model, year: number, number: number): string =>
  makeVin(series, TRIMS[(id % 10) - 1]!, year, number)

/** The VIN of a car of which only brand and series can be looked up. */
export const vinOfSeries = (series: Series, year: number, number: number): string =>
  makeVin(series, NEW_TRIM, year, number)

interface KnownCar {
  series: Series
  model: Model | undefined
  year: number
}

/** The car behind a VIN, its model where that is known; undefined when it is of no maker in the catalogue. */
export function readVin(vin: string): KnownCar | undefined {
  const series = findSeries(Number(vin.slice(3, 7)))
  const trim = vin[7]!
  const year = FIRST_YEAR + YEARS.indexOf(vin[9]!)
  const isOurs = series && makeVin(series, trim, year, Number(vin.slice(11)) - 100_000) === vin
  if (!isOurs) return undefined
  return { series, model: findModel(series.id * 10 + TRIMS.indexOf(trim) + 1), year }
}
