import { FX_RATES, type CurrencyCode } from '../platform/currencies'

export const CURRENCIES: CurrencyCode[] = ['CNY', 'USD', 'RUB', 'EUR']

/** CNY for one unit of the currency. */
export const rateOf = (currency: CurrencyCode): number =>
  currency === 'CNY' ? 1 : FX_RATES[currency]

/** Prices of orders are whole units, so that every sum of them is what the screens show. */
export const wholeUnits = (amount: number): number => Math.max(Math.round(amount), 1)

/** What a price in CNY is in the currency in which the buyer settles. */
export const priceIn = (currency: CurrencyCode, cny: number): number =>
  wholeUnits(cny / rateOf(currency))
