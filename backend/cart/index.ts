/*
 * Declares the cart's table and its four routes for signed-in users. A line comes in the body when
 * it is added, from path and body together when its quantity changes, and by path alone when it is
 * removed.
 */
import type { CartLine } from '../../src/api/cart'
import type { Domain } from '../core/backend'
import { malformed } from '../core/failures'
import { oneOf, optional, record, whole } from '../core/readers'
import { route } from '../core/route'
import { signedIn } from '../core/who'
import { addToCart, cartItems, cartSchema, changeQuantity, removeFromCart } from './cart'

/**
 * A new car passes this reader, but `findOffer` has no query for it, so adding one ends as not
 * found.
 */
const cartLine = record<CartLine>({
  itemType: oneOf('used_car', 'service', 'new_car'),
  itemId: whole,
  qty: whole,
})

/** What a buyer means to order. */
export const cart: Domain = {
  schema: cartSchema,
  forgetUser: ({ db }, userId) =>
    void db.run('delete from cart where userId = :userId', { userId }),
  routes: [
    route('GET /user/buyer/v2/cart', signedIn, (call) => ({ list: cartItems(call) })),
    route('POST /user/buyer/v2/cart', signedIn, { item: optional(cartLine) }, (call) => {
      // The reader lets a missing item through, so it has to be caught before `addToCart` takes it
      // apart.
      if (!call.body.item) throw malformed('item: a record is expected')
      addToCart(call, call.body.item)
    }),
    route('PUT /user/buyer/v2/cart/:itemType/:itemId/qty', signedIn, { qty: whole }, (call) =>
      changeQuantity(call, { ...call.params, ...call.body }),
    ),
    route('DELETE /user/buyer/v2/cart/:itemType/:itemId', signedIn, (call) =>
      removeFromCart(call, call.user.id, call.params),
    ),
  ],
}
