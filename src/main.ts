import pages from 'virtual:page-modules'
import './base.css'
import './tokens.css'
import { App } from './app'
import PlainPage from './components/plain-page/plain-page.vue'
import { defineRoutes } from './platform/pages/route-table'
import { startApp } from './platform/start-app'
import { showInPhoneFrame } from './platform/wide-window'
import { APP_CONFIG, ROUTES } from './routes'

if (!showInPhoneFrame()) {
  defineRoutes(ROUTES, pages, PlainPage)
  startApp({ root: App, entryUrl: `/${APP_CONFIG.entryPagePath}` })
}
