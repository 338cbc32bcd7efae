/*
 * Decides which tab and home channel are shown. Taps pass the filter panel's guard first, and
 * then, for tabs, the check for a session; a guest is sent to sign in instead of being shown
 * messages or the cart.
 */
import { ref } from 'vue'
import { BUYER_TABS } from '@/components/app-tabbar/tabs'
import { requireLogin } from '@/composables/navigation/login-guard'
import { provideFilterPanelGuard } from '@/composables/shell/filter-panel-guard'
import { useShell } from '@/composables/shell/use-shell'
import { onPageLoad } from '@/platform/pages/page-hooks'
import { isGuest } from '@/stores/session'
import { HOME_CHANNEL_KEYS } from './home-channels'

const TAB_KEYS = BUYER_TABS.map(({ key }) => key)
const HOME = 'home'

const needsSession = (tab: string) => tab === 'message' || tab === 'cart'

/** Which tab and which home channel the buyer sees, and whom the shell sends to sign in first. */
export function useBuyerShell() {
  const guard = provideFilterPanelGuard()
  const { activeTab, showTab, unreadTotal, isMounted } = useShell('buyer', TAB_KEYS)
  const channel = ref('recommend')

  onPageLoad(() => {
    const tab = activeTab.value
    if (needsSession(tab) && isGuest.value) {
      // Moves off the tab before asking for the login, so that a guest who does not sign in is
      // left on the home tab.
      showTab(HOME)
      requireLogin(tab)
    }
  })

  function onTabChange(tab: string) {
    if (guard.blockSwitch()) return
    if (needsSession(tab) && isGuest.value) return void requireLogin(tab)
    showTab(tab)
  }

  function setChannel(key: string) {
    // A key that is no channel is ignored, and the present one stays.
    if (HOME_CHANNEL_KEYS.includes(key)) channel.value = key
  }

  function onChannelPick(key: string) {
    if (!guard.blockSwitch()) setChannel(key)
  }

  function onChannelSwipe(key: string) {
    // A swipe closes the panel and goes through, whereas a pick can be blocked by the guard.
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
