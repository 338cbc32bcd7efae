import { ORDER_ROLE_BUYER, type OrderRole } from '@/api/order-status'
import type { BuyerOrderListItem } from '@/api/orders'
import { translate, type MessageKey } from '@/locale/locale'
import { dateTimeText, monthDayTimeText } from '@/stores/time-texts'
import { CURRENCY_CNY, formatMoney } from '@/utils/money-format'
import { buildOrderCardActions, type OrderCardAction } from './order-card-actions'
import { buildOrderStatusView, type OrderTone } from './order-status-view'

/** Where something is, in degrees; a 0 stands for a value that nobody has reported. */
export interface GeoPoint {
  lat: number
  lng: number
}

export const isLocated = ({ lat, lng }: GeoPoint): boolean => lat !== 0 && lng !== 0

/** What is shown of an order, for the side that looks at it. Empty texts are left out. */
export interface OrderCard {
  id: number
  role: OrderRole
  vehicleId: number
  /** 0 while nothing is to be paid. */
  paymentOrderId: number
  /** Where the goods were last seen. */
  track: GeoPoint
  /** As the record holds it. */
  coverImage: string
  title: string
  orderNo: string
  /** As it is shown. */
  numberText: string
  timeText: string
  /** In the currency in which the order is paid. */
  priceText: string
  priceSubText: string
  statusText: string
  statusTone: OrderTone
  /** It is the dealer's turn to sign. */
  buyerSigned: boolean
  actions: readonly OrderCardAction[]
}

/** The amount of an order in yuan; 0 when that is what it is paid in, or when no rate is known. */
export function orderAmountInCny({
  amount,
  currency,
  exchangeRate,
}: Pick<BuyerOrderListItem, 'amount' | 'currency' | 'exchangeRate'>): number {
  return currency && currency !== CURRENCY_CNY && exchangeRate > 0 ? amount * exchangeRate : 0
}

/** An order in a list. Call it where the card is drawn, so that its texts follow the language. */
export function toOrderCard(order: BuyerOrderListItem, role: OrderRole): OrderCard {
  const { id, vehicleId, title, orderNo, coverImage, amount, currency } = order
  const { status, orderType, buyerSigned } = order
  const isBuyer = role === ORDER_ROLE_BUYER
  const { lat = 0, lng = 0 } = (isBuyer && order.latestTracking) || {}
  const { labelKey, tone } = buildOrderStatusView(status, role, orderType, buyerSigned)
  return {
    id,
    role,
    vehicleId,
    title,
    orderNo,
    coverImage,
    paymentOrderId: (isBuyer && order.paymentOrder?.id) || 0,
    track: { lat, lng },
    numberText: translate('orderCard.orderNo', [orderNo]),
    timeText: dateTimeText(order.createdAt),
    priceText: formatMoney(amount, currency),
    priceSubText: '',
    statusText: translate(labelKey),
    statusTone: tone,
    buyerSigned,
    actions: buildOrderCardActions(status, role, orderType, isLocated({ lat, lng }), buyerSigned),
  }
}

/** Names an order before what is asked about it: where new ones come in, the list may have moved under the finger. */
export const questionAbout = (
  order: Pick<OrderCard, 'title' | 'orderNo'> | undefined,
  question: string,
): string =>
  order
    ? `${order.title}\n${translate('orderCard.orderNo', [order.orderNo])}\n\n${question}`
    : question

/** An order at the head of its own page. */
export function toOrderHeadCard(order: BuyerOrderListItem, role: OrderRole): OrderCard {
  const inCny = formatMoney(orderAmountInCny(order), CURRENCY_CNY)
  return {
    ...toOrderCard(order, role),
    numberText: order.orderNo,
    timeText: monthDayTimeText(order.createdAt),
    priceSubText: inCny && translate('buyerOrderDetail.approxCnyShort', [inCny]),
    actions: [],
  }
}

/**
 * An order of which its buyer must only know which it is.
 *
 * @param orderNoKey how the page calls its number
 */
export function toOrderSummaryCard(order: BuyerOrderListItem, orderNoKey: MessageKey): OrderCard {
  return {
    ...toOrderHeadCard(order, ORDER_ROLE_BUYER),
    numberText: translate(orderNoKey, [order.orderNo]),
    timeText: '',
    priceSubText: '',
    statusText: '',
  }
}
