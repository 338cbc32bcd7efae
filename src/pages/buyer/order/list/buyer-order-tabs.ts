import {
  ORDER_ROLE_BUYER,
  ORDER_TYPE_SERVICE,
  ORDER_TYPE_USED_CAR,
  VEHICLE_ORDER_TYPES,
  type OrderStatus,
} from '@/api/order-status'
import { fetchBuyerOrders } from '@/api/orders'
import { orderStatusLabelKey } from '@/components/order-card/order-status-view'
import { ORDER_FILTER_ALL, type OrderPageLoader } from '@/components/order-card/use-order-card-list'
import type { MessageKey } from '@/locale/locale'

export interface BuyerOrderTab {
  key: string
  labelKey: MessageKey
  /** What the backend is asked for; all without it. */
  status?: OrderStatus
  /** One type or several, joined by ",". */
  orderType?: string
}

const statusTab = (status: OrderStatus): BuyerOrderTab => {
  return { key: status, labelKey: orderStatusLabelKey(status, ORDER_ROLE_BUYER), status }
}

/** An order that waits at its start does so for a contract when it is of a car, and for the payment otherwise. */
export const BUYER_ORDER_TABS: readonly BuyerOrderTab[] = [
  { key: ORDER_FILTER_ALL, labelKey: 'common.filter.all' },
  {
    key: 'PENDING_PAYMENT@vehicleLine',
    labelKey: orderStatusLabelKey('PENDING_PAYMENT', ORDER_ROLE_BUYER, ORDER_TYPE_USED_CAR),
    status: 'PENDING_PAYMENT',
    orderType: VEHICLE_ORDER_TYPES.join(),
  },
  statusTab('PENDING_CONTRACT'),
  statusTab('PENDING_CONTRACT_REVIEW'),
  {
    key: 'PENDING_PAYMENT@service',
    labelKey: orderStatusLabelKey('PENDING_PAYMENT', ORDER_ROLE_BUYER, ORDER_TYPE_SERVICE),
    status: 'PENDING_PAYMENT',
    orderType: ORDER_TYPE_SERVICE,
  },
  statusTab('PAID'),
  statusTab('SHIPPED'),
  statusTab('COMPLETED'),
]

/** The tab with this key, else the first one for this status. */
export const findBuyerOrderTab = (wanted: string): BuyerOrderTab | undefined =>
  BUYER_ORDER_TABS.find(({ key }) => key === wanted) ??
  BUYER_ORDER_TABS.find(({ status }) => status === wanted)

/** A page of the orders under a tab, given its key. */
export const loadBuyerOrderPage: OrderPageLoader = (paging, tabKey) => {
  const { status, orderType } = findBuyerOrderTab(tabKey) ?? {}
  return fetchBuyerOrders({ ...paging, status, orderType })
}
