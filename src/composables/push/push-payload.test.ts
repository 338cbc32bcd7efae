/*
 * Follows notification texts through parsing and routing to the address that a tap opens. The
 * table runs as a merchant, a separate test covers the buyer's side, and the last one covers texts
 * that hold no record.
 */
import { expect, test } from 'vitest'
import { parsePushPayload, pushPageUrl, pushRouteTarget } from './push-payload'

// A merchant gets the seller's order page only if the payload says "dealer"; without `app` it is
// the buyer's. A call without a room falls back to its chat. Version 2 is above the latest known
// 1, and an id of 0 or of text counts as 0, so these give "", as an unknown type does.
test.each([
  [
    { v: 1, t: 'new_message', id: 35, cid: 35 },
    '/pages/common/message/chat/chat?conversationId=35',
  ],
  [{ type: 'order_paid', refId: 7 }, '/pages/buyer/order/detail/detail?id=7'],
  [{ t: 'order_paid', id: 7, app: 'buyer' }, '/pages/buyer/order/detail/detail?id=7'],
  [{ t: 'order_paid', id: 7, app: 'dealer' }, '/pages/merchant/order/detail/detail?id=7'],
  [{ t: 'post_reply', id: 8 }, '/pages/buyer/forum/detail/detail?id=8'],
  [{ t: 'new_comment', id: 9 }, '/pages/buyer/vehicle/detail-used/detail-used?id=9'],
  [
    { t: 'call_invite', id: 5, kind: 'video', room: 4321 },
    '/pages/common/call/call?kind=video&room=4321&convId=5',
  ],
  // What stands in a payload must not add to the address.
  [
    { t: 'call_invite', id: 5, kind: 'x&room=1', room: 4321 },
    '/pages/common/call/call?room=4321&convId=5',
  ],
  [{ t: 'call_invite', id: 5 }, '/pages/common/message/chat/chat?conversationId=5'],
  [{ v: 2, t: 'new_message', id: 35 }, ''],
  [{ t: 'new_message', id: 0 }, ''],
  [{ t: 'new_message', id: '35&id=1' }, ''],
  [{ t: 'something_new', id: 3 }, ''],
])('a merchant who taps %j gets to "%s"', (fields, url) => {
  expect(pushPageUrl(parsePushPayload(JSON.stringify(fields))!, true)).toBe(url)
})

test('a buyer has no merchant pages, whatever the notification says', () => {
  const payload = parsePushPayload('{"t":"order_paid","id":7,"app":"dealer"}')!
  // The target is the same for both roles; only `pushPageUrl` weighs the role against `app`.
  expect(pushRouteTarget(payload)).toBe('orderDetail')
  expect(pushPageUrl(payload, false)).toBe('/pages/buyer/order/detail/detail?id=7')
})

// "7", "null" and "[1]" are valid JSON, yet not objects with fields.
test.each(['', 'hello', '7', 'null', '[1]'])('%j is no payload', (text) => {
  expect(parsePushPayload(text)).toBeUndefined()
})
