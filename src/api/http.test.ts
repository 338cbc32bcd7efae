/*
 * Runs the real HTTP client, with its tokens, reply cache and write ids, against a mocked network,
 * and checks what is sent, what the caller gets and which toasts appear. A test queues answers
 * built by `envelope`, or `offline`, makes calls and then inspects the recorded requests. Tokens,
 * hooks, language and clock are shared module state, so the hooks below reset what a test has
 * changed. The later tests concern the `Idempotency-Key` header: `idOf` performs one write with a
 * given answer and returns the key it went with.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { noteRequestFailure } from '@/api/request-failures'
import { setLocale } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { request } from '@/platform/network/request'
import { removeText, writeText } from '@/platform/storage'
import { updateProfile } from './account'
import { updatePartnerAddress, type AddressPayload } from './addresses'
import { addToCart, removeCartItem, updateCartQty } from './cart'
import { requestCheckoutPreview, submitCheckoutItems } from './checkout'
import { setDealerVehicleStatus } from './dealer-vehicles'
import { fetchDictConfig } from './dictionaries'
import { sendRequest, type RequestOptions } from './http'
import { quietly } from './error-toast'
import { httpHooks } from './http-hooks'
import { changeOrderPrice } from './orders'
import { postContactMessage } from './platform'
import { readApiCache } from './response-cache'
import { sendOnce } from './send-once'
import { createSubAccount, deleteSubAccount } from './sub-accounts'
import { clearSessionTokens, leaveSession, renewTokens, saveTokens } from './tokens'
import { postVehicleComment } from './vehicle-comments'

// Vitest lifts these mocks above the imports, so `http.ts` already receives them when it loads.
vi.mock('@/platform/network/request', () => ({ request: vi.fn() }))
vi.mock('@/platform/device/toast', () => ({ showToast: vi.fn() }))
vi.mock('@/api/request-failures', () => ({ noteRequestFailure: vi.fn() }))

const network = vi.mocked(request)
const toasts = () => vi.mocked(showToast).mock.calls.map(([text]) => text)
/**
 * The HTTP status is 200 even for failures, because the client judges by the `code` in the body.
 * `rest` adds fields beside it, such as `data`, `message` or `earlier`.
 */
const envelope = (code: number, rest: object = {}, headers: Record<string, string> = {}) => {
  return { status: 200, headers, body: JSON.stringify({ code, ...rest }) }
}
/**
 * An answer with an `error` field is how `request` reports that no exchange took place;
 * `rawRequest` turns it into code -1 with an empty message.
 */
const offline = { error: 'fetch failed' }

beforeAll(() => setLocale('en'))
// `http.ts` notes its start time when it loads. Moving the clock on by 31 seconds ends the
// start-up phase, in which a GET without a network is repeated; otherwise the offline cases would
// wait on a frozen clock.
beforeEach(() => {
  vi.useFakeTimers({ now: Date.now() })
  vi.advanceTimersByTime(31_000)
})
// Resetting the mocks also drops answers that a test queued but did not use, which would otherwise
// reach the next test.
afterEach(() => {
  vi.useRealTimers()
  vi.resetAllMocks()
  clearSessionTokens()
  delete httpHooks.refreshHook
  delete httpHooks.sessionExpiredHook
})

test('a call carries language, token and platform; a GET its data as query, others as JSON', async () => {
  network.mockResolvedValue(envelope(0, { data: { total: 1 } }))
  saveTokens('secret', 'r', 0, 0)
  expect(await sendRequest({ url: '/common/search', data: { keyword: 'Geely' } })).toEqual({
    total: 1,
  })
  await sendRequest({
    url: '/common/x?a=1',
    method: 'DELETE',
    data: [7],
    anonymous: true,
    timeout: 5,
  })
  // The language joins with `?`, or with `&` where the path already has a query. An anonymous call
  // sends an empty Authorization header instead of leaving it out. The first call shows the
  // defaults: GET and 60000 milliseconds.
  expect(network.mock.calls).toEqual([
    [
      {
        url: 'http://localhost/api/common/search?lang=en',
        method: 'GET',
        query: { keyword: 'Geely' },
        headers: {
          'Content-Type': 'application/json',
          Authorization: 'Bearer secret',
          'X-Client-Platform': 'app',
        },
        timeout: 60_000,
      },
    ],
    [
      expect.objectContaining({
        url: 'http://localhost/api/common/x?a=1&lang=en',
        method: 'DELETE',
        json: [7],
        headers: expect.objectContaining({ Authorization: '' }),
        timeout: 5,
      }),
    ],
  ])
})

