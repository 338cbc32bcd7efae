import type { LocalizedOption } from './dictionaries'
import { endpoint } from './endpoints'
import type { PlainList } from './paging'

/** By currency code, what one unit of that currency costs in CNY. */
export interface FxRatesReply {
  rates: Record<string, number>
}

export type CurrencyOptionsReply = PlainList<LocalizedOption>

export interface CurrencyEndpoints {
  'GET /common/v2/fx-rates': { reply: FxRatesReply }
  'GET /common/v2/currency-options': { reply: CurrencyOptionsReply }
}

// Both are asked for in the background.
export const fetchFxRates = endpoint('GET /common/v2/fx-rates', { silent: true })
export const fetchCurrencyOptions = endpoint('GET /common/v2/currency-options', { silent: true })
