import {
  isVehicleOrderType,
  ORDER_STATUS_CANCELLED,
  ORDER_STATUS_DELIVERED,
  ORDER_STATUS_PAID,
} from '@/api/order-status'
import type { BuyerOrderDetail } from '@/api/orders'

/** Whether the platform ships what was ordered, or will do so. */
export const hasTracking = ({
  status,
  orderType,
  logisticsMode,
}: Pick<BuyerOrderDetail, 'status' | 'orderType' | 'logisticsMode'>): boolean =>
  isVehicleOrderType(orderType) && logisticsMode !== 'offline' && status !== ORDER_STATUS_CANCELLED

/**
 * Whether the buyer can say that all is well, or that it is not. What buyer and dealer bring about between them, as a
 * transport of their own or a service, waits for that from the payment on.
 */
export const awaitsBuyer = ({
  status,
  logisticsMode,
}: Pick<BuyerOrderDetail, 'status' | 'logisticsMode'>): boolean =>
  status === ORDER_STATUS_DELIVERED ||
  (status === ORDER_STATUS_PAID && (logisticsMode === 'offline' || logisticsMode === 'none'))
