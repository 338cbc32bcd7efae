import {
  isVehicleOrderType,
  ORDER_ROLE_BUYER,
  ORDER_ROLE_MERCHANT,
  ORDER_STATUS_CANCELLED,
  ORDER_STATUS_PENDING_PAYMENT,
  ORDER_TYPE_NEW_CAR,
  ORDER_TYPE_SERVICE,
  ORDER_TYPE_USED_CAR,
  type OrderRole,
} from '@/api/order-status'
import type { BuyerOrderDetail, OrderItem } from '@/api/orders'
import { translate, type MessageKey } from '@/locale/locale'
import { CURRENCY_CNY, formatMoney } from '@/utils/money-format'
import { joinNonEmpty } from '@/utils/text'
import { orderAmountInCny } from '../order-card/order-card-view'

/** A line of an order. Empty texts are left out. */
export interface OrderLineView {
  /** The id of the line. */
  key: number
  title: string
  subText: string
  qtyText: string
  amountText: string
  /** The freight, not what was bought. */
  isFee: boolean
  /** What can be done about the line. */
  actionText: string
  /** It only tells why it cannot be done. */
  actionDisabled: boolean
}

/** The freight, which follows from the way that the buyer has chosen. */
export const isFreightLine = ({ itemType }: Pick<OrderItem, 'itemType'>): boolean =>
  itemType.toUpperCase() === 'LOGISTICS'

const TYPE_LABEL_KEYS = {
  [ORDER_TYPE_USED_CAR]: 'buyerOrderDetail.type.used_car',
  [ORDER_TYPE_NEW_CAR]: 'buyerOrderDetail.type.new_car',
  [ORDER_TYPE_SERVICE]: 'buyerOrderDetail.type.service',
} as const

const NO_TRANSPORT_KEYS: Readonly<Record<OrderRole, MessageKey>> = {
  [ORDER_ROLE_BUYER]: 'buyerOrderDetail.totalNoTransport',
  [ORDER_ROLE_MERCHANT]: 'merchantOrderDetail.totalNoTransport',
}

/** What the total of a car does not hold; "" when that is nothing. */
function totalNoteKey(order: BuyerOrderDetail, role: OrderRole): MessageKey | '' {
  if (!isVehicleOrderType(order.orderType) || order.status === ORDER_STATUS_CANCELLED) return ''
  if (order.status === ORDER_STATUS_PENDING_PAYMENT) return 'buyerOrderDetail.totalCarAlone'
  return order.logisticsMode === 'offline' ? NO_TRANSPORT_KEYS[role] : ''
}

/** The lines of an order and its total, in the currency in which it is paid. A shop adds what it can change. */
export function buildGoodsBlock(order: BuyerOrderDetail, role: OrderRole = ORDER_ROLE_BUYER) {
  const { id, orderType, amount, currency, exchangeRate, items } = order
  const inCny = formatMoney(orderAmountInCny(order), CURRENCY_CNY)
  const typeKey = TYPE_LABEL_KEYS[orderType] ?? ''
  return {
    titleNote: joinNonEmpty(
      [translate('buyerOrderDetail.orderIdShort', [id]), typeKey && translate(typeKey)],
      ' · ',
    ),
    rows: items.map((item): OrderLineView => ({
      key: item.itemRowId,
      title: item.title,
      subText: '',
      qtyText: item.quantity > 1 ? `×${item.quantity}` : '',
      amountText: formatMoney(item.amount, currency),
      isFee: isFreightLine(item),
      actionText: '',
      actionDisabled: false,
    })),
    totalLabel: translate('buyerOrderDetail.totalOriginal', [currency]),
    totalText: formatMoney(amount, currency),
    totalNote: translate(totalNoteKey(order, role)),
    approxText: inCny && translate('buyerOrderDetail.approxCny', [inCny, currency, exchangeRate]),
  }
}
