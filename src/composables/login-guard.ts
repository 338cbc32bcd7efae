import {
  addNavigationInterceptor,
  goBack,
  openPage,
  relaunch,
  type NavigationRequest,
} from '@/platform/pages/navigation'
import { pageStack, type StackedPage } from '@/platform/pages/page-stack'
import {
  CONSENT_AGREED,
  CONSENT_VIEW_POLICY,
  openConsentDialog,
  privacyConsent,
} from '@/stores/privacy-consent'
import { sessionLostHooks } from '@/stores/auth-hooks'
import { isGuest } from '@/stores/session'
import {
  PAGE_BUYER_SHELL,
  PAGE_LEGAL,
  PAGE_LOGIN,
  PROTECTED_PAGES,
  type LEGAL_DOC_PRIVACY,
  type LEGAL_DOC_TERMS,
} from '@/utils/page-paths'

/** Opens the login page; after signing in the user goes on to the redirect, when there is one. */
export function openLogin(redirect = ''): void {
  const query = redirect && `?redirect=${encodeURIComponent(redirect)}`
  void openPage(PAGE_LOGIN + query, { animation: 'slide-in-bottom' })
}

export function openLegalDoc(doc: typeof LEGAL_DOC_PRIVACY | typeof LEGAL_DOC_TERMS): void {
  void openPage(`${PAGE_LEGAL}?doc=${doc}`)
}

const hasAgreed = () => privacyConsent.value === CONSENT_AGREED

/** The path of a navigation's target as the page constants have it. */
const pathOf = (url: string) => url.replace(/^\/?/, '/').split('?')[0]!

const isLoginPageUrl = (url: string) => pathOf(url) === PAGE_LOGIN
const isProtectedPageUrl = (url: string) => PROTECTED_PAGES.includes(pathOf(url))

/** Whether a navigation must not go on. The user then sees what stands before it: the consent, or the login page. */
export function guardNavigation(url: string): boolean {
  if (isLoginPageUrl(url) && !hasAgreed()) {
    openConsentDialog(CONSENT_VIEW_POLICY)
    return true
  }
  if (isGuest.value && isProtectedPageUrl(url)) {
    openLogin(url)
    return true
  }
  return false
}

let loginGuardInstalled = false

/** Guards opening and replacing pages for the rest of the run. */
export function installLoginGuard(): void {
  if (loginGuardInstalled) return
  loginGuardInstalled = true
  const interceptor = ({ url }: NavigationRequest) => !guardNavigation(url)
  addNavigationInterceptor('forward', interceptor)
  addNavigationInterceptor('redirect', interceptor)
  sessionLostHooks.push(requireLoginOnLoss)
}

/** For actions: true when the user is signed in; else shows what is missing, the consent or the login page. */
export function requireLogin(): boolean {
  if (!hasAgreed()) openConsentDialog(CONSENT_VIEW_POLICY)
  else if (isGuest.value) openLogin()
  else return true
  return false
}

/** The page that a guest was last sent to sign in from. */
let loginGuardLastPage = ''

const keyOf = (page?: StackedPage) => (page ? `${page.route}?${page.query.id ?? ''}` : '')

/** For the show event of pages that need a user: sends a guest to sign in, and away when that was not done. */
export function requireLoginOnShow(): void {
  const pages = pageStack()
  const page = keyOf(pages.at(-1))
  const isReturn = page !== '' && page === loginGuardLastPage
  loginGuardLastPage = ''
  if (!isGuest.value) return
  if (isReturn) {
    void (pages.length > 1 ? goBack() : relaunch(PAGE_BUYER_SHELL))
    return
  }
  loginGuardLastPage = page
  openLogin()
}

/** A page that needs a user cannot go on when the session ends under it. */
function requireLoginOnLoss(): void {
  const top = pageStack().at(-1)
  if (!top || !isProtectedPageUrl(top.route)) return
  if (keyOf(top) !== loginGuardLastPage) requireLoginOnShow()
}
