import { beforeEach, expect, test, vi } from 'vitest'
import { ApiError } from '@/api/api-error'
import type { CheckoutItem } from '@/api/checkout'
import { sendRequest, type RequestOptions } from '@/api/http'
import { removeText, writeText } from '@/platform/storage'
import { sessionUserId } from '@/stores/session'
import { submitCheckout } from './submit-checkout'

vi.mock('@/api/http', () => ({ sendRequest: vi.fn() }))
vi.mock('@/api/error-toast', () => ({ showFailure: vi.fn() }))
vi.mock('@/stores/session', () => ({ sessionUserId: { value: 1 } }))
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
/** What happens to the next calls; all goes well after that. */
let line: ('request lost' | 'reply lost')[]

beforeEach(() => {
  done = new Map()
  line = []
  removeText('velmor.openSubmission')
  vi.mocked(sendRequest).mockImplementation(async ({ writeId = '', data }: RequestOptions) => {
    const fault = line.shift()
    if (fault === 'request lost') throw new ApiError(-1, '')
    const request = JSON.stringify(data)
    const first = done.get(writeId) ?? { request, orderId: done.size + 1 }
    if (first.request !== request) throw new ApiError(400, 'It belongs to another call')
    done.set(writeId, first)
    if (fault === 'reply lost') throw new ApiError(-1, '')
    return { results: [{ ok: true, orderId: first.orderId, errMsg: '' }] } as never
  })
})

const order = (...items: CheckoutItem[]) =>
  submitCheckout(items, [item(7)]).then(
    ({ orderIds }) => orderIds,
    () => 'no answer',
  )

test('what is ordered anew on purpose is a second order', async () => {
  expect([await order(item(7)), await order(item(7))]).toEqual([[1], [2]])
})

test.each([
  ['the same', [item(7)]],
  ['another note', [item(7, 'Call me')]],
  ['nothing, since the item is his by now', []],
])('after a lost reply, %s leads to the first order', async (_, items) => {
  line = ['reply lost', 'request lost']
  expect([await order(item(7)), await order(item(7, 'Hurry')), await order(...items)]).toEqual([
    'no answer',
    'no answer',
    [1],
  ])
  expect(done.size).toBe(1)
})

test('it belongs to the buyer, whoever uses the phone meanwhile or whenever he signs in again', async () => {
  line = ['reply lost']
  await order(item(7))
  writeText('velmor_session_id', 'another')
  expect(await order(item(7))).toEqual([1])

  line = ['reply lost']
  await order(item(7))
  Object.assign(sessionUserId, { value: 2 })
  expect(await order(item(7))).toEqual([3])
})

test('what never arrived is ordered as it was changed', async () => {
  line = ['request lost']
  await order(item(7))
  expect(await order(item(7, 'Call me'))).toEqual([1])
  expect([...done.values()][0]!.request).toContain('Call me')
})

test('other goods are another order, and nothing is none', async () => {
  line = ['reply lost']
  await order(item(7))
  expect(await submitCheckout([item(8)], [item(8)])).toEqual({ orderIds: [2], errMsgs: [] })
  expect(await submitCheckout([], [item(9)])).toEqual({ orderIds: [], errMsgs: [] })
})

test("what was kept of an earlier try and cannot be read is in nobody's way", async () => {
  writeText('velmor.openSubmission', '{"buyerId":1,')
  expect(await order(item(7))).toEqual([1])
})

test('a refusal tells why, and one without an order or a reason tells nothing', async () => {
  vi.mocked(sendRequest).mockResolvedValue({
    results: [
      { ok: true, orderId: 9, errMsg: '' },
      { ok: false, orderId: 0, errMsg: 'Sold' },
      { ok: true, orderId: 0, errMsg: '' },
    ],
  })
  expect(await submitCheckout([item(7)], [item(7)])).toEqual({ orderIds: [9], errMsgs: ['Sold'] })
})
