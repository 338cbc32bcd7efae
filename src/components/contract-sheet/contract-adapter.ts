import {
  fetchBuyerContractPreview,
  fetchDealerContractPreview,
  uploadBuyerContract,
  uploadDealerContract,
  type OrderDocumentType,
} from '@/api/contracts'
import { ossProxyUrl } from '@/api/object-address'
import type { PermissionCode } from '@/api/auth'
import { ORDER_ROLE_BUYER, ORDER_ROLE_MERCHANT, type OrderRole } from '@/api/order-status'
import { PERMISSION_CONTRACT_SIGN } from '@/stores/session'
import { pageUrl } from '@/utils/page-url'
import { loadDealerContractDocs, loadOrderDocRows, type OrderDocument } from './order-documents'

/** How one side gets at the documents of an order. All of it rejects when it fails. */
export interface ContractRoleAdapter {
  /** Tells which documents are its own. */
  role: OrderRole
  loadDocs: (orderId: number) => Promise<readonly OrderDocument[]>
  /** The address of a document as it was drawn up; only for one's own. */
  previewUrl: (orderId: number, type: OrderDocumentType) => Promise<string>
  /** Hands in a signed copy, given the key of its file. */
  uploadSigned: (orderId: number, type: OrderDocumentType, fileKey: string) => Promise<void>
  /** What staff need for it, where not everybody may sign. */
  signPermission?: PermissionCode
  /** Where it signs on the screen instead of on paper, if it can. */
  signUrl?: (orderId: number) => string
}

export async function buyerContractPreviewUrl(
  orderId: number,
  type: OrderDocumentType,
): Promise<string> {
  return ossProxyUrl((await fetchBuyerContractPreview(orderId, type)).fileKey)
}

export const BUYER_CONTRACT_ADAPTER: ContractRoleAdapter = {
  role: ORDER_ROLE_BUYER,
  loadDocs: loadOrderDocRows,
  previewUrl: buyerContractPreviewUrl,
  uploadSigned: (orderId, documentType, fileKey) =>
    uploadBuyerContract(orderId, { documentType, fileKey }),
  signUrl: (id) => pageUrl('/pages/buyer/order/sign/sign', { id }),
}

export const MERCHANT_CONTRACT_SHEET_CONFIG: ContractRoleAdapter = {
  role: ORDER_ROLE_MERCHANT,
  loadDocs: loadDealerContractDocs,
  previewUrl: async (orderId, type) =>
    ossProxyUrl((await fetchDealerContractPreview(orderId, type)).fileKey),
  uploadSigned: (orderId, documentType, fileKey) =>
    uploadDealerContract(orderId, { documentType, fileKey }),
  signPermission: PERMISSION_CONTRACT_SIGN,
}
