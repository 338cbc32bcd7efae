/*
 * Derives what the merchant's page of one order shows from a single loaded record. The shared
 * order composable loads the order and its tracking through the dealer calls, and the head card,
 * status line, goods and bar actions are all computed from that record, so they change together
 * when it does.
 */
import { computed } from 'vue'
import { ORDER_ROLE_MERCHANT } from '@/api/order-status'
import { fetchDealerOrder, fetchDealerOrderTracking } from '@/api/orders'
import { toOrderHeadCard } from '@/components/order-card/order-card-view'
import { useOrderDetail } from '@/components/order-detail/use-order-detail'
import { translate } from '@/locale/locale'
import { buildMerchantGoods } from './merchant-goods'
import { buildMerchantOrderBar } from './merchant-order-bar'
import { merchantStatusLineKey } from './status-line'

/** One of the shop's orders, with the way it has come, which follow what others do. */
export function useMerchantOrderDetail(id: number) {
  const { order, tracks, refresh, reload } = useOrderDetail(id, {
    fetchOrder: fetchDealerOrder,
    fetchTracking: fetchDealerOrderTracking,
  })

  const headCard = computed(
    () => order.record.value && toOrderHeadCard(order.record.value, ORDER_ROLE_MERCHANT),
  )

  /** What its state means for the dealer. */
  const statusSubText = computed(() =>
    order.record.value ? translate(merchantStatusLineKey(order.record.value)) : '',
  )

  const goods = computed(() => order.record.value && buildMerchantGoods(order.record.value))

  // Until the record is there the bar is an empty list and the status text an empty string, while
  // the head card and the goods stay falsy.
  const barActions = computed(() =>
    order.record.value ? buildMerchantOrderBar(order.record.value) : [],
  )

  return { order, tracks, refresh, reload, headCard, statusSubText, goods, barActions }
}
