import { refusal } from '../core/failures'
import { FX_RATES, type CurrencyCode } from '../platform/currencies'

export const CURRENCIES: CurrencyCode[] = ['CNY', 'USD', 'RUB', 'EUR']

/** CNY for one unit of the currency. */
export const rateOf = (currency: CurrencyCode): number =>
  currency === 'CNY' ? 1 : FX_RATES[currency]

const HIGHEST_PRICE = 1e12

/** Refuses what nobody can ask for anything. Sums of what passes stay exact in every currency. */
export function checkPrice(price: number): void {
  if (price <= 0 || price > HIGHEST_PRICE)
    throw refusal('请填写有效的价格', 'Please enter a valid price', 'Введите корректную цену')
}

/** Prices of orders are whole units, so that every sum of them is what the screens show. */
export const wholeUnits = (amount: number): number => Math.max(Math.round(amount), 1)

/** What a price in CNY is in the currency in which the buyer settles. */
export const priceIn = (currency: CurrencyCode, cny: number): number =>
  wholeUnits(cny / rateOf(currency))
