import { relaunch } from '@/platform/pages/navigation'
import { logout } from '@/stores/auth-hooks'
import { PAGE_BUYER_SHELL } from '@/utils/page-paths'

/** Ends the session and begins anew at the buyer's home, for every "Log out" button. */
export function signOut(): void {
  logout()
  void relaunch(PAGE_BUYER_SHELL)
}
