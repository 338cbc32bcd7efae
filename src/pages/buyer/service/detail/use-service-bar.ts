/*
 * Offers the cart and the purchase of one service, and passes a tap on to the matching action by
 * its key.
 */
import { computed } from 'vue'
import { ORDER_TYPE_SERVICE } from '@/api/order-status'
import type { BottomBarAction } from '@/components/bottom-bar/bottom-bar-action'
import { usePurchase } from '@/composables/actions/use-purchase'
import { translate } from '@/locale/locale'

/** The bar at the bottom of a service's page. */
export function useServiceBar(id: number) {
  const { busy, putIntoCart, buyNow } = usePurchase(ORDER_TYPE_SERVICE, id)

  // Computed, so that the texts follow the language and the cart button its busy state.
  const barActions = computed<BottomBarAction[]>(() => [
    { key: 'cart', text: translate('common.addToCart'), tone: 'gold', busy: busy.value },
    { key: 'buy', text: translate('common.buyNow'), primary: true },
  ])

  // Every key but "cart" buys, so a further button needs a branch of its own here.
  function onBarAction(key: string): void {
    if (key === 'cart') void putIntoCart()
    else buyNow()
  }

  return { barActions, onBarAction }
}
