import { reactive } from 'vue'
import { ORDER_ROLE_MERCHANT, type OrderRole } from '@/api/order-status'
import { cancelBuyerOrder, cancelDealerOrder } from '@/api/orders'
import { sendOnce } from '@/api/send-once'
import { useQuestion } from '@/composables/actions/use-question'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { ordersChangedTick } from '@/stores/order-signals'

/**
 * Asks for the reason and cancels an order. A merchant must give one.
 *
 * `const { askCancel, cancelDialog } = useOrderCancelDialog('buyer', list.refresh)` with
 * `<order-cancel-dialog v-bind="cancelDialog" />`
 *
 * @param onDone shows what has become of the order
 */
export function useOrderCancelDialog(role: OrderRole, onDone: () => unknown) {
  const isMerchant = role === ORDER_ROLE_MERCHANT
  // What an earlier try has done counts, whatever reason it gave.
  const cancel = sendOnce(isMerchant ? cancelDealerOrder : cancelBuyerOrder)

  const { ask, dialog: question } = useQuestion(
    async (orderId: number, reason) => {
      if (isMerchant && !reason) {
        showToast(translate('merchantOrderDetail.cancelReasonRequired'))
        return false
      }
      await cancel(orderId, { reason })
      showToast(
        translate(isMerchant ? 'merchantOrderDetail.cancelSuccess' : 'buyerOrderCancel.success'),
      )
      ordersChangedTick.value++
      void onDone()
    },
    { retry: true },
  )

  return {
    askCancel: (orderId: number) => orderId > 0 && ask(orderId),
    cancelDialog: reactive({ question, role }),
  }
}
