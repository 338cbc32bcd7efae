import pages from 'virtual:page-modules'
import './base.css'
import './fonts.css'
import './tokens.css'
import { App } from './app'
import PlainPage from './components/plain-page/plain-page.vue'
import { pickLaunchLocale } from './locale/launch-locale'
import { loadFiles } from './platform/files/file-store'
import { defineRoutes, preloadPage } from './platform/pages/route-table'
import { enteredPage, startApp } from './platform/start-app'
import { startTouch } from './platform/touch'
import { showInPhoneFrame } from './platform/wide-window'
import { APP_CONFIG, ROUTES } from './utils/routes'

/** A function, since the pages' code waits for this file, and so for whatever stands in it with an "await". */
async function start() {
  startTouch()
  defineRoutes(ROUTES, pages, PlainPage)
  const entryUrl = `/${APP_CONFIG.entryPagePath}`
  // Its code comes along with the texts.
  void preloadPage(enteredPage(entryUrl))
  await Promise.all([loadFiles(), pickLaunchLocale()])
  startApp({ root: App, entryUrl })
}

if (!showInPhoneFrame()) void start()
