import { isVehicleOrderType, ORDER_ROLE_MERCHANT } from '@/api/order-status'
import type { DealerOrderDetail } from '@/api/orders'
import { summarizeOrderDocs } from '@/components/contract-sheet/contract-rows'
import type { OrderCardAction } from '@/components/order-card/order-card-actions'
import {
  buildOrderStatusView,
  ORDER_ACTION_CANCEL,
  ORDER_ACTION_CONFIRM_VEHICLE,
  ORDER_ACTION_DETAIL,
  ORDER_ACTION_SIGN,
  type OrderAction,
} from '@/components/order-card/order-status-view'

type OrderState = Pick<DealerOrderDetail, 'status' | 'orderType' | 'vehicleConfirmed' | 'documents'>

/** What the documents of a car ask of its dealer: that there be some, then a signature. */
function documentAction({ status, orderType, documents }: OrderState): OrderAction | '' {
  const isOpen = status === 'PENDING_PAYMENT' || status === 'PENDING_CONTRACT'
  if (!isVehicleOrderType(orderType) || !isOpen) return ''
  const { hasDocs, dealerUnsigned } = summarizeOrderDocs(documents)
  if (!hasDocs) return ORDER_ACTION_CONFIRM_VEHICLE
  return status === 'PENDING_CONTRACT' && dealerUnsigned ? ORDER_ACTION_SIGN : ''
}

export const canConfirmVehicle = (order: OrderState): boolean =>
  documentAction(order) === ORDER_ACTION_CONFIRM_VEHICLE

const PAPERWORK: readonly OrderAction[] = [ORDER_ACTION_CONFIRM_VEHICLE, ORDER_ACTION_SIGN]

/** What the bar of an order offers its dealer, the main action last. A car that is confirmed is promised to its buyer. */
export function buildMerchantOrderBar(order: OrderState): OrderCardAction[] {
  const { status, orderType, vehicleConfirmed } = order
  const { actions, primaryKey } = buildOrderStatusView(status, ORDER_ROLE_MERCHANT, orderType)
  const ofDocuments = documentAction(order)
  const others = actions.filter(
    (key) =>
      key !== ORDER_ACTION_DETAIL &&
      !PAPERWORK.includes(key) &&
      (key !== ORDER_ACTION_CANCEL || vehicleConfirmed === 0),
  )
  return (ofDocuments ? [ofDocuments, ...others] : others)
    .map((key) => ({ key, isPrimary: key === (ofDocuments || primaryKey) }))
    .reverse()
}
