/*
 * Plays the server's side of useRealtimeEvents: the mocked openSocket records the handlers it is
 * given, and the tests call them to open, feed or break a connection. The listeners and the
 * current socket live in module variables that outlast a test, so each subscription runs in an
 * effect scope of its own, which is stopped before the next test begins.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope, nextTick, type Ref } from 'vue'
import { clearSessionTokens, saveTokens } from '@/api/tokens'
import { openSocket, type SocketHandlers } from '@/platform/network/socket'
import { isGuest } from '@/stores/session'
import { useRealtimeEvents } from './use-realtime-events'

vi.mock('@/platform/network/socket', () => ({ openSocket: vi.fn() }))
vi.mock('@/stores/session', async () => ({ isGuest: (await import('vue')).ref(false) }))

const guest = isGuest as Ref<boolean>
let sockets: (Required<SocketHandlers> & { url: string; close: () => void })[] = []
let scopes: (() => void)[] = []
const last = () => sockets.at(-1)!

function subscribe(...listeners: Parameters<typeof useRealtimeEvents>) {
  const scope = effectScope()
  scope.run(() => useRealtimeEvents(...listeners))
  const stop = () => scope.stop()
  scopes.push(stop)
  return stop
}

beforeEach(() => {
  vi.useFakeTimers()
  sockets = []
  vi.mocked(openSocket).mockImplementation((url, handlers) => {
    const socket = { url, close: vi.fn(), send: vi.fn() }
    sockets.push({ ...(handlers as Required<SocketHandlers>), ...socket })
    return socket
  })
  saveTokens('a b/c', 'r', 0, 0)
})
afterEach(() => {
  // The scopes stop first: with their watchers gone, resetting the guest flag cannot open another
  // socket. Stopping one a second time does nothing.
  scopes.forEach((stop) => stop())
  scopes = []
  guest.value = false
  clearSessionTokens()
  vi.useRealTimers()
})

test('all listeners share one socket, which closes with the last of them', () => {
  const [first, second] = [vi.fn(), vi.fn()]
  const stops = [subscribe(first), subscribe(second)]
  expect(sockets.map(({ url }) => url)).toEqual(['http://localhost/api/ws?token=a%20b%2Fc'])

  last().onOpen()
  last().onMessage('{"type":"notification","data":null,"more":1}')
  last().onMessage('{"type":"new_message","data":{"unreadCount":2}}')
  // What has no type, or one that is not a non-empty string, is dropped before a listener sees it;
  // broken JSON must not throw either.
  for (const frame of ['', '{', '[]', 'null', '{}', '{"type":""}', '{"type":5}']) {
    last().onMessage(frame)
  }
  const events = [
    [{ type: 'notification', data: null }],
    [{ type: 'new_message', data: { unreadCount: 2 } }],
  ]
  expect([first.mock.calls, second.mock.calls]).toEqual([events, events])

  stops[0]!()
  expect(last().close).not.toHaveBeenCalled()
  stops[1]!()
  expect(last().close).toHaveBeenCalledOnce()
  // A reconnect that was still planned would show here as a second socket.
  vi.runAllTimers()
  expect(sockets).toHaveLength(1)
})

test('a broken connection comes back after 1, 2, 4 … seconds, and tells each time that it is there', () => {
  const onReturn = vi.fn()
  subscribe(vi.fn(), onReturn)
  // None of these sockets opens, so the delay keeps doubling; 2 × 16 s would be 32 and is held at
  // 30.
  const waits = [1, 2, 4, 8, 16, 30, 30]
  for (const [index, seconds] of waits.entries()) {
    last().onClose('down', 1006)
    vi.advanceTimersByTime(seconds * 1000 - 1)
    expect(sockets).toHaveLength(index + 1)
    vi.advanceTimersByTime(1)
    expect(sockets).toHaveLength(index + 2)
  }
  // An open connection sets the delay back, so the next break is mended after 1000 ms again.
  last().onOpen()
  expect(onReturn).toHaveBeenCalledTimes(1)
  last().onClose('down', 1006)
  vi.advanceTimersByTime(1000)
  last().onOpen()
  expect(onReturn).toHaveBeenCalledTimes(2)
  expect(sockets).toHaveLength(waits.length + 2)
})

test('signing out closes the socket, and what it still tells counts for nothing', async () => {
  const listener = vi.fn()
  subscribe(listener)
  const old = last()
  clearSessionTokens()
  guest.value = true
  await nextTick()
  expect(old.close).toHaveBeenCalledOnce()

  saveTokens('next', 'r', 0, 0)
  guest.value = false
  await nextTick()
  expect(last().url).toMatch(/token=next$/)
  old.onMessage('{"type":"notification"}')
  // Were this close heeded, it would clear the current socket and plan a third one, which running
  // the timers would bring to light.
  old.onClose('late', 1006)
  vi.runAllTimers()
  expect([sockets.length, listener.mock.calls.length]).toEqual([2, 0])
})

test('a guest has no socket until signing in', async () => {
  clearSessionTokens()
  guest.value = true
  subscribe(vi.fn())
  expect(sockets).toEqual([])
  // The watcher follows the guest flag alone, so the token has to be there by the time it runs.
  saveTokens('token', 'r', 0, 0)
  guest.value = false
  await nextTick()
  expect(sockets).toHaveLength(1)
})
