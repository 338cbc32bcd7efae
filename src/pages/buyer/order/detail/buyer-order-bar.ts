import { isVehicleOrderType, ORDER_ROLE_BUYER, ORDER_STATUS_DELIVERED } from '@/api/order-status'
import type { BuyerOrderDetail } from '@/api/orders'
import { summarizeOrderDocs } from '@/components/contract-sheet/contract-rows'
import type { OrderDocument } from '@/components/contract-sheet/order-documents'
import type { OrderCardAction } from '@/components/order-card/order-card-actions'
import {
  buildOrderStatusView,
  ORDER_ACTION_CONTRACT,
  ORDER_ACTION_SIGN,
  ORDER_ACTION_TRACKING,
} from '@/components/order-card/order-status-view'
import { awaitsBuyer } from '@/components/order-detail/delivery'

/**
 * What the bar of an order offers, the main action last, where the thumb is. The contracts have buttons of their own on
 * the page; nobody is asked to sign what he has signed, or to look for what no map can show.
 */
export function buildBuyerOrderBar(
  order: Pick<BuyerOrderDetail, 'status' | 'orderType' | 'logisticsMode'>,
  documents: readonly OrderDocument[] | undefined,
  canTrack: boolean,
): OrderCardAction[] {
  const { orderType } = order
  const status = awaitsBuyer(order) ? ORDER_STATUS_DELIVERED : order.status
  const { actions, primaryKey } = buildOrderStatusView(status, ORDER_ROLE_BUYER, orderType)
  const { hasDocs, buyerUnsigned } = summarizeOrderDocs(documents ?? [])
  const isSigned = isVehicleOrderType(orderType) && hasDocs && !buyerUnsigned
  return actions
    .filter(
      (key) =>
        key !== ORDER_ACTION_CONTRACT &&
        (key !== ORDER_ACTION_SIGN || !isSigned) &&
        (key !== ORDER_ACTION_TRACKING || canTrack),
    )
    .map((key) => ({ key, isPrimary: key === primaryKey }))
    .reverse()
}
