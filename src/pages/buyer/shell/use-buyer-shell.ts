import { ref, watch } from 'vue'
import { BUYER_TABS } from '@/components/app-tabbar/tabs'
import { provideFilterPanelGuard } from '@/composables/filter-panel-guard'
import { requireLogin } from '@/composables/login-guard'
import { setChatPageShowing, setMessageTabShowing } from '@/composables/push/push-banners'
import { clearActiveTab, markTabActive, takePendingTab } from '@/composables/shell-tabs'
import { useLazyTabMount } from '@/composables/use-lazy-pager'
import { useUnreadTotal } from '@/composables/use-unread-total'
import {
  onPageHide,
  onPageLoad,
  onPageReady,
  onPageShow,
  onPageUnload,
} from '@/platform/pages/page-hooks'
import { isGuest } from '@/stores/session'
import { HOME_CHANNEL_KEYS } from './home-channels'

const TAB_KEYS = BUYER_TABS.map(({ key }) => key)
const HOME = 'home'

const needsSession = (tab: string) => tab === 'message' || tab === 'cart'

function firstTab(): string {
  const pending = takePendingTab('buyer')
  return TAB_KEYS.includes(pending) ? pending : HOME
}

/** Which tab and which home channel the buyer sees, and whom the shell sends to sign in first. */
export function useBuyerShell() {
  const guard = provideFilterPanelGuard()
  const { unreadTotal, loadUnread } = useUnreadTotal()
  const activeTab = ref(firstTab())
  const channel = ref('recommend')
  const { isMounted } = useLazyTabMount(
    () => TAB_KEYS,
    () => activeTab.value,
  )

  function tellActiveTab() {
    markTabActive('buyer', activeTab.value)
    setMessageTabShowing(activeTab.value === 'message')
  }

  function showTab(tab: string) {
    activeTab.value = tab
    tellActiveTab()
  }

  // ------------------------------------------------- tabs that need a session

  /** The tab that a guest was sent to sign in for. */
  let afterLoginTab = ''

  function signInFor(tab: string) {
    afterLoginTab = tab
    requireLogin()
  }

  watch(isGuest, (guest) => {
    if (guest || !afterLoginTab) return
    showTab(afterLoginTab)
    afterLoginTab = ''
  })

  // -------------------------------------------------------------- life of the page

  let isDrawn = false

  onPageLoad(() => {
    const tab = activeTab.value
    if (needsSession(tab) && isGuest.value) {
      activeTab.value = HOME
      signInFor(tab)
    }
    tellActiveTab()
    void loadUnread()
  })

  onPageShow(() => {
    // Who comes back as a guest did not want to sign in. The show that belongs to the load is no coming back.
    if (isDrawn && isGuest.value) afterLoginTab = ''
    tellActiveTab()
    setChatPageShowing(false)
    void loadUnread()
  })

  onPageReady(() => (isDrawn = true))
  onPageHide(() => clearActiveTab('buyer'))
  onPageUnload(() => clearActiveTab('buyer'))

  // ------------------------------------------------------------------------ taps

  function onTabChange(tab: string) {
    if (guard.blockSwitch()) return
    if (needsSession(tab) && isGuest.value) return signInFor(tab)
    // Who has moved on meanwhile stays there when signing in.
    afterLoginTab = ''
    showTab(tab)
  }

  function setChannel(key: string) {
    if (HOME_CHANNEL_KEYS.includes(key)) channel.value = key
  }

  function onChannelPick(key: string) {
    if (!guard.blockSwitch()) setChannel(key)
  }

  function onChannelSwipe(key: string) {
    guard.closeFilterPanel()
    setChannel(key)
  }

  return {
    activeTab,
    channel,
    unreadTotal,
    isMounted,
    onTabChange,
    onChannelPick,
    onChannelSwipe,
  }
}
