import { ref } from 'vue'
import { keepTab } from '@/platform/pages/navigation'
import {
  onPageHide,
  onPageLoad,
  onPageShow,
  onPageUnload,
  usePage,
} from '@/platform/pages/page-hooks'
import { setChatPageShowing, setMessageTabShowing } from '../push/push-banners'
import { clearActiveTab, markTabActive, takePendingTab, type ShellRole } from './shell-tabs'
import { useLazyTabMount } from './use-lazy-pager'
import { useUnreadTotal } from '../messages/use-unread-total'

/**
 * The tabs of a root page. It opens with the one that was handed over, else with the one that it showed before a reload,
 * else with the first, and tells panes and notifications which one is in sight. `shell` is for the `shell-frame`.
 */
export function useShell(role: ShellRole, tabKeys: readonly string[]) {
  const { unreadTotal, loadUnread } = useUnreadTotal()

  /** The tab that was asked for from outside, else the one given. */
  function tabToShow(tab: string): string {
    const pending = takePendingTab(role)
    return tabKeys.includes(pending) ? pending : tab
  }

  const tabBefore = tabKeys.find((key) => key === usePage()?.entry?.tab)
  const activeTab = ref(tabToShow(tabBefore ?? tabKeys[0]!))
  const { isMounted } = useLazyTabMount(
    () => tabKeys,
    () => activeTab.value,
  )

  function showTab(tab: string): void {
    activeTab.value = tab
    keepTab(tab)
    markTabActive(role, tab)
    setMessageTabShowing(tab === 'message')
  }

  // Panes load by themselves when they are created: to them, the tab is in sight already.
  onPageLoad(() => markTabActive(role, activeTab.value))

  onPageShow(() => {
    // Who has signed in for a tab comes back to it.
    showTab(tabToShow(activeTab.value))
    setChatPageShowing(false)
    void loadUnread()
  })

  onPageHide(() => {
    clearActiveTab(role)
    setMessageTabShowing(false)
  })
  onPageUnload(() => clearActiveTab(role))

  return { activeTab, showTab, unreadTotal, isMounted }
}
