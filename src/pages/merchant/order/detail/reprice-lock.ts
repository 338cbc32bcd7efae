import type { DealerOrderDetail } from '@/api/orders'
import type { MessageKey } from '@/locale/locale'

/** Why the price of an order cannot be changed; "" when it can. */
export function repriceLockReason({
  status,
  paymentOrder,
}: Pick<DealerOrderDetail, 'status' | 'paymentOrder'>): MessageKey | '' {
  switch (paymentOrder?.status) {
    case 'PAID':
      return 'merchantOrderDetail.repriceLockedPaid'
    case 'PAYING':
    case 'REVIEW':
      return 'merchantOrderDetail.repriceLockedInFlight'
  }
  return status === 'PENDING_PAYMENT' || status === 'PENDING_CONTRACT'
    ? ''
    : 'merchantOrderDetail.repriceLockedStatus'
}
