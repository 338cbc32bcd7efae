/*
 * Classifies the writes of the API by the record they change and by whether carrying one out twice
 * does no more than once. The helpers `sets` and `once` build the entries, and the type `Effects`
 * holds the table against the union of endpoints, so a new write needs a decision here before the
 * code compiles. The table is plain data and decides nothing itself. Entries that share a record
 * name can speak of the same record, which is then told apart by the numbers in the path.
 */
import type { Endpoint } from './endpoints'

/** What becomes of a write that arrives twice, because the reply to the first was lost. */
export interface WriteEffect {
  /** What kind of record it changes; the numbers in its path tell which one. */
  record: string
  /** It only sets a value, so it can be carried out twice. Every other one would be refused, or do more than was asked for. */
  sets: boolean
}

/**
 * The name is free text to the compiler, so a misspelt one silently becomes another kind of
 * record. Names also keep numbers apart: a comment posted to `/common/post/posts/5/comments`
 * carries the number of the post and is a `new comment`, while the deletion of
 * `/common/post/comments/5` carries that of a `comment`. Under one name, both would read as record
 * 5.
 */
const sets = (record: string): WriteEffect => ({ record, sets: true })
/**
 * The HTTP method does not settle the choice. Removing a favourite is marked with `sets` but
 * removing an address with `once`, and a POST that changes a listing's status counts as `sets`, so
 * look at the effect of each endpoint.
 */
const once = (record: string): WriteEffect => ({ record, sets: false })

/**
 * `Exclude` drops the keys that begin with `GET `, and `Record` makes all the others required. The
 * `Partial` half lets a read have an entry too, without asking for one; for a write the required
 * half still wins in the intersection. A key outside `Endpoint` is refused in the table's literal,
 * so a renamed path has to be renamed there as well.
 */
type Effects = Record<Exclude<Endpoint, `GET ${string}`>, WriteEffect> &
  Partial<Record<Endpoint, WriteEffect>>

/** Every write there is: one that is missing here does not compile. `write-ids.ts` tells what follows from it. */
export const WRITE_EFFECTS: Readonly<Effects> = {
  'POST /common/auth/send-email-code': once('e-mail code'),
  'POST /common/auth/send-sms-code': once('phone code'),
  'POST /common/auth/forgot-password': once('password code'),
  'POST /common/auth/reset-password': once('password'),
  'POST /common/auth/email-login': once('sign-in by e-mail'),
  'POST /common/auth/phone-login': once('sign-in by phone'),
  'POST /common/auth/register': once('account'),
  'POST /common/auth/refresh': once('tokens'),
  'POST /common/auth/refresh-bootstrap': once('tokens'),
  'POST /common/auth/logout': sets('tokens'),
  'POST /user/account/cancel': once('account'),
  'PUT /user/profile': sets('account'),
  'POST /user/push-device': sets('device'),
  'DELETE /user/push-device': sets('device'),
  'POST /common/app-log': sets('log'),
  'POST /common/page-view': once('view'),
  'POST /common/contact-message': once('contact message'),
  'POST /common/oss/delete': sets('file'),

  'POST /user/partner/addresses': once('address'),
  'PUT /user/partner/addresses/:id': sets('address'),
  'DELETE /user/partner/addresses/:id': once('address'),
  'POST /common/vehicle-favorites': sets('favorite'),
  'DELETE /common/vehicle-favorites': sets('favorite'),
  'POST /user/buyer/v2/cart': once('cart'),
  'PUT /user/buyer/v2/cart/:itemType/:itemId/qty': sets('cart'),
  'DELETE /user/buyer/v2/cart/:itemType/:itemId': sets('cart'),
  'POST /user/buyer/v2/checkout/preview': sets('preview'),
  // What is ordered leaves the cart.
  'POST /user/buyer/v2/checkout/submit': once('cart'),

  'POST /user/buyer/v2/orders/:id/cancel': once('order'),
  'POST /user/buyer/v2/orders/:id/confirm-delivery': once('order'),
  'POST /user/buyer/v2/orders/:id/dispute': once('order'),
  'POST /user/buyer/v2/orders/:id/contract/sign': once('order'),
  'POST /user/buyer/v2/orders/:id/contract/upload': sets('order'),
  'POST /user/dealer/v2/orders/:id/contract/upload': sets('order'),
  'POST /user/dealer/v2/orders/:id/cancel': once('order'),
  'POST /user/dealer/v2/orders/:id/vehicle/confirm': once('order'),
  'PUT /user/dealer/v2/orders/:id/price': sets('order'),
  'POST /user/dealer/orders/:id/contact': sets('conversation'),
  'PUT /user/buyer/v2/payment-orders/:id/channel': sets('payment'),
  'POST /user/buyer/v2/payment-orders/:id/proof': once('payment'),

  'POST /common/im/conversation/init': sets('conversation'),
  'DELETE /user/conversations/:id': sets('conversation'),
  'POST /user/conversations/:id/messages': once('new message'),
  'POST /common/im/message/sent': once('new message'),
  'PUT /user/messages/read': sets('message'),
  'PUT /common/messages/:id/recall': once('message'),
  'DELETE /common/messages/:id': sets('message'),
  'POST /common/im/blacklist': sets('blocked user'),
  'DELETE /common/im/blacklist/:userId': sets('blocked user'),
  'PUT /user/notifications/:id/read': sets('notification'),
  'PUT /user/notifications/read-all': sets('notification'),

  'POST /common/post/posts': once('post'),
  'PUT /common/post/posts/:id': sets('post'),
  'DELETE /common/post/posts/:id': once('post'),
  'POST /common/post/posts/:id/comments': once('new comment'),
  'POST /common/post/posts/:id/comments/:commentId/reply': once('new comment'),
  'DELETE /common/post/comments/:commentId': once('comment'),
  'POST /common/vehicles/:id/comments': once('new comment'),
  'DELETE /common/vehicles/:id/comments/:commentId': once('comment'),

  'POST /user/dealer/certification': sets('shop'),
  'PUT /user/dealer/shop': sets('shop'),
  'POST /user/dealer/sub-accounts': once('member'),
  'PUT /user/dealer/sub-accounts/:id': sets('member'),
  'DELETE /user/dealer/sub-accounts/:id': once('member'),
  'POST /user/dealer/vehicles': once('listing'),
  'PUT /user/dealer/vehicles/:id': sets('listing'),
  'POST /user/dealer/vehicles/:id/status': sets('listing'),
  'DELETE /user/dealer/vehicles/:id': once('listing'),
  'POST /user/dealer/v2/service-products': once('service'),
  'PUT /user/dealer/v2/service-products/:id': sets('service'),
  'POST /user/dealer/v2/service-products/:id/status': sets('service'),
  'DELETE /user/dealer/v2/service-products/:id': once('service'),
}
