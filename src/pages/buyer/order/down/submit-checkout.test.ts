/*
 * Plays whole checkouts against a small backend held in memory, to show that trying again after a
 * lost request or reply does not order twice, while a deliberate new purchase still does. Only the
 * HTTP call, the session and the storage are replaced; the submissions are really written, read
 * back and matched. A test queues faults in `line`, orders from one or more pages, and may change
 * `orders` between two tries to act out what happened meanwhile. Order ids count up from 1 in each
 * test, so an expected [1] means the first order was found again and [2] that another was made.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { ApiError } from '@/api/api-error'
import type { CheckoutItem } from '@/api/checkout'
import { sendRequest, type RequestOptions } from '@/api/http'
import type { PaymentStatus } from '@/api/payments'
import { removeText, writeText } from '@/platform/storage'
import { sessionUserId } from '@/stores/session'
import { findPlacedOrders, submitCheckout } from './submit-checkout'

vi.mock('@/api/http', () => ({ sendRequest: vi.fn() }))
vi.mock('@/stores/session', () => ({ sessionUserId: { value: 1 } }))
// Vitest lifts this call above the imports, so the map has to be created inside the factory. It
// outlives a single test, hence the removal in `beforeEach`.
vi.mock('@/platform/storage', () => {
  const texts = new Map<string, string>()
  return {
    readText: (key: string) => texts.get(key) ?? '',
    writeText: (key: string, text: string) => texts.set(key, text),
    removeText: (key: string) => texts.delete(key),
  }
})

const item = (itemId: number, remark = ''): CheckoutItem => ({
  ...{ itemType: 'service', itemId, qty: 1, currency: 'CNY', addressId: 1 },
  ...{ channel: 'bank_transfer', remark },
})

/** What was done under each name, as the backend keeps it. */
let done: Map<string, { request: string; orderId: number }>
/** What happens to the next submissions; all goes well after that. */
let line: ('request lost' | 'reply lost')[]
/** What has become of the orders. */
let orders: Record<number, { status: string; payment?: PaymentStatus } | undefined>

/**
 * Stands in for the backend: a URL with `/orders/` reads one order by the number at its end,
 * anything else is a submission.
 */
async function answer({ url, writeId = '', data }: RequestOptions): Promise<unknown> {
  if (url.includes('/orders/')) {
    const id = Number(url.split('/').at(-1))
    const order = orders[id]
    if (!order) throw new ApiError(-1, '')
    return { id, status: order.status, paymentOrder: order.payment && { status: order.payment } }
  }
  // Taken only here, after reads have returned, so that looking up an order uses up no fault.
  const fault = line.shift()
  if (fault === 'request lost') throw new ApiError(-1, '')
  const { items } = data as { items: CheckoutItem[] }
  // An empty list makes no order under a new name, but under a known one it still brings back the
  // first order.
  if (items.length === 0 && !done.has(writeId)) return { results: [] }
  // The first request under a name wins: a later one with another note gets the same order id, and
  // its own content is dropped.
  const first = done.get(writeId) ?? { request: JSON.stringify(data), orderId: done.size + 1 }
  done.set(writeId, first)
  // A state that a test has set stays, so sending again does not turn a paid order back into a
  // pending one.
  orders[first.orderId] ??= { status: 'PENDING_PAYMENT', payment: 'PENDING' }
  // Thrown only after the order is stored, unlike a lost request, which leaves no trace.
  if (fault === 'reply lost') throw new ApiError(-1, '')
  return { results: [{ ok: true, orderId: first.orderId, errMsg: '' }] }
}

beforeEach(() => {
  done = new Map()
  line = []
  orders = {}
  removeText('velmor.submissions')
  Object.assign(sessionUserId, { value: 1 })
  vi.mocked(sendRequest).mockImplementation(answer as typeof sendRequest)
})

/**
 * Not reset between tests, so no two pages share a key.
 */
let pages = 0
/** Opens a checkout of service 7. */
const open = () => ({ key: `page ${++pages}`, units: [item(7)] })
/**
 * Any failure becomes a plain text, so that lost tries and order ids can be compared in one list.
 */
const send = (page: ReturnType<typeof open>, ...items: CheckoutItem[]) =>
  submitCheckout(page, items).then(
    ({ orderIds }) => orderIds,
    () => 'no answer',
  )
const order = (...items: CheckoutItem[]) => send(open(), ...items)

test('what is ordered anew on purpose is a second order', async () => {
  expect([await order(item(7)), await order(item(7))]).toEqual([[1], [2]])
})

