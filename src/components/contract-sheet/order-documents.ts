import {
  fetchBuyerOrderContracts,
  type BuyerContract,
  type OrderDocumentStatus,
} from '@/api/contracts'
import { isVehicleOrderType, ORDER_STATUS_CANCELLED } from '@/api/order-status'
import { fetchDealerOrder, type BuyerOrderDetail } from '@/api/orders'

/** The buyer's sales contract. */
export const DOC_TYPE_CONTRACT = 'CONTRACT'
export const DOC_TYPE_INVOICE = 'INVOICE'
export const DOC_TYPE_DEALER_CONTRACT = 'DEALER_CONTRACT'

/** A contract document of an order, as both sides get it. */
export type OrderDocument = Pick<
  BuyerContract,
  'documentType' | 'contractNo' | 'status' | 'fileUrl' | 'uploadedFileUrl'
>

/** Whether an order has contracts or will have some: one that was cancelled before they were drawn up never will. */
export const hasContracts = (
  { orderType, status }: Pick<BuyerOrderDetail, 'orderType' | 'status'>,
  documents?: readonly OrderDocument[],
): boolean =>
  isVehicleOrderType(orderType) && !(status === ORDER_STATUS_CANCELLED && documents?.length === 0)

export const isDocSigned = (status: OrderDocumentStatus): boolean => status === 'signed'

/** The documents of one of the buyer's orders. */
export async function loadOrderDocRows(orderId: number): Promise<OrderDocument[]> {
  return (await fetchBuyerOrderContracts(orderId)).list
}

/** The documents of one of the dealer's orders. */
export async function loadDealerContractDocs(orderId: number): Promise<OrderDocument[]> {
  return (await fetchDealerOrder(orderId)).documents
}
