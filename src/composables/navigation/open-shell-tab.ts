import { relaunch } from '@/platform/pages/navigation'
import { PAGE_BUYER_SHELL, PAGE_MERCHANT_SHELL } from '@/utils/page-paths'
import { setPendingTab, type ShellRole } from '../shell/shell-tabs'

/** Shows a tab of either root page, as the only page: `openShellTab('buyer', 'message')` */
export function openShellTab(role: ShellRole, tab: string): void {
  setPendingTab(role, tab)
  void relaunch(role === 'merchant' ? PAGE_MERCHANT_SHELL : PAGE_BUYER_SHELL)
}

export const relaunchMerchantTab = (tab: string) => openShellTab('merchant', tab)
export const switchToBuyerSide = () => openShellTab('buyer', 'mine')
export const switchToMerchantSide = () => openShellTab('merchant', 'mine')
