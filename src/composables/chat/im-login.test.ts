/*
 * Drives the login to the messaging service through its outcomes: shared, lost, failed, blocked
 * for a while, and overtaken by a sign-out. The native module is replaced, and a test settles each
 * login itself through the callbacks it was given. The login state belongs to the module, so it is
 * reset before each test, and fake timers move the clock that the waiting times are measured by.
 */
import type { Ref } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fetchImUserSig } from '@/api/conversations'
import { velmorImLoggedIn, velmorImLogin, velmorImLogout } from '@/native-modules/velmor-im'
import { onNetworkReturn } from '@/platform/network/network-return'
import { isGuest, sessionUserId } from '@/stores/session'
import { ensureImLogin, resetImSession } from './im-login'

vi.mock('@/api/conversations', () => ({ fetchImUserSig: vi.fn() }))
vi.mock('@/native-modules/velmor-im', () => ({
  velmorImAvailable: () => true,
  velmorImLoggedIn: vi.fn(),
  velmorImLogin: vi.fn(),
  velmorImLogout: vi.fn(),
}))
vi.mock('@/platform/network/network-return', () => ({ onNetworkReturn: vi.fn() }))
vi.mock('@/stores/auth-hooks', () => ({ logoutHooks: [] }))
vi.mock('@/stores/session', async () => {
  const { ref } = await import('vue')
  return { isGuest: ref(false), sessionUserId: ref(7) }
})

/**
 * The callback is registered once, while im-login is imported. It has to be taken here, before
 * beforeEach clears the recorded calls.
 */
const [[networkReturns]] = vi.mocked(onNetworkReturn).mock.calls as [[() => void]]
const signIn = (userId: number) => {
  ;(isGuest as Ref<boolean>).value = userId === 0
  ;(sessionUserId as Ref<number>).value = userId
}

/** The outcomes of the native logins, to be settled by the test. */
const logins = () => vi.mocked(velmorImLogin).mock.calls.map(([options]) => options)

beforeEach(() => {
  vi.useFakeTimers()
  // Resetting also logs out, so it comes before the mocks are cleared; otherwise that logout would
  // be counted in the test.
  resetImSession()
  vi.clearAllMocks()
  signIn(7)
  vi.mocked(velmorImLoggedIn).mockReturnValue(true)
  vi.mocked(fetchImUserSig).mockImplementation(async () => ({
    sdkAppId: 1,
    userId: String(sessionUserId.value),
    userSig: 's',
  }))
})
afterEach(() => void vi.useRealTimers())

/**
 * Lets pending promises run without moving the clock, so that the signature arrives and the native
 * login is called.
 */
const settled = () => vi.advanceTimersByTimeAsync(0)

test('all who ask wait for one login, which then holds until the module has lost it', async () => {
  const asked = Promise.all(Array.from({ length: 10 }, ensureImLogin))
  await settled()
  expect(logins()).toMatchObject([{ userId: '7', userSig: 's' }])
  logins()[0]!.success()
  await asked
  await ensureImLogin()
  expect(logins()).toHaveLength(1)

  // The account still matches, but the module reports no login, so a new one starts with a new
  // signature.
  vi.mocked(velmorImLoggedIn).mockReturnValue(false)
  ensureImLogin().catch(() => {})
  await settled()
  expect(fetchImUserSig).toHaveBeenCalledTimes(2)
})

// Only a text that begins with a whole conflict code gets the long wait: "7000" is merely the
// start of one and waits 10 seconds.
test.each([
  ['70009 wrong app', 300_000],
  ['no answer', 10_000],
  ['7000', 10_000],
])('after "%s" no login is tried for %i ms', async (text, ms) => {
  const failed = expect(ensureImLogin()).rejects.toThrow(text)
  await settled()
  logins()[0]!.fail(text)
  await failed
  // One millisecond before the end the old error is still thrown without a request; at the exact
  // end nothing is left to wait.
  vi.advanceTimersByTime(ms - 1)
  await expect(ensureImLogin()).rejects.toThrow(text)
  expect(fetchImUserSig).toHaveBeenCalledTimes(1)
  vi.advanceTimersByTime(1)
  ensureImLogin().catch(() => {})
  expect(fetchImUserSig).toHaveBeenCalledTimes(2)
})

test('with the network the login may be tried again at once', async () => {
  vi.mocked(fetchImUserSig).mockRejectedValueOnce(new Error('offline'))
  await expect(ensureImLogin()).rejects.toThrow('offline')
  await expect(ensureImLogin()).rejects.toThrow('offline')
  // The second try above was turned down without a request. Clearing the wait makes this one the
  // second request.
  networkReturns()
  ensureImLogin().catch(() => {})
  expect(fetchImUserSig).toHaveBeenCalledTimes(2)
})

test('guests are not logged in', async () => {
  signIn(0)
  await expect(ensureImLogin()).rejects.toThrow('ERR_IM_NOT_LOGIN')
  expect(fetchImUserSig).not.toHaveBeenCalled()
})

test('a login that succeeds after its user has signed out is logged out again', async () => {
  // The expectation is attached before the login fails, so the rejection never goes unhandled.
  const late = expect(ensureImLogin()).rejects.toThrow('ERR_IM_NOT_LOGIN')
  await settled()
  signIn(0)
  resetImSession()
  // Forgets the logout made by the reset itself, so the one counted below comes from the late
  // login.
  vi.mocked(velmorImLogout).mockClear()
  logins()[0]!.success()
  await late
  expect(velmorImLogout).toHaveBeenCalledOnce()

  // The next user neither waits for it nor suffers from it.
  signIn(8)
  // The reset has let go of the old login, so user 8 starts their own, the second in the list.
  const next = ensureImLogin()
  await settled()
  logins()[1]!.success()
  await next
  expect(logins()[1]).toMatchObject({ userId: '8' })
})
