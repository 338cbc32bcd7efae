/*
 * Supplies the icons and buttons of the bottom bar and carries out what a tap on them means. The
 * record, the favourite state and its setter come from the page's state; icons and buttons are
 * computed from them and change with them. Taps arrive as the key of the icon or button, and
 * `onIcon` and `onBarAction` pass them on to comments, favourites, chat, the order page or the
 * purchase. What can be bought is decided by `isUsedCarBuyable`, both for the look of the buttons
 * and for what a tap does.
 */
import { computed } from 'vue'
import { toggleVehicleFavorite } from '@/api/favorites'
import { ORDER_TYPE_USED_CAR } from '@/api/order-status'
import type { ActionIconItem } from '@/components/action-icons/action-icons.vue'
import type { BottomBarAction } from '@/components/bottom-bar/bottom-bar-action'
import { ensureSignedIn } from '@/composables/navigation/login-guard'
import { chatAboutVehicle } from '@/composables/navigation/open-conversation'
import { useActions } from '@/composables/actions/use-actions'
import { usePurchase } from '@/composables/actions/use-purchase'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { openPage } from '@/platform/pages/navigation'
import { PAGE_BUYER_ORDER_DETAIL } from '@/utils/page-paths'
import { pageUrl } from '@/utils/page-url'
import type { UsedCarDetailState } from './use-used-car-detail'
import { isUsedCarBuyable, unbuyableText } from './used-head'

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
  { id, record: car, favorited, setFavorited }: UsedCarDetailState,
  showComments: () => unknown,
) {
  // False while no record is there, so the cart button begins as a ghost and the buy button is not
  // primary.
  const canBuy = computed(() => !!car.value && isUsedCarBuyable(car.value))

  const icons = computed(() => usedDetailActionIcons(favorited.value))

  // 0 stands for no order of the user's own and selects the cart and buy buttons.
  const ownOrderId = computed(() => car.value?.ownOrderId ?? 0)

  /** For a car that is held or sold they are quiet, and a tap tells why; his own order leads its buyer on. */
  const barActions = computed<BottomBarAction[]>(() =>
    ownOrderId.value
      ? [{ key: 'order', text: translate('buyerMessageNotice.viewOrder'), primary: true }]
      : [
          {
            key: 'cart',
            text: translate('common.addToCart'),
            tone: canBuy.value ? 'gold' : 'ghost',
          },
          { key: 'buy', text: translate('common.buyNow'), primary: canBuy.value },
        ],
  )

  const { toggleFavorite } = useActions({
    async toggleFavorite() {
      if (!ensureSignedIn()) return false
      // The wanted state is fixed before the request, so the backend, the star and the toast all
      // go by the same value.
      const add = !favorited.value
      await toggleVehicleFavorite(id, add)
      // Runs after the request has succeeded; if it rejects, neither the star nor the toast
      // changes.
      setFavorited(add)
      const doneKey = add ? 'favoriteAdded' : 'favoriteRemoved'
      showToast(translate(`buyerVehicleDetailUsed.${doneKey}`))
    },
  })

  const { putIntoCart, buyNow } = usePurchase(ORDER_TYPE_USED_CAR, id)

  const { contactDealer } = useActions({
    // The sign-in check comes first, and the chat is not opened when it fails. A car without a
    // dealer passes an empty name.
    contactDealer: async () =>
      ensureSignedIn() && chatAboutVehicle(id, car.value?.dealer?.enterpriseName ?? ''),
  })

  function onIcon(key: string): void {
    if (key === 'comments') showComments()
    else if (key === 'favorite') void toggleFavorite()
    else void contactDealer()
  }

  function onBarAction(key: string): void {
    // The order key is tested before the car's state: a car held by the user's own order may not
    // be buyable, yet this tap has to open that order and not explain why the car is unavailable.
    if (key === 'order') void openPage(pageUrl(PAGE_BUYER_ORDER_DETAIL, { id: ownOrderId.value }))
    else if (car.value && !canBuy.value) showToast(unbuyableText(car.value))
    else if (key === 'cart') void putIntoCart()
    else buyNow()
  }

  return { icons, barActions, onIcon, onBarAction }
}
