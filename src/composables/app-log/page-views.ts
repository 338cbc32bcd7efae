import { watch } from 'vue'
import { postPageView } from '@/api/platform'
import { currentLocale } from '@/locale/locale'
import { whenQuiet } from '@/platform/idle'
import { addNavigationInterceptor, type NavigationRequest } from '@/platform/pages/navigation'
import { pageStack } from '@/platform/pages/page-stack'
import { isAppInFront } from '../push/app-in-front'
import { pushBreadcrumb } from './breadcrumbs'
import { getDeviceId } from './log-device'

/** Language, path and query of the page that was counted last. */
let lastTrackedPage = ''

function sendPageView(pagePath: string): void {
  // A window that nobody looks at opens pages as well: that of a call, and the one below it again.
  if (!isAppInFront.value) return
  const view = { pagePath, deviceId: getDeviceId(), lang: currentLocale.value, platform: 'app' }
  // What the user waits for goes first.
  void whenQuiet().then(() => postPageView(view).catch(() => {}))
}

function countView(url: string): void {
  const [path = '', ...query] = url.split('#')[0]!.split('?')
  if (!path) return
  const pagePath = path.startsWith('/') ? path : `/${path}`
  const page = [currentLocale.value, pagePath, ...query].join('?')
  if (page === lastTrackedPage) return
  lastTrackedPage = page
  pushBreadcrumb(pagePath, 'page')
  sendPageView(pagePath)
}

/** Counts a view of a page, unless it was the last one counted. Never throws: the page opens in any case. */
export function trackPageView(url: string): void {
  try {
    countView(url)
  } catch (error) {
    console.error(`[pageview] skipped: ${error}`)
  }
}

function trackOpenPage(delta: number): void {
  const pages = pageStack()
  const page = pages[pages.length - 1 - delta]
  if (page) trackPageView(page.route)
}

/** Counts every page that is asked for. Installed after the login guard, so that what the guard stops is not counted. */
export function installPageViewTracking(): void {
  const track = ({ url }: NavigationRequest) => trackPageView(url)
  for (const kind of ['forward', 'redirect', 'relaunch', 'switchTab'] as const) {
    addNavigationInterceptor(kind, track)
  }
  addNavigationInterceptor('back', ({ delta }) => trackOpenPage(delta))
  // From a view, the backend learns in which language it is to write to the user.
  watch(currentLocale, () => trackOpenPage(0))
}
