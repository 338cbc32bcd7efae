/*
 * Turns the action that a buyer picks on an order into what happens: a sheet, a dialog, a page,
 * the map or a chat. `act` takes the action with its card and hands it to the openers of the pay,
 * contract, cancel and delivery parts, whose states come back together as `dialogs` for the page
 * to draw. Cancelling, contracts and delivery get `reload` to work with, and the closing of the
 * pay sheet calls it too.
 */
import { reactive, watch } from 'vue'
import { ORDER_ROLE_BUYER } from '@/api/order-status'
import { confirmOrderDelivery } from '@/api/orders'
import type { OrderAction } from '@/components/order-card/order-status-view'
import { useActions } from '@/composables/actions/use-actions'
import { useQuestion } from '@/composables/actions/use-question'
import { requireLogin } from '@/composables/navigation/login-guard'
import { chatAboutVehicle } from '@/composables/navigation/open-conversation'
import { translate } from '@/locale/locale'
import { openMapPoint } from '@/platform/device/map'
import { showToast } from '@/platform/device/toast'
import { openPage } from '@/platform/pages/navigation'
import { PAGE_BUYER_ORDER_AFTERSALE, PAGE_BUYER_ORDER_DETAIL } from '@/utils/page-paths'
import { pageUrl } from '@/utils/page-url'
import { BUYER_CONTRACT_ADAPTER } from '../contract-sheet/contract-adapter'
import { buildOrderDocRows } from '../contract-sheet/contract-rows'
import type { OrderDocument } from '../contract-sheet/order-documents'
import { useContractSheet } from '../contract-sheet/use-contract-sheet'
import { useOrderCancelDialog } from '../order-cancel-dialog/use-order-cancel-dialog'
import type { OrderCard } from '../order-card/order-card-view'
import { usePayOpener } from '../pay-sheet/use-pay-opener'

/**
 * All that buyers can do about their orders, in the list and on an order's own page.
 *
 * `const { act, dialogs } = useBuyerOrderActions(list.refresh)` with `<buyer-order-dialogs v-bind="dialogs" />`
 *
 * @param reload shows what has become of the order, also when the backend refused
 * @param documents those of the order that the page is about
 */
export function useBuyerOrderActions(
  reload: () => Promise<unknown>,
  documents?: () => readonly OrderDocument[] | undefined,
) {
  const { openPay, paySheet } = usePayOpener()
  const { openContracts, openUploaded, contractSheet } = useContractSheet(BUYER_CONTRACT_ADAPTER, {
    documents,
    reload,
  })
  const { askCancel, cancelDialog } = useOrderCancelDialog(ORDER_ROLE_BUYER, reload)

  const {
    ask: askDelivery,
    subject: deliveredOrder,
    dialog: deliveryDialog,
  } = useQuestion(
    async ({ id }: OrderCard) => {
      // There is no `catch`: a refusal skips the toast and goes on to `useQuestion`, while
      // `finally` still reloads. The reload is not awaited, so the question does not wait for it.
      try {
        await confirmOrderDelivery(id)
        showToast(translate('buyerOrderConfirmDelivery.success'))
      } finally {
        void reload()
      }
    },
    { retry: true },
  )

  const { busy: contacting, contact } = useActions({
    // Without a login the chain ends at `requireLogin` and no chat is opened.
    contact: async (vehicleId: number) => requireLogin() && chatAboutVehicle(vehicleId, ''),
  })

  // A receipt may have been sent in the sheet.
  watch(
    () => paySheet.show,
    (show) => !show && void reload(),
  )

  /** Opens the contracts with the first one that is to be signed. */
  function sign(orderId: number): void {
    const rows = buildOrderDocRows(documents?.() ?? [], true, ORDER_ROLE_BUYER)
    // If no row can be uploaded the type is undefined, and the sheet opens just as it does for
    // "contract".
    openContracts(orderId, rows.find(({ canUpload }) => canUpload)?.documentType)
  }

  // Paying goes by `paymentOrderId` and the chat by `vehicleId`; what concerns the order itself
  // uses `id`.
  function act(action: OrderAction, card: OrderCard): void {
    const { id, paymentOrderId, vehicleId, track } = card
    switch (action) {
      case 'pay':
      case 'payment':
        return openPay(paymentOrderId)
      case 'cancelOrder':
        return void askCancel(card)
      case 'confirmDelivery':
        return askDelivery(card)
      case 'contract':
        return openContracts(id)
      case 'sign':
        return sign(id)
      case 'contact':
        return void contact(vehicleId)
      case 'tracking':
        // One coordinate other than zero is enough: 0 and 30 open the map, while 0 and 0 count as
        // no position and the tap does nothing.
        return void ((track.lat || track.lng) && openMapPoint(track.lat, track.lng))
      case 'aftersale':
        return void openPage(pageUrl(PAGE_BUYER_ORDER_AFTERSALE, { id }))
      case 'detail':
        return void openPage(pageUrl(PAGE_BUYER_ORDER_DETAIL, { id }))
      // An action that has no case here still gets an answer, a toast.
      default:
        showToast(translate('common.apiPending'))
    }
  }

  // `reactive` unwraps the refs put into it, so `v-bind="dialogs"` passes on plain values that
  // stay up to date.
  return {
    act,
    contacting,
    openContracts,
    openUploaded,
    dialogs: reactive({ paySheet, contractSheet, cancelDialog, deliveryDialog, deliveredOrder }),
  }
}