/**
 * The first text is for a missing connection, the second for a failure that the backend sent
 * without a message.
 */
const NETWORK_TEXT = 'Network error, please try again later'
const GENERAL_TEXT = 'Network error, please try again'
const html = { status: 200, headers: {}, body: '<html>' }
const frozen = envelope(401, { message: 'no' }, { 'x-auth-reason': 'frozen' })

// The columns are the case's name, the network's answer, extra options, the expected rejection and
// the expected toasts. An unreadable body shares code -1 with a lost connection, but its message
// is not empty, and that message is what the toast shows.
test.each<[string, object, Partial<RequestOptions>, { code: number; message: string }, string[]]>([
  ['no connection', offline, {}, { code: -1, message: '' }, [NETWORK_TEXT]],
  ['an HTML page', html, {}, { code: -1, message: 'Empty response' }, ['Empty response']],
  [
    'a list as body',
    { ...html, body: '[]' },
    {},
    { code: -1, message: 'Empty response' },
    ['Empty response'],
  ],
  ['no code', { ...html, body: '{"message":"odd"}' }, {}, { code: -1, message: 'odd' }, ['odd']],
  ['a failure', envelope(65, { message: 'Gone' }), {}, { code: 65, message: 'Gone' }, ['Gone']],
  ['a failure without text', envelope(500), {}, { code: 500, message: '' }, [GENERAL_TEXT]],
  ['a silent failure', envelope(500), { silent: true }, { code: 500, message: '' }, []],
  ['a failed sign-out', offline, { url: '/common/auth/logout' }, { code: -1, message: '' }, []],
  [
    'a frozen account',
    frozen,
    { keepSessionOn401: true },
    { code: 401, message: 'no' },
    ['Your account has been frozen. Please contact support'],
  ],
  [
    'a silent 401',
    frozen,
    { keepSessionOn401: true, silent: true },
    { code: 401, message: 'no' },
    [],
  ],
])('%s reaches the caller after its toast', async (_, answer, options, failure, shown) => {
  network.mockResolvedValue(answer as never)
  await expect(sendRequest({ url: '/common/a', ...options })).rejects.toMatchObject(failure)
  expect(toasts()).toEqual(shown)
  // The mock would answer any number of calls alike, so this count is what would reveal a hidden
  // repeat.
  expect(network).toHaveBeenCalledTimes(1)
})

test('the envelope counts, not the HTTP status, and the log hears of failures with their status', async () => {
  network.mockResolvedValueOnce({ ...envelope(0, { data: 5 }), status: 500 })
  await expect(sendRequest({ url: '/common/a' })).resolves.toBe(5)
  expect(noteRequestFailure).not.toHaveBeenCalled()

  network.mockResolvedValueOnce({
    ...envelope(403, { message: 'No' }, { 'x-trace': 't' }),
    status: 418,
  })
  await expect(sendRequest({ url: '/common/a?b', method: 'PUT' })).rejects.toBeDefined()
  network.mockResolvedValueOnce(offline)
  await expect(sendRequest({ url: '/common/a' })).rejects.toBeDefined()
  // The faked clock stands still during these calls, so the start time that `rawRequest` logs
  // equals the present time.
  const now = Date.now()
  expect(vi.mocked(noteRequestFailure).mock.calls).toEqual([
    ['PUT', '/common/a?b', 418, now, 403, 'No', { 'x-trace': 't' }],
    ['GET', '/common/a', 0, now, -1, 'fetch failed'],
  ])
})

