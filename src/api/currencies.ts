import { LocalizedOption } from './dictionaries'
import { endpoint } from './endpoints'
import { PlainList } from './paging'

/** By currency code, what one unit of that currency costs in CNY. */
export const FxRatesReply = {
  rates: {} as Record<string, number>,
}
export type FxRatesReply = typeof FxRatesReply

export const CurrencyOptionsReply = PlainList(LocalizedOption)
export type CurrencyOptionsReply = typeof CurrencyOptionsReply

export interface CurrencyEndpoints {
  'GET /common/v2/fx-rates': { reply: FxRatesReply }
  'GET /common/v2/currency-options': { reply: CurrencyOptionsReply }
}

// Both are asked for in the background.
export const fetchFxRates = endpoint('GET /common/v2/fx-rates', FxRatesReply, { silent: true })
export const fetchCurrencyOptions = endpoint(
  'GET /common/v2/currency-options',
  CurrencyOptionsReply,
  { silent: true },
)
