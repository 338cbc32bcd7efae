/*
 * Runs real calls, token renewals and sign-outs against an in-memory backend that stands in for
 * the platform's request function. Each test gets a new Backend, stores tokens through signIn() or
 * saveTokens(), and then compares the calls the backend has logged with the tokens, session refs
 * and end hooks that result. Answers can be held back, so that a sign-out or another user's
 * sign-in falls between a call and its answer. Importing session-check also sets the HTTP hooks
 * through which a refused call renews or ends the session. Tokens and session refs outlive a
 * single test, so they are emptied after each one.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { nextTick, watch } from 'vue'
import type { AuthProfile } from '@/api/auth'
import { sendRequest } from '@/api/http'
import {
  clearSessionTokens,
  getAccessToken,
  readStoredRefreshToken,
  renewTokens,
  saveTokens,
} from '@/api/tokens'
import { setLocale } from '@/locale/locale'
import { unregisterPush } from '@/platform/device/push'
import { showToast } from '@/platform/device/toast'
import { request, type HttpRequest } from '@/platform/network/request'
import { withTabLock } from '@/platform/tab-lock'
import { beforeLogoutHooks, logout, logoutHooks } from './auth-hooks'
import {
  isDealerAccount,
  isGuest,
  isMerchant,
  isNextUser,
  isPendingDealer,
  loadSession,
  resetSessionRefs,
  sessionHasToken,
  sessionLoaded,
  sessionNickname,
  sessionUserId,
} from './session'
import { recheckSession } from './session-check'
import { refreshBootstrap, refreshIfExpiring, refreshTokens } from './token-refresh'

// Vitest moves these mocks above the imports, so the session code gets them too. What lies between
// sendRequest() and the platform stays real.
vi.mock('@/platform/network/request', () => ({ request: vi.fn() }))
vi.mock('@/platform/tab-lock', () => ({ withTabLock: vi.fn() }))
vi.mock('@/platform/device/push', () => ({ unregisterPush: vi.fn() }))
vi.mock('@/platform/device/toast', () => ({ showToast: vi.fn() }))

const DAY_S = 24 * 60 * 60
/**
 * Goes by Date, so expiry times follow the clock when a test fakes it.
 */
const nowS = () => Math.floor(Date.now() / 1000)

/** A backend with its accounts: tokens are made of the user's name and a number, "ann-1", "ann-1-refresh". */
class Backend {
  /** Tokens that the backend accepts. */
  accepted = new Set<string>()
  calls: string[] = []
  /** What the next refreshes answer instead of new tokens. */
  refreshCodes: number[] = []
  /**
   * While this is set, each answer carries it as its x-auth-reason header, successful ones too.
   */
  reason = ''
  /**
   * Laid over the default profile, so a test names just the fields that matter to it.
   */
  profile: Partial<AuthProfile> = {}
  /**
   * Shared by all users: after "ann-1" the next pair is "bob-2", so no token is ever issued twice.
   */
  private count = 1
  /** Paths whose answers are on their way until they are let go. */
  private held = new Map<string, (() => void)[]>()

  /**
   * An arrow function, because it is handed to the mock without its object. The reply is worked
   * out before the wait: a held answer shows what the backend knew when the call came in, and any
   * tokens it contains are already accepted.
   */
  answer = async ({ url, json, headers }: HttpRequest) => {
    // Drops what comes before the path, up to and including "/api", and the query, so
    // "/api/user/orders?page=1" is logged as "/user/orders".
    const path = url.replace(/^.*\/api|\?.*$/g, '')
    const token = headers!.Authorization!.replace('Bearer ', '')
    this.calls.push(`${path} ${token}`.trim())
    const reply = this.replyTo(path, token, json as { refreshToken: string })
    const waiting = this.held.get(path)
    // A held call puts its own resolver in the list; hold() returns the function that runs them
    // all.
    if (waiting) await new Promise<void>((go) => waiting.push(go))
    const headersOut: Record<string, string> = this.reason ? { 'x-auth-reason': this.reason } : {}
    return { status: 200, headers: headersOut, body: JSON.stringify(reply) }
  }