test('a page that shows kept content is not disturbed by its failed reload, other calls are', async () => {
  const query = { page: 1, pageSize: 20 }
  network.mockResolvedValueOnce(envelope(0, { data: { total: 0, list: [] } }))
  await sendRequest({ url: '/common/vehicles', data: query })
  expect(readApiCache('/common/vehicles', query)).toEqual({ total: 0, list: [] })

  network.mockResolvedValue(offline)
  await expect(sendRequest({ url: '/common/vehicles', data: query })).rejects.toBeDefined()
  expect(toasts()).toEqual([])
  // Replies are kept by path and query together. Nothing is kept for page 2, so its failure is
  // told.
  await expect(sendRequest({ url: '/common/vehicles', data: { page: 2 } })).rejects.toBeDefined()
  expect(toasts()).toEqual([NETWORK_TEXT])
})

test.each([
  ['token', () => writeText('velmor_token', 'other'), () => removeText('velmor_token')],
  ['language', () => setLocale('ru'), () => setLocale('en')],
])('a reply that comes after a change of %s is not kept', async (_, change, undo) => {
  // The change happens inside the network call, between the two readings of `cacheScope()` in
  // `rawRequest`. The cache is then read under the new scope and, after `undo`, under the old one:
  // the reply must be in neither.
  network.mockImplementation(async () => {
    await change()
    return envelope(0, { data: { list: ['private'] } })
  })
  await sendRequest({ url: '/common/brands' })
  expect(readApiCache('/common/brands')).toBeUndefined()
  await undo()
  expect(readApiCache('/common/brands')).toBeUndefined()
})

test('without a network for the first 20 seconds a page loads by itself; a write is never sent twice', async () => {
  // A fresh copy of `http.ts` takes the present as its start time, which brings the start-up phase
  // back.
  vi.resetModules()
  const { sendRequest: send } = await import('./http')
  const start = Date.now()
  const sentAt: number[] = []
  network.mockImplementation(async () => {
    sentAt.push(Date.now() - start)
    return Date.now() - start < 20_000 ? offline : envelope(0, { data: 'loaded' })
  })
  const page = send({ url: '/common/home' })
  // The expectation is attached before the clock moves, so the rejection has a handler by the time
  // it happens.
  const write = expect(send({ url: '/common/home', method: 'POST' })).rejects.toBeDefined()
  await vi.advanceTimersByTimeAsync(30_000)
  await write
  expect(await page).toBe('loaded')
  expect(sentAt.filter((at) => at === 0)).toHaveLength(2)
  // Two sends at 0 ms are the page and the write. The other seven are repeats of the page, of
  // which the last comes after 20 seconds and succeeds: 2 + 7 = 9.
  expect(sentAt.length).toBe(9)
})

test('a page need not wait once the network is back', async () => {
  vi.resetModules()
  const { sendRequest: send } = await import('./http')
  // This must be imported after the reset too, so that the test signals to the same module
  // instance that the fresh `http.ts` waits on.
  const { noteRequest } = await import('@/platform/network/network-return')
  network.mockResolvedValueOnce(offline).mockResolvedValue(envelope(0, { data: 'loaded' }))
  const page = send({ url: '/common/home' })
  await vi.advanceTimersByTimeAsync(100)
  expect(network).toHaveBeenCalledOnce()
  noteRequest(false, performance.now())
  noteRequest(true, performance.now())
  // The clock is not moved again, so the waiting timer cannot have fired: the reported return of
  // the network is what ends the wait.
  expect(await page).toBe('loaded')
})

test('what was begun quietly tells of no failure but the end of the session', async () => {
  network.mockResolvedValue(offline)
  // Both calls are under way together. `sendRequest` reads the quiet flag before its first await,
  // so the flag of the first does not silence the second.
  const calls = [
    quietly(() => sendRequest({ url: '/common/a' })),
    sendRequest({ url: '/common/b' }),
  ]
  await Promise.allSettled(calls)
  expect(toasts()).toEqual([NETWORK_TEXT])
  network.mockResolvedValue(frozen)
  await quietly(() => sendRequest({ url: '/common/a' })).catch(() => {})
  expect(toasts().at(-1)).toMatch('frozen')
})

