import {
  ORDER_ROLE_MERCHANT,
  ORDER_STATUS_CANCELLED,
  ORDER_STATUS_COMPLETED,
  ORDER_STATUS_DELIVERED,
  ORDER_STATUS_DISPUTED,
  ORDER_STATUS_PAID,
  ORDER_STATUS_PAID_OUT,
  ORDER_STATUS_PAYMENT_REVIEW,
  ORDER_STATUS_PENDING_CONTRACT,
  ORDER_STATUS_PENDING_PAYMENT,
  ORDER_STATUS_SHIPPED,
  type OrderRole,
  isVehicleOrderType,
} from '@/api/order-status'
import type { MessageKey } from '@/locale/locale'

export const ORDER_TONE_ACTIVE = 'active'
/** Calls for this side's attention. */
export const ORDER_TONE_TODO = 'todo'
export const ORDER_TONE_CLOSED = 'closed'

export type OrderTone = typeof ORDER_TONE_ACTIVE | typeof ORDER_TONE_TODO | typeof ORDER_TONE_CLOSED

export const ORDER_ACTION_PAY = 'pay'
export const ORDER_ACTION_CANCEL = 'cancelOrder'
export const ORDER_ACTION_SIGN = 'sign'
export const ORDER_ACTION_CONTRACT = 'contract'
export const ORDER_ACTION_PAYMENT = 'payment'
export const ORDER_ACTION_TRACKING = 'tracking'
export const ORDER_ACTION_CONFIRM_DELIVERY = 'confirmDelivery'
export const ORDER_ACTION_AFTERSALE = 'aftersale'
export const ORDER_ACTION_CONTACT = 'contact'
export const ORDER_ACTION_DETAIL = 'detail'
export const ORDER_ACTION_CONFIRM_VEHICLE = 'confirmVehicle'

export type OrderAction =
  | typeof ORDER_ACTION_PAY
  | typeof ORDER_ACTION_CANCEL
  | typeof ORDER_ACTION_SIGN
  | typeof ORDER_ACTION_CONTRACT
  | typeof ORDER_ACTION_PAYMENT
  | typeof ORDER_ACTION_TRACKING
  | typeof ORDER_ACTION_CONFIRM_DELIVERY
  | typeof ORDER_ACTION_AFTERSALE
  | typeof ORDER_ACTION_CONTACT
  | typeof ORDER_ACTION_DETAIL
  | typeof ORDER_ACTION_CONFIRM_VEHICLE

/** What an order's status means for the side that looks at it. */
export interface OrderStatusView {
  /** Message key of the status label. */
  labelKey: MessageKey
  tone: OrderTone
  /** In the order to show them, the primary one first. */
  actions: OrderAction[]
  primaryKey: OrderAction | ''
}

/** Message key of the status label; tabs that stand for no one type leave the type out. */
export function orderStatusLabelKey(status: string, role: OrderRole, orderType = ''): MessageKey {
  if (orderType && !isVehicleOrderType(orderType)) {
    if (status === ORDER_STATUS_PENDING_PAYMENT) return 'enum.order.PENDING_PAYMENT_service'
    if (status === ORDER_STATUS_PAID) return 'enum.order.PAID_service'
    if (status === ORDER_STATUS_DELIVERED && role === ORDER_ROLE_MERCHANT)
      return 'enum.orderMerchant.DELIVERED_service'
  }
  switch (status) {
    case ORDER_STATUS_PENDING_PAYMENT:
    case ORDER_STATUS_PENDING_CONTRACT:
    case ORDER_STATUS_SHIPPED:
    case ORDER_STATUS_DELIVERED:
    case ORDER_STATUS_DISPUTED:
      return role === ORDER_ROLE_MERCHANT
        ? `enum.orderMerchant.${status}`
        : `enum.orderBuyer.${status}`
    default:
      // A status that this version does not know shows as it is.
      return `enum.order.${status}` as MessageKey
  }
}

/** The same where nobody knows who has signed: over all orders of a dealer, and on a card that stays as it was sent. */
export const neutralStatusLabelKey = (
  status: string,
  role: OrderRole,
  orderType = '',
): MessageKey =>
  status === ORDER_STATUS_PENDING_CONTRACT
    ? 'enum.order.PENDING_CONTRACT_all'
    : orderStatusLabelKey(status, role, orderType)