  /**
   * Sign-out always succeeds and a refresh has its own rules. Any other path needs an accepted
   * token and answers with the profile of that token's user, so the nickname in an order's answer
   * tells as whom it ran.
   */
  private replyTo(path: string, token: string, body?: { refreshToken: string }) {
    if (path === '/common/auth/logout') return { code: 0 }
    if (path.startsWith('/common/auth/refresh')) {
      // A code set by the test wins and leaves the sent token accepted, so a later attempt can
      // still succeed. Without one, the token is used up by delete(): sending it a second time
      // gives 401.
      const code = this.refreshCodes.shift()
      const sent = path.endsWith('bootstrap') ? token : body!.refreshToken
      if (code || !this.accepted.delete(sent)) return { code: code || 401 }
      return { code: 0, data: this.tokensOf(sent.split('-')[0]!) }
    }
    if (!this.accepted.has(token)) return { code: 401, message: 'Please sign in' }
    const [user] = token.split('-')
    const userId = user === 'ann' ? 1 : 2
    return { code: 0, data: { userId, nickname: user, userType: 'buyer', ...this.profile } }
  }

  /**
   * Makes a pair that the backend accepts but does not store it on the device, as when another tab
   * or a refresh has obtained it.
   */
  tokensOf(user: string) {
    const token = `${user}-${this.count++}`
    this.accepted.add(token).add(`${token}-refresh`)
    return {
      token,
      refreshToken: `${token}-refresh`,
      accessExpiresAt: nowS() + 30 * DAY_S,
      refreshExpiresAt: 0,
    }
  }

  /**
   * Stores a new pair as a sign-in would. The default of 30 days is far above the three days below
   * which tokens are renewed early, so no refresh comes unasked.
   */
  signIn(user: string, expiresIn = 30 * DAY_S) {
    const { token, refreshToken } = this.tokensOf(user)
    saveTokens(token, refreshToken, nowS() + expiresIn, 0)
    return token
  }

  /**
   * Holds back the answers for a path until the returned function is called. That function also
   * waits a moment, so that the code under test has dealt with them.
   */
  hold(path: string) {
    const waiting: (() => void)[] = []
    this.held.set(path, waiting)
    return async () => {
      // A second hold on the same path replaces the first in the map. Letting the older one go
      // must not lift the newer, yet its own calls are still answered.
      if (this.held.get(path) === waiting) this.held.delete(path)
      waiting.forEach((go) => go())
      await settled()
    }
  }

  /**
   * Compares beginnings, so the path of a refresh also finds the calls to its bootstrap variant.
   */
  callsOf(path: string) {
    return this.calls.filter((call) => call.startsWith(path))
  }
}

/**
 * Lets pending promises run for 5 real milliseconds. With a faked setTimeout it would not end by
 * itself, so tests that fake it advance the timers instead.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve, 5))
const order = { url: '/user/orders', method: 'POST' } as const
const REFRESH = '/common/auth/refresh'

let backend: Backend
/**
 * Registered once for the whole run; its call count tells how often a session has ended.
 */
const onEnd = vi.fn()
logoutHooks.push(onEnd)

// The text of a toast is compared in English.
beforeAll(() => setLocale('en'))
// Tests replace these implementations, and clearing the mocks afterwards does not bring them back,
// so they are set anew each time. The lock runs its task at once, as if no other tab held it.
beforeEach(() => {
  backend = new Backend()
  vi.mocked(request).mockImplementation(backend.answer)
  vi.mocked(withTabLock).mockImplementation((_, task) => task())
})
afterEach(() => {
  vi.useRealTimers()
  clearSessionTokens()
  resetSessionRefs()
  vi.clearAllMocks()
})

