import { expect, test, vi } from 'vitest'
import { effectScope, nextTick } from 'vue'
import { saveTokens } from '@/api/tokens'
import { request } from '@/platform/network/request'
import { openSocket } from '@/platform/network/socket'
import { logout } from '@/stores/auth-hooks'
import { loadSession } from '@/stores/session'
import { useUnreadTotal } from './use-unread-total'

vi.mock('@/platform/device/badge', () => ({ setIconBadge: () => {} }))
vi.mock('@/platform/network/request', () => ({ request: vi.fn() }))
vi.mock('@/platform/network/socket', () => ({ openSocket: vi.fn() }))

const signIn = (user: string) => {
  saveTokens(user, `${user}-refresh`, 0, 0)
  return loadSession()
}

test('a count that comes after its user has signed out is not shown to the next one', async () => {
  const CHATS = '/common/messages/unread-count'
  let arrive = () => {}
  const calls: string[] = []
  vi.mocked(request).mockImplementation(async ({ url, headers }) => {
    const [path] = url.split('/api')[1]!.split('?')
    const user = headers!.Authorization!.replace('Bearer ', '')
    calls.push(`${path} ${user}`)
    if (path === CHATS && user === 'ann') await new Promise<void>((resolve) => (arrive = resolve))
    const count = user === 'ann' ? 7 : 2
    const data = path === CHATS ? { count } : { trade: 0, interact: 0, sys: 0, userType: 'buyer' }
    return { status: 200, headers: {}, body: JSON.stringify({ code: 0, data }) }
  })
  await signIn('ann')
  const scope = effectScope()
  const { unreadTotal, loadUnread } = scope.run(useUnreadTotal)!
  const ofAnn = loadUnread()
  logout()
  await nextTick()
  await signIn('bob')
  await expect.poll(() => unreadTotal.value).toBe(2)
  arrive()
  await ofAnn
  expect(unreadTotal.value).toBe(2)
  expect(calls.filter((call) => call.endsWith('ann'))).toHaveLength(3)
  scope.stop()
})

test('the number stays while the backend does not tell, and goes with its user', async () => {
  let isDown = false
  vi.mocked(request).mockImplementation(async () => {
    const data = { userType: 'buyer', count: 2, trade: 1, interact: 0, sys: 0 }
    const body = isDown ? { code: 500, message: 'Out of order' } : { code: 0, data }
    return { status: 200, headers: {}, body: JSON.stringify(body) }
  })
  await signIn('ann')
  const scope = effectScope()
  const { unreadTotal, loadUnread } = scope.run(useUnreadTotal)!
  await loadUnread()
  isDown = true
  await loadUnread()
  expect(unreadTotal.value).toBe(3)
  logout()
  expect(unreadTotal.value).toBe(0)
  scope.stop()
})

test('nothing is left to read for a dealer who turns out to be refused', async () => {
  let auditStatus = 1
  vi.mocked(request).mockImplementation(async () => {
    const data = { userType: 'dealer', dealer: { auditStatus }, count: 1, trade: 0, interact: 0 }
    return { status: 200, headers: {}, body: JSON.stringify({ code: 0, data }) }
  })
  await signIn('ann')
  const scope = effectScope()
  const { unreadTotal, loadUnread } = scope.run(useUnreadTotal)!
  await loadUnread()
  expect(unreadTotal.value).toBe(1)
  auditStatus = -1
  await loadSession()
  await expect.poll(() => unreadTotal.value).toBe(0)
  scope.stop()
})

test('a number that fails to come at first comes later', async () => {
  vi.useFakeTimers()
  let asked = 0
  vi.mocked(request).mockImplementation(async ({ url }) => {
    const data = { userType: 'buyer', count: 2, trade: 1, interact: 0, sys: 0 }
    const isBusy = url.includes('unread-by-cat') && asked++ === 0
    const body = isBusy ? { code: 500, message: 'Busy' } : { code: 0, data }
    return { status: 200, headers: {}, body: JSON.stringify(body) }
  })
  await signIn('ann')
  const scope = effectScope()
  const { unreadTotal, loadUnread } = scope.run(useUnreadTotal)!
  await loadUnread()
  await vi.advanceTimersByTimeAsync(2000)
  expect(unreadTotal.value).toBe(3)
  scope.stop()
  vi.useRealTimers()
})

test('a message that comes amid a count is counted', async () => {
  let arrive = () => {}
  vi.mocked(request).mockImplementation(async ({ url }) => {
    if (url.includes('unread-count')) await new Promise<void>((resolve) => (arrive = resolve))
    const data = { userType: 'buyer', count: 2, trade: 0, interact: 0, sys: 0 }
    return { status: 200, headers: {}, body: JSON.stringify({ code: 0, data }) }
  })
  await signIn('ann')
  const scope = effectScope()
  const { unreadTotal, loadUnread } = scope.run(useUnreadTotal)!
  const counted = loadUnread()
  await expect.poll(() => vi.mocked(openSocket).mock.lastCall).toBeTruthy()
  const { onMessage } = vi.mocked(openSocket).mock.lastCall![1]
  onMessage!('{"type":"new_message","data":{"conversationId":1,"unreadCount":3}}')
  arrive()
  await counted
  expect(unreadTotal.value).toBe(3)
  scope.stop()
})

test('a group of notices that is read elsewhere is not counted anew for each', async () => {
  let asked = 0
  let count = 100
  vi.mocked(request).mockImplementation(async ({ url }) => {
    if (url.includes('unread-count')) asked++
    const data = { userType: 'buyer', count, trade: 0, interact: 0, sys: 0 }
    return { status: 200, headers: {}, body: JSON.stringify({ code: 0, data }) }
  })
  await signIn('ann')
  const scope = effectScope()
  const { unreadTotal, loadUnread } = scope.run(useUnreadTotal)!
  await loadUnread()
  asked = 0
  const { onMessage } = vi.mocked(openSocket).mock.lastCall![1]
  while (count > 0) {
    count--
    onMessage!('{"type":"new_message"}')
  }
  await expect.poll(() => unreadTotal.value).toBe(0)
  expect(asked).toBeLessThan(3)
  scope.stop()
})
