import { formatCompactEn, formatCompactRu, groupThousands, NO_BREAK_SPACE } from './number-format'

export const CURRENCY_CNY = 'CNY'
export const CURRENCY_USD = 'USD'
export const CURRENCY_RUB = 'RUB'
export const CURRENCY_EUR = 'EUR'

/** The currencies that prices can be shown in. */
export const SUPPORTED_CURRENCIES = [
  CURRENCY_CNY,
  CURRENCY_USD,
  CURRENCY_RUB,
  CURRENCY_EUR,
] as const

export type Currency = (typeof SUPPORTED_CURRENCIES)[number]

export const CURRENCY_SYMBOLS: Readonly<Record<Currency, string>> = {
  CNY: '¥',
  USD: '$',
  RUB: '₽',
  EUR: '€',
}

export function isSupportedCurrency(code: string): code is Currency {
  return (SUPPORTED_CURRENCIES as readonly string[]).includes(code)
}

/** The symbol of a currency, "" for a code without one. */
export function currencySymbol(code: string): string {
  return isSupportedCurrency(code) ? CURRENCY_SYMBOLS[code] : ''
}

/** The amount with its currency: $1,234, 1,235 ₽, GBP 1,000. */
export function placeCurrencySymbol(amountText: string, code: string): string {
  if (code === CURRENCY_RUB) return amountText + NO_BREAK_SPACE + CURRENCY_SYMBOLS.RUB
  const mark = currencySymbol(code) || (code && code + NO_BREAK_SPACE)
  return mark + amountText
}

/** An amount that carries its own currency, written in full, alike in every language. "" for 0 or less. */
export function formatMoney(amount: number, code: string): string {
  return amount > 0 ? placeCurrencySymbol(groupThousands(amount), code) : ''
}

/** In units of 10,000, as Chinese counts them: 12.35万. */
function tenThousands(amount: number): string {
  if (amount < 10_000) return groupThousands(amount)
  // Rounded before the division, where a half is still exact.
  const text = (Math.round(amount / 100) / 100).toFixed(2)
  return `${text.replace('.00', '')}万`
}

function amountText(amount: number, code: string, locale: string): string {
  if (locale === 'en') return formatCompactEn(amount)
  if (locale === 'ru') return formatCompactRu(amount)
  return code === CURRENCY_CNY ? tenThousands(amount) : groupThousands(amount)
}

/** An amount in its currency, as short as the language writes prices. "" for 0 or less. */
export function formatCurrencyAmount(amount: number, code: string, locale: string): string {
  return amount > 0 ? placeCurrencySymbol(amountText(Math.round(amount), code, locale), code) : ''
}
