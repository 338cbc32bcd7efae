import { computed } from 'vue'
import { addToCart } from '@/api/cart'
import { ORDER_TYPE_SERVICE } from '@/api/order-status'
import type { BottomBarAction } from '@/components/bottom-bar/bottom-bar-action'
import { ensureSignedIn } from '@/composables/navigation/login-guard'
import { useActions } from '@/composables/actions/use-actions'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { openPage } from '@/platform/pages/navigation'
import { PAGE_ORDER_DOWN } from '@/utils/page-paths'
import { pageUrl } from '@/utils/page-url'

/** The bar at the bottom of a service's page. */
export function useServiceBar(id: number) {
  const { busy, putIntoCart } = useActions({
    async putIntoCart() {
      if (!ensureSignedIn()) return false
      await addToCart({ item: { itemType: ORDER_TYPE_SERVICE, itemId: id, qty: 1 } })
      showToast(translate('common.addedToCart'))
    },
  })

  const barActions = computed<BottomBarAction[]>(() => [
    { key: 'cart', text: translate('common.addToCart'), tone: 'gold', busy: busy.value },
    { key: 'buy', text: translate('common.buyNow'), primary: true },
  ])

  function onBarAction(key: string): void {
    if (key === 'cart') void putIntoCart()
    // The login guard stands before the checkout and leads back to it.
    else void openPage(pageUrl(PAGE_ORDER_DOWN, { id, type: ORDER_TYPE_SERVICE }))
  }

  return { barActions, onBarAction }
}
