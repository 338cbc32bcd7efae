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

/** One item as it can be ordered now. */
export interface CheckoutPreviewUnit {
  /** Item type and id: "used_car:1024". */
  key: string
  ok: boolean
  /** Why not, as the buyer reads it. */
  reason: string
  name: string
  /** The price of the whole quantity, in `currency`. */
  priceFcy: number
  currency: string
  rate: number
  channels: string[]
  channelOptions?: PaymentChannel[] | null
}

export interface PaymentChannel {
  code: string
  name: string
  /** "manual" when a person confirms the payment after a receipt. */
  confirmation: 'manual' | 'auto'
  sort: number
  icon: string
  currencies: string[]
  available: boolean
  unavailableReason: 'vehicle' | 'amount_limit' | 'currency' | ''
}

export interface CheckoutPreview {
  units: CheckoutPreviewUnit[]
}

export interface CheckoutSubmitResult {
  /** As in the preview. */
  key: string
  ok: boolean
  orderNo: string
  orderId: number
  /** Why there is no order, as the buyer reads it. */
  errMsg: string
}

export interface CheckoutSubmitReply {
  results: CheckoutSubmitResult[]
}

export interface CheckoutEndpoints {
  'POST /user/buyer/v2/checkout/preview': { body: CheckoutPreviewRequest; reply: CheckoutPreview }
  'POST /user/buyer/v2/checkout/submit': { body: CheckoutSubmitRequest; reply: CheckoutSubmitReply }
}

export const requestCheckoutPreview = endpoint('POST /user/buyer/v2/checkout/preview')
export const submitCheckoutItems = endpoint('POST /user/buyer/v2/checkout/submit')
