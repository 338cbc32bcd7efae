import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { nextTick } from 'vue'
import { dragFinger, wait } from '../elements/testing'
import {
  onNotificationTap,
  pushClientId,
  registerPush,
  showPushInFront,
  takeLaunchPayload,
  unregisterPush,
} from './push'

/** The backend's end of each connection. */
class Backend extends EventTarget {
  /**
   * The number WebSocket.OPEN has in the standard, as is the 1 that `accept` sets; the stub
   * replaces the whole global, constants included.
   */
  static readonly OPEN = 1
  static connections: Backend[] = []
  readyState = 0
  received: unknown[] = []
  onopen?: () => void
  onmessage?: (event: { data: string }) => void
  onclose?: (event: { reason: string; code: number }) => void

  constructor(readonly url: URL) {
    super()
    Backend.connections.push(this)
  }
  accept() {
    this.readyState = 1
    this.onopen?.()
  }
  answer(frame: object) {
    this.onmessage?.({ data: JSON.stringify(frame) })
  }
  drop() {
    this.readyState = 3
    this.onclose?.({ reason: '', code: 1006 })
  }
  send(text: string) {
    this.received.push(JSON.parse(text))
  }
  /**
   * Unlike `drop`, this calls no `onclose`, so an ending by the app starts no reconnection here.
   */
  close() {
    this.readyState = 3
  }
}

const ACCESS = { url: 'https://example.com/push', appId: 7, key: 'k' }
const notice = (id: string) => ({
  type: 'notification',
  id,
  title: `Order ${id}`,
  body: 'Your car has left Shanghai',
  payload: `{"id":${id}}`,
})

async function register(clientId = 'c1') {
  // `registerPush` connects before it returns, so the newest connection is its own. The promise is
  // awaited only after the answer, since without one it would never settle.
  const result = registerPush(ACCESS)
  const backend = Backend.connections.at(-1)!
  backend.accept()
  backend.answer({ type: 'registered', clientId })
  expect(await result).toEqual({ code: 0, message: '' })
  return backend
}

beforeEach(() => void vi.stubGlobal('WebSocket', Backend))
// Unregistering comes first, while the faked clock that holds a reconnect timer is still in place.
// It also removes the stored id, so the next test registers with "". A payload not yet taken
// stays, so a test that taps must take it.
afterEach(() => {
  unregisterPush()
  showPushInFront(true)
  vi.useRealTimers()
  vi.unstubAllGlobals()
  Backend.connections = []
})

test('registers, keeps its id through a broken connection, and asks for a new one after the end', async () => {
  vi.useFakeTimers()
  const backend = await register()
  expect(backend.url.href).toBe('wss://example.com/push')
  expect(backend.received).toEqual([{ type: 'register', appId: 7, key: 'k', clientId: '' }])
  expect(pushClientId()).toBe('c1')

  backend.drop()
  vi.advanceTimersByTime(1000)
  const again = Backend.connections[1]!
  again.accept()
  expect(again.received).toMatchObject([{ clientId: 'c1' }])

  unregisterPush()
  expect(again.received.at(-1)).toEqual({ type: 'unregister' })
  expect(pushClientId()).toBe('')
  // Twice the longest wait of 30 seconds, so a reconnect timer left running would show as a third
  // connection.
  vi.advanceTimersByTime(60_000)
  expect(Backend.connections).toHaveLength(2)
  expect((await register('c2')).received).toMatchObject([{ clientId: '' }])
})

test('a refusal and a missing backend are told; only the second is tried again', async () => {
  vi.useFakeTimers()
  const refused = registerPush(ACCESS)
  Backend.connections[0]!.accept()
  Backend.connections[0]!.answer({ type: 'refused', code: 5, message: 'wrong key' })
  expect(await refused).toEqual({ code: 5, message: 'wrong key' })
  vi.advanceTimersByTime(60_000)
  expect(Backend.connections).toHaveLength(1)

  const missing = registerPush(ACCESS)
  Backend.connections[1]!.drop()
  expect(await missing).toMatchObject({ code: -1 })
  // Each failed attempt hands the doubled wait to the next. One millisecond before its time
  // nothing has connected; the last one brings the connection, which must drop as well to start
  // the next wait.
  for (const ms of [1000, 2000, 4000]) {
    vi.advanceTimersByTime(ms - 1)
    const before = Backend.connections.length
    vi.advanceTimersByTime(1)
    expect(Backend.connections).toHaveLength(before + 1)
    Backend.connections.at(-1)!.drop()
  }
})

/**
 * A hit test passes over what takes no pointer events, so this finds a banner only once it lies at
 * the point and its first second is over.
 */
const atFinger = () => document.elementFromPoint(195, 40)?.closest('button')

test('a banner that has just come leaves taps to what lies beneath', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const backend = await register()
  backend.answer(notice('1'))
  const takesTaps = () => getComputedStyle(document.querySelector('button')!).pointerEvents
  vi.advanceTimersByTime(999)
  await nextTick()
  expect(takesTaps()).toBe('none')
  vi.advanceTimersByTime(1)
  await nextTick()
  expect(takesTaps()).toBe('auto')
})

test('a tapped banner hands over its payload, once', async () => {
  const backend = await register()
  backend.answer(notice('1'))
  backend.answer(notice('2'))
  await wait(400)
  expect(page.getByRole('button').elements()).toHaveLength(1)
  await page.getByText('Order 2').click()
  expect(takeLaunchPayload()).toBe('{"id":2}')
  expect(takeLaunchPayload()).toBe('')

  const listener = vi.fn()
  const stop = onNotificationTap(listener)
  // With a listener present the payload goes to it alone and is not kept for `takeLaunchPayload`.
  backend.answer(notice('3'))
  await page.getByText('Order 3').click()
  stop()
  expect(listener).toHaveBeenCalledExactlyOnceWith('{"id":3}')
  expect(takeLaunchPayload()).toBe('')
  await expect.poll(() => document.querySelector('button')).toBeNull()
})

test('banners can be swiped away and switched off', async () => {
  const backend = await register()
  backend.answer(notice('1'))
  await expect.poll(atFinger).toBeTruthy()
  await dragFinger([195, 40], [195, 5])
  await expect.poll(() => document.querySelector('button')).toBeNull()
  expect(takeLaunchPayload()).toBe('')

  showPushInFront(false)
  backend.answer(notice('2'))
  expect(document.querySelector('button')).toBeNull()
})