test.each([
  ['the same', [item(7)]],
  ['another note', [item(7, 'Call me')]],
  ['nothing, since the item is his by now', []],
])('after a lost reply, %s leads to the first order', async (_, items) => {
  // The first try places order 1 unheard, the second never arrives, and the third gets through
  // under the same name.
  line = ['reply lost', 'request lost']
  expect([await order(item(7)), await order(item(7, 'Hurry')), await order(...items)]).toEqual([
    'no answer',
    'no answer',
    [1],
  ])
  expect(done.size).toBe(1)
})

// Each order is sent again from another page. For a closed or cancelled one, the old name first
// brings back order 1, which is set aside before a new name makes order 2.
test.each([
  ['paid', { status: 'COMPLETED', payment: 'PAID' }, [2]],
  ['void', { status: 'PENDING_PAYMENT', payment: 'VOIDED' }, [2]],
  ['cancelled before it had a payment', { status: 'CANCELLED' }, [2]],
  ['under review', { status: 'PAYMENT_REVIEW', payment: 'REVIEW' }, [1]],
  ['out of reach', undefined, [1]],
] as const)('an order that is %s by now', async (_, state, expected) => {
  line = ['reply lost']
  await order(item(7))
  orders[1] = state
  const page = open()
  expect(await send(page, item(7))).toEqual(expected)
  // From then on the page knows its own.
  expect(findPlacedOrders(page)?.orderIds).toEqual(expected)
})

test('a page leads to its own orders for good, also to one that was paid before its reply came', async () => {
  const [first, second] = [open(), open()]
  line = ['reply lost']
  await send(first, item(7))
  orders[1] = { status: 'COMPLETED', payment: 'PAID' }
  // The second page sets the paid order 1 aside and makes order 2. The first page, which sent
  // order 1 originally, gets it back although it is paid.
  expect([await send(second, item(7)), await send(first, item(7))]).toEqual([[2], [1]])
  // Cancelling changes nothing below: placed orders are looked up by page in what was kept,
  // without asking for their status.
  orders[2] = { status: 'CANCELLED', payment: 'VOIDED' }
  const placed = [first, second].map((page) => findPlacedOrders(page)?.orderIds)
  expect(placed).toEqual([[1], [2]])
})

test('what was cancelled before its reply came is bought anew on the same page', async () => {
  const page = open()
  line = ['reply lost']
  await send(page, item(7))
  orders[1] = { status: 'CANCELLED', payment: 'VOIDED' }
  // Being the page's own does not save a cancelled order. The page is taken off the old
  // submission, so that the lookup below finds order 2.
  expect(await send(page, item(7))).toEqual([2])
  expect(findPlacedOrders(page)?.orderIds).toEqual([2])
})

test('it belongs to the buyer, whoever uses the phone meanwhile or whenever he signs in again', async () => {
  line = ['reply lost']
  await order(item(7))
  // Submissions are matched by the buyer's id, so another session id does not matter.
  writeText('velmor_session_id', 'another')
  expect(await order(item(7))).toEqual([1])

  line = ['reply lost']
  await order(item(7))
  Object.assign(sessionUserId, { value: 2 })
  // Order 2 is the one whose reply was lost just before; the second buyer does not get it, and his
  // own is number 3.
  expect(await order(item(7))).toEqual([3])
})

test('what never arrived is ordered as it was changed', async () => {
  line = ['request lost']
  await order(item(7))
  expect(await order(item(7, 'Call me'))).toEqual([1])
  // The lost request was never recorded, so the changed one is the first under that name.
  expect([...done.values()][0]!.request).toContain('Call me')
})

test('nothing is no order', async () => {
  expect(await order()).toEqual([])
  expect(done.size).toBe(0)
})

test("what was kept of an earlier try and cannot be read is in nobody's way", async () => {
  // The JSON breaks off midway; the list counts as empty, and the next write replaces it.
  writeText('velmor.submissions', '{"list":[{"buyerId":1,')
  expect(await order(item(7))).toEqual([1])
})

// The last result claims success with order id 0: it is no order, and without a message it is left
// out of the reasons too.
test('a refusal tells why, and one without an order or a reason tells nothing', async () => {
  vi.mocked(sendRequest).mockResolvedValue({
    results: [
      { ok: true, orderId: 9, errMsg: '' },
      { ok: false, orderId: 0, errMsg: 'Sold' },
      { ok: true, orderId: 0, errMsg: '' },
    ],
  })
  expect(await submitCheckout(open(), [item(7)])).toEqual({ orderIds: [9], errMsgs: ['Sold'] })
})
