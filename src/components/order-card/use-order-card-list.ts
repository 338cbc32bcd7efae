import type { BuyerOrderListItem } from '@/api/orders'
import type { ListPaging, ListReply } from '@/composables/loading/list-pages'
import { useListLoader } from '@/composables/loading/use-list-loader'
import { currentLocale } from '@/locale/locale'

/** Stands for orders in whatever state. */
export const ORDER_FILTER_ALL = 'all'

/** Reads a page of the orders in a state; `status` is `ORDER_FILTER_ALL` or what the tabs of a side call it. */
export type OrderPageLoader = (
  paging: ListPaging,
  status: string,
) => Promise<ListReply<BuyerOrderListItem>>

/** The orders in one state. Each tab has a list of its own, which stays as it was while another one is in sight. */
export function useOrderCardList(loadPage: OrderPageLoader, status = ORDER_FILTER_ALL) {
  return useListLoader({
    fetchPage: (paging) => loadPage(paging, status || ORDER_FILTER_ALL),
    keyOf: (order) => order.id,
    needs: 'user',
    reloadOn: [currentLocale],
  })
}
