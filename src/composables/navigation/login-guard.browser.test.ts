import { nextTick, type Ref } from 'vue'
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import {
  goBack,
  openPage,
  relaunch,
  replacePage,
  startNavigation,
} from '@/platform/pages/navigation'
import { dialogs, pageStack } from '@/platform/pages/page-stack'
import { defineRoutes } from '@/platform/pages/route-table'
import { readText, writeText } from '@/platform/storage'
import { sessionLostHooks } from '@/stores/auth-hooks'
import {
  agreePrivacy,
  closeConsentDialog,
  consentChangeTick,
  consentDialogView,
  declinePrivacy,
  loadPrivacyConsent,
  openConsentDialog,
  privacyConsent,
  STORAGE_KEY_PRIVACY_CONSENT,
  STORAGE_KEY_PRIVACY_CONSENT_VERSION,
} from '@/stores/privacy-consent'
import { isGuest, isPendingDealer, sessionHasToken } from '@/stores/session'
import {
  PAGE_ACCOUNT_DELETE,
  PAGE_BUYER_SHELL,
  PAGE_LOGIN,
  PAGE_MERCHANT_CERTIFICATION,
  PAGE_PRIVACY_CONSENT,
  PAGE_RANK,
  PROTECTED_PAGES,
} from '@/utils/page-paths'
import { installLoginGuard, openLogin, requireLogin, requireLoginOnShow } from './login-guard'
import { setAppLogEnabled } from '../app-log/use-app-log'

vi.mock('@/platform/pages/browser-history', () => import('@/testing/still-history'))
vi.mock('@/stores/session', async () => {
  const { ref } = await import('vue')
  return {
    isGuest: ref(true),
    isPendingDealer: ref(false),
    sessionHasToken: ref(false),
    loadSession: vi.fn(),
  }
})
vi.mock('@/stores/auth-hooks', () => ({ sessionLostHooks: [] }))
vi.mock('../app-log/use-app-log', () => ({ setAppLogEnabled: vi.fn() }))

const guest = isGuest as Ref<boolean>
const ORDERS = '/pages/buyer/order/list/list?status=PAID&from=a%20b'
const ORDER_12 = '/pages/buyer/order/detail/detail?id=12'
const open = () => pageStack().map(({ route }) => route.split('/').at(-1))
const openDialogs = () => dialogs.value.map(({ route }) => `/${route}`)
const page = async () => ({ default: { render: () => null } })
const routes = [
  ...PROTECTED_PAGES,
  PAGE_BUYER_SHELL,
  PAGE_LOGIN,
  PAGE_MERCHANT_CERTIFICATION,
  PAGE_PRIVACY_CONSENT,
  PAGE_RANK,
].map((path) => ({ path: path.slice(1) }))
const pages = Object.fromEntries(routes.map(({ path }) => [path, page]))

beforeAll(() => {
  defineRoutes(routes, pages)
  startNavigation(PAGE_BUYER_SHELL, () => {})
  installLoginGuard()
  installLoginGuard()
})
beforeEach(async () => {
  agreePrivacy()
  vi.clearAllMocks()
  guest.value = true
  await relaunch(PAGE_BUYER_SHELL)
})
afterEach(() => {
  closeConsentDialog()
  vi.useRealTimers()
})

test.each([
  ['opened', openPage, ['shell', 'login']],
  ['put in the place of another', replacePage, ['shell', 'login']],
  ['relaunched', relaunch, ['list']],
])('a guest meets the login page where a page for users is %s', async (_, navigate, stack) => {
  await navigate(ORDERS)
  expect(open()).toEqual(stack)
  if (stack.length > 1) {
    expect(decodeURIComponent(pageStack().at(-1)!.query.redirect!)).toBe(ORDERS)
    expect(pageStack().at(-1)!.query.redirect).not.toMatch(/[/?&=]/)
  }
})

test('users open every page, guests those for everybody', async () => {
  expect(await openPage(PAGE_RANK)).toBe(true)
  guest.value = false
  expect(await openPage(ORDERS.slice(1))).toBe(true)
  expect(open()).toEqual(['shell', 'rank', 'list'])
})

test('a merchant who waits for the approval may delete the account, and is led to the certificate elsewhere', async () => {
  const session = [isPendingDealer, sessionHasToken] as Ref<boolean>[]
  session.forEach((state) => (state.value = true))
  await openPage(PAGE_ACCOUNT_DELETE)
  requireLoginOnShow()
  expect(open()).toEqual(['shell', 'account-delete'])
  expect([await openPage(ORDERS), requireLogin()]).toEqual([false, false])
  expect(open()).toEqual(['shell', 'account-delete', 'certification', 'certification'])
  session.forEach((state) => (state.value = false))
})

