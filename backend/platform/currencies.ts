/*
 * Serves fixed exchange rates and the list of currencies to choose from. Nothing ties the two
 * together, so a new currency needs an entry in both.
 */
import type { CurrencyOptionsReply, FxRatesReply } from '../../src/api/currencies'

/** What one unit of a currency costs in CNY. */
export const FX_RATES = { USD: 7.12, EUR: 8.27, RUB: 0.0874 }

/**
 * CNY is the unit of the rates and has none of its own, hence added by hand: 100 USD are 712 CNY.
 */
export type CurrencyCode = 'CNY' | keyof typeof FX_RATES

export const fxRates = (): FxRatesReply => ({ rates: FX_RATES })

export const currencyOptions = (): CurrencyOptionsReply => ({
  list: [
    { code: 'CNY', nameZh: '人民币', nameEn: 'Chinese yuan', nameRu: 'Китайский юань' },
    { code: 'USD', nameZh: '美元', nameEn: 'US dollar', nameRu: 'Доллар США' },
    { code: 'RUB', nameZh: '卢布', nameEn: 'Russian rouble', nameRu: 'Российский рубль' },
    { code: 'EUR', nameZh: '欧元', nameEn: 'Euro', nameRu: 'Евро' },
  ],
})
