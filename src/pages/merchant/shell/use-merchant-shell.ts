import { watch } from 'vue'
import { MERCHANT_TABS } from '@/components/app-tabbar/tabs'
import { switchToBuyerSide } from '@/composables/navigation/open-shell-tab'
import { takePendingMessageCat, takePendingOrderStatus } from '@/composables/shell/shell-tabs'
import { useShell } from '@/composables/shell/use-shell'
import { onPageShow, onPageUnload } from '@/platform/pages/page-hooks'
import { isMerchant, knownUserId } from '@/stores/session'
import { recheckSession } from '@/stores/session-check'

const MERCHANT_SHELL_TABS = MERCHANT_TABS.map(({ key }) => key)

/** Which tab the merchant sees, and who is sent to the buyer's side instead. */
export function useMerchantShell() {
  const shell = useShell('merchant', MERCHANT_SHELL_TABS)
  // What was wanted of a tab was for this opening alone.
  if (shell.activeTab.value !== 'order') takePendingOrderStatus()
  if (shell.activeTab.value !== 'message') takePendingMessageCat()

  let isChecking = false
  let isOpen = true

  async function ensureMerchantRole() {
    if (isChecking) return
    isChecking = true
    await knownUserId()
    isChecking = false
    if (isOpen && !isMerchant.value) switchToBuyerSide()
  }

  onPageUnload(() => (isOpen = false))
  onPageShow(() => {
    void ensureMerchantRole()
    void recheckSession()
  })
  // What the owner of the shop has just allowed is there for the staff, or no longer.
  watch(shell.activeTab, () => void recheckSession())

  return shell
}