test('ten calls in flight with an expired token give one refresh and ten answers', async () => {
  // Just the access token is refused; its refresh token stays accepted, so the session can be
  // renewed.
  backend.accepted.delete(backend.signIn('ann'))
  const slowOrder = { ...order, url: '/user/slow' }
  const arrive = backend.hold(slowOrder.url)
  const calls = [order, order, order, order, order, order, order, order, order, slowOrder]
  const answers = Promise.all(calls.map((call) => sendRequest(call)))
  await settled()
  // This 401 arrives when the others have long been answered.
  await arrive()

  expect(await answers).toHaveLength(10)
  expect(backend.callsOf(REFRESH)).toHaveLength(1)
  // Ten refused calls, one refresh and ten repeats make 21. The slow call finds new tokens when
  // its 401 arrives and is repeated without a refresh of its own.
  expect(backend.calls).toHaveLength(1 + 2 * 10)
  expect(readStoredRefreshToken()).toBe(`${getAccessToken()}-refresh`)
  expect(showToast).not.toHaveBeenCalled()
})

test('a frozen account ends the session once, with its reason, for all calls in flight', async () => {
  backend.signIn('ann')
  await loadSession()
  // The refresh token is refused as well, which is what ends a session; a refused access token
  // alone leads to a renewal.
  backend.accepted.clear()
  backend.reason = 'frozen'
  const calls = [order, order, order].map((call) => sendRequest(call))
  for (const call of calls) await expect(call).rejects.toMatchObject({ code: 401 })

  expect([getAccessToken(), readStoredRefreshToken(), sessionUserId.value]).toEqual(['', '', 0])
  expect([isGuest.value, sessionLoaded.value]).toEqual([true, true])
  expect(onEnd).toHaveBeenCalledTimes(1)
  expect(unregisterPush).toHaveBeenCalledTimes(1)
  expect(showToast).toHaveBeenLastCalledWith('Your account has been frozen. Please contact support')
})

test('a call that is refused with new tokens as well ends the session', async () => {
  const token = backend.signIn('ann')
  backend.accepted.delete(token)
  // Replaced after the sign-in, so the refresh hands out a token that was never added to the
  // accepted ones. The repeated call then gets 401 again, and no second refresh may follow.
  vi.spyOn(backend, 'tokensOf').mockReturnValue({
    token: 'useless',
    refreshToken: 'r',
    accessExpiresAt: 0,
    refreshExpiresAt: 0,
  })
  await expect(sendRequest(order)).rejects.toMatchObject({ code: 401 })
  expect(backend.calls).toEqual([
    `/user/orders ${token}`,
    `${REFRESH} ${token}`,
    '/user/orders useless',
  ])
  expect(getAccessToken()).toBe('')
})

test('a call refused with tokens that were renewed meanwhile leaves the session alone', async () => {
  backend.accepted.delete(backend.signIn('ann'))
  const answers = vi.mocked(request).getMockImplementation()!
  vi.mocked(request).mockImplementation(async (options) => {
    // Counted before the call is logged: 0 at the first attempt and 1 at the repeat.
    const isReplay = backend.callsOf(order.url).length === 1 && options.url.includes(order.url)
    if (isReplay) backend.accepted.delete(getAccessToken())
    const answer = await answers(options)
    // The repeat has been refused, but newer tokens are stored before its answer gets back. The
    // 401 thus concerns tokens that are no longer current: the call fails, and the session must
    // stay.
    if (isReplay) {
      const { token, refreshToken } = backend.tokensOf('ann')
      renewTokens(token, refreshToken, 0, 0)
    }
    return answer
  })
  await expect(sendRequest(order)).rejects.toMatchObject({ code: 401 })
  expect(getAccessToken()).toMatch('ann')
})

