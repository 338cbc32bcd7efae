import { ref } from 'vue'
import { BUYER_TABS } from '@/components/app-tabbar/tabs'
import { provideFilterPanelGuard } from '@/composables/filter-panel-guard'
import { requireLogin } from '@/composables/login-guard'
import { setChatPageShowing, setMessageTabShowing } from '@/composables/push/push-banners'
import { clearActiveTab, markTabActive, takePendingTab } from '@/composables/shell-tabs'
import { useLazyTabMount } from '@/composables/use-lazy-pager'
import { useUnreadTotal } from '@/composables/use-unread-total'
import { onPageHide, onPageLoad, onPageShow, onPageUnload } from '@/platform/pages/page-hooks'
import { isGuest } from '@/stores/session'
import { HOME_CHANNEL_KEYS } from './home-channels'

const TAB_KEYS = BUYER_TABS.map(({ key }) => key)
const HOME = 'home'

const needsSession = (tab: string) => tab === 'message' || tab === 'cart'

/** The tab that was asked for from outside, else the one given. */
function tabToShow(tab: string): string {
  const pending = takePendingTab('buyer')
  return TAB_KEYS.includes(pending) ? pending : tab
}

/** Which tab and which home channel the buyer sees, and whom the shell sends to sign in first. */
export function useBuyerShell() {
  const guard = provideFilterPanelGuard()
  const { unreadTotal, loadUnread } = useUnreadTotal()
  const activeTab = ref(tabToShow(HOME))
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

  // -------------------------------------------------------------- life of the page

  onPageLoad(() => {
    const tab = activeTab.value
    if (needsSession(tab) && isGuest.value) {
      activeTab.value = HOME
      requireLogin(tab)
    }
    void loadUnread()
  })

  onPageShow(() => {
    // Who has signed in for a tab comes back to it.
    showTab(tabToShow(activeTab.value))
    setChatPageShowing(false)
    void loadUnread()
  })

  onPageHide(() => clearActiveTab('buyer'))
  onPageUnload(() => clearActiveTab('buyer'))

  // ------------------------------------------------------------------------ taps

  function onTabChange(tab: string) {
    if (guard.blockSwitch()) return
    if (needsSession(tab) && isGuest.value) return void requireLogin(tab)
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
