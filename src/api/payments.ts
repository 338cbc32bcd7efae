import { orNull } from '@/utils/record'
import { endpoint } from './endpoints'

/** Receipts are taken while it is "PENDING", "REVIEW" or "REJECTED"; "PAID" and "VOIDED" are final. */
export type PaymentStatus =
  'PENDING' | 'PAYING' | 'REVIEW' | 'REJECTED' | 'PAID' | 'FAILED' | 'VOIDED'

/** The payment of an order. */
export const PaymentOrder = {
  id: 0,
  /** Its own number, the reference of a bank transfer. */
  orderNo: '',
  /** Code of the payment channel. */
  channel: '',
  amount: 0,
  currency: '',
  status: '' as PaymentStatus,
  channelRef: '',
  /** Why the last receipt was rejected. */
  rejectReason: '',
  createdAt: '',
  /** While it waits for a receipt: when the order is cancelled unless one has come. '' when that never happens. */
  endsAt: '',
  /** Object keys of the receipts, in the order they were sent. */
  proofFiles: [''],
  /** Of those that were rejected. They make room for others. */
  rejectedFiles: [''],
}
export type PaymentOrder = typeof PaymentOrder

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
export const PayeeBankAccount = {
  companyNameZh: '',
  companyNameEn: '',
  companyNameRu: '',
  companyAddressZh: '',
  companyAddressEn: '',
  companyAddressRu: '',
  bankNameZh: '',
  bankNameEn: '',
  bankNameRu: '',
  bankAddressZh: '',
  bankAddressEn: '',
  bankAddressRu: '',
  accountNo: '',
  currencyLabelZh: '',
  currencyLabelEn: '',
  currencyLabelRu: '',
  beneficiaryNameZh: '',
  beneficiaryNameEn: '',
  beneficiaryNameRu: '',
  swiftCode: '',
  /** Stands in for a missing SWIFT code. */
  bankCode: '',
  correspondentBank: '',
  sealUrl: '',
}
export type PayeeBankAccount = typeof PayeeBankAccount

export interface PaymentEndpoints {
  'GET /user/buyer/v2/payment-orders/:id': { reply: PaymentOrder }
  'PUT /user/buyer/v2/payment-orders/:id/channel': { body: PaymentChannelRequest }
  'POST /user/buyer/v2/payment-orders/:id/proof': { body: PaymentProofRequest }
  /** No data when the platform has no account for the currency. */
  'GET /user/partner/bank-account': { query: BankAccountQuery; reply: PayeeBankAccount | null }
}

export const fetchPaymentOrder = endpoint('GET /user/buyer/v2/payment-orders/:id', PaymentOrder)
export const setPaymentChannel = endpoint('PUT /user/buyer/v2/payment-orders/:id/channel')
export const submitPaymentProof = endpoint('POST /user/buyer/v2/payment-orders/:id/proof')
export const fetchPayeeBankAccount = endpoint(
  'GET /user/partner/bank-account',
  orNull(PayeeBankAccount),
)