export function orderStatusTone(status: string, role: OrderRole): OrderTone {
  const isMerchant = role === ORDER_ROLE_MERCHANT
  switch (status) {
    case ORDER_STATUS_COMPLETED:
    case ORDER_STATUS_CANCELLED:
      return ORDER_TONE_CLOSED
    case ORDER_STATUS_DISPUTED:
      return ORDER_TONE_TODO
    case ORDER_STATUS_PENDING_PAYMENT:
    case ORDER_STATUS_PENDING_CONTRACT:
    case ORDER_STATUS_DELIVERED:
      return isMerchant ? ORDER_TONE_ACTIVE : ORDER_TONE_TODO
    case ORDER_STATUS_PAID:
    case ORDER_STATUS_PAID_OUT:
      return isMerchant ? ORDER_TONE_TODO : ORDER_TONE_ACTIVE
    default:
      return ORDER_TONE_ACTIVE
  }
}

/** The one action that the status asks of this side; '' when it has only to wait. */
export function orderPrimaryAction(
  status: string,
  role: OrderRole,
  orderType = '',
): OrderAction | '' {
  const isVehicle = isVehicleOrderType(orderType)
  if (role === ORDER_ROLE_MERCHANT) {
    if (status === ORDER_STATUS_PENDING_PAYMENT && isVehicle) return ORDER_ACTION_CONFIRM_VEHICLE
    return status === ORDER_STATUS_DISPUTED ? ORDER_ACTION_AFTERSALE : ORDER_ACTION_DETAIL
  }
  switch (status) {
    case ORDER_STATUS_PENDING_PAYMENT:
      return isVehicle ? '' : ORDER_ACTION_PAY
    case ORDER_STATUS_PENDING_CONTRACT:
      return ORDER_ACTION_SIGN
    case ORDER_STATUS_PAYMENT_REVIEW:
      return ORDER_ACTION_PAYMENT
    case ORDER_STATUS_SHIPPED:
      return ORDER_ACTION_TRACKING
    case ORDER_STATUS_DELIVERED:
      return ORDER_ACTION_CONFIRM_DELIVERY
    case ORDER_STATUS_DISPUTED:
      return ORDER_ACTION_AFTERSALE
    default:
      return ''
  }
}

/** What this side may do besides its primary action. */
export function orderExtraActions(status: string, role: OrderRole, orderType = ''): OrderAction[] {
  if (status === ORDER_STATUS_CANCELLED) return []
  const isVehicle = isVehicleOrderType(orderType)
  const isUnpaid = status === ORDER_STATUS_PENDING_PAYMENT
  const canCancel = isUnpaid || status === ORDER_STATUS_PENDING_CONTRACT
  const hasOwnAction = orderPrimaryAction(status, role, orderType) !== ORDER_ACTION_DETAIL

  const offers: [OrderAction, boolean][] =
    role === ORDER_ROLE_MERCHANT
      ? [
          [ORDER_ACTION_CONTACT, true],
          [ORDER_ACTION_CANCEL, canCancel],
          [ORDER_ACTION_DETAIL, hasOwnAction],
        ]
      : [
          [ORDER_ACTION_CANCEL, canCancel],
          [ORDER_ACTION_CONTACT, isVehicle],
          [ORDER_ACTION_TRACKING, status === ORDER_STATUS_DELIVERED],
          [ORDER_ACTION_CONTRACT, isVehicle && !isUnpaid],
        ]
  return offers.filter(([, isOffered]) => isOffered).map(([action]) => action)
}

/** The buyer of a car has signed its contract, and the order waits for the dealer alone. */
const DEALER_SIGNS: Record<OrderRole, OrderStatusView> = {
  buyer: {
    labelKey: 'enum.orderBuyer.PENDING_CONTRACT_signed',
    tone: ORDER_TONE_ACTIVE,
    actions: [ORDER_ACTION_CANCEL, ORDER_ACTION_CONTACT, ORDER_ACTION_CONTRACT],
    primaryKey: '',
  },
  merchant: {
    labelKey: 'enum.orderMerchant.PENDING_CONTRACT_signed',
    tone: ORDER_TONE_TODO,
    actions: [ORDER_ACTION_SIGN, ORDER_ACTION_CONTACT, ORDER_ACTION_CANCEL, ORDER_ACTION_DETAIL],
    primaryKey: ORDER_ACTION_SIGN,
  },
}

export function buildOrderStatusView(
  status: string,
  role: OrderRole,
  orderType = '',
  buyerSigned = false,
): OrderStatusView {
  if (buyerSigned && status === ORDER_STATUS_PENDING_CONTRACT) return DEALER_SIGNS[role]
  const primaryKey = orderPrimaryAction(status, role, orderType)
  const extra = orderExtraActions(status, role, orderType)
  return {
    labelKey: orderStatusLabelKey(status, role, orderType),
    tone: orderStatusTone(status, role),
    actions: primaryKey ? [primaryKey, ...extra] : extra,
    primaryKey,
  }
}