// The last column is the number of refresh attempts: 400 and 430 are final at once, while 503, 429
// and 51 are worth two more. None of them says that the tokens are invalid, so the user stays
// signed in.
test.each([
  ['the backend is out of order', [400], 1],
  ['the account is disabled', [430], 1],
  ['the backend stays busy', [503, 429, 51], 3],
])('when %s, a refused call fails and the session stays', async (_, codes, attempts) => {
  vi.useFakeTimers()
  const token = backend.signIn('ann')
  backend.accepted.delete(token)
  backend.refreshCodes = codes
  // The expectation is attached before the clock moves, so the rejection is handled when it comes.
  // The caller sees the 401 of the call itself, not the code of the refresh.
  const call = expect(sendRequest(order)).rejects.toMatchObject({ code: 401 })
  await vi.advanceTimersByTimeAsync(2000)
  await call
  expect(backend.callsOf(REFRESH)).toHaveLength(attempts)
  expect(getAccessToken()).toBe(token)
  expect(onEnd).not.toHaveBeenCalled()
})

test('a refresh is tried again after 300 and 800 ms, but not after 15 seconds', async () => {
  vi.useFakeTimers()
  backend.signIn('ann')
  const times: number[] = []
  const start = Date.now()
  backend.refreshCodes = [500, 500]
  vi.mocked(request).mockImplementation((options) => {
    times.push(Date.now() - start)
    return backend.answer(options)
  })
  const result = refreshTokens()
  await vi.advanceTimersByTimeAsync(1100)
  expect(await result).toBe('ok')
  // The second wait starts after the second failure: 300 + 800 = 1100.
  expect(times).toEqual([0, 300, 1100])

  // Stays silent for as long as the caller allows. Such attempts use up the time for a refresh, so
  // two are made here where quick failures get three.
  const silent = vi.fn(async ({ timeout }: HttpRequest) => {
    await new Promise((resolve) => setTimeout(resolve, timeout))
    return { error: 'timeout' }
  })
  vi.mocked(request).mockImplementation(silent)
  const failed = refreshTokens()
  await vi.advanceTimersByTimeAsync(20_000)
  expect(await failed).toBe('failed')
  expect(silent).toHaveBeenCalledTimes(2)
})

test('a write that one user has sent never runs as another', async () => {
  const token = backend.signIn('ann')
  backend.accepted.delete(token)
  const arrive = backend.hold(order.url)
  const write = expect(sendRequest(order)).rejects.toMatchObject({ code: 401 })
  await settled()
  // The write is still on its way with ann's token. Its 401 arrives when bob's tokens are stored,
  // and repeating it with those would place ann's order in bob's name.
  logout()
  backend.signIn('bob')
  await arrive()
  await write
  expect(backend.callsOf(order.url)).toEqual([`/user/orders ${token}`])
  expect(getAccessToken()).toMatch('bob')
  expect(onEnd).toHaveBeenCalledTimes(1)
})

test('a guest’s refused call does not end the session that has begun meanwhile', async () => {
  const arrive = backend.hold(order.url)
  // The call has to go out without a token although bob signs in right after it: with his token
  // the backend would accept it, and the expected 401 would not come.
  const call = expect(sendRequest(order)).rejects.toMatchObject({ code: 401 })
  backend.signIn('bob')
  await arrive()
  await call
  expect(getAccessToken()).toMatch('bob')
})

test('a refresh that ends after the sign-out brings nobody back', async () => {
  backend.accepted.delete(backend.signIn('ann'))
  const arrive = backend.hold(REFRESH)
  const write = expect(sendRequest(order)).rejects.toMatchObject({ code: 401 })
  await settled()
  logout()
  // The backend has already issued a new pair for ann, so this is a successful refresh, and its
  // tokens must be dropped.
  await arrive()
  await write
  expect([getAccessToken(), isGuest.value]).toEqual(['', true])
})

