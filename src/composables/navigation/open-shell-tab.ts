import { relaunch } from '@/platform/pages/navigation'
import { PAGE_BUYER_SHELL, PAGE_MERCHANT_SHELL } from '@/utils/page-paths'
import { setPendingTab, type ShellRole } from '../shell/shell-tabs'

/**
 * Shows a tab of either root page: `openShellTab('buyer', 'message')`
 *
 * @param open as the only page when absent
 */
export function openShellTab(
  role: ShellRole,
  tab: string,
  open: (url: string) => unknown = relaunch,
): void {
  setPendingTab(role, tab)
  void open(role === 'merchant' ? PAGE_MERCHANT_SHELL : PAGE_BUYER_SHELL)
}

export const relaunchMerchantTab = (tab: string) => openShellTab('merchant', tab)
export const switchToBuyerSide = () => openShellTab('buyer', 'mine')
export const switchToMerchantSide = () => openShellTab('merchant', 'mine')
