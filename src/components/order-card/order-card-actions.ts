import {
  ORDER_ROLE_BUYER,
  ORDER_ROLE_MERCHANT,
  ORDER_STATUS_PENDING_PAYMENT,
  type OrderRole,
} from '@/api/order-status'
import type { MessageKey } from '@/locale/locale'
import {
  buildOrderStatusView,
  ORDER_ACTION_DETAIL,
  ORDER_ACTION_SIGN,
  ORDER_ACTION_TRACKING,
  type OrderAction,
} from './order-status-view'

/** What a button does in an order's list or at the bottom of its page. */
export function orderCardActionTextKey(
  action: OrderAction,
  role: OrderRole,
  buyerSigned = false,
): MessageKey {
  const isMerchant = role === ORDER_ROLE_MERCHANT
  switch (action) {
    case 'aftersale':
      return isMerchant ? 'orderCard.action.aftersaleMerchant' : 'orderCard.action.aftersaleBuyer'
    case 'contact':
      return isMerchant ? 'orderCard.action.contactBuyer' : 'orderCard.action.contactSeller'
    case 'sign':
      return buyerSigned ? 'orderCard.action.sign' : 'orderCard.action.uploadSigned'
    default:
      return `orderCard.action.${action}`
  }
}

export interface OrderCardAction {
  key: OrderAction
  /** The one that moves the order on. */
  isPrimary: boolean
}

/**
 * The buttons of an order in a list. A buyer signs by way of the contract; the way to the whole order comes last, and
 * never while there is nothing but the order itself.
 */
export function buildOrderCardActions(
  status: string,
  role: OrderRole,
  orderType: string,
  canTrack: boolean,
  buyerSigned = false,
): OrderCardAction[] {
  const { actions, primaryKey } = buildOrderStatusView(status, role, orderType, buyerSigned)
  const keys = actions.filter(
    (key) =>
      key !== ORDER_ACTION_DETAIL &&
      (key !== ORDER_ACTION_SIGN || role !== ORDER_ROLE_BUYER) &&
      (key !== ORDER_ACTION_TRACKING || canTrack),
  )
  // Dealers sign on the page of the order: another button would lead to the same place.
  const leadsThere = status === ORDER_STATUS_PENDING_PAYMENT || keys.includes(ORDER_ACTION_SIGN)
  const hasDetail = actions.includes(ORDER_ACTION_DETAIL) || keys.length === 0
  return [
    ...keys.map((key) => ({ key, isPrimary: key === primaryKey })),
    ...(hasDetail && !leadsThere ? [{ key: ORDER_ACTION_DETAIL, isPrimary: false } as const] : []),
  ]
}
