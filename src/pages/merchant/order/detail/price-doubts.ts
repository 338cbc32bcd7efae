import type { Doubt } from '@/composables/forms/use-doubts'
import { translate } from '@/locale/locale'
import { formatMoney } from '@/utils/money-format'

/** A new price in an order that more than doubles or halves the one before it may have a digit too many or too few. */
export function priceDoubts(price: number, before: number, currency: string): Doubt[] {
  if (!price || (price <= before * 2 && price >= before / 2)) return []
  const prices = [price, before].map((sum) => formatMoney(sum, currency))
  return [{ field: 'price', text: translate('merchantOrderDetail.priceDoubt', prices) }]
}
