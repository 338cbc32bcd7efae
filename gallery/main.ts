import '../src/base.css'
import '../src/fonts.css'
import '../src/tokens.css'
import { keepDictLabels } from '@/composables/texts/dict-labels'
import { pickLaunchLocale } from '@/locale/launch-locale'
import { defineRoutes } from '@/platform/pages/route-table'
import { startApp } from '@/platform/start-app'
import { startTouch } from '@/platform/touch'
import { showInPhoneFrame } from '@/platform/wide-window'

// Every control and component in all its states: the place to look at them, to try them by hand and to test against.
if (!showInPhoneFrame()) {
  startTouch()
  await pickLaunchLocale()
  keepDictLabels()
  const pages = { contents: () => import('./contents.vue'), section: () => import('./section.vue') }
  defineRoutes([{ path: 'contents' }, { path: 'section' }], pages)
  startApp({ root: () => null, entryUrl: '/contents' })
}