test('what a user has sent before signing out has no result for whoever comes next', async () => {
  // The session ends while the request is out, yet the backend reports success. `sendRequest`
  // compares session ids afterwards and rejects the write with 401, unless it has
  // `outlivesSession`.
  network.mockImplementation(async () => {
    clearSessionTokens()
    return envelope(0, { data: 'sent' })
  })
  const send = (options: Partial<RequestOptions>) => {
    // Each answer clears the tokens, so every call needs a session of its own to begin with.
    saveTokens('secret', 'r', 0, 0)
    return sendRequest({ url: '/common/posts', method: 'POST', ...options })
  }
  await expect(send({})).rejects.toMatchObject({ code: 401 })
  await expect(send({ outlivesSession: true })).resolves.toBe('sent')
  // Everybody may read this.
  await expect(send({ method: 'GET' })).resolves.toBe('sent')
  // That rejection is thrown outside the block that shows toasts, so the user sees nothing.
  expect(toasts()).toEqual([])
})

test.each([
  { end: clearSessionTokens, told: 1 },
  { end: leaveSession, told: 0 },
])('what fails after $end.name is told $told times', async ({ end, told }) => {
  // With the session gone, `sessionGoesOn` returns false before any refresh, and the 401 reaches
  // `sendRequest`. There `isLeft` decides: a session ended by `leaveSession` gets no toast, one
  // that was merely cleared does.
  network.mockImplementation(async () => {
    end()
    return frozen
  })
  saveTokens('secret', 'r', 0, 0)
  await expect(sendRequest({ url: '/common/im/user-sig' })).rejects.toMatchObject({ code: 401 })
  expect(toasts()).toHaveLength(told)
})

const done = envelope(0)
const busy = envelope(500)

/** The id that a write has gone with. */
async function idOf(answer: object, write: () => Promise<unknown> = report) {
  network.mockResolvedValueOnce(answer as never)
  // Failures are swallowed because the key was already sent; the caller wants just that. It is
  // undefined when the request carried none.
  await write().catch(() => {})
  return network.mock.lastCall![0].headers!['Idempotency-Key']
}
/**
 * Equal content makes equal writes, so calling this twice stands for a user trying the same thing
 * again.
 */
const report = (content = 'Any rust?') =>
  postContactMessage({ ...{ subject: '', name: '', contact: '' }, content })

test('an answer to an earlier version says so, and a refusal is told as any other', async () => {
  const post = sendOnce(postVehicleComment)
  const sent = envelope(0, { data: { id: 5 } })
  const earlier = envelope(0, { data: { id: 5 }, earlier: true })
  const refused = envelope(400, { message: 'Too long' })
  network.mockResolvedValueOnce(earlier).mockResolvedValueOnce(refused).mockResolvedValueOnce(sent)
  expect(await post(1, 0, 'Hi')).toEqual({ reply: { id: 5 }, isEarlier: true })
  await expect(post(1, 0, 'Hi')).rejects.toMatchObject({ code: 400 })
  expect(toasts()).toEqual(['Too long'])
  expect(await post(1, 0, 'Hi')).toEqual({ reply: { id: 5 }, isEarlier: false })
})

test('a write that found no answer keeps its id until it gets one', async () => {
  const first = await idOf(offline)
  expect(first).toMatch(/^[\da-f-]{36}$/)
  // One trailing space makes this a different write with its own id, and its success does not
  // settle the first.
  expect(await idOf(done, () => report('Any rust? '))).not.toBe(first)
  // An unreadable page and code 500 leave the write open, so the id is used again; code 0 still
  // carries it and then settles it.
  expect([await idOf(html), await idOf(busy), await idOf(done)]).toEqual([first, first, first])

  const wanted = await idOf(done)
  expect(wanted).not.toBe(first)
  expect(await idOf(envelope(430))).not.toBe(wanted)
  expect(await idOf(done, () => fetchDictConfig())).toBeUndefined()

  // An open id belongs to the user who sent it: the same text after new tokens are saved gets
  // another one.
  const lost = await idOf(offline)
  saveTokens('of another user', 'r', 0, 0)
  expect(await idOf(done)).not.toBe(lost)
})

