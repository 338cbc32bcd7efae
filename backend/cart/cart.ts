/*
 * Stores only what a user means to buy and how many; title, price and any refusal come from
 * `findOffer` at each listing, so a cart shows offers as they stand now. Adding checks the offer
 * and cuts the sum to the limit, while changing sets the number and refuses one out of range. The
 * statements on the cart name the user, which keeps carts apart.
 */
import type { CartItem, CartLine } from '../../src/api/cart'
import type { OrderType } from '../../src/api/order-status'
import { malformed, notFound, refusal } from '../core/failures'
import { MOST_ROWS } from '../core/paging'
import type { Call } from '../core/route'
import type { User } from '../core/who'
import { pictureAddress } from '../files/keys'
import { findOffer } from './offers'

/**
 * `addToCart` relies on the unique key: its conflict turns a second insert into an update.
 */
export const cartSchema = `
  create table cart (
    id integer primary key, userId integer, itemType text, itemId integer, qty integer,
    unique (userId, itemType, itemId)
  );
`

const MOST_OF_A_SERVICE = 10

/** Of a car there is one. */
export const mostOf = (itemType: OrderType) => (itemType === 'service' ? MOST_OF_A_SERVICE : 1)

type CartRow = CartLine & { id: number }

export function cartItems(call: Call<User>): CartItem[] {
  const { db, lang, user } = call
  const address = pictureAddress(call)
  return db
    .all<CartRow>('select * from cart where userId = :userId order by id desc limit :most', {
      userId: user.id,
      most: MOST_ROWS,
    })
    .flatMap(({ id, itemType, itemId, qty }) => {
      const offer = findOffer(call, itemType, itemId)
      // An item without an offer is left out of the list, though its row stays. One that is merely
      // refused is shown with the reason.
      if (!offer) return []
      const dealer = db.one<{ name: string; logo: string }>(
        'select enterpriseName ->> :lang as name, logo from dealers where id = :dealerId',
        { dealerId: offer.dealerId, lang },
      )
      return {
        id,
        itemType,
        itemId,
        qty,
        title: offer.title[lang],
        price: offer.price,
        image: address(offer.image),
        purchasable: !offer.refusal,
        reason: offer.refusal?.[lang] ?? '',
        dealerId: offer.dealerId,
        dealerName: dealer?.name ?? '',
        dealerLogo: address(dealer?.logo ?? ''),
      }
    })
}

/** Puts an item into the cart; of one that lies there already, there are more. */
export function addToCart(call: Call<User>, { itemType, itemId, qty }: CartLine): void {
  const offer = findOffer(call, itemType, itemId)
  if (!offer) throw notFound()
  if (offer.refusal) throw refusal(offer.refusal.zh, offer.refusal.en, offer.refusal.ru)
  // Only the lower bound is refused here. The statement below cuts the upper one: 4 in the cart
  // and 8 more make 10 of a service.
  if (qty < 1) throw malformed('qty: at least 1')
  call.db.run(
    `insert into cart (userId, itemType, itemId, qty) values (:userId, :itemType, :itemId, min(:qty, :most))
     on conflict do update set qty = min(qty + :qty, :most)`,
    { userId: call.user.id, itemType, itemId, qty, most: mostOf(itemType) },
  )
}

export function changeQuantity(
  { db, user }: Call<User>,
  { itemType, itemId, qty }: CartLine,
): void {
  // The offer isn't looked up, so the number can change even for what can't be bought now.
  if (qty < 1 || qty > mostOf(itemType)) throw malformed(`qty: 1 to ${mostOf(itemType)}`)
  const { changes } = db.run(
    'update cart set qty = :qty where userId = :userId and itemType = :itemType and itemId = :itemId',
    { userId: user.id, itemType, itemId, qty },
  )
  // SQLite also counts a matched row whose value stays the same, so no changes means that the item
  // isn't in the cart.
  if (!changes) throw notFound()
}

/** Takes out what has been ordered; of a service that lies there in greater number, the rest stays. */
export function takeFromCart(
  call: Call,
  userId: number,
  { itemType, itemId, qty }: CartLine,
): void {
  const { changes } = call.db.run(
    `update cart set qty = qty - :qty
     where userId = :userId and itemType = :itemType and itemId = :itemId and qty > :qty`,
    { userId, itemType, itemId, qty },
  )
  // Reached when the order takes as many as there are or more, and also when the item was never in
  // the cart; then nothing is deleted.
  if (!changes) removeFromCart(call, userId, { itemType, itemId })
}

/** What is not there is out of the cart as well. */
export const removeFromCart = (
  { db }: Call,
  userId: number,
  { itemType, itemId }: Pick<CartLine, 'itemType' | 'itemId'>,
): void =>
  void db.run(
    'delete from cart where userId = :userId and itemType = :itemType and itemId = :itemId',
    { userId, itemType, itemId },
  )
