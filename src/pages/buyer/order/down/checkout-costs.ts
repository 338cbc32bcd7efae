import {
  DOMESTIC_LOGISTICS_MAX_CNY,
  DOMESTIC_LOGISTICS_MIN_CNY,
  type AmountRange,
} from '@/components/landed-estimate/landed-cost'
import { buildValueRows, type ValueRowDef } from '@/components/value-row/value-rows'
import { translate } from '@/locale/locale'
import { convertFromCny, currentCurrency, fxRates } from '@/stores/currency'
import { CURRENCY_CNY, formatMoney, SUPPORTED_CURRENCIES } from '@/utils/money-format'
import { NO_BREAK_SPACE } from '@/utils/number-format'
import { joinWithDots } from '@/utils/text'

/** What an order costs until it has arrived, each amount in whole units of the display currency. */
export interface CheckoutCosts {
  goods: number
  /** Only cars have a way to go. */
  domestic?: AmountRange
  international?: AmountRange
  customs: number
  /** The sum of the amounts above; missing while nothing can be ordered. */
  total?: AmountRange
}

const DOMESTIC: AmountRange = { min: DOMESTIC_LOGISTICS_MIN_CNY, max: DOMESTIC_LOGISTICS_MAX_CNY }

/** Roubles in CNY; 0 without a rate. */
export function customsRubToCny(amountRub: number): number {
  const rate = fxRates.value.RUB
  return amountRub > 0 && rate > 0 ? amountRub / rate : 0
}

/**
 * @param goods what the goods that can be ordered cost, in the display currency
 * @param carCount how many cars travel, each at its own freight
 * @param freight of a car to the port of arrival, in CNY
 */
export function checkoutCosts(
  goods: number,
  carCount: number,
  freight: AmountRange | undefined,
  customsRub: number,
): CheckoutCosts {
  const forCars = ({ min, max }: AmountRange): AmountRange => {
    return { min: convertFromCny(min * carCount), max: convertFromCny(max * carCount) }
  }
  const domestic = carCount > 0 ? forCars(DOMESTIC) : undefined
  const international = carCount > 0 && freight ? forCars(freight) : undefined
  const customs = convertFromCny(customsRubToCny(customsRub))
  // Added up as they are shown, so that everybody gets the same sum.
  const sumOf = (end: keyof AmountRange) =>
    goods + (domestic?.[end] ?? 0) + (international?.[end] ?? 0) + customs
  const total = goods > 0 ? { min: sumOf('min'), max: sumOf('max') } : undefined
  return { goods, domestic, international, customs, total }
}

/** Two amounts of a currency; one where they are the same or the other is missing. A line can break between them only. */
export function formatAmountRange({ min, max }: AmountRange, currency: string): string {
  const [minText, maxText] = [formatMoney(min, currency), formatMoney(max, currency)]
  if (!minText) return maxText
  return max > min ? `${minText}${NO_BREAK_SPACE}– ${maxText}` : minText
}

const rangeText = (range?: AmountRange) =>
  range ? formatAmountRange(range, currentCurrency.value) : ''

export const CHECKOUT_FEE_ROWS = [
  { key: 'goodsTotal', labelKey: 'buyerOrderDown.fee.goodsTotal' },
  { key: 'domesticFreight', labelKey: 'buyerOrderDown.fee.domesticFreight' },
  { key: 'internationalFreight', labelKey: 'buyerOrderDown.fee.internationalFreight' },
] as const satisfies readonly ValueRowDef[]

export const buildFeeRows = ({ goods, domestic, international }: CheckoutCosts) =>
  buildValueRows(CHECKOUT_FEE_ROWS, {
    goodsTotal: formatMoney(goods, currentCurrency.value),
    domesticFreight: rangeText(domestic),
    internationalFreight: rangeText(international),
  })

export const buildLandedTotalText = ({ total }: CheckoutCosts): string => rangeText(total)

/** What one unit of each foreign currency costs in CNY. */
export function buildRateText(): string {
  const rates = joinWithDots(
    SUPPORTED_CURRENCIES.filter((code) => code !== CURRENCY_CNY && fxRates.value[code] > 0).map(
      (code) => `${(1 / fxRates.value[code]).toFixed(4)} ${code}`,
    ),
  )
  return rates && translate('buyerOrderDown.curRate', [rates])
}
