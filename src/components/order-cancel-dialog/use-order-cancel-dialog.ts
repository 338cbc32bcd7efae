import { reactive } from 'vue'
import { ORDER_ROLE_MERCHANT, type OrderRole } from '@/api/order-status'
import { cancelBuyerOrder, cancelDealerOrder } from '@/api/orders'
import { sendOnce } from '@/api/send-once'
import { useQuestion } from '@/composables/actions/use-question'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { ordersChangedTick } from '@/stores/order-signals'
import type { OrderCard } from '../order-card/order-card-view'

/** An order as the question names it. */
export type OrderToCancel = Pick<OrderCard, 'id' | 'title' | 'orderNo'>

/**
 * Asks for the reason and cancels an order. A merchant must give one.
 *
 * `const { askCancel, cancelDialog } = useOrderCancelDialog('buyer', list.refresh)` with
 * `<order-cancel-dialog v-bind="cancelDialog" />`
 *
 * @param reload shows what has become of the order, also when the backend refused: the other side may have cancelled it
 */
export function useOrderCancelDialog(role: OrderRole, reload: () => unknown) {
  const isMerchant = role === ORDER_ROLE_MERCHANT
  // What an earlier try has done counts, whatever reason it gave.
  const cancel = sendOnce(isMerchant ? cancelDealerOrder : cancelBuyerOrder)

  const {
    ask,
    subject: order,
    dialog: question,
  } = useQuestion(
    async ({ id }: OrderToCancel, reason) => {
      if (isMerchant && !reason.trim()) {
        showToast(translate('merchantOrderDetail.cancelReasonRequired'))
        return false
      }
      try {
        await cancel(id, { reason })
        showToast(
          translate(isMerchant ? 'merchantOrderDetail.cancelSuccess' : 'buyerOrderCancel.success'),
        )
        ordersChangedTick.value++
      } finally {
        void reload()
      }
    },
    { retry: true },
  )

  return {
    askCancel: (about: OrderToCancel) => about.id > 0 && ask(about),
    cancelDialog: reactive({ question, order, role }),
  }
}
