import pages from 'virtual:page-modules'
import './base.css'
import './fonts.css'
import './tokens.css'
import { App } from './app'
import PlainPage from './components/plain-page/plain-page.vue'
import { pickLaunchLocale } from './locale/launch-locale'
import { fetchFeedAhead } from './pages/buyer/shell/channels/recommend/feed-ahead'
import { loadFiles } from './platform/files/file-store'
import { defineRoutes, preloadPage } from './platform/pages/route-table'
import { enteredPage, startApp } from './platform/start-app'
import { startTouch } from './platform/touch'
import { showInPhoneFrame } from './platform/wide-window'
import { CONSENT_AGREED, storedConsent } from './stores/privacy-consent'
import { PAGE_BUYER_SHELL, PAGE_LAUNCH } from './utils/page-paths'
import { APP_CONFIG, ROUTES } from './utils/routes'

/** Whether the buyer's home is the first to show something: the launch page goes on to it once the user has agreed. */
const opensHome = (path: string) =>
  [PAGE_LAUNCH, PAGE_BUYER_SHELL].includes(path) && storedConsent() === CONSENT_AGREED

/** A function, since the pages' code waits for this file, and so for whatever stands in it with an "await". */
async function start() {
  startTouch()
  defineRoutes(ROUTES, pages, PlainPage)
  const entryUrl = `/${APP_CONFIG.entryPagePath}`
  const path = enteredPage(entryUrl)
  const isHome = opensHome(`/${path}`)
  const texts = pickLaunchLocale()
  // It comes along with the texts.
  const code = [path, ...(isHome ? [PAGE_BUYER_SHELL.slice(1)] : [])].map(preloadPage)
  // The reply is kept among the files.
  await loadFiles()
  if (isHome) fetchFeedAhead()
  await Promise.all([texts, ...code])
  startApp({ root: App, entryUrl })
}

if (!showInPhoneFrame()) void start()
