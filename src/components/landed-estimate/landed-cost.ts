import { translate } from '@/locale/locale'
import { fxRates } from '@/stores/currency'
import { approxUsdRangeText, priceRangeText, rubRangeText } from '@/stores/price-texts'

/** What bringing a car from its dealer to a Chinese port costs, in CNY. */
export const DOMESTIC_LOGISTICS_MIN_CNY = 3000
export const DOMESTIC_LOGISTICS_MAX_CNY = 5000

export interface AmountRange {
  min: number
  max: number
}

/** The price of a car with its way to the port of arrival; without a port, to the Chinese one. All in CNY. */
export function landedRange(
  priceCny: number,
  portMin: number,
  portMax: number,
  hasPort: boolean,
): AmountRange {
  return {
    min: priceCny + DOMESTIC_LOGISTICS_MIN_CNY + (hasPort ? portMin : 0),
    max: priceCny + DOMESTIC_LOGISTICS_MAX_CNY + (hasPort ? portMax : 0),
  }
}

/** The landed price as a text; with customs in roubles, which these are paid in. */
export function landedTotalText({ min, max }: AmountRange, customsRub: number): string {
  if (customsRub <= 0) return priceRangeText(min, max)
  const inRub = (cny: number) => Math.round(cny * fxRates.value.RUB) + customsRub
  return rubRangeText(inRub(min), inRub(max))
}

/** The same sum in US dollars. */
export function landedUsdText({ min, max }: AmountRange, customsRub: number): string {
  const customsCny = customsRub / fxRates.value.RUB
  return approxUsdRangeText(min + customsCny, max + customsCny)
}

/** What comes on top of a landed price, and who is paid what is in it. */
export function beyondTotalText(holds: { freight: boolean; customs: boolean }): string {
  if (holds.customs)
    return translate(`common.beyondTotal.${holds.freight ? 'customs' : 'freightAndCustoms'}`)
  return translate(`common.beyondTotal.${holds.freight ? 'duties' : 'freightAndDuties'}`)
}
