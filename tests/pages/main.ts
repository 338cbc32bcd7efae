/*
 * Starts a small app with three routes and a root that draws nothing, and notes the app's
 * lifecycle events through record, where a test can read them from the window.
 */
import { defineComponent, h } from 'vue'
import '../../src/base.css'
import '../../src/tokens.css'
import {
  exitApp,
  onAppExit,
  onAppHide,
  onAppLaunch,
  onAppShow,
  onLastPageBack,
} from '@/platform/app-hooks'
import { hostWindow } from '@/platform/host'
import { defineRoutes } from '@/platform/pages/route-table'
import { startApp } from '@/platform/start-app'
import { showInPhoneFrame } from '@/platform/wide-window'
import { record } from './record'

// A small app on the platform layer alone: what a page can rely on is tried out here, without any feature.
const root = defineComponent({
  setup() {
    let pressed = 0
    onAppLaunch(({ path, schemeLink }) => record(`app launch ${path} ${schemeLink}`.trim()))
    onAppShow(() => record('app show'))
    onAppHide(() => record('app hide'))
    onAppExit(() => record('app exit'))
    onLastPageBack(() => {
      record('last page back')
      // The first press counts from 0 and is only recorded; from the second on, the app exits.
      if (pressed++) exitApp()
    })
    return () => null
  },
})

// When showInPhoneFrame returns true, this window defines no routes and starts no app.
if (!showInPhoneFrame()) {
  const pages = {
    'pages/item/item': () => import('./item.vue'),
    'pages/dialog/dialog': () => import('./dialog.vue'),
  }
  const plain = () => h('p', 'Plain page')
  defineRoutes(
    [
      { path: 'pages/item/item' },
      { path: 'pages/dialog/dialog', backgroundColorContent: 'transparent' },
      { path: 'pages/unbuilt/unbuilt' },
    ],
    pages,
    plain,
  )
  startApp({ root, entryUrl: '/pages/item/item?id=start' })
  // Leaves "true" or "false" on the html element, depending on whether the host window is another
  // one.
  document.documentElement.dataset.framed = String(hostWindow !== window)
}
