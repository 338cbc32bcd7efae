import { watch } from 'vue'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import {
  addNavigationInterceptor,
  goBack,
  openPage,
  relaunch,
  type NavigationRequest,
} from '@/platform/pages/navigation'
import { onAnyPageShow, pageStack, type StackedPage } from '@/platform/pages/page-stack'
import { sessionLostHooks } from '@/stores/auth-hooks'
import {
  CONSENT_AGREED,
  CONSENT_VIEW_POLICY,
  consentChangeTick,
  openConsentDialog,
  privacyConsent,
} from '@/stores/privacy-consent'
import { isGuest, isPendingDealer } from '@/stores/session'
import {
  PAGE_BUYER_SHELL,
  PAGE_LEGAL,
  PAGE_LOGIN,
  PAGE_MERCHANT_CERTIFICATION,
  type LEGAL_DOC_PRIVACY,
  type LEGAL_DOC_TERMS,
} from '@/utils/page-paths'
import { pageUrl } from '@/utils/page-url'
import { routeOf } from '@/utils/routes'
import { lacksUser } from '../loading/lacks-user'

const showLoginPage = (url: string) => void openPage(url, { animation: 'slide-in-bottom' })

/** Opens the login page; after signing in the user goes on to the redirect or the tab, when there is one. */
export const openLogin = (redirect = '', tab = '') =>
  showLoginPage(pageUrl(PAGE_LOGIN, { redirect, tab }))

export function openLegalDoc(doc: typeof LEGAL_DOC_PRIVACY | typeof LEGAL_DOC_TERMS): void {
  void openPage(pageUrl(PAGE_LEGAL, { doc }))
}

const hasAgreed = () => privacyConsent.value === CONSENT_AGREED

/** The path of a navigation's target as the page constants have it. */
const pathOf = (url: string) => url.replace(/^\/?/, '/').split('?')[0]!

const isLoginPageUrl = (url: string) => pathOf(url) === PAGE_LOGIN

/** A merchant who waits for the approval has signed in already: what is missing is the certificate. */
function askForUser(redirect?: string, tab?: string): void {
  if (isPendingDealer.value) void openPage(PAGE_MERCHANT_CERTIFICATION)
  else openLogin(redirect, tab)
}

/** Whether a navigation must not go on. The user then sees what stands before it: the consent, or the login page. */
export function guardNavigation(url: string): boolean {
  if (isLoginPageUrl(url) && !hasAgreed()) {
    openConsentDialog(CONSENT_VIEW_POLICY, () => showLoginPage(url))
    return true
  }
  if (lacksUser(routeOf(url)?.needs)) {
    askForUser(url)
    return true
  }
  return false
}

let loginGuardInstalled = false

/** Guards the pages that the table of pages keeps for users, for the rest of the run. */
export function installLoginGuard(): void {
  if (loginGuardInstalled) return
  loginGuardInstalled = true
  const interceptor = ({ url }: NavigationRequest) => !guardNavigation(url)
  addNavigationInterceptor('forward', interceptor)
  addNavigationInterceptor('redirect', interceptor)
  onAnyPageShow(requireLoginOnShow)
  sessionLostHooks.push(requireLoginOnLoss)
  // Only the profile tells of a merchant who is not approved, and it may come after the page.
  watch(isPendingDealer, (isPending) => isPending && requireLoginOnLoss())
  watch(consentChangeTick, () => {
    const needs = routeOf(pageStack().at(-1)?.route ?? '')?.needs
    if (!hasAgreed() && lacksUser(needs)) leaveGuardedPage()
  })
}

/**
 * For actions: true when the user is signed in; else shows what is missing, the consent or the login page.
 *
 * @param tab the tab of the buyer's shell that is asked for
 */
export function requireLogin(tab = ''): boolean {
  if (hasAgreed() && !isGuest.value) return true
  if (isGuest.value) askForUser('', tab)
  else openConsentDialog(CONSENT_VIEW_POLICY)
  return false
}

/** `requireLogin` for a tap on a button, which tells a guest why the login page comes. */
export function ensureSignedIn(): boolean {
  if (isGuest.value && !isPendingDealer.value) showToast(translate('common.loginRequired'))
  return requireLogin()
}

/** The page that a guest was last sent to sign in from. */
let loginGuardLastPage = ''

const keyOf = (page?: StackedPage) => (page ? `${page.route}?${page.query.id ?? ''}` : '')

/**
 * Leaves a page that only a user may see, or the login page that it has led to. Alone after a reload, neither goes back:
 * the page below would open anew, and may ask for a user again.
 */
export const leaveGuardedPage = () =>
  void (pageStack().length > 1 ? goBack() : relaunch(PAGE_BUYER_SHELL))

/** Sends a guest to sign in from a page that needs a user, and away when that was not done. */
export function requireLoginOnShow(): void {
  const top = pageStack().at(-1)
  const needs = top && routeOf(top.route)?.needs
  if (!needs) return
  const page = keyOf(top)
  const isReturn = page === loginGuardLastPage
  loginGuardLastPage = ''
  if (!lacksUser(needs)) return
  if (isReturn) return leaveGuardedPage()
  // The page shows again after the policy was read: nobody has come back from the sign-in yet.
  if (!hasAgreed()) return openConsentDialog(CONSENT_VIEW_POLICY, requireLoginOnShow)
  loginGuardLastPage = page
  askForUser()
}

/** A page that needs a user cannot go on when the session ends under it. */
function requireLoginOnLoss(): void {
  if (keyOf(pageStack().at(-1)) !== loginGuardLastPage) requireLoginOnShow()
}
