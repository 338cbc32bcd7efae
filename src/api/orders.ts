import { optional } from '@/utils/record'
import { OrderAddress } from './addresses'
import { DealerOrderDocument } from './contracts'
import { endpoint } from './endpoints'
import type { WriteFlags } from './http'
import type { OrderStatus, OrderType } from './order-status'
import { type PageQuery, PageResult, PlainList } from './paging'
import { PaymentOrder } from './payments'

export const TrackingEvent = {
  id: 0,
  eventTime: '',
  location: '',
  /** 0 when not reported. */
  lat: 0,
  lng: 0,
  statusDesc: '',
  carrier: '',
  /** "SEA", "RAIL" or "ROAD". */
  transportType: '',
  type: '',
  extra: '',
  eta: '',
  source: '',
}
export type TrackingEvent = typeof TrackingEvent

export const BuyerOrderListItem = {
  id: 0,
  orderNo: '',
  orderType: '' as OrderType,
  title: '',
  currency: '',
  /** In `currency`. */
  amount: 0,
  status: '' as OrderStatus,
  createdAt: '',
  vehicleId: 0,
  /** CNY for one unit of `currency`. */
  exchangeRate: 0,
  lastProgressAt: '',
  coverImage: '',
  /** The buyer has signed all of his documents, or handed them in: it is the dealer's turn. */
  buyerSigned: false,
  ...optional({
    paymentOrder: PaymentOrder,
    /** The newest one. */
    latestTracking: TrackingEvent,
  }),
}
export type BuyerOrderListItem = typeof BuyerOrderListItem

export const OrderItem = {
  /** Id of the line. */
  itemRowId: 0,
  /** "LOGISTICS" is the line of the freight. */
  itemType: '' as OrderType | 'LOGISTICS',
  itemId: 0,
  title: '',
  titleEn: '',
  titleRu: '',
  unitPrice: 0,
  quantity: 0,
  amount: 0,
}
export type OrderItem = typeof OrderItem

/** When each step was taken, '' for those to come. */
export const OrderTimeline = {
  createdAt: '',
  contractSentAt: '',
  contractSignedAt: '',
  paidAt: '',
  shippedAt: '',
  /** The buyer has asked for after-sales service, which is still going on or has ended the order. */
  disputedAt: '',
  completedAt: '',
  cancelledAt: '',
}
export type OrderTimeline = typeof OrderTimeline

/** What both sides read of an order beyond its place in a list. */
const OrderContent = {
  remark: '',
  /** With a line for the freight. */
  items: [OrderItem],
  /** Port codes. */
  departurePort: '',
  arrivalPort: '',
  /** Who arranges the transport: the platform, both parties between them, or nobody. */
  logisticsMode: '' as 'platform' | 'offline' | 'none',
  logisticsFee: 0,
  /** When the order of a car is cancelled unless both sides have signed; '' when it does not wait for a contract. */
  endsAt: '',
  /**
   * When it completes, or has done so, without its buyer's confirmation; '' when it does not wait for one. It does not
   * count while a complaint is open, but again afterwards if nothing had come before.
   */
  completesAt: '',
  ...optional({
    address: OrderAddress,
    timeline: OrderTimeline,
  }),
}
type OrderContent = typeof OrderContent

export const BuyerOrderDetail = {
  ...BuyerOrderListItem,
  ...OrderContent,
}
export type BuyerOrderDetail = typeof BuyerOrderDetail

export const DealerOrderListItem = {
  ...BuyerOrderListItem,
  /** 0 until the merchant has confirmed the vehicle; from then on the order's page does not offer him to cancel. */
  vehicleConfirmed: 0,
  docsEffectiveAt: '',
}
export type DealerOrderListItem = typeof DealerOrderListItem

export const DealerOrderDetail = {
  ...DealerOrderListItem,
  ...OrderContent,
  documents: [DealerOrderDocument],
  /** The two papers that came with the confirmation of the vehicle. */
  regCertUrl: '',
  drivingLicenceUrl: '',
}
export type DealerOrderDetail = typeof DealerOrderDetail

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

export const OrderContactConversation = {
  conversationId: 0,
  buyerUserId: 0,
}
export type OrderContactConversation = typeof OrderContactConversation

export interface DisputeRequest {
  description: string
  imageKeys: string[]
}

/** The after-sales case of an order. */
export const OrderDispute = {
  id: 0,
  orderId: 0,
  description: '',
  images: '',
  openedBy: 0,
  closedBy: 0,
  closeResult: '',
  closeNote: '',
  ...optional({
    openedAt: '',
    closedAt: '',
    createdAt: '',
  }),
}
export type OrderDispute = typeof OrderDispute

export const OrderDisputeReply = {
  ...optional({ dispute: OrderDispute }),
}
export type OrderDisputeReply = typeof OrderDisputeReply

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

export const fetchBuyerOrders = endpoint(
  'GET /user/buyer/v2/orders',
  PageResult(BuyerOrderListItem),
)
export const fetchBuyerOrder = endpoint('GET /user/buyer/v2/orders/:id', BuyerOrderDetail)
/** For `sendOnce`, as that of the dealer. */
export const cancelBuyerOrder = (flags: WriteFlags) =>
  endpoint('POST /user/buyer/v2/orders/:id/cancel', undefined, flags)
export const confirmOrderDelivery = endpoint('POST /user/buyer/v2/orders/:id/confirm-delivery')
export const fetchBuyerOrderTracking = endpoint(
  'GET /user/buyer/v2/orders/:id/logistics',
  PlainList(TrackingEvent),
)
/** For `sendOnce`. */
export const openOrderDispute = (flags: WriteFlags) =>
  endpoint('POST /user/buyer/v2/orders/:id/dispute', OrderDisputeReply, flags)

export const fetchDealerOrders = endpoint(
  'GET /user/dealer/v2/orders',
  PageResult(DealerOrderListItem),
)
export const fetchDealerOrder = endpoint('GET /user/dealer/v2/orders/:id', DealerOrderDetail)
export const cancelDealerOrder = (flags: WriteFlags) =>
  endpoint('POST /user/dealer/v2/orders/:id/cancel', undefined, flags)
export const changeOrderPrice = endpoint('PUT /user/dealer/v2/orders/:id/price')
export const confirmOrderVehicle = endpoint('POST /user/dealer/v2/orders/:id/vehicle/confirm')
export const fetchDealerOrderTracking = endpoint(
  'GET /user/dealer/v2/orders/:id/logistics',
  PlainList(TrackingEvent),
)
export const contactOrderBuyer = endpoint(
  'POST /user/dealer/orders/:id/contact',
  OrderContactConversation,
)
