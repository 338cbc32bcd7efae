import type { Currency } from '@/utils/money-format'
import { groupThousands } from '@/utils/number-format'
import {
  clearanceFee,
  CUSTOMS_VAT_RATE,
  dutyEurPerCc,
  exciseRubPerHp,
  isValueBasedDuty,
  recyclingCoefficient,
  type TariffFacts,
} from './tariff'

export interface CustomsInput extends TariffFacts {
  price: number
  /** The currency of the price. */
  currency: Currency
}

/** What one CNY buys. */
export interface CustomsRates {
  usd: number
  rub: number
  eur: number
}

/** One payment. */
export interface CustomsLine {
  /** Roubles. */
  amount: number
  /** How the amount comes about; "" for a fixed one. */
  details: string
}

/** What is due when a car is imported, in roubles. */
export interface CustomsEstimate {
  customsValueRub: number
  customsValueEur: number
  customsDuty: CustomsLine
  handlingFee: CustomsLine
  /** Due only with a duty on the value, as the VAT. */
  exciseTax?: CustomsLine
  vat?: CustomsLine
  recyclingFee: CustomsLine
  total: number
  /** The total in percent of the customs value, with one decimal. */
  effectiveRate: number
}

type Convert = (amount: number) => number

const RECYCLING_BASE_RUB = 20_000

function valueInRub({ price, currency }: CustomsInput, { usd, rub, eur }: CustomsRates): number {
  const perCny = { RUB: rub, USD: usd, EUR: eur, CNY: 1 }[currency]
  return Math.round((price / perCny) * rub)
}

/** A share of the value, but no less than the duty on the displacement. */
function dutyOnValue(input: CustomsInput, valueRub: number, eurToRub: Convert): CustomsLine {
  const percent = input.ageBracket === 'age0' ? 15 : 20
  const share = (valueRub * percent) / 100
  const least = eurToRub(input.displacementCc * dutyEurPerCc(input))
  return {
    amount: Math.round(Math.max(share, least)),
    details: `${percent}% × ${groupThousands(valueRub)} = ${groupThousands(share)} RUB`,
  }
}

/** So much for each cubic centimetre, and for a car under 3 years no less than 48 % of its value. */
function dutyOnDisplacement(input: CustomsInput, valueEur: number, eurToRub: Convert): CustomsLine {
  const { ageBracket, displacementCc } = input
  const perCc = dutyEurPerCc(input)
  const byCc = displacementCc * perCc
  const byCcText = `${displacementCc}cc × €${perCc}/cm³`
  const isNew = ageBracket === 'age0'
  const duty = isNew ? Math.max(0.48 * valueEur, byCc) : byCc
  const formula = isNew ? `max(48% × €${valueEur}, ${byCcText})` : byCcText
  return { amount: Math.round(eurToRub(duty)), details: `${formula} = €${Math.round(duty)}` }
}

function exciseOn(powerHp: number | undefined): CustomsLine {
  if (powerHp === undefined) return { amount: 0, details: '' }
  const rate = exciseRubPerHp(powerHp)
  return { amount: powerHp * rate, details: `${powerHp}hp × ${rate} RUB/hp` }
}

const vatOn = (base: number): CustomsLine => ({
  amount: Math.round(base * CUSTOMS_VAT_RATE),
  details: `(${groupThousands(base)} × ${CUSTOMS_VAT_RATE * 100}%)`,
})

function recyclingFeeOf(input: CustomsInput): CustomsLine {
  const coefficient = recyclingCoefficient(input)
  return {
    amount: Math.round(RECYCLING_BASE_RUB * coefficient),
    details: `${groupThousands(RECYCLING_BASE_RUB)} × ${coefficient}`,
  }
}

/** Duty, fees and taxes on the import of one car to Russia. */
export function computeRussianCustoms(input: CustomsInput, rates: CustomsRates): CustomsEstimate {
  const eurToRub = (eur: number) => (eur / rates.eur) * rates.rub
  const customsValueRub = valueInRub(input, rates)
  const customsValueEur = Math.round((customsValueRub / rates.rub) * rates.eur)
  const isOnValue = isValueBasedDuty(input)

  const customsDuty = isOnValue
    ? dutyOnValue(input, customsValueRub, eurToRub)
    : dutyOnDisplacement(input, customsValueEur, eurToRub)
  const handlingFee = { amount: clearanceFee(customsValueRub), details: '' }
  const exciseTax = isOnValue ? exciseOn(input.powerHp) : undefined
  const vat = exciseTax && vatOn(customsValueRub + customsDuty.amount + exciseTax.amount)
  const recyclingFee = recyclingFeeOf(input)

  const total = [customsDuty, handlingFee, exciseTax, vat, recyclingFee].reduce(
    (sum, line) => sum + (line?.amount ?? 0),
    0,
  )
  const effectiveRate = customsValueRub > 0 ? Math.round((total / customsValueRub) * 1000) / 10 : 0
  return {
    customsValueRub,
    customsValueEur,
    customsDuty,
    handlingFee,
    exciseTax,
    vat,
    recyclingFee,
    total,
    effectiveRate,
  }
}