test('a merchant whose profile comes after the page, and tells that he waits, is led on from there, too', async () => {
  const isPending = isPendingDealer as Ref<boolean>
  guest.value = false
  await openPage('/pages/buyer/order/detail/detail?id=13')
  requireLoginOnShow()
  guest.value = isPending.value = true
  await expect.poll(open).toEqual(['shell', 'detail', 'certification'])
  isPending.value = false
})

test('the consent comes before the sign-in, which goes on after it', async () => {
  declinePrivacy()
  openLogin()
  expect(await openPage(`${PAGE_LOGIN.slice(1)}?redirect=x`)).toBe(false)
  expect(await openPage(ORDERS)).toBe(false)
  expect(requireLogin()).toBe(false)
  expect([open(), openDialogs()]).toEqual([['shell'], [PAGE_PRIVACY_CONSENT]])

  agreePrivacy()
  expect([open(), openDialogs()]).toEqual([['shell', 'login'], []])
  guest.value = false
  expect(requireLogin()).toBe(true)
  declinePrivacy()
  expect([requireLogin(), openDialogs()]).toEqual([false, [PAGE_PRIVACY_CONSENT]])
})

test('a guest who comes back without having signed in leaves the page', async () => {
  guest.value = false
  await openPage(ORDER_12)
  guest.value = true
  requireLoginOnShow()
  expect(open()).toEqual(['shell', 'detail', 'login'])
  await goBack()
  requireLoginOnShow()
  expect(open()).toEqual(['shell'])

  await relaunch(ORDER_12)
  requireLoginOnShow()
  await goBack()
  requireLoginOnShow()
  await expect.poll(open).toEqual(['shell'])

  await relaunch(ORDER_12)
  requireLoginOnShow()
  await goBack()
  guest.value = false
  requireLoginOnShow()
  guest.value = true
  requireLoginOnShow()
  expect(open()).toEqual(['detail', 'login'])
})

test('a session that ends under a page for users leads to the login page, once', async () => {
  const tellLost = () => sessionLostHooks.forEach((hook) => void hook())
  tellLost()
  expect(open()).toEqual(['shell'])

  guest.value = false
  await openPage(ORDER_12)
  requireLoginOnShow()
  declinePrivacy()
  await nextTick()
  guest.value = true
  // Without consent the page stays on top, and several calls find out about the end.
  tellLost()
  tellLost()
  await expect.poll(openDialogs).toEqual([PAGE_PRIVACY_CONSENT])
  expect(open()).toEqual(['shell', 'detail'])
})

test('an answer is stored for the version of the policy and switches the app log', () => {
  const ticks = consentChangeTick.value
  declinePrivacy()
  expect(privacyConsent.value).toBe('declined')
  agreePrivacy()
  expect(privacyConsent.value).toBe('agreed')
  expect(readText(STORAGE_KEY_PRIVACY_CONSENT)).toBe('agreed')
  expect(readText(STORAGE_KEY_PRIVACY_CONSENT_VERSION)).toBe('2026-10')
  expect(vi.mocked(setAppLogEnabled).mock.calls).toEqual([[false], [true]])
  expect(consentChangeTick.value).toBe(ticks + 2)
})

test('an answer to an older policy is none, and it is read once', () => {
  writeText(STORAGE_KEY_PRIVACY_CONSENT_VERSION, '2025-01')
  loadPrivacyConsent()
  expect(privacyConsent.value).toBe('')
  expect(vi.mocked(setAppLogEnabled).mock.calls).toEqual([[false]])
  agreePrivacy()
  writeText(STORAGE_KEY_PRIVACY_CONSENT, 'declined')
  loadPrivacyConsent()
  expect(privacyConsent.value).toBe('agreed')
})

test('a consent dialog that does not open is tried four times more, with the view last asked for', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const load = vi.fn(() => Promise.reject(new Error('offline')))
  defineRoutes(routes, { ...pages, [PAGE_PRIVACY_CONSENT.slice(1)]: load })
  openConsentDialog('policy')
  for (let step = 0; step < 20; step++) await vi.advanceTimersByTimeAsync(700)
  expect([load.mock.calls.length, openDialogs()]).toEqual([5, []])

  openConsentDialog('policy')
  await vi.advanceTimersByTimeAsync(100)
  defineRoutes(routes, pages)
  openConsentDialog('confirm')
  await vi.advanceTimersByTimeAsync(5000)
  expect([openDialogs(), consentDialogView.value]).toEqual([[PAGE_PRIVACY_CONSENT], 'confirm'])
  closeConsentDialog()
  expect([openDialogs(), consentDialogView.value]).toEqual([[], 'policy'])
})
