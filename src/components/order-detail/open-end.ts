import { ORDER_STATUS_CANCELLED, ORDER_STATUS_COMPLETED } from '@/api/order-status'
import type { BuyerOrderDetail } from '@/api/orders'

/**
 * How an order has ended when somebody may still need the platform's help with it; "" when all is settled. People
 * transfer before they send the receipt, so money may be on its way for any that was to be paid.
 */
export function openEndOf({
  status,
  paymentOrder,
  timeline,
}: Pick<BuyerOrderDetail, 'status' | 'paymentOrder' | 'timeline'>) {
  if (status === ORDER_STATUS_CANCELLED && paymentOrder) return 'CANCELLED_payment'
  if (status === ORDER_STATUS_COMPLETED && timeline?.disputedAt) return 'COMPLETED_disputed'
  return ''
}
