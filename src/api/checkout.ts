import { optional } from '@/utils/record'
import type { CartLine } from './cart'
import { endpoint } from './endpoints'

export interface CheckoutItem extends CartLine {
  /** The currency in which the buyer settles. */
  currency: string
  /** 0 when the buyer has no address yet. */
  addressId: number
  /** Code of the payment channel. */
  channel: string
  remark: string
}

export interface CheckoutPreviewRequest {
  items: CheckoutItem[]
}

export type CheckoutSubmitRequest = CheckoutPreviewRequest

export const PaymentChannel = {
  code: '',
  name: '',
  /** "manual" when a person confirms the payment after a receipt. */
  confirmation: '' as 'manual' | 'auto',
  sort: 0,
  icon: '',
  currencies: [''],
  available: false,
  unavailableReason: '' as 'vehicle' | 'amount_limit' | 'currency' | '',
}
export type PaymentChannel = typeof PaymentChannel

/** One item as it can be ordered now. */
export const CheckoutPreviewUnit = {
  /** Item type and id: "used_car:1024". */
  key: '',
  ok: false,
  /** Why not, as the buyer reads it. */
  reason: '',
  name: '',
  /** The price of the whole quantity, in `currency`. */
  priceFcy: 0,
  currency: '',
  rate: 0,
  channels: [''],
  ...optional({ channelOptions: [PaymentChannel] }),
}
export type CheckoutPreviewUnit = typeof CheckoutPreviewUnit

export const CheckoutPreview = {
  units: [CheckoutPreviewUnit],
}
export type CheckoutPreview = typeof CheckoutPreview

export const CheckoutSubmitResult = {
  /** As in the preview. */
  key: '',
  ok: false,
  orderNo: '',
  orderId: 0,
  /** Why there is no order, as the buyer reads it. */
  errMsg: '',
}
export type CheckoutSubmitResult = typeof CheckoutSubmitResult

export const CheckoutSubmitReply = {
  results: [CheckoutSubmitResult],
}
export type CheckoutSubmitReply = typeof CheckoutSubmitReply

export interface CheckoutEndpoints {
  'POST /user/buyer/v2/checkout/preview': { body: CheckoutPreviewRequest; reply: CheckoutPreview }
  'POST /user/buyer/v2/checkout/submit': { body: CheckoutSubmitRequest; reply: CheckoutSubmitReply }
}

export const requestCheckoutPreview = endpoint(
  'POST /user/buyer/v2/checkout/preview',
  CheckoutPreview,
)
/** Tries with the same id are one order. */
export const submitCheckoutItems = (writeId: string, request: CheckoutSubmitRequest) =>
  endpoint('POST /user/buyer/v2/checkout/submit', CheckoutSubmitReply, { writeId })(request)
