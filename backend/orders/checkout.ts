/*
 * Turns the items of a checkout into prices to look at, and then into orders. Both ways judge an
 * item by the same check; submitting adds what the preview leaves out, which is the address, the
 * payment channel and the lock on a car. Each item gets an order and an answer of its own, so that
 * one refusal does not stop the others. After that a car waits for its dealer and a contract,
 * while the buyer of a service is asked for the payment at once.
 */
import type {
  CheckoutItem,
  CheckoutPreviewUnit,
  CheckoutSubmitResult,
  PaymentChannel,
} from '../../src/api/checkout'
import { findAddress } from '../address-book/addresses'
import { memberOrOwner } from '../accounts/users'
import { mostOf, takeFromCart } from '../cart/cart'
import { findOffer, type Offer } from '../cart/offers'
import { awaitContract } from '../contracts/deadline'
import { timeFromNow } from '../core/clock'
import { plan } from '../core/later'
import type { Call } from '../core/route'
import { texts, type Texts } from '../core/texts'
import type { User } from '../core/who'
import { askForPayment } from '../payments/deadline'
import { BANK_TRANSFER, createPayment } from '../payments/payment'
import type { CurrencyCode } from '../platform/currencies'
import { lockVehicle } from '../used-cars/trade'
import { dealerConfirmsVehicle } from './confirm-vehicle'
import { CURRENCIES, priceIn, rateOf } from './money'
import { tellSellers } from './news'
import { addLine, findOrder, isVehicleOrder } from './order'

/** An item of the checkout whose currency is known to be one. */
export type Wish = CheckoutItem & { currency: CurrencyCode }

const GONE = texts('商品不存在', 'No longer available', 'Больше не продаётся')
const TOO_MANY = texts(
  '超出可购数量',
  'More than can be ordered at once',
  'Больше, чем можно заказать за раз',
)
const NO_ADDRESS = texts(
  '请先选择收货地址',
  'Please choose a delivery address first',
  'Сначала выберите адрес доставки',
)
const NO_CHANNEL = texts(
  '该付款方式暂不可用',
  'This payment method is not available',
  'Этот способ оплаты недоступен',
)

// The app has names and icons of its own for both.
const ANY_CHANNEL = { name: '', icon: '', currencies: CURRENCIES }

const BANK: PaymentChannel = {
  ...ANY_CHANNEL,
  code: BANK_TRANSFER,
  confirmation: 'manual',
  sort: 1,
  available: true,
  unavailableReason: '',
}
/**
 * Listed, but not to be chosen: submitCheckout refuses whatever is not BANK_TRANSFER, so setting
 * available alone would open nothing.
 */
const ONLINE: PaymentChannel = {
  ...ANY_CHANNEL,
  code: 'alipay_intl',
  confirmation: 'auto',
  sort: 2,
  available: false,
  unavailableReason: 'vehicle',
}

/** How an item can be paid. The online service is not open yet, for which only cars have a true reason to show. */
const channelsFor = ({ itemType }: CheckoutItem): PaymentChannel[] =>
  itemType === 'service' ? [BANK] : [BANK, ONLINE]

/**
 * Preview and result carry the same key, such as service:2, by which an answer finds its item. The
 * type is part of it, as an id alone does not tell a car from a service.
 */
const keyOf = ({ itemType, itemId }: CheckoutItem) => `${itemType}:${itemId}`

/** What is offered, or why this buyer cannot order it. */
function check(call: Call<User>, wish: Wish): { offer?: Offer; refusal?: Texts } {
  const offer = findOffer(call, wish.itemType, wish.itemId)
  if (!offer) return { refusal: GONE }
  // The offer goes along with its refusal, so that the preview can show name and price beside the
  // reason.
  if (offer.refusal) return { offer, refusal: offer.refusal }
  const isTooMany = wish.qty < 1 || wish.qty > mostOf(wish.itemType)
  return { offer, refusal: isTooMany ? TOO_MANY : undefined }
}

