import { ORDER_STATUS_COMPLETED, ORDER_STATUS_DISPUTED } from '@/api/order-status'
import type { BuyerOrderDetail } from '@/api/orders'
import type { PaymentOrder } from '@/api/payments'
import { currentLocale, LOCALE_ZH, translate } from '@/locale/locale'
import { parseDateTime } from '@/utils/date-format'
import { NO_BREAK_SPACE } from '@/utils/number-format'

/** "November 15", as the notices name it in whatever zone they are read. */
function dayText(dateTime: string): string {
  const format = { day: 'numeric', month: 'long', timeZone: 'UTC' } as const
  const day = new Intl.DateTimeFormat(currentLocale.value, format).format(parseDateTime(dateTime))
  // Figures stand apart from Chinese letters.
  const text = currentLocale.value === LOCALE_ZH ? day.replace(/\d+/g, ' $& ') : day
  return text.replaceAll(' ', NO_BREAK_SPACE)
}

/** On which day the order of a payment is cancelled, unless a receipt has come; "" when it waits for none. */
export const lastDayToPay = ({ endsAt }: Pick<PaymentOrder, 'endsAt'>): string =>
  endsAt && translate('buyerOrderDetail.cancelledOn', [dayText(endsAt)])

/**
 * On which day an order ends by itself, since nobody has signed its contract, sent a receipt or confirmed it; "" when it
 * does not.
 */
export function lastDayText({
  status,
  endsAt,
  completesAt,
  paymentOrder,
}: Pick<BuyerOrderDetail, 'status' | 'endsAt' | 'completesAt' | 'paymentOrder'>): string {
  if (endsAt) return translate('buyerOrderDetail.unsignedOn', [dayText(endsAt)])
  // Nobody can confirm it while a complaint is open.
  if (completesAt && status !== ORDER_STATUS_COMPLETED && status !== ORDER_STATUS_DISPUTED)
    return translate('buyerOrderDetail.completedOn', [dayText(completesAt)])
  return paymentOrder ? lastDayToPay(paymentOrder) : ''
}
