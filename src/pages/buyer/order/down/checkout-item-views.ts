import type { CheckoutPreviewUnit } from '@/api/checkout'
import { usedCarMeta } from '@/components/vehicle-card/vehicle-card-view'
import { dictLabel } from '@/composables/texts/dict-labels'
import { convertFromCny } from '@/stores/currency'
import { formatMoney, type Currency } from '@/utils/money-format'
import { joinWithDots } from '@/utils/text'
import { checkoutUnitKey } from './checkout-units'
import type { CheckoutGood } from './load-checkout'

/** What the backend says to each unit, by its key, in the currency in which it was asked. */
export interface CheckoutPrices {
  currency: Currency
  units: ReadonlyMap<string, CheckoutPreviewUnit>
}

/** A good with the answer whether it can be ordered. */
export interface CheckoutItemView extends CheckoutGood {
  ok: boolean
  /** Why it cannot be ordered, as far as that is known. */
  reason: string
  /** The price of the whole quantity in the currency of the page; 0 unless it can be ordered. */
  amount: number
  priceText: string
  metaText: string
}

const carText = ({ car }: CheckoutGood) =>
  car
    ? joinWithDots([
        usedCarMeta(car),
        dictLabel('energyTypes', car.energyType),
        dictLabel('gearboxTypes', car.gearboxType),
        dictLabel('driveTypes', car.driveType),
      ])
    : ''

/**
 * The goods as they stand on the page. Prices in another currency than that of the page count for nothing: until those
 * come that fit, the price of the seller stands in.
 */
export function buildCheckoutItemViews(
  goods: readonly CheckoutGood[],
  prices: CheckoutPrices,
  currency: Currency,
): CheckoutItemView[] {
  return goods.map((good) => {
    const unit = prices.units.get(checkoutUnitKey(good))
    const ok = unit?.ok === true
    const amount = ok && prices.currency === currency ? unit.priceFcy : 0
    return {
      ...good,
      ok,
      reason: ok ? '' : (unit?.reason ?? ''),
      amount,
      // Written in full, so that the sum can be worked out from what is read.
      priceText: formatMoney(amount / good.qty || convertFromCny(good.price), currency),
      metaText: carText(good),
    }
  })
}
