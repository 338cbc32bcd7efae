import { computed } from 'vue'
import { addToCart } from '@/api/cart'
import { toggleVehicleFavorite } from '@/api/favorites'
import { ORDER_TYPE_USED_CAR } from '@/api/order-status'
import type { ActionIconItem } from '@/components/action-icons/action-icons.vue'
import type { BottomBarAction } from '@/components/bottom-bar/bottom-bar-action'
import { chatAboutVehicle } from '@/composables/open-conversation'
import { translate } from '@/locale/locale'
import { openPage } from '@/platform/pages/navigation'
import { PAGE_ORDER_DOWN } from '@/utils/page-paths'
import { pageUrl } from '@/utils/page-url'
import type { UsedCarDetailState } from './use-used-car-detail'
import { isUsedCarBuyable } from './used-head'

interface PageMeans {
  /** False when nobody is signed in, which it tells the user. */
  requireLogin: () => boolean
  showToast: (text: string) => void
  showComments: () => void
}

const usedDetailActionIcons = (favorited: boolean): ActionIconItem[] => [
  {
    key: 'comments',
    text: translate('buyerVehicleDetailUsed.iconComments'),
    icon: 'message',
  },
  {
    key: 'contact',
    text: translate('buyerVehicleDetailUsed.iconContactSeller'),
    icon: 'headset',
  },
  {
    key: 'favorite',
    text: translate('buyerVehicleDetailUsed.iconFavorite'),
    icon: favorited ? 'star-fill' : 'star',
  },
]

/** The bar at the bottom of a used car's page. Nothing changes on the page before the backend has taken it. */
export function useUsedDetailActions(
  { id, car, dealer, favorited, setFavorited }: UsedCarDetailState,
  { requireLogin, showToast, showComments }: PageMeans,
) {
  const canBuy = computed(() => !!car.value && isUsedCarBuyable(car.value))

  const icons = computed(() => usedDetailActionIcons(favorited.value))

  /** For a car that is held or sold they are quiet, and a tap tells why. */
  const barActions = computed<BottomBarAction[]>(() => [
    { key: 'cart', text: translate('common.addToCart'), tone: canBuy.value ? 'gold' : 'ghost' },
    { key: 'buy', text: translate('common.buyNow'), primary: canBuy.value },
  ])

  async function toggleFavorite() {
    const add = !favorited.value
    await toggleVehicleFavorite(id, add)
    setFavorited(add)
    showToast(
      translate(
        add ? 'buyerVehicleDetailUsed.favoriteAdded' : 'buyerVehicleDetailUsed.favoriteRemoved',
      ),
    )
  }

  async function putIntoCart() {
    await addToCart({ item: { itemType: ORDER_TYPE_USED_CAR, itemId: id, qty: 1 } })
    showToast(translate('common.addedToCart'))
  }

  const running = new Set<string>()

  /** Runs what needs a user; a second tap on the same button counts for nothing meanwhile. A failed call has been toasted. */
  async function runSignedIn(key: string, action: () => Promise<unknown>) {
    if (running.has(key) || !requireLogin()) return
    running.add(key)
    await action().catch(() => {})
    running.delete(key)
  }

  function onIcon(key: string): void {
    if (key === 'comments') showComments()
    else if (key === 'favorite') void runSignedIn(key, toggleFavorite)
    else void runSignedIn(key, () => chatAboutVehicle(id, dealer.value?.name ?? ''))
  }

  function onBarAction(key: string): void {
    if (!canBuy.value) showToast(translate('buyerVehicleDetailUsed.lockedHint'))
    else if (key === 'cart') void runSignedIn(key, putIntoCart)
    // The login guard stands before the checkout and leads back to it.
    else void openPage(pageUrl(PAGE_ORDER_DOWN, { id, type: ORDER_TYPE_USED_CAR }))
  }

  return { icons, barActions, onIcon, onBarAction }
}
