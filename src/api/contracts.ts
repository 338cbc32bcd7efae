import { endpoint } from './endpoints'
import { PlainList } from './paging'

/** The buyer signs the purchase contract and the proforma invoice, the merchant the dealer contract. */
export type OrderDocumentType = 'CONTRACT' | 'INVOICE' | 'DEALER_CONTRACT'

export type OrderDocumentStatus = 'unsigned' | 'uploaded' | 'signed' | 'voided'

export const BuyerContract = {
  documentType: '' as OrderDocumentType,
  contractNo: '',
  status: '' as OrderDocumentStatus,
  /** The document as it was drawn up. */
  fileUrl: '',
  /** The signed copy, '' when none. */
  uploadedFileUrl: '',
  partyRole: '',
}
export type BuyerContract = typeof BuyerContract

export const DealerOrderDocument = {
  ...BuyerContract,
  /** What the car costs in it, in yuan. 0 where it states the order's sum and currency. */
  priceCny: 0,
  uploadedAt: '',
  rejectReason: '',
  rejectedAt: '',
}
export type DealerOrderDocument = typeof DealerOrderDocument

export const ContractPreviewResult = {
  /** Object key of the PDF. */
  fileKey: '',
}
export type ContractPreviewResult = typeof ContractPreviewResult

export interface ContractUploadRequest {
  documentType: OrderDocumentType
  /** Object key of the signed PDF. */
  fileKey: string
}

export interface ContractSignRequest {
  documentType: OrderDocumentType
  /** The handwriting as the data URL of an image. */
  signatureImage: string
}

export interface ContractEndpoints {
  'GET /user/buyer/v2/orders/:id/contracts': { reply: PlainList<BuyerContract> }
  'GET /user/buyer/v2/orders/:id/contracts/:documentType/preview': { reply: ContractPreviewResult }
  'POST /user/buyer/v2/orders/:id/contract/upload': { body: ContractUploadRequest }
  'POST /user/buyer/v2/orders/:id/contract/sign': { body: ContractSignRequest }
  'GET /user/dealer/v2/orders/:id/contracts/:documentType/preview': { reply: ContractPreviewResult }
  'POST /user/dealer/v2/orders/:id/contract/upload': { body: ContractUploadRequest }
}

export const fetchBuyerOrderContracts = endpoint(
  'GET /user/buyer/v2/orders/:id/contracts',
  PlainList(BuyerContract),
)
export const fetchBuyerContractPreview = endpoint(
  'GET /user/buyer/v2/orders/:id/contracts/:documentType/preview',
  ContractPreviewResult,
)
export const uploadBuyerContract = endpoint('POST /user/buyer/v2/orders/:id/contract/upload')
export const signBuyerContract = endpoint('POST /user/buyer/v2/orders/:id/contract/sign')
export const fetchDealerContractPreview = endpoint(
  'GET /user/dealer/v2/orders/:id/contracts/:documentType/preview',
  ContractPreviewResult,
)
export const uploadDealerContract = endpoint('POST /user/dealer/v2/orders/:id/contract/upload')
