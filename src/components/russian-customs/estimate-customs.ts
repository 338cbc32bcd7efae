import { fxRates } from '@/stores/currency'
import { CURRENCY_CNY } from '@/utils/money-format'
import { isWrongFigure, parseAmountText } from '@/utils/typed-number'
import { computeRussianCustoms, type CustomsEstimate } from './compute-customs'
import type { AgeBracket, EngineType, ImporterType } from './tariff'

/** What is known of the car, as its record tells it. */
export interface CustomsVehicleData {
  /** A number, with or without a unit. */
  displacement: string
  energyType: string
  /** The model year, 0 when not given. */
  year: number
  manufactureDate: string
  powerHp?: number
}

/** What the buyer has chosen or typed. */
export interface CustomsChoices {
  importerType: ImporterType
  /** In place of the car's own age; "" for none. */
  ageOverride: AgeBracket | ''
  dispInput: string
  powerInput: string
}

const MS_PER_YEAR = 31_557_600_000

/** A typed number; undefined for none. */
function parseNumberText(text: string): number | undefined {
  const number = parseAmountText(text)
  return number >= 0 ? number : undefined
}

/** What was typed is no number: nothing can be reckoned with it. */
export const isWrongCustomsInput = (text: string): boolean => isWrongFigure(text, parseAmountText)

/** There is enough to go by: what else is missing the buyer can tell. */
export function hasCustomsData(customs?: CustomsVehicleData): customs is CustomsVehicleData {
  return !!customs && customs.energyType !== ''
}

export function engineTypeOf({ energyType }: CustomsVehicleData): EngineType {
  const energy = energyType.toLowerCase()
  if (energy.includes('diesel')) return 'diesel'
  return energy.includes('electric') || energy === 'ev' || energy === 'bev'
    ? 'electric'
    : 'gasoline'
}

/** The cubic centimetres that a record writes as "1.5T", "1498 cc" or "2.0"; undefined when it names none. */
function readDisplacement(text: string): number | undefined {
  const [, digits, unit] = /([\d.]+)\s*(cc|ml|[lt升л])/i.exec(text) ?? []
  const value = Number.parseFloat(digits ?? text)
  if (!Number.isFinite(value)) return undefined
  // Without a unit the size of the number tells: no engine has over 100 litres.
  const isCc = unit ? /cc|ml/i.test(unit) : value > 100
  return Math.round(isCc ? value : value * 1000)
}

/** The typed cubic centimetres. Many know their engine in litres only: none is as small as 10 cc. */
function typedDisplacement(text: string): number | undefined {
  const value = parseNumberText(text)
  return value && value < 10 ? Math.round(value * 1000) : value
}

/** The car's displacement, else the typed one; undefined when there is neither. "0" stands for none, too. */
export function resolveDisplacementCc(
  { displacement }: CustomsVehicleData,
  dispInput: string,
): number | undefined {
  return readDisplacement(displacement) || typedDisplacement(dispInput) || undefined
}

/** The buyer has to tell the displacement. The field stays while it is typed in, so what is typed does not matter. */
export function needsDisplacementInput(customs: CustomsVehicleData): boolean {
  return engineTypeOf(customs) !== 'electric' && resolveDisplacementCc(customs, '') === undefined
}

/** The power makes a difference: the rest is known. */
export function needsPowerInput(customs: CustomsVehicleData, dispInput: string): boolean {
  return (
    engineTypeOf(customs) === 'electric' || resolveDisplacementCc(customs, dispInput) !== undefined
  )
}

/** The chosen age, else that since the car was built, or since the middle of its model year. */
export function ageBracketOf(
  { manufactureDate, year }: CustomsVehicleData,
  ageOverride: AgeBracket | '',
): AgeBracket {
  if (ageOverride) return ageOverride
  const built = manufactureDate ? Date.parse(manufactureDate) : new Date(year, 6, 1).getTime()
  const age = (Date.now() - built) / MS_PER_YEAR
  if (age < 3) return 'age0'
  if (age < 5) return 'age3'
  return age < 7 ? 'age5' : 'age7'
}

/** What importing the car to Russia costs at its customs; undefined when too little is known. */
export function estimateRussianCustoms(
  customs: CustomsVehicleData | undefined,
  priceCny: number,
  { importerType, ageOverride, dispInput, powerInput }: CustomsChoices,
): CustomsEstimate | undefined {
  if (!hasCustomsData(customs)) return undefined
  const engineType = engineTypeOf(customs)
  const displacementCc = resolveDisplacementCc(customs, dispInput)
  if (displacementCc === undefined && engineType !== 'electric') return undefined

  const { USD: usd, RUB: rub, EUR: eur } = fxRates.value
  const input = {
    price: priceCny,
    currency: CURRENCY_CNY,
    ageBracket: ageBracketOf(customs, ageOverride),
    importerType,
    engineType,
    displacementCc: displacementCc ?? 0,
    powerHp: parseNumberText(powerInput),
    isSeries: false,
  } as const
  return computeRussianCustoms(input, { usd, rub, eur })
}
