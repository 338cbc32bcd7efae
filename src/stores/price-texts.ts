import { currentLocale } from '@/locale/locale'
import {
  CURRENCY_RUB,
  CURRENCY_USD,
  formatCurrencyAmount,
  formatMoney,
  type Currency,
} from '@/utils/money-format'
import { NO_BREAK_SPACE } from '@/utils/number-format'
import { convertFromCny, currentCurrency, fxRates } from './currency'

// What stands beside a price: other currencies and ranges. An amount that is not above 0 has no text.

const amountText = (amount: number, code: Currency) =>
  formatCurrencyAmount(amount, code, currentLocale.value)

/** An amount in roubles, whatever prices are shown in. */
export const rubAmountText = (amountRub: number): string => amountText(amountRub, CURRENCY_RUB)

/** Two amounts in a currency, in full where they would look alike in short. A line can break between them only. */
function rangeText(low: number, high: number, code: Currency): string {
  const lowText = amountText(low, code)
  const highText = amountText(high, code)
  if (!lowText || !highText || low === high) return lowText || highText
  const ends =
    lowText === highText ? [formatMoney(low, code), formatMoney(high, code)] : [lowText, highText]
  return ends.join(`${NO_BREAK_SPACE}~ `)
}

export const rubRangeText = (lowRub: number, highRub: number): string =>
  rangeText(lowRub, highRub, CURRENCY_RUB)

/** Two prices in CNY as a range in the display currency. */
export const priceRangeText = (lowCny: number, highCny: number): string =>
  rangeText(convertFromCny(lowCny), convertFromCny(highCny), currentCurrency.value)

/** Roughly in US dollars, which all traders think in; "" when prices are shown in dollars anyway. */
export function approxUsdRangeText(lowCny: number, highCny: number): string {
  if (currentCurrency.value === CURRENCY_USD) return ''
  const inUsd = (cny: number) => Math.round(cny * fxRates.value.USD)
  const text = rangeText(inUsd(lowCny), inUsd(highCny), CURRENCY_USD)
  return text && `≈${NO_BREAK_SPACE}${text}`
}

export const approxUsdText = (amountCny: number): string => approxUsdRangeText(amountCny, amountCny)