test('a refresh of the user before neither touches nor blocks the next one’s session', async () => {
  backend.accepted.delete(backend.signIn('ann'))
  const arrive = backend.hold(REFRESH)
  void refreshTokens()
  logout()
  backend.accepted.delete(backend.signIn('bob'))
  const call = sendRequest<AuthProfile>(order)
  // The hold is still in force and catches the refresh that bob's call needs. That call must wait
  // for his own refresh, not take over the result of ann's.
  await settled()
  await arrive()
  expect(await call).toMatchObject({ nickname: 'bob' })
  expect(getAccessToken()).toMatch('bob')
})

test('a tab that waited while another renewed the tokens goes on with those', async () => {
  backend.accepted.delete(backend.signIn('ann'))
  // Another tab's renewal happens just before the lock is granted. The task has to look at the
  // stored tokens again, or it would send a refresh that is no longer needed.
  vi.mocked(withTabLock).mockImplementation(async (_, task) => {
    const { token, refreshToken } = backend.tokensOf('ann')
    renewTokens(token, refreshToken, 0, 0)
    return task()
  })
  await expect(sendRequest(order)).resolves.toMatchObject({ nickname: 'ann' })
  expect(backend.callsOf(REFRESH)).toEqual([])
})

test('a tab that sleeps in the middle of a refresh does not keep the others waiting for ever', async () => {
  vi.useFakeTimers()
  backend.accepted.delete(backend.signIn('ann'))
  // A lock that is never granted. The answer for ann can come only after a refresh, so after 15
  // seconds that must go ahead without the lock.
  vi.mocked(withTabLock).mockReturnValue(new Promise(() => {}))
  const call = sendRequest(order)
  await vi.advanceTimersByTimeAsync(15_000)
  await expect(call).resolves.toMatchObject({ nickname: 'ann' })
})

test.each([
  ['nobody knows how long', undefined, 'ok'],
  ['less than three days', 3 * DAY_S - 1, 'ok'],
  ['three days', 3 * DAY_S, 'skipped'],
])('tokens with %s left: %s', async (_, left, result) => {
  // The clock stands still, so the one second between the last two rows cannot slip away between
  // saving and checking.
  vi.useFakeTimers()
  const { token, refreshToken } = backend.tokensOf('ann')
  // 0 stands for an unknown expiry, which counts as a reason to renew.
  saveTokens(token, refreshToken, left === undefined ? 0 : nowS() + left, 0)
  expect(await refreshIfExpiring()).toBe(result)
})

test('an access token that came alone is exchanged for a pair', async () => {
  expect(await refreshBootstrap()).toBe('skipped')
  const { token } = backend.tokensOf('ann')
  saveTokens(token, '', 0, 0)
  // An ordinary refresh needs a refresh token and there is none yet. Once the exchange has brought
  // one, the bootstrap has nothing left to do.
  expect(await refreshTokens()).toBe('skipped')
  expect(await refreshBootstrap()).toBe('ok')
  expect(readStoredRefreshToken()).toMatch(/^ann-\d-refresh$/)
  expect(await refreshBootstrap()).toBe('skipped')
})

const dealer = (auditStatus: number) => ({ dealer: { auditStatus } as AuthProfile['dealer'] })

// A dealer without a record, or with audit status 0, is pending and still treated as a guest
// although his profile is loaded; status 1 makes him a merchant. A sub-account is a merchant even
// at status 0.
test.each<[Partial<AuthProfile>, object]>([
  [{ userType: 'buyer' }, { account: false, merchant: false, pending: false, guest: false }],
  [{ userType: 'dealer' }, { account: true, merchant: false, pending: true, guest: true }],
  [
    { userType: 'dealer', ...dealer(0) },
    { account: true, merchant: false, pending: true, guest: true },
  ],
  [
    { userType: 'dealer', ...dealer(1) },
    { account: true, merchant: true, pending: false, guest: false },
  ],
  [
    { userType: 'sub_account', ...dealer(0) },
    { account: true, merchant: true, pending: false, guest: false },
  ],
])('the profile %j makes the roles %j', async (profile, roles) => {
  backend.signIn('ann')
  backend.profile = profile
  expect(await loadSession()).toBe(true)
  expect({
    account: isDealerAccount.value,
    merchant: isMerchant.value,
    pending: isPendingDealer.value,
    guest: isGuest.value,
  }).toEqual(roles)
})

