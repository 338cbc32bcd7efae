import { isOpenToOutside } from '@/utils/outside-page'
import {
  PAGE_BUYER_SHELL,
  PAGE_MERCHANT_CERTIFICATION,
  PAGE_MERCHANT_SHELL,
} from '@/utils/page-paths'

/** "back" to the page below, "redirect" in the place of the login page, "relaunch" as the only page. */
export interface LoginExit {
  mode: 'back' | 'redirect' | 'relaunch'
  url: string
}

export type AccountKind = 'buyer' | 'merchant' | 'pendingDealer'

const MERCHANT_PAGES = '/pages/merchant/'
const SHELLS = [PAGE_BUYER_SHELL, PAGE_MERCHANT_SHELL]

/**
 * Where a sign-in leads, given the page that asked for it, if any did.
 *
 * @param below the path of the page below the login page
 */
export function loginExit(kind: AccountKind, redirect: string, below = ''): LoginExit {
  // Every other page would send this account, a guest still, to sign in again.
  if (kind === 'pendingDealer') return { mode: 'redirect', url: PAGE_MERCHANT_CERTIFICATION }

  const isUsable = kind === 'merchant' || !redirect.startsWith(MERCHANT_PAGES)
  if (redirect.startsWith('/') && isUsable && isOpenToOutside(redirect)) {
    const isShell = SHELLS.includes(redirect.split('?')[0]!)
    return { mode: isShell ? 'relaunch' : 'redirect', url: redirect }
  }
  // Whose session has ended over a page of the shop goes on there, where a long form may stand half filled in.
  const isInShop = below.startsWith(MERCHANT_PAGES) && !SHELLS.includes(below)
  if (kind === 'merchant' && !isInShop) return { mode: 'relaunch', url: PAGE_MERCHANT_SHELL }
  return { mode: 'back', url: '' }
}
