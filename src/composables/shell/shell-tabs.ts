import { computed, shallowRef, watch, type ComputedRef } from 'vue'
import { usePullRefresh, type PullRefresh } from '../loading/use-pull-refresh'

/** The two root pages that hold tabs. */
export type ShellRole = 'buyer' | 'merchant'

/** A text that is handed to a page which opens later, and forgotten once it was taken. */
function oneShotText() {
  let text = ''
  return {
    set(next: string): void {
      text = next
    },
    take(): string {
      const taken = text
      text = ''
      return taken
    },
  }
}

const pendingTabs = { buyer: oneShotText(), merchant: oneShotText() }

/** The tab that the role's shell opens with next; relaunch the shell after it. */
export const setPendingTab = (role: ShellRole, tab: string) => pendingTabs[role].set(tab)
/** For the shell when it opens; "" when nobody asked for a tab. */
export const takePendingTab = (role: ShellRole) => pendingTabs[role].take()

/** The part of the merchant's goods tab that it opens with next: "service", otherwise the vehicles. */
export const { set: setPendingGoodsSub, take: takePendingGoodsSub } = oneShotText()

/** The status that the merchant's order tab shows next. */
export const { set: setPendingOrderStatus, take: takePendingOrderStatus } = oneShotText()

/** The part of the messages that they open with next: "member" for the staff's, otherwise the user's own. */
export const { set: setPendingMessageCat, take: takePendingMessageCat } = oneShotText()

const activeTabSignal = shallowRef('')

const signalOf = (role: ShellRole, tab: string) => `${role}:${tab}`

/** The tab in sight, as in "buyer:cart"; "" while no shell is. */
export const shownTab = (): string => activeTabSignal.value

/** For the shell, at each show and tab change. */
export function markTabActive(role: ShellRole, tab: string): void {
  activeTabSignal.value = signalOf(role, tab)
}

/** For the shell when it goes out of sight; the other shell's tab stays. */
export function clearActiveTab(role: ShellRole): void {
  if (activeTabSignal.value.startsWith(signalOf(role, ''))) activeTabSignal.value = ''
}

/** Whether the tab is in sight: not while another page covers its shell. */
export const isTabActive = (role: ShellRole, tab: string): ComputedRef<boolean> =>
  computed(() => activeTabSignal.value === signalOf(role, tab))

/** Runs each time the tab comes into sight again, but not when its pane is created in it. */
export function onTabActivated(role: ShellRole, tab: string, callback: () => void): void {
  watch(isTabActive(role, tab), (active) => active && callback())
}

/** For a tab whose list is loaded anew when it comes into sight and when it is pulled down. */
export function useShellTabRefresh(
  role: ShellRole,
  tab: string,
  reload: () => Promise<unknown>,
): PullRefresh {
  onTabActivated(role, tab, () => void reload())
  return usePullRefresh(reload)
}
