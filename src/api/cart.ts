import { endpoint } from './endpoints'
import type { OrderType } from './order-status'
import type { PlainList } from './paging'

export interface CartLine {
  itemType: OrderType
  itemId: number
  qty: number
}

export interface CartAddRequest {
  item?: CartLine
}

export interface CartItem extends CartLine {
  id: number
  title: string
  /** CNY a unit. */
  price: number
  image: string
  purchasable: boolean
  /** Why the line cannot be bought now, as the buyer reads it. */
  reason: string
  /** 0 when the line has no dealer. */
  dealerId: number
  dealerName: string
  dealerLogo: string
}

export interface CartQtyRequest {
  qty: number
}

export interface CartEndpoints {
  'GET /user/buyer/v2/cart': { reply: PlainList<CartItem> }
  'POST /user/buyer/v2/cart': { body: CartAddRequest }
  'PUT /user/buyer/v2/cart/:itemType/:itemId/qty': { body: CartQtyRequest }
  'DELETE /user/buyer/v2/cart/:itemType/:itemId': { reply: void }
}

export const fetchCart = endpoint('GET /user/buyer/v2/cart')
export const addToCart = endpoint('POST /user/buyer/v2/cart')
export const updateCartQty = endpoint('PUT /user/buyer/v2/cart/:itemType/:itemId/qty')
export const removeCartItem = endpoint('DELETE /user/buyer/v2/cart/:itemType/:itemId')
