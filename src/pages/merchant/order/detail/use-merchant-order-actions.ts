/*
 * Holds the state and the requests behind a dealer's order page. A button's key enters through
 * act(), which opens a sheet, a dialog or a chat; the confirm and price sheets are returned as
 * reactive props whose submit handlers send the change. Success closes the sheet, and the page
 * reloads whether the request succeeded or failed. The sheets work on the order last shown, not on
 * order(), which can become undefined while one is open.
 */
import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { ORDER_ROLE_MERCHANT } from '@/api/order-status'
import {
  changeOrderPrice,
  confirmOrderVehicle,
  contactOrderBuyer,
  type DealerOrderDetail,
  type VehicleConfirmRequest,
} from '@/api/orders'
import { MERCHANT_CONTRACT_SHEET_CONFIG } from '@/components/contract-sheet/contract-adapter'
import { DOC_TYPE_DEALER_CONTRACT } from '@/components/contract-sheet/order-documents'
import { useContractSheet } from '@/components/contract-sheet/use-contract-sheet'
import { useOrderCancelDialog } from '@/components/order-cancel-dialog/use-order-cancel-dialog'
import type { OrderAction } from '@/components/order-card/order-status-view'
import { requirePermission } from '@/composables/actions/require-permission'
import { useActions } from '@/composables/actions/use-actions'
import { onNextUser } from '@/composables/forms/on-next-user'
import { openChatGivenBy } from '@/composables/navigation/open-conversation'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { PERMISSION_CONTRACT_SIGN } from '@/stores/session'
import { canConfirmVehicle } from './merchant-order-bar'
import { merchantStatusLineKey } from './status-line'

/**
 * All that dealers can do about an order on its page.
 *
 * @param reload shows what has become of it, also when the backend refused: then it is not what the page shows
 */
export function useMerchantOrderActions(
  order: () => DealerOrderDetail | undefined,
  reload: () => Promise<unknown>,
) {
  // One value for both sheets, so they can never be open together.
  const sheet = ref<'confirm' | 'price'>()
  /** What the sheets are about. It outlasts the end of a session, and with it what is filled in there. */
  const sheetOrder = shallowRef<DealerOrderDetail>()
  // An undefined order is skipped, which keeps the last one. The sync flush copies a new order at
  // once, so no code that runs after the change finds the old one here.
  watch(order, (shown) => shown && (sheetOrder.value = shown), { flush: 'sync' })
  onNextUser(() => (sheet.value = sheetOrder.value = undefined))

  /** The line that gets another price. */
  const lineId = ref(0)
  // Looked up again in each new order, so a reload brings the current price; undefined when the
  // order no longer has the line.
  const line = computed(() =>
    sheetOrder.value?.items.find(({ itemRowId }) => itemRowId === lineId.value),
  )

  const { openContracts, openUploaded, contractSheet } = useContractSheet(
    MERCHANT_CONTRACT_SHEET_CONFIG,
    { documents: () => order()?.documents, reload },
  )
  const { askCancel, cancelDialog } = useOrderCancelDialog(ORDER_ROLE_MERCHANT, reload)

  const { busy: contacting, contactBuyer } = useActions({
    async contactBuyer({ id, address }: DealerOrderDetail) {
      if (await openChatGivenBy(contactOrderBuyer(id), address?.consignee ?? '')) return
      showToast(translate('common.networkError'))
      return false
    },
  })

  const { busy, confirmVehicle, changePrice } = useActions({
    async confirmVehicle(id: number, request: VehicleConfirmRequest) {
      try {
        await confirmOrderVehicle(id, request)
        // Reached only on success: after a refusal the sheet stays open with what was filled in.
        // It closes before the reload, so the watch below finds no confirm sheet when the fresh
        // order arrives.
        sheet.value = undefined
        showToast(translate('merchantOrderDetail.confirmVehicleSuccess'))
      } finally {
        // Not awaited, so the action itself does not last until the reload is over.
        void reload()
      }
    },

    async changePrice(id: number, itemId: number, unitPrice: number) {
      try {
        await changeOrderPrice(id, { unitPrice, amount: unitPrice, itemId })
        sheet.value = undefined
        showToast(translate('merchantOrderDetail.priceSuccess'))
      } finally {
        void reload()
      }
    },
  })

  function close() {
    // A sheet cannot be dismissed while its request is under way.
    if (!busy.value) sheet.value = undefined
  }

  // The buyer may cancel while the dealer still looks for the car's papers.
  watch([order, sheet], ([shown]) => {
    // The sheet is watched too, so one that opens on an order already past confirming is closed
    // again at once. During the dealer's own request the check is skipped, since a change may then
    // be the result of it.
    if (!shown || sheet.value !== 'confirm' || busy.value || canConfirmVehicle(shown)) return
    sheet.value = undefined
    showToast(translate(merchantStatusLineKey(shown)))
  })

  async function openConfirmation(): Promise<void> {
    // The permission is settled first; without it the sheet never opens.
    if (await requirePermission(PERMISSION_CONTRACT_SIGN)) sheet.value = 'confirm'
  }

  function act(action: OrderAction): void {
    const shown = order()
    if (!shown) return
    switch (action) {
      case 'confirmVehicle':
        return void openConfirmation()
      case 'sign':
        return openContracts(shown.id, DOC_TYPE_DEALER_CONTRACT)
      case 'cancelOrder':
        return void askCancel(shown)
      case 'contact':
        return void contactBuyer(shown)
      default:
        // Reached by actions that have no flow here, such as the aftersale offered for a disputed
        // order.
        showToast(translate('common.apiPending'))
    }
  }

  function openPrice(itemRowId: number): void {
    // Set together with the sheet, so it opens on the chosen line and not on the one before.
    lineId.value = itemRowId
    sheet.value = 'price'
  }

  return {
    act,
    contacting,
    openPrice,
    openContracts,
    openUploaded,
    contractSheet,
    cancelDialog,
    sheetOrder,
    confirmSheet: reactive({
      show: computed(() => sheet.value === 'confirm'),
      busy,
      onClose: close,
      // Takes the id from sheetOrder, since order() may be undefined by now; a sheet must only be
      // open while sheetOrder is set.
      onSubmit: (request: VehicleConfirmRequest) => confirmVehicle(sheetOrder.value!.id, request),
    }),
    priceSheet: reactive({
      show: computed(() => sheet.value === 'price'),
      line,
      busy,
      onClose: close,
      onSave: (unitPrice: number) => changePrice(sheetOrder.value!.id, lineId.value, unitPrice),
    }),
  }
}
