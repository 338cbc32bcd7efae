/*
 * Assembles the order domain that the backend loads: the table schema, the sample orders, the
 * events, a few hooks and the HTTP routes. A route names its method and path, who may call it, and
 * where needed the readers for its input; its handler then delegates to the modules beside this
 * one. Handlers that act on one order either load it through boughtOrder or soldOrder, which also
 * check whose it is, or pass the id on to a function that takes it. Buyer routes ask for a
 * signed-in user, dealer routes for a permission.
 */
import type { CheckoutPreviewRequest } from '../../src/api/checkout'
import type { OrderType } from '../../src/api/order-status'
import type { BuyerOrderQuery } from '../../src/api/orders'
import type { Domain } from '../core/backend'
import { refusal } from '../core/failures'
import {
  filter,
  flag,
  list,
  number,
  oneOf,
  paging,
  record,
  keyword,
  text,
  textUpTo,
  whole,
  type Fields,
  type Reader,
} from '../core/readers'
import { route } from '../core/route'
import { may, signedIn } from '../core/who'
import { cancelOrder } from './cancel'
import { orderCard } from './card'
import { previewCheckout, submitCheckout, type Wish } from './checkout'
import { confirmVehicle, dealerConfirmsVehicle } from './confirm-vehicle'
import { contactBuyer } from './contact'
import { buyerConfirmsDelivery, buyerIsSilent, confirmDelivery } from './delivery'
import { listOrders, openOrders } from './lists'
import { CURRENCIES } from './money'
import { tellBuyer, tellSellers } from './news'
import { boughtOrder, ordersSchema, soldOrder } from './order'
import { passOnOrders } from './pass-on'
import { changePrice } from './price'
import { buyerDetail, buyerItem, dealerDetail, dealerItem } from './records'
import { newestSampleGoesOn, sampleOrders } from './sample'
import { sellerWrites } from './seller-writes'
import { serviceIsDone, shopAsksForCar } from './service'
import { buyerOrders, expectOrder } from './simulated-buyer'
import { STATUSES } from './statuses'

/** The checkout opens with whatever its address names: what is not sold is refused with a reason. */
const itemType: Reader<OrderType> = (value, name) => text(value, name) as OrderType

/**
 * One entry of a checkout. The readers settle only the shape of the input; whether the item is for
 * sale is left to the checkout, which gets the entry as it was read.
 */
const wish = record<Wish>({
  itemType,
  itemId: whole,
  qty: whole,
  currency: oneOf(...CURRENCIES),
  addressId: whole,
  channel: text,
  remark: textUpTo(255),
})
/**
 * Shared by preview and submit, so a body that can be previewed has the shape that can be
 * submitted.
 */
const wishes: Fields<CheckoutPreviewRequest & { items: Wish[] }> = { items: list(wish, 50) }

/**
 * Common to the buyer's and the dealer's list; each route adds a filter for the other party,
 * dealerId or buyerUserId. The names have to match what listOrders looks up. orderType stays free
 * text because it may hold several types joined by commas, which a choice of single values would
 * refuse.
 */
const filters: Fields<Omit<BuyerOrderQuery, 'dealerId'>> = {
  ...paging,
  status: filter(oneOf(...STATUSES)),
  payStatus: filter(text),
  orderType: filter(text),
  keyword: filter(keyword),
  startDate: filter(text),
  endDate: filter(text),
}
/**
 * Used by both cancel routes. The buyer's passes the text on as it was read, while the dealer's
 * also insists that it isn't blank.
 */
const reason = { reason: textUpTo(200) }

/** Orders from the checkout to their end, as buyer and dealer see them. */
export const orders: Domain = {
  schema: ordersSchema,
  sample: sampleOrders,
  events: [
    dealerConfirmsVehicle,
    shopAsksForCar,
    serviceIsDone,
    sellerWrites,
    buyerConfirmsDelivery,
    buyerIsSilent,
    buyerOrders,
  ],
  openOrders,
  orderCard,
  userArrives(backend, userId) {
    expectOrder(backend, userId)
    newestSampleGoesOn(backend, userId)
  },
  forgetUser: passOnOrders,
  routes: [
    route('POST /user/buyer/v2/checkout/preview', signedIn, wishes, (call) => ({
      units: previewCheckout(call, call.body.items as Wish[]),
    })),
    route('POST /user/buyer/v2/checkout/submit', signedIn, wishes, (call) => ({
      results: submitCheckout(call, call.body.items as Wish[]),
    })),

    route('GET /user/buyer/v2/orders', signedIn, { ...filters, dealerId: filter(whole) }, (call) =>
      listOrders(call, { buyerId: call.user.id }, call.query, buyerItem),
    ),
    route('GET /user/buyer/v2/orders/:id', signedIn, (call) =>
      buyerDetail(call, boughtOrder(call, call.params.id)),
    ),
    route('POST /user/buyer/v2/orders/:id/cancel', signedIn, reason, (call) =>
      cancelOrder(call, boughtOrder(call, call.params.id), call.body.reason, tellSellers),
    ),
    route('POST /user/buyer/v2/orders/:id/confirm-delivery', signedIn, (call) =>
      confirmDelivery(call, call.params.id),
    ),

    route(
      'GET /user/dealer/v2/orders',
      may('order_manage'),
      { ...filters, buyerUserId: filter(whole) },
      (call) => listOrders(call, { dealerId: call.user.dealerId }, call.query, dealerItem),
    ),
    route('GET /user/dealer/v2/orders/:id', may('order_manage'), (call) =>
      dealerDetail(call, soldOrder(call, call.params.id)),
    ),
    route('POST /user/dealer/v2/orders/:id/cancel', may('order_manage'), reason, (call) => {
      // The order is loaded before the reason is looked at, so an order of another shop is
      // answered as not found whatever the reason says.
      const order = soldOrder(call, call.params.id)
      // Trimming serves only this test: three spaces are refused, but a reason with spaces around
      // it is passed on unchanged.
      if (!call.body.reason.trim())
        throw refusal(
          '请填写取消原因',
          'Please enter the cancellation reason',
          'Укажите причину отмены',
        )
      // The last argument decides who hears of it: the side that did not cancel. Here that is the
      // buyer, and on the buyer's own route it is the sellers.
      cancelOrder(call, order, call.body.reason, tellBuyer)
    }),
    route(
      'PUT /user/dealer/v2/orders/:id/price',
      may('order_manage'),
      { unitPrice: number, amount: number, itemId: whole },
      (call) => changePrice(call, call.params.id, call.body.itemId, call.body.unitPrice),
    ),
    route(
      'POST /user/dealer/v2/orders/:id/vehicle/confirm',
      may('contract_sign'),
      {
        departurePort: textUpTo(40),
        offline: flag,
        itemId: whole,
        unitPrice: number,
        regCertKey: textUpTo(500),
        drivingLicenceKey: textUpTo(500),
      },
      (call) => confirmVehicle(call, call.params.id, call.body),
    ),
    route('POST /user/dealer/orders/:id/contact', may('order_manage'), (call) =>
      contactBuyer(call, soldOrder(call, call.params.id)),
    ),
  ],
}
