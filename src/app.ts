import { defineComponent, effectScope } from 'vue'
import type { RealtimeEvent } from '@/api/realtime'
import { STORAGE_KEY_SESSION_ID } from '@/api/token-keys'
import { installPageViewTracking, trackPageView } from '@/composables/app-log/page-views'
import { flushAppLog } from '@/composables/app-log/send-log'
import { startAppLog } from '@/composables/app-log/use-app-log'
import { reportUncaughtError } from '@/composables/crash-capture/uncaught-errors'
import { useRealtimeEvents } from '@/composables/loading/use-realtime-events'
import { openDeepLink } from '@/composables/navigation/deep-links'
import { installLoginGuard } from '@/composables/navigation/login-guard'
import { exitOnSecondBack } from '@/composables/navigation/second-back'
import { keepDictLabels } from '@/composables/texts/dict-labels'
import {
  onAppError,
  onAppExit,
  onAppHide,
  onAppLaunch,
  onAppShow,
  onLastPageBack,
  type EnterOptions,
} from '@/platform/app-hooks'
import { loadFont, retryLostFonts } from '@/platform/device/fonts'
import { whenQuiet } from '@/platform/idle'
import { onNetworkReturn } from '@/platform/network/network-return'
import { onTextChangedElsewhere } from '@/platform/storage'
import { checkAppUpdateWhenDue } from '@/stores/app-update'
import { renewTimeTexts } from '@/stores/current-time'
import { initCurrencyStore } from '@/stores/currency'
import { loadPrivacyConsent } from '@/stores/privacy-consent'
import { recheckSession } from '@/stores/session-check'
import { restoreTimeZone } from '@/stores/time-zone'
import { refreshBootstrap } from '@/stores/token-refresh'
import { PAGE_LAUNCH } from '@/utils/page-paths'
import { sleep } from '@/utils/sleep'

/** Icons have no text to stand in for them. The emoji font is large and waits for the first emoji. */
async function loadIconFonts() {
  retryLostFonts()
  for (const family of ['velmor-icons', 'nuv-icons']) {
    const error = await loadFont(family)
    if (error) console.warn(`loadFontFace ${family} fail`, error)
  }
}

/** Keeps what happens until somebody takes it. */
function holdEvents(): () => readonly RealtimeEvent[] {
  const held: RealtimeEvent[] = []
  const scope = effectScope(true)
  scope.run(() => useRealtimeEvents((event) => void held.push(event)))
  return () => {
    scope.stop()
    return held
  }
}

const REACH_RETRY_MS = 3000

/** Calls, notifications and messages wait until what the user has opened is on the screen. */
async function loadReach(takeMissed = holdEvents()): Promise<void> {
  await whenQuiet()
  const reach = await import('./reach').catch(() => undefined)
  if (reach) return reach.startReach(takeMissed)
  await sleep(REACH_RETRY_MS)
  return loadReach(takeMissed)
}

/** The order counts: each step relies on those before it. The language is there already, with its texts. */
function launch({ path, schemeLink }: EnterOptions) {
  initCurrencyStore()
  restoreTimeZone()
  refreshBootstrap().catch(() => {})
  installLoginGuard()
  installPageViewTracking()
  if (path && `/${path}` !== PAGE_LAUNCH) trackPageView(path)
  loadPrivacyConsent()
  keepDictLabels()
  startAppLog()
  void checkAppUpdateWhenDue()
  openDeepLink(schemeLink)
  void loadIconFonts()
  void loadReach()
}

function show({ schemeLink }: EnterOptions) {
  openDeepLink(schemeLink)
  void checkAppUpdateWhenDue()
  void recheckSession()
  renewTimeTexts()
  flushAppLog(true)
}

/** The app's root: it has no screen and starts what lives as long as the app. */
export const App = defineComponent({
  setup() {
    onAppError(reportUncaughtError)
    onAppLaunch(launch)
    onAppShow(show)
    onAppHide(() => flushAppLog(true))
    // Windows can stand side by side: none may go on as the user who was signed in before.
    onTextChangedElsewhere(STORAGE_KEY_SESSION_ID, () => void recheckSession(0))
    // After a start without a network it is not known yet who is signed in.
    onNetworkReturn(() => void recheckSession(0))
    onLastPageBack(exitOnSecondBack)
    onAppExit(() => console.log('App Exit'))
    return () => null
  },
})
