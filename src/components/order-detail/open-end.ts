import { ORDER_STATUS_CANCELLED, ORDER_STATUS_COMPLETED } from '@/api/order-status'
import type { BuyerOrderDetail } from '@/api/orders'

/**
 * How an order has ended when somebody may still need the platform's help with it; "" when all is settled. People
 * transfer before they send the receipt, and some by the proforma invoice before the payment is due, so money may be on
 * its way for any whose buyer knew the account.
 */
export function openEndOf({
  status,
  completesAt,
  paymentOrder,
  timeline,
}: Pick<BuyerOrderDetail, 'status' | 'completesAt' | 'paymentOrder' | 'timeline'>) {
  const knowsAccount = paymentOrder || timeline?.contractSentAt
  if (status === ORDER_STATUS_CANCELLED && knowsAccount) return 'CANCELLED_payment'
  if (status === ORDER_STATUS_COMPLETED && timeline?.disputedAt) return 'COMPLETED_disputed'
  if (status === ORDER_STATUS_COMPLETED && completesAt) return 'COMPLETED_unconfirmed'
  return ''
}
