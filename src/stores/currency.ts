import { shallowRef, type ShallowRef } from 'vue'
import { fetchCurrencyOptions, fetchFxRates } from '@/api/currencies'
import type { LocalizedOption } from '@/api/dictionaries'
import { loadForRun } from '@/composables/loading/load-for-run'
import { currentLocale } from '@/locale/locale'
import { readText, writeText } from '@/platform/storage'
import {
  CURRENCY_CNY,
  currencySymbol,
  formatCurrencyAmount,
  isSupportedCurrency,
  SUPPORTED_CURRENCIES,
  type Currency,
} from '@/utils/money-format'
import { msSince } from '@/utils/ms-since'

export const STORAGE_KEY_CURRENCY = 'velmor.currency'
/** A currency's code follows. */
export const STORAGE_KEY_FX_RATE_PREFIX = 'velmor.fxRates.'
export const STORAGE_KEY_FX_RATES_TS = 'velmor.fxRates.ts'

const RATES_LIFETIME_MS = 3_600_000

type FxRates = Readonly<Record<Currency, number>>

/** What one CNY buys until the backend has told. */
export const DEFAULT_FX_RATES: FxRates = { CNY: 1, USD: 0.138, RUB: 11.5, EUR: 0.121 }

const currency = shallowRef<Currency>(CURRENCY_CNY)
/** The currency that prices are shown in; `setCurrency` changes it. */
export const currentCurrency: Readonly<ShallowRef<Currency>> = currency
/** By currency code, what one CNY buys. */
export const fxRates = shallowRef<FxRates>(DEFAULT_FX_RATES)
/** The currencies that the backend offers, with their names; empty until they are loaded. */
export const currencyOptions = shallowRef<readonly LocalizedOption[]>([])

let started = false

export function defaultFxRate(code: string): number {
  return isSupportedCurrency(code) ? DEFAULT_FX_RATES[code] : 1
}

/** An amount in CNY as a whole number of the display currency. */
export function convertFromCny(amount: number): number {
  return Math.round(amount * fxRates.value[currentCurrency.value])
}

/** A price in CNY as the user reads it: in the display currency and the language. "" for 0 or less. */
export function formatPrice(amountCny: number): string {
  const code = currentCurrency.value
  return formatCurrencyAmount(convertFromCny(amountCny), code, currentLocale.value)
}

/** The name of a currency in the user's language; before the names are loaded its code and symbol. */
export function currencyDisplayName(code: string): string {
  const option = currencyOptions.value.find((offered) => offered.code === code)
  if (!option) return `${code} ${currencySymbol(code)}`.trimEnd()
  if (currentLocale.value === 'en') return option.nameEn
  return currentLocale.value === 'ru' ? option.nameRu : option.nameZh
}

/** Shows prices in another currency from now on; an unsupported code changes nothing. */
export function setCurrency(code: string): void {
  if (!isSupportedCurrency(code) || code === currentCurrency.value) return
  currency.value = code
  writeText(STORAGE_KEY_CURRENCY, code)
}

/** The default rates with those that are known in their place; undefined when none is. */
function ratesFrom(rateOf: (code: Currency) => number): FxRates | undefined {
  const known = SUPPORTED_CURRENCIES.filter((code) => code !== CURRENCY_CNY)
    .map((code) => [code, rateOf(code)] as const)
    .filter(([, rate]) => Number.isFinite(rate) && rate > 0)
  return known.length > 0 ? { ...DEFAULT_FX_RATES, ...Object.fromEntries(known) } : undefined
}

/** Fetches today's rates and keeps them for the next start. */
export async function loadFxRates(): Promise<void> {
  const { rates: prices } = await fetchFxRates()
  const rates = ratesFrom((code) => 1 / prices[code]!)
  if (!rates) {
    console.warn('[currency] fx-rates 一个币种都没命中：raw 形态待判定')
    return
  }
  fxRates.value = rates
  for (const code of SUPPORTED_CURRENCIES) {
    writeText(STORAGE_KEY_FX_RATE_PREFIX + code, String(rates[code]))
  }
  writeText(STORAGE_KEY_FX_RATES_TS, String(Date.now()))
}

/** Fetches the names of the currencies. */
export async function loadCurrencyOptions(): Promise<void> {
  const { list } = await fetchCurrencyOptions()
  const options = list.filter(({ code }) => isSupportedCurrency(code))
  if (options.length > 0) currencyOptions.value = options
}

function restoreFxRates() {
  const savedAt = Number(readText(STORAGE_KEY_FX_RATES_TS))
  if (!(savedAt > 0) || msSince(savedAt) > RATES_LIFETIME_MS) return
  const rates = ratesFrom((code) => Number(readText(STORAGE_KEY_FX_RATE_PREFIX + code)))
  if (rates) fxRates.value = rates
}

/** Restores the user's currency and the latest rates, then refreshes them in the background; once a run. */
export function initCurrencyStore(): void {
  if (started) return
  started = true
  const stored = readText(STORAGE_KEY_CURRENCY)
  if (isSupportedCurrency(stored)) currency.value = stored
  restoreFxRates()
  loadForRun(loadFxRates)
  loadForRun(loadCurrencyOptions)
}