/** Prices every item for its whole quantity, in the currency in which the buyer settles. */
export const previewCheckout = (call: Call<User>, wishes: Wish[]): CheckoutPreviewUnit[] =>
  wishes.map((wish) => {
    const { offer, refusal } = check(call, wish)
    const channelOptions = channelsFor(wish)
    return {
      key: keyOf(wish),
      ok: !refusal,
      reason: refusal?.[call.lang] ?? '',
      name: offer?.title[call.lang] ?? '',
      priceFcy: offer ? priceIn(wish.currency, offer.price) * wish.qty : 0,
      currency: wish.currency,
      rate: rateOf(wish.currency),
      channels: channelOptions.map(({ code }) => code),
      channelOptions,
    }
  })

/**
 * Expects an offer that has passed check, an address that exists and, for a car, the lock; none of
 * them is tested again here.
 */
export function placeOrder(call: Call<User>, wish: Wish, offer: Offer): number {
  const { itemType, itemId, currency, qty } = wish
  const isCar = itemType !== 'service'
  const now = timeFromNow(call)
  // A service asks for vehicle 0. Without a publisher, memberOrOwner has just the dealer to go by.
  const publisher = call.db.one<{ id: number }>(
    'select publisherId as id from vehicles where id = :vehicleId',
    { vehicleId: isCar ? itemId : 0 },
  )
  const seller = memberOrOwner(call, offer.dealerId, publisher?.id)!
  // The rate is written down with the order. A car starts as PENDING_PAYMENT too, which is the
  // status that confirmVehicle expects, and its 'platform' holds only until the dealer has chosen.
  const orderId = call.db.insert('orders', {
    orderType: itemType,
    buyerId: call.user.id,
    dealerId: offer.dealerId,
    sellerId: seller.id,
    vehicleId: isCar ? itemId : 0,
    title: offer.title,
    coverImage: offer.image,
    currency,
    exchangeRate: rateOf(currency),
    status: 'PENDING_PAYMENT',
    remark: wish.remark,
    address: findAddress(call, call.user.id, wish.addressId),
    logisticsMode: isCar ? 'platform' : 'none',
    createdAt: now,
    lastProgressAt: now,
  })
  // Converted for one piece and multiplied afterwards, in the same order as in the preview.
  const unitPrice = priceIn(currency, offer.price)
  addLine(call, { orderId, itemType, itemId, title: offer.title, unitPrice, quantity: qty })
  // A service needs its payment before submitCheckout calls askForPayment. A car has none yet,
  // because its contract comes first.
  if (!isCar) createPayment(call, orderId)
  return orderId
}

/** Makes an order of each item that can be had; the others say why not. */
export const submitCheckout = (call: Call<User>, wishes: Wish[]): CheckoutSubmitResult[] =>
  wishes.map((wish) => {
    const refuse = (reason: Texts) => ({
      key: keyOf(wish),
      ok: false,
      orderNo: '',
      orderId: 0,
      errMsg: reason[call.lang],
    })
    // Checked anew, because an offer can have changed or gone since the preview.
    const { offer, refusal } = check(call, wish)
    // Without an offer, check already says GONE, so the fallback only satisfies the types.
    if (!offer || refusal) return refuse(refusal ?? GONE)
    if (!findAddress(call, call.user.id, wish.addressId)) return refuse(NO_ADDRESS)
    if (wish.channel !== BANK_TRANSFER) return refuse(NO_CHANNEL)
    // The lock comes after the other refusals: taken earlier, it would keep a car from everybody
    // else although no order came of it.
    if (wish.itemType !== 'service' && !lockVehicle(call, wish.itemId, call.user.id))
      return refuse(GONE)

    const orderId = placeOrder(call, wish, offer)
    takeFromCart(call, call.user.id, wish)
    // Read back for what the insert did not return, such as the order number.
    const order = findOrder(call, orderId)!
    tellSellers(call, order, 'order_placed')
    // The deadline for the contract runs from the order on, whether or not the dealer acts. The
    // planned event, due after 30 seconds, confirms the car only where dealersTurn finds somebody
    // to act for.
    if (isVehicleOrder(order)) {
      awaitContract(call, orderId)
      plan(call, dealerConfirmsVehicle, { orderId }, 30)
    } else askForPayment(call, order)
    return { key: keyOf(wish), ok: true, orderNo: order.orderNo, orderId, errMsg: '' }
  })
