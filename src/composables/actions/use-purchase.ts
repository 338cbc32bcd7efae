import { addToCart } from '@/api/cart'
import type { OrderType } from '@/api/order-status'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { openPage } from '@/platform/pages/navigation'
import { PAGE_ORDER_DOWN } from '@/utils/page-paths'
import { pageUrl } from '@/utils/page-url'
import { ensureSignedIn } from '../navigation/login-guard'
import { useActions } from './use-actions'

/** The two ways to something that is for sale: `const { busy, putIntoCart, buyNow } = usePurchase(ORDER_TYPE_SERVICE, id)` */
export function usePurchase(itemType: OrderType, itemId: number) {
  const { busy, putIntoCart } = useActions({
    async putIntoCart() {
      if (!ensureSignedIn()) return false
      await addToCart({ item: { itemType, itemId, qty: 1 } })
      showToast(translate('common.addedToCart'))
    },
  })

  return {
    busy,
    putIntoCart,
    /** The login guard stands before the checkout and leads back to it. */
    buyNow: () => void openPage(pageUrl(PAGE_ORDER_DOWN, { id: itemId, type: itemType })),
  }
}
