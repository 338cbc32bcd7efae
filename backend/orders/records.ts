/*
 * Builds what the API returns about an order, for lists and for single orders, on the buyer's side
 * and on the dealer's. The fuller records spread the smaller ones, so a field added to buyerItem
 * reaches all four. Nothing is written here: the order comes in already loaded, and signatures,
 * payment, tracking and lines are looked up through the call, whose language picks the titles.
 */
import type {
  BuyerOrderDetail,
  BuyerOrderListItem,
  DealerOrderDetail,
  DealerOrderListItem,
} from '../../src/api/orders'
import { orderAddress } from '../address-book/addresses'
import { hasSigned } from '../contracts/documents'
import { documentRecords } from '../contracts/records'
import type { Call } from '../core/route'
import { pictureAddress } from '../files/keys'
import { paymentRecord } from '../payments/payment'
import { trackingOf } from '../tracking/events'
import { orderLines, type Order } from './order'

export const buyerItem = (call: Call, order: Order): BuyerOrderListItem => ({
  id: order.id,
  orderNo: order.orderNo,
  orderType: order.orderType,
  title: order.title[call.lang],
  currency: order.currency,
  amount: order.amount,
  status: order.status,
  createdAt: order.createdAt,
  vehicleId: order.vehicleId,
  exchangeRate: order.exchangeRate,
  lastProgressAt: order.lastProgressAt,
  paymentOrder: paymentRecord(call, order),
  coverImage: pictureAddress(call)(order.coverImage),
  buyerSigned: hasSigned(call, order.id, 'buyer'),
  latestTracking: trackingOf(call, order.id, 1)[0],
})

/**
 * Both extra fields come from dates of the contract: an empty contractSentAt gives 0, a filled one
 * gives 1.
 */
export const dealerItem = (call: Call, order: Order): DealerOrderListItem => ({
  ...buyerItem(call, order),
  vehicleConfirmed: order.contractSentAt ? 1 : 0,
  docsEffectiveAt: order.contractSignedAt,
})

export function buyerDetail(call: Call, order: Order): BuyerOrderDetail {
  // Built before the record because the freight is looked up in it as well. A unit price of 40 and
  // a quantity of 3 make an amount of 120.
  const items = orderLines(call, order.id).map((line) => ({
    itemRowId: line.id,
    itemType: line.itemType,
    itemId: line.itemId,
    title: line.title[call.lang],
    titleEn: line.title.en,
    titleRu: line.title.ru,
    unitPrice: line.unitPrice,
    quantity: line.quantity,
    amount: line.unitPrice * line.quantity,
  }))
  // Without a LOGISTICS line the fee is 0. The arrival port is empty unless the platform ships the
  // car, and also when the order has no address.
  return {
    ...buyerItem(call, order),
    remark: order.remark,
    endsAt: order.endsAt,
    completesAt: order.completesAt,
    items,
    address: order.address && orderAddress(order.address, call.lang),
    departurePort: order.departurePort,
    arrivalPort: order.logisticsMode === 'platform' ? (order.address?.portCode ?? '') : '',
    logisticsMode: order.logisticsMode,
    logisticsFee: items.find(({ itemType }) => itemType === 'LOGISTICS')?.amount ?? 0,
    timeline: {
      createdAt: order.createdAt,
      contractSentAt: order.contractSentAt,
      contractSignedAt: order.contractSignedAt,
      paidAt: order.paidAt,
      shippedAt: order.shippedAt,
      disputedAt: order.disputedAt,
      completedAt: order.completedAt,
      cancelledAt: order.cancelledAt,
    },
  }
}

/**
 * The second spread repeats the fields of buyerItem and adds the two that only dealers get.
 * Documents and the keys of both papers are turned into records here, so the buyer's detail does
 * not carry them.
 */
export function dealerDetail(call: Call, order: Order): DealerOrderDetail {
  const address = pictureAddress(call)
  return {
    ...buyerDetail(call, order),
    ...dealerItem(call, order),
    documents: documentRecords(call, order, 'dealer'),
    regCertUrl: address(order.regCertKey),
    drivingLicenceUrl: address(order.drivingLicenceKey),
  }
}
