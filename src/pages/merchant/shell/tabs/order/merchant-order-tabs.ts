/*
 * Builds the order tabs of the merchant, picks the one to open and loads its pages. Both the pick
 * and the load look a tab up in the same table, so a status without a tab never reaches the
 * backend.
 */
import { ORDER_ROLE_MERCHANT, type OrderStatus } from '@/api/order-status'
import { fetchDealerOrders } from '@/api/orders'
import { neutralStatusLabelKey } from '@/components/order-card/order-status-view'
import { ORDER_FILTER_ALL, type OrderPageLoader } from '@/components/order-card/use-order-card-list'
import { takePendingOrderStatus } from '@/composables/shell/shell-tabs'
import type { MessageKey } from '@/locale/locale'

export interface OrderStatusTab {
  status: OrderStatus | typeof ORDER_FILTER_ALL
  labelKey: MessageKey
}

/**
 * The tabs follow this order, after the one for all orders.
 */
const STATUSES: readonly OrderStatus[] = [
  'PENDING_PAYMENT',
  'PENDING_CONTRACT',
  'PENDING_CONTRACT_REVIEW',
  'PAYMENT_REVIEW',
  'PAID',
  'SHIPPED',
  'COMPLETED',
  'DISPUTED',
]

export const MERCHANT_ORDER_TABS: readonly OrderStatusTab[] = [
  { status: ORDER_FILTER_ALL, labelKey: 'common.filter.all' },
  ...STATUSES.map((status) => ({
    status,
    labelKey: neutralStatusLabelKey(status, ORDER_ROLE_MERCHANT),
  })),
]

/**
 * Takes any string, as the wish comes from outside; "PAID_OUT", for instance, finds nothing.
 */
const findTab = (wanted: string) => MERCHANT_ORDER_TABS.find(({ status }) => status === wanted)

/** The tab that was asked for from outside, else that of all orders. */
export const pickMerchantOrderTab = (): string =>
  findTab(takePendingOrderStatus())?.status ?? ORDER_FILTER_ALL

/** A page of the orders under a tab. */
export const loadMerchantOrders: OrderPageLoader = (paging, tab) => {
  // An unknown tab ends up like the one for all orders: both send no status.
  const status = findTab(tab)?.status
  return fetchDealerOrders({ ...paging, status: status === ORDER_FILTER_ALL ? undefined : status })
}