// These writes set a value, so repeating them does no harm and they carry no id. With one, a
// repeat could pass for a write already taken, although somebody else has set another value in
// between.
test.each<[string, () => Promise<unknown>]>([
  ['a price', () => changeOrderPrice(5, { unitPrice: 30_100, amount: 30_100, itemId: 1 })],
  ['a car taken off sale', () => setDealerVehicleStatus(3, { status: 0 })],
  ['a main address', () => updatePartnerAddress(1, { isDefault: true } as AddressPayload)],
  ['a number in the cart', () => updateCartQty('service', 7, { qty: 2 })],
  ['what a checkout costs', () => requestCheckoutPreview({ items: [] })],
])('%s is set anew at each try, whatever others have set since', async (_, write) => {
  expect([await idOf(offline, write), await idOf(done, write)]).toEqual([undefined, undefined])
})

const putIntoCart = () => addToCart({ item: { itemType: 'service', itemId: 7, qty: 1 } })
const addMember = () => createSubAccount({ phone: '13800000107', permissions: [] })

// `since` undoes what `first` did. An unrelated profile change keeps the open id, and so does
// `since` when it is refused with 430. When `since` finds no answer it may have been carried out,
// so the id is dropped, as it is after a success.
test.each<[string, () => Promise<unknown>, () => Promise<unknown>]>([
  ['a service that was ordered', putIntoCart, () => submitCheckoutItems('own id', { items: [] })],
  ['a service that was taken out', putIntoCart, () => removeCartItem('service', 7)],
  ['a member who was removed', addMember, () => deleteSubAccount(9)],
])('%s is meant anew, though the first try found no answer', async (_, first, since) => {
  const lost = await idOf(offline, first)
  await idOf(done, () => updateProfile({ nickname: 'Li', avatar: '' }))
  expect(await idOf(offline, first)).toBe(lost)
  await idOf(envelope(430), since)
  const again = await idOf(offline, first)
  expect(again).toBe(lost)
  await idOf(offline, since)
  const anew = await idOf(offline, first)
  expect(anew).not.toBe(lost)
  await idOf(done, since)
  expect(await idOf(done, first)).not.toBe(anew)
})

// Deleting 3 stays open while 4 is deleted and a member is added, because neither makes a second
// deletion of 3 mean something new.
test('what cannot be done twice keeps its id while the same is done to others', async () => {
  const lost = await idOf(offline, () => deleteSubAccount(3))
  await idOf(done, () => deleteSubAccount(4))
  await idOf(done, addMember)
  expect(await idOf(done, () => deleteSubAccount(3))).toBe(lost)
})

test('what is asked for minutes later is meant anew', async () => {
  const lost = await idOf(offline)
  vi.setSystemTime(Date.now() + 4 * 60_000)
  expect(await idOf(offline)).toBe(lost)
  // This is 6 minutes after the second try and 10 after the first; the 4 minutes before were still
  // within the limit.
  vi.setSystemTime(Date.now() + 6 * 60_000)
  expect(await idOf(done)).not.toBe(lost)
})

test('a write that is sent again with new tokens is the same write', async () => {
  saveTokens('old', 'r', 0, 0)
  httpHooks.refreshHook = async () => {
    // Renewing has to keep the session id, since `sessionGoesOn` compares it after the hook and
    // would otherwise give up the repeat.
    renewTokens('new', 'r', 0, 0)
    return 'ok'
  }
  network.mockResolvedValueOnce(envelope(401)).mockResolvedValueOnce(envelope(0))
  await sendRequest({ url: '/user/orders', method: 'POST' })
  const [first, second] = network.mock.calls.map(([{ headers }]) => headers!)
  expect(first!.Authorization).not.toBe(second!.Authorization)
  // `sendWithId` wraps the whole retry, so the id is chosen once and both exchanges carry it.
  expect(first!['Idempotency-Key']).toBe(second!['Idempotency-Key'])
})
