import type { OrderAddress } from './addresses'
import type { DealerOrderDocument } from './contracts'
import { endpoint } from './endpoints'
import type { OrderStatus, OrderType } from './order-status'
import type { PageQuery, PageResult, PlainList } from './paging'
import type { PaymentOrder } from './payments'

export interface BuyerOrderListItem {
  id: number
  orderNo: string
  orderType: OrderType
  title: string
  currency: string
  /** In `currency`. */
  amount: number
  status: OrderStatus
  createdAt: string
  vehicleId: number
  /** CNY for one unit of `currency`. */
  exchangeRate: number
  lastProgressAt: string
  paymentOrder?: PaymentOrder | null
  coverImage: string
  /** The newest one. */
  latestTracking?: TrackingEvent | null
}

/** What both sides read of an order beyond its place in a list. */
interface OrderContent {
  remark: string
  /** With a line for the freight. */
  items: OrderItem[]
  address?: OrderAddress | null
  /** Port codes. */
  departurePort: string
  arrivalPort: string
  /** Who arranges the transport: the platform, both parties between them, or nobody. */
  logisticsMode: 'platform' | 'offline' | 'none'
  logisticsFee: number
  timeline?: OrderTimeline | null
}

export interface BuyerOrderDetail extends BuyerOrderListItem, OrderContent {}

export interface DealerOrderListItem extends BuyerOrderListItem {
  /** 0 until the merchant has confirmed the vehicle; from then on the order cannot be cancelled. */
  vehicleConfirmed: number
  docsEffectiveAt: string
}

export interface DealerOrderDetail extends DealerOrderListItem, OrderContent {
  documents: DealerOrderDocument[]
  /** The two papers that came with the confirmation of the vehicle. */
  regCertUrl: string
  drivingLicenceUrl: string
}

export interface OrderItem {
  /** Id of the line. */
  itemRowId: number
  /** "LOGISTICS" is the line of the freight. */
  itemType: OrderType | 'LOGISTICS'
  itemId: number
  title: string
  titleEn: string
  titleRu: string
  unitPrice: number
  quantity: number
  amount: number
}

/** When each step was taken, '' for those to come. */
export interface OrderTimeline {
  createdAt: string
  contractSentAt: string
  contractSignedAt: string
  paidAt: string
  shippedAt: string
  completedAt: string
  cancelledAt: string
}

export interface TrackingEvent {
  id: number
  eventTime: string
  location: string
  /** 0 when not reported. */
  lat: number
  lng: number
  statusDesc: string
  carrier: string
  /** "SEA", "RAIL" or "ROAD". */
  transportType: string
  type: string
  extra: string
  eta: string
  source: string
}

interface OrderQuery extends PageQuery {
  status?: OrderStatus
  payStatus?: string
  /** One type or several, joined by ",". */
  orderType?: string
  keyword?: string
  startDate?: string
  endDate?: string
}

export interface BuyerOrderQuery extends OrderQuery {
  dealerId?: number
}

export interface DealerOrderQuery extends OrderQuery {
  buyerUserId?: number
}

export interface BuyerCancelOrderRequest {
  reason: string
}

/** A merchant must give the reason. */
export type DealerCancelOrderRequest = BuyerCancelOrderRequest

export interface OrderPriceChangeRequest {
  unitPrice: number
  /** Sent as `unitPrice` and not counted: the total follows from unit price and quantity. */
  amount: number
  /** The line's `itemRowId`. */
  itemId: number
}

export interface VehicleConfirmRequest {
  /** Port code, '' when `offline`. */
  departurePort: string
  /** Both parties arrange the transport between them. */
  offline: boolean
  /** The `itemRowId` of the line that gets a new price, else 0. */
  itemId: number
  /** 0 keeps the price. */
  unitPrice: number
  regCertKey: string
  drivingLicenceKey: string
}

export interface OrderContactConversation {
  conversationId: number
  buyerUserId: number
}

export interface DisputeRequest {
  description: string
  imageKeys: string[]
}

/** The after-sales case of an order. */
export interface OrderDispute {
  id: number
  orderId: number
  description: string
  images: string
  openedBy: number
  openedAt?: string | null
  closedBy: number
  closedAt?: string | null
  closeResult: string
  closeNote: string
  createdAt?: string | null
}

export interface OrderDisputeReply {
  dispute?: OrderDispute | null
}

export interface OrderEndpoints {
  'GET /user/buyer/v2/orders': { query: BuyerOrderQuery; reply: PageResult<BuyerOrderListItem> }
  'GET /user/buyer/v2/orders/:id': { reply: BuyerOrderDetail }
  'POST /user/buyer/v2/orders/:id/cancel': { body: BuyerCancelOrderRequest }
  'POST /user/buyer/v2/orders/:id/confirm-delivery': { reply: void }
  'GET /user/buyer/v2/orders/:id/logistics': { reply: PlainList<TrackingEvent> }
  'POST /user/buyer/v2/orders/:id/dispute': { body: DisputeRequest; reply: OrderDisputeReply }
  'GET /user/dealer/v2/orders': { query: DealerOrderQuery; reply: PageResult<DealerOrderListItem> }
  'GET /user/dealer/v2/orders/:id': { reply: DealerOrderDetail }
  'POST /user/dealer/v2/orders/:id/cancel': { body: DealerCancelOrderRequest }
  'PUT /user/dealer/v2/orders/:id/price': { body: OrderPriceChangeRequest }
  'POST /user/dealer/v2/orders/:id/vehicle/confirm': { body: VehicleConfirmRequest }
  'GET /user/dealer/v2/orders/:id/logistics': { reply: PlainList<TrackingEvent> }
  'POST /user/dealer/orders/:id/contact': { reply: OrderContactConversation }
}

export const fetchBuyerOrders = endpoint('GET /user/buyer/v2/orders')
export const fetchBuyerOrder = endpoint('GET /user/buyer/v2/orders/:id')
export const cancelBuyerOrder = endpoint('POST /user/buyer/v2/orders/:id/cancel')
export const confirmOrderDelivery = endpoint('POST /user/buyer/v2/orders/:id/confirm-delivery')
export const fetchBuyerOrderTracking = endpoint('GET /user/buyer/v2/orders/:id/logistics')
export const openOrderDispute = endpoint('POST /user/buyer/v2/orders/:id/dispute')

export const fetchDealerOrders = endpoint('GET /user/dealer/v2/orders')
export const fetchDealerOrder = endpoint('GET /user/dealer/v2/orders/:id')
export const cancelDealerOrder = endpoint('POST /user/dealer/v2/orders/:id/cancel')
export const changeOrderPrice = endpoint('PUT /user/dealer/v2/orders/:id/price')
export const confirmOrderVehicle = endpoint('POST /user/dealer/v2/orders/:id/vehicle/confirm')
export const fetchDealerOrderTracking = endpoint('GET /user/dealer/v2/orders/:id/logistics')
export const contactOrderBuyer = endpoint('POST /user/dealer/orders/:id/contact')
