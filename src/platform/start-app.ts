import { createApp, defineComponent, h, type Component } from 'vue'
import { emitAppEvent, watchApp, type EnterOptions } from './app-hooks'
import { hostWindow } from './host'
import { startLoadingAhead } from './idle'
import { startNavigation } from './pages/navigation'
import PageLayers from './pages/page-layers.vue'
import { pageUrlFromHash, parsePageUrl } from './pages/page-url'
import { findRoute, preloadAllPages } from './pages/route-table'
import { startScrollKeys } from './scroll-keys'

export interface AppOptions {
  /** The app's root: it has no screen and registers the app's hooks while it is created. */
  root: Component
  /** The page that opens where the address names none. */
  entryUrl: string
}

const LINK_PARAMETER = 'link'

/** The path of the page that the address names, else that of the entry page. */
export function enteredPage(entryUrl: string): string {
  const url = pageUrlFromHash(hostWindow.location.hash)
  return parsePageUrl(findRoute(url) ? url : entryUrl).route
}

/** A browser cannot open links of the app's scheme, so it takes them from an address parameter, once. */
function takeSchemeLink() {
  const address = new URL(hostWindow.location.href)
  const link = address.searchParams.get(LINK_PARAMETER) ?? ''
  if (link) {
    address.searchParams.delete(LINK_PARAMETER)
    hostWindow.history.replaceState(hostWindow.history.state, '', address)
  }
  return link
}

/** Creates the root, launches the app and opens its first page. */
export function startApp({ root, entryUrl }: AppOptions) {
  const path = enteredPage(entryUrl)
  const enterOptions = (): EnterOptions => ({ path, schemeLink: takeSchemeLink() })

  const Launcher = defineComponent({
    setup() {
      const options = enterOptions()
      emitAppEvent('launch', options)
      emitAppEvent('show', options)
      startNavigation(entryUrl, () => emitAppEvent('lastPageBack', undefined))
      return () => h(PageLayers)
    },
  })

  // The root comes first, so that its hooks are there when the launcher runs them.
  const app = createApp(() => [h(root), h(Launcher)])
  app.config.errorHandler = (error) => {
    console.error(error)
    emitAppEvent('error', error)
  }
  watchApp(enterOptions)
  startScrollKeys()
  app.mount('#app')
  void preloadAllPages()
  startLoadingAhead()
}
