/*
 * Declares the calls that read and change the buyer's cart, and the shapes they exchange.
 */
import { endpoint } from './endpoints'
import type { OrderType } from './order-status'
import { PlainList } from './paging'

/**
 * Shared with checkout: `CheckoutItem` extends this type, so a field added here is required there
 * too.
 */
export const CartLine = {
  itemType: '' as OrderType,
  itemId: 0,
  qty: 0,
}
export type CartLine = typeof CartLine

export interface CartAddRequest {
  item?: CartLine
}

export const CartItem = {
  ...CartLine,
  id: 0,
  title: '',
  /** CNY a unit. */
  price: 0,
  image: '',
  purchasable: false,
  /** Why the line cannot be bought now, as the buyer reads it. */
  reason: '',
  /** 0 when the line has no dealer. */
  dealerId: 0,
  dealerName: '',
  dealerLogo: '',
}
export type CartItem = typeof CartItem

export interface CartQtyRequest {
  qty: number
}

export interface CartEndpoints {
  'GET /user/buyer/v2/cart': { reply: PlainList<CartItem> }
  'POST /user/buyer/v2/cart': { body: CartAddRequest }
  'PUT /user/buyer/v2/cart/:itemType/:itemId/qty': { body: CartQtyRequest }
  'DELETE /user/buyer/v2/cart/:itemType/:itemId': { reply: void }
}

/**
 * Kept for five minutes by the cache rules; the writes below share its path as a prefix, as does
 * none of the checkout calls, which have a drop rule of their own.
 */
export const fetchCart = endpoint('GET /user/buyer/v2/cart', PlainList(CartItem))
export const addToCart = endpoint('POST /user/buyer/v2/cart')
/**
 * The line is addressed by item type and item id, not by the `id` of `CartItem`.
 */
export const updateCartQty = endpoint('PUT /user/buyer/v2/cart/:itemType/:itemId/qty')
export const removeCartItem = endpoint('DELETE /user/buyer/v2/cart/:itemType/:itemId')
