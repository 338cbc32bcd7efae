/*
 * Runs the messaging functions against fake sockets, with the test playing the service. Each call
 * of the mocked `openSocket` adds an entry to `sockets`, holding the handlers it got and the
 * frames sent through it; `tell` answers on the newest one. Timers are faked, so reconnecting and
 * giving up happen only when a test moves the clock. What has arrived is kept in module state that
 * outlives a test, hence the logout after each one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { openSocket, type SocketHandlers } from '@/platform/network/socket'
import {
  velmorImLoggedIn,
  velmorImLogin,
  velmorImLogout,
  velmorImSendText,
  velmorImStartReceive,
  velmorImTakeReceived,
} from './velmor-im'

vi.mock('@/platform/device/badge', () => ({ setIconBadge: () => {} }))
vi.mock('@/platform/network/network-return', () => ({ onNetworkReturn: () => () => {} }))
vi.mock('@/platform/network/upload', () => ({ uploadFile: vi.fn() }))
vi.mock('@/platform/network/socket', () => ({ openSocket: vi.fn() }))

interface FakeSocket extends Required<SocketHandlers> {
  sent: Record<string, unknown>[]
  close: () => void
}

let sockets: FakeSocket[] = []
const last = () => sockets.at(-1)!
/**
 * Moves the clock by nothing, which still lets promise callbacks run that are already due.
 */
const settled = () => vi.advanceTimersByTimeAsync(0)

beforeEach(() => {
  vi.useFakeTimers()
  sockets = []
  vi.mocked(openSocket).mockImplementation((_url, handlers) => {
    const sent: FakeSocket['sent'] = []
    const close = vi.fn()
    sockets.push({ ...(handlers as Required<SocketHandlers>), sent, close })
    return { send: (text) => sent.push(JSON.parse(text)), close }
  })
})
afterEach(() => {
  // Comes before the real timers return: a timer made by the fake clock can only be cleared there.
  velmorImLogout()
  vi.useRealTimers()
})

const tell = (frame: object) => last().onMessage(JSON.stringify(frame))

/** Starts an operation and keeps how it ends. */
function watch(start: (outcome: { success: () => void; fail: () => void }) => void) {
  // Handed back at once and filled later. Comparing the whole list also shows that an operation
  // ended once and in one way only.
  const ends: unknown[] = []
  const keep =
    (name: string) =>
    (...args: unknown[]) =>
      ends.push([name, ...args])
  start({ success: keep('success'), fail: keep('fail') })
  return ends
}

const login = (userId = '7') =>
  watch((outcome) => velmorImLogin({ url: '/im', sdkAppId: 1, userId, userSig: 's', ...outcome }))

const sendText = (text: string) =>
  watch((outcome) => {
    const push = { pushTitle: '', pushDesc: '', pushExt: '' }
    velmorImSendText({ toUserId: '8', text, ...push, ...outcome })
  })

async function logIn(userId?: string) {
  const ends = login(userId)
  last().onOpen()
  tell({ type: 'loggedIn' })
  await settled()
  expect(ends).toEqual([['success']])
}

test('answers find their messages, whatever comes between', async () => {
  await logIn()
  const [first, second] = [sendText('one'), sendText('two')]
  await settled()
  // The frame skipped here is the login, sent when the socket opened.
  const [, one, two] = last().sent
  expect([one, two]).toMatchObject([{ text: 'one' }, { text: 'two', toUserId: '8' }])
  // Answered in reverse order, so only the id can lead each answer to its message.
  tell({ type: 'failed', id: two!.id, message: '20007 blocked' })
  tell({ type: 'sent', id: one!.id, msgKey: 'k', msgTime: 5 })
  await settled()
  expect([first, second]).toEqual([[['success', 'k', 5]], [['fail', '20007 blocked']]])
})

test('a message fails with its connection, which comes back by itself and at once for the next message', async () => {
  await logIn()
  const lost = sendText('lost')
  await settled()
  last().onClose('cut', 1006)
  await settled()
  expect(lost).toEqual([['fail', 'cut']])
  // The login holds and nothing has been reopened yet; the next message does that without waiting.
  expect([velmorImLoggedIn(), sockets.length]).toEqual([true, 1])

  const next = sendText('next')
  expect(sockets).toHaveLength(2)
  last().onClose('no network', 1006)
  await settled()
  expect(next).toEqual([['fail', 'no network']])

  // Nothing is sent this time: the third socket is opened by the passing of time alone.
  await vi.advanceTimersByTimeAsync(2000)
  expect(sockets).toHaveLength(3)
  last().onOpen()
  expect(last().sent).toMatchObject([{ type: 'login', userId: '7' }])
})

test('a connection that no longer answers is given up', async () => {
  await logIn()
  const sent = sendText('hello?')
  await vi.advanceTimersByTimeAsync(15_000)
  expect(sent).toEqual([['fail', 'no answer']])
  expect(last().close).toHaveBeenCalled()
})

// Close code 4001 ends the login, while 1006 above left it in place.
test.each([
  ['a refused signature', () => tell({ type: 'refused', message: '70003 wrong signature' })],
  ['being signed out everywhere', () => last().onClose('signed out', 4001)],
])('%s ends the login', async (_name, end) => {
  await logIn()
  end()
  // Far longer than the 2 seconds that brought a lost connection back above, so a single socket
  // means that no retry is coming.
  await vi.advanceTimersByTimeAsync(60_000)
  expect([velmorImLoggedIn(), sockets.length]).toEqual([false, 1])
})

test('a login that is refused fails, and is not tried again', async () => {
  const ends = login()
  last().onOpen()
  tell({ type: 'refused', message: '70003 wrong signature' })
  await vi.advanceTimersByTimeAsync(60_000)
  expect(ends).toEqual([['fail', '70003 wrong signature']])
  expect(sockets).toHaveLength(1)
})

test('messages wait to be taken, and never for another user', async () => {
  const arrive = (text: string) => tell({ type: 'message', msgKey: text, text })
  await logIn()
  arrive('before anybody asked')
  velmorImStartReceive()
  arrive('one')
  arrive('two')
  // "two" stays in the queue, so that the logout has something to drop.
  expect(JSON.parse(velmorImTakeReceived())).toEqual({ msgKey: 'one', text: 'one' })
  velmorImLogout()
  expect(velmorImTakeReceived()).toBe('')

  await logIn('9')
  // The logout also stopped the receiving, which a new login does not start again.
  arrive('before the next one asked')
  expect(velmorImTakeReceived()).toBe('')
})