test('a known profile outlives a failed load; a sign-in whose profile fails makes nobody signed in', async () => {
  backend.signIn('ann')
  // The failure is in the body: the HTTP status is 200, and code 500 makes the load fail.
  const offline = vi.fn(async () => ({ status: 200, headers: {}, body: '{"code":500}' }))
  vi.mocked(request).mockImplementation(offline)
  expect(await loadSession()).toBe(false)
  expect([isGuest.value, sessionLoaded.value]).toEqual([true, true])
  expect(getAccessToken()).toMatch('ann')

  vi.mocked(request).mockImplementation(backend.answer)
  const next = loadSession()
  // Tokens alone do not make a user: he stays a guest until the profile has come.
  expect(isGuest.value).toBe(true)
  expect(await next).toBe(true)
  vi.mocked(request).mockImplementation(offline)
  // True although the request failed, because the profile from the load before is kept.
  expect(await loadSession()).toBe(true)
  expect([isGuest.value, sessionNickname.value]).toEqual([false, 'ann'])
})

/** The app starts anew with ann's tokens, which the backend may no longer accept. */
async function startWithTokens(isExpired = false) {
  // Fresh modules have none of the refs that the imports at the top share. The tokens are saved
  // before the session is imported, so it finds them as it would at a real start. Callers must use
  // the returned functions, not those imported above.
  vi.resetModules()
  const { token, refreshToken } = backend.tokensOf('ann')
  if (isExpired) backend.accepted.delete(token)
  const tokens = await import('@/api/tokens')
  tokens.saveTokens(token, refreshToken, nowS() + 30 * DAY_S, 0)
  const session = await import('./session')
  const { recheckSession } = await import('./session-check')
  return { ...session, recheckSession }
}

// "awaited" means that the tokens are kept and the profile is asked for again later; "guest" means
// that the question is settled at once. Busy answers and failed renewals lead to the first,
// refusals to the second.
test.each<[string, { profileCode?: number; refreshCodes?: number[] }, 'awaited' | 'guest']>([
  ['the backend is busy', { profileCode: 503 }, 'awaited'],
  ['the backend refuses', { profileCode: 403 }, 'guest'],
  ['the tokens cannot be renewed now', { refreshCodes: [51, 51, 51] }, 'awaited'],
  ['the account is disabled', { refreshCodes: [430] }, 'guest'],
  ['the tokens are refused', { refreshCodes: [401] }, 'guest'],
])('who starts the app while %s is %s', async (_, { profileCode, refreshCodes }, state) => {
  vi.useFakeTimers()
  const session = await startWithTokens(Boolean(refreshCodes))
  backend.refreshCodes = refreshCodes ?? []
  // The first two profile requests fail and the third is answered, so an awaited session needs
  // more than one further attempt.
  let failures = profileCode ? 2 : 0
  vi.mocked(request).mockImplementation(async (options) => {
    if (!options.url.includes('/auth/me') || failures-- <= 0) return backend.answer(options)
    return { status: 200, headers: {}, body: JSON.stringify({ code: profileCode }) }
  })
  const known = vi.fn()
  void session.knownUserId().then(known)
  void session.recheckSession()
  // Long enough for all three attempts of a refresh, at 0, 300 and 1100 ms, which use up the three
  // codes 51.
  await vi.advanceTimersByTimeAsync(1999)

  const isGuest = state === 'guest'
  expect(session.isGuest.value).toBe(isGuest)
  expect(session.sessionHasToken.value).toBe(!isGuest)
  expect(session.sessionLoaded.value).toBe(isGuest)
  // An empty list means that the promise is still open; [[0]] means that it has told that nobody
  // is signed in.
  expect(known.mock.calls).toEqual(isGuest ? [[0]] : [])

  await vi.advanceTimersByTimeAsync(60_000)
  expect(known.mock.calls).toEqual([[isGuest ? 0 : 1]])
  expect(session.sessionNickname.value).toBe(isGuest ? '' : 'ann')
  // Nobody asks on when it is known.
  vi.mocked(request).mockClear()
  await vi.advanceTimersByTimeAsync(10 * 60_000)
  expect(request).not.toHaveBeenCalled()
})

