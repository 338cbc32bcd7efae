import type { BuyerOrderDetail, TrackingEvent } from '@/api/orders'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import type { ReloadOptions } from '@/composables/loading/watch-reload'
import { usePortNames } from '@/composables/texts/port-names'
import { currentLocale } from '@/locale/locale'
import { useOrderStatusPoller } from '../order-card/use-order-status-poller'

/** For all that is loaded with an order. */
export const ORDER_RELOADS: ReloadOptions = { needs: 'user', reloadOn: [currentLocale] }

interface OrderSource<Order> {
  fetchOrder: (id: number) => Promise<Order>
  fetchTracking: (id: number) => Promise<{ list: readonly TrackingEvent[] }>
}

interface OrderPart {
  load: () => Promise<boolean>
  refresh: () => Promise<boolean>
  reload: () => Promise<boolean>
}

/**
 * One order with the way it has come, as one side gets them. Both follow what others do.
 *
 * `const { order, tracks, refresh } = useOrderDetail(id, { fetchOrder: fetchDealerOrder, fetchTracking: … })`
 *
 * @param others what else is loaded with it
 */
export function useOrderDetail<Order extends BuyerOrderDetail>(
  id: number,
  { fetchOrder, fetchTracking }: OrderSource<Order>,
  others: readonly OrderPart[] = [],
) {
  const order = useRecordLoader(async () => {
    if (id <= 0) return undefined
    const found = await fetchOrder(id)
    return found.orderNo ? found : undefined
  }, ORDER_RELOADS)
  const tracks = useRecordLoader(
    async () => (id > 0 ? (await fetchTracking(id)).list : []),
    ORDER_RELOADS,
  )

  const ports = usePortNames()

  const parts = [order, tracks, ...others]
  const load = () => Promise.all([...parts, ports].map((part) => part.load()))
  const refresh = async () =>
    (await Promise.all(parts.map((part) => part.refresh()))).every((isRead) => isRead)
  /** For whoever pulls the page down. */
  const reload = () => Promise.all(parts.map((part) => part.reload()))
  useOrderStatusPoller(() => order.record.value?.status ?? '', refresh)

  return { order: { ...order, load }, tracks, refresh, reload }
}
