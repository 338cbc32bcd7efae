import { isSameAddress } from '@/api/addresses'
import { ORDER_TYPE_SERVICE } from '@/api/order-status'
import { fetchBuyerOrder, type BuyerOrderDetail } from '@/api/orders'
import { isPaymentClosed } from '@/components/pay-sheet/payment-view'
import { useActions } from '@/composables/actions/use-actions'
import { useLeavePage } from '@/composables/actions/use-leave-page'
import { useQuestion } from '@/composables/actions/use-question'
import { recordBreadcrumb } from '@/composables/app-log/breadcrumbs'
import { logAppError } from '@/composables/app-log/record-log'
import { onNextUser } from '@/composables/forms/on-next-user'
import { tellWaiting } from '@/composables/loading/tell-waiting'
import { translate, type MessageKey } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { usePage } from '@/platform/pages/page-hooks'
import { stack } from '@/platform/pages/page-stack'
import { useStrayTap } from '@/platform/use-stray-tap'
import { currentCurrency } from '@/stores/currency'
import { ordersChangedTick } from '@/stores/order-signals'
import { knownUserId } from '@/stores/session'
import { PAGE_BUYER_ORDER_DETAIL } from '@/utils/page-paths'
import { pageUrl } from '@/utils/page-url'
import type { CheckoutOutcome } from './submissions'
import { findPlacedOrders, submitCheckout } from './submit-checkout'
import type { useCheckout } from './use-checkout'

/**
 * Orders what a checkout shows, and leads on from there: to the payment of one order, or to the list of several. Once
 * there are orders the page makes no others: a further tap leads to them.
 */
export function useSubmit(
  checkout: ReturnType<typeof useCheckout>,
  openPay: (paymentId: number) => void,
) {
  const { units, blockedNote, address, remark, orderItems, refresh } = checkout
  const page = usePage()
  const leavePage = useLeavePage()
  const isService = units.every(({ itemType }) => itemType === ORDER_TYPE_SERVICE)
  const placedKey = `buyerOrderDetail.sub.PENDING_PAYMENT${isService ? '_service' : ''}` as const
  const thisPage = () => ({ key: String(page?.entry?.key), units })
  onNextUser(() => (remark.value = ''))

  const {
    ask: tellOfSeveral,
    subject: orderCount,
    dialog: severalOrders,
  } = useQuestion(async (_count: number) => {
    await leavePage(0, pageUrl('/pages/buyer/order/list/list'))
  })

  /** What the buyer has yet to see or to do before he can order; "" when there is nothing. */
  async function findObstacle(): Promise<MessageKey | ''> {
    const prices = checkout.arePricesSeen()
    prices.catch(() => {})
    // Also when the prices did not come: the next tap would take an address that has changed meanwhile for one that was seen.
    if (!(await checkout.isAddressSeen())) return 'buyerOrderDown.tip'
    if (!address.value) return 'buyerOrderDown.addressEmpty'
    if (await prices) return ''
    void refresh()
    return 'buyerOrderDown.priceChanged'
  }

  async function placeOrders(): Promise<CheckoutOutcome> {
    const items = orderItems()
    recordBreadcrumb('submit:order')
    try {
      return await submitCheckout(thisPage(), items)
    } catch (failure) {
      logAppError('order_submit_failed', [{ key: 'units', value: String(items.length) }])
      throw failure
    } finally {
      // Without an answer, too: they may have been placed all the same.
      ordersChangedTick.value++
    }
  }

  /** What to say of an earlier try that has come through with what was shown then; all orders of one try share it. */
  function differenceOf(order: BuyerOrderDetail): MessageKey | '' {
    if (order.address && address.value && !isSameAddress(order.address, address.value))
      return 'buyerOrderDown.otherAddress'
    const note = remark.value.trim()
    const isSame =
      order.currency === currentCurrency.value && (!note || order.remark.trim() === note)
    return isSame ? '' : 'buyerOrderDown.otherDetails'
  }

  /** Who has gone on meanwhile is told, and stays where he is. */
  async function leadOn(orderIds: readonly number[]): Promise<void> {
    const order = await fetchBuyerOrder(orderIds[0]!).catch(() => undefined)
    const difference = order ? differenceOf(order) : ''
    const isHere = stack.value.at(-1) === page
    if (difference) showToast(translate(difference))
    else if (!isHere)
      showToast(
        orderIds.length > 1
          ? translate('buyerOrderDown.multiOrderCreated', [orderIds.length])
          : translate(placedKey),
      )
    if (!isHere) return
    const payment = order?.paymentOrder
    if (orderIds.length > 1) tellOfSeveral(orderIds.length)
    else if (payment?.id && !isPaymentClosed(payment) && !difference) openPay(payment.id)
    else await leavePage(0, pageUrl(PAGE_BUYER_ORDER_DETAIL, { id: orderIds[0]! }))
  }

  // "Submit order" comes under the finger that has tapped "Buy now".
  const isStrayTap = useStrayTap(() => checkout.loader.record.value !== undefined)

  const { busy: submitting, submit } = useActions({
    async submit() {
      if (isStrayTap()) return false
      // An order without an answer is remembered by its buyer.
      await tellWaiting(knownUserId())
      const earlier = findPlacedOrders(thisPage())
      const obstacle = earlier ? '' : await findObstacle()
      if (obstacle) {
        showToast(translate(obstacle))
        return false
      }
      const { orderIds, errMsgs } = earlier ?? (await placeOrders())
      const reason = errMsgs.at(-1)
      if (reason) showToast(reason)
      if (orderIds.length === 0) {
        if (!reason) showToast(blockedNote.value || translate('common.apiPending'))
        // What was refused says so from now on.
        void refresh()
        return false
      }
      await leadOn(orderIds)
    },
  })

  return { submitting, submit, orderCount, severalOrders }
}