test('of two profile loads the later one counts, whichever ends first', async () => {
  const ME = '/common/auth/me'
  backend.signIn('ann')
  const arrive = backend.hold(ME)
  const old = loadSession()
  await settled()
  const answers = vi.mocked(request).getMockImplementation()!
  // Answers at once and past the backend, while the first load still waits there with the nickname
  // "ann". That older answer arrives last and must not replace "Anna".
  vi.mocked(request).mockImplementation(async () => ({
    status: 200,
    headers: {},
    body: JSON.stringify({ code: 0, data: { userId: 1, nickname: 'Anna' } }),
  }))
  await loadSession()
  vi.mocked(request).mockImplementation(answers)
  await arrive()
  await old
  expect(sessionNickname.value).toBe('Anna')
})

test('a profile that fails to load after the sign-out does not sign the next user out', async () => {
  backend.accepted.delete(backend.signIn('ann'))
  const arrive = backend.hold('/common/auth/me')
  const old = loadSession()
  await settled()
  logout()
  backend.signIn('bob')
  // Ann's 401 stays in the first hold, and bob's profile goes into this one. His is let go first,
  // so her failure meets a session that is fully loaded.
  const arriveNext = backend.hold('/common/auth/me')
  void loadSession()
  await arriveNext()
  await arrive()
  await old
  expect([sessionHasToken.value, sessionNickname.value]).toEqual([true, 'bob'])
})

test('a profile that comes after the sign-out belongs to nobody', async () => {
  backend.signIn('ann')
  const arrive = backend.hold('/common/auth/me')
  const load = loadSession()
  await settled()
  logout()
  await arrive()
  // The backend did answer with ann's profile; false says that it was not taken over.
  expect(await load).toBe(false)
  expect([sessionHasToken.value, sessionUserId.value]).toEqual([false, 0])
})

test('signing out runs the hooks before with the token, the others without, and tells the backend', async () => {
  const logged = vi.spyOn(console, 'error').mockImplementation(() => {})
  const token = backend.signIn('ann')
  const device = { url: '/user/push-device', method: 'DELETE', outlivesSession: true } as const
  // One hook throws, one rejects and one sends a request. The first two must not keep the third
  // from running or the sign-out from finishing.
  const hooks = [
    () => {
      throw new Error('no push')
    },
    () => Promise.reject(new Error('no answer')),
    () => sendRequest<void>(device),
  ]
  beforeLogoutHooks.push(...hooks)
  const arrive = backend.hold(device.url)
  onEnd.mockImplementationOnce(() => {
    expect(getAccessToken()).toBe('')
  })
  logout()
  // The array is shared with the later sign-out and the other tests. logout() must have picked the
  // hooks up before it returns.
  beforeLogoutHooks.splice(0)
  await settled()
  expect(onEnd).toHaveBeenCalledTimes(1)
  // The backend must not end the session before it has done what the hooks ask for.
  expect(backend.calls).toEqual([`/user/push-device ${token}`])
  backend.signIn('bob')
  await arrive()
  // No token follows the path, though bob is signed in by now: ann's sign-out must not be sent
  // with his.
  expect(backend.calls.slice(1)).toEqual(['/common/auth/logout'])
  clearSessionTokens()
  expect(logged.mock.calls).toEqual([
    ['[auth] before-logout hook failed: no push'],
    ['[auth] before-logout hook failed: no answer'],
  ])
  logged.mockRestore()

  // Nobody is signed in any more, so the backend has nothing to be told and the count stays at
  // two.
  logout()
  await settled()
  expect(backend.calls).toHaveLength(2)
})

