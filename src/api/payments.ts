import { endpoint } from './endpoints'

/** Receipts are taken while it is "PENDING", "REVIEW" or "REJECTED"; "PAID" and "VOIDED" are final. */
export type PaymentStatus =
  'PENDING' | 'PAYING' | 'REVIEW' | 'REJECTED' | 'PAID' | 'FAILED' | 'VOIDED'

/** The payment of an order. */
export interface PaymentOrder {
  id: number
  /** Its own number, the reference of a bank transfer. */
  orderNo: string
  /** Code of the payment channel. */
  channel: string
  amount: number
  currency: string
  status: PaymentStatus
  channelRef: string
  /** Why the last receipt was rejected. */
  rejectReason: string
  createdAt: string
  /** Object keys of the receipts, in the order they were sent. */
  proofFiles: string[]
}

export interface PaymentChannelRequest {
  channel: string
}

export interface PaymentProofRequest {
  /** Object keys. */
  files: string[]
}

export interface BankAccountQuery {
  currency?: string
}

/** The platform's account for a currency; a text that is empty in one language stands in Chinese. */
export interface PayeeBankAccount {
  companyNameZh: string
  companyNameEn: string
  companyNameRu: string
  companyAddressZh: string
  companyAddressEn: string
  companyAddressRu: string
  bankNameZh: string
  bankNameEn: string
  bankNameRu: string
  bankAddressZh: string
  bankAddressEn: string
  bankAddressRu: string
  accountNo: string
  currencyLabelZh: string
  currencyLabelEn: string
  currencyLabelRu: string
  beneficiaryNameZh: string
  beneficiaryNameEn: string
  beneficiaryNameRu: string
  swiftCode: string
  /** Stands in for a missing SWIFT code. */
  bankCode: string
  correspondentBank: string
  sealUrl: string
}

export interface PaymentEndpoints {
  'GET /user/buyer/v2/payment-orders/:id': { reply: PaymentOrder }
  'PUT /user/buyer/v2/payment-orders/:id/channel': { body: PaymentChannelRequest }
  'POST /user/buyer/v2/payment-orders/:id/proof': { body: PaymentProofRequest }
  /** No data when the platform has no account for the currency. */
  'GET /user/partner/bank-account': { query: BankAccountQuery; reply: PayeeBankAccount | null }
}

export const fetchPaymentOrder = endpoint('GET /user/buyer/v2/payment-orders/:id')
export const setPaymentChannel = endpoint('PUT /user/buyer/v2/payment-orders/:id/channel')
export const submitPaymentProof = endpoint('POST /user/buyer/v2/payment-orders/:id/proof')
export const fetchPayeeBankAccount = endpoint('GET /user/partner/bank-account')