test('coming to the front renews tokens and profile, every 15 seconds at most', async () => {
  // Just the date is faked: it stands still until it is set, while timers and promises run as
  // usual.
  vi.useFakeTimers({ toFake: ['Date'] })
  // Without tokens this must not count as a recheck, or the next one, at the same moment, would be
  // skipped.
  await recheckSession()
  expect(backend.calls).toEqual([])

  backend.signIn('ann', DAY_S)
  // One day left is below three, so the tokens are renewed before the profile is read. The second
  // call comes 0 ms after the first and does nothing.
  await Promise.all([recheckSession(), recheckSession()])
  expect(backend.calls.map((call) => call.split(' ')[0])).toEqual([REFRESH, '/common/auth/me'])
  expect(sessionNickname.value).toBe('ann')

  // The user has set the clock back.
  vi.setSystemTime(Date.now() - 3_600_000)
  backend.calls.length = 0
  await recheckSession()
  expect(backend.calls).not.toEqual([])

  // A phone can be back before its network: that hurts nobody who is known.
  vi.setSystemTime(Date.now() + 15_000)
  vi.mocked(request).mockClear().mockResolvedValueOnce({ error: 'no network yet' })
  await recheckSession()
  // The tokens have 30 days left by now, so the profile is the one thing asked for.
  expect(vi.mocked(request).mock.calls).toHaveLength(1)
  expect(showToast).not.toHaveBeenCalled()

  vi.setSystemTime(Date.now() + 15_000)
  backend.accepted.clear()
  // The same tokens with an unknown expiry, so the recheck attempts a refresh while the call is
  // being refused as well. Both learn of the end, but it may be announced once only.
  renewTokens(getAccessToken(), readStoredRefreshToken(), 0, 0)
  const call = expect(sendRequest(order)).rejects.toBeDefined()
  await Promise.all([recheckSession(), call])
  expect([getAccessToken(), isGuest.value]).toEqual(['', true])
  expect(onEnd).toHaveBeenCalledTimes(1)
})

test('a tab that comes to the front shows who has signed in or out in another one', async () => {
  backend.signIn('ann')
  await loadSession()
  const seen: boolean[] = []
  const stop = watch(isGuest, (guest) => seen.push(guest))

  // Another tab writes to the same storage.
  backend.signIn('bob')
  await recheckSession()
  await nextTick()
  expect([sessionNickname.value, onEnd.mock.calls.length]).toEqual(['bob', 1])
  // The guest state in between is seen because the recheck waits a tick after ending ann's
  // session. Without that wait the watcher would find the same value as before and not run.
  expect(seen).toEqual([true, false])

  clearSessionTokens()
  await recheckSession()
  await nextTick()
  expect([isGuest.value, onEnd.mock.calls.length, seen.at(-1)]).toEqual([true, 2, true])
  stop()
})

test('who signs in again is told from the next user', async () => {
  const nexts: boolean[] = []
  for (const user of ['ann', 'ann', 'bob', 'bob', 'ann']) {
    backend.signIn(user)
    await loadSession()
    // A second load in the same session must not turn the next user into a returning one.
    await loadSession()
    nexts.push(isNextUser())
    clearSessionTokens()
    resetSessionRefs()
  }
  // The first entry depends on who was signed in during earlier tests, so it is left out. The rest
  // compares neighbours: ann after ann, bob after ann, bob after bob, ann after bob.
  expect(nexts.slice(1)).toEqual([false, true, false, true])
})
