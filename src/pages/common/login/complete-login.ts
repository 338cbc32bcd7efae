import type { AuthTokens } from '@/api/auth'
import { getAccessToken, getSessionId, saveTokens } from '@/api/tokens'
import { setPendingTab } from '@/composables/shell/shell-tabs'
import { goBack, relaunch, replacePage } from '@/platform/pages/navigation'
import { pageStack } from '@/platform/pages/page-stack'
import { localLogout, logout } from '@/stores/auth-hooks'
import { isMerchant, isNextUser, isPendingDealer, loadSession } from '@/stores/session'
import { PAGE_BUYER_SHELL, PAGE_LOGIN } from '@/utils/page-paths'
import { loginExit, type LoginExit } from './login-exit'

/** What asked for the sign-in, and is gone on with after it. */
export interface LoginAsker {
  /** The address of a page. */
  redirect: string
  /** A tab of the buyer's shell. */
  tab: string
}

/** Leaves the login page, for the buyer's home when its way is barred. */
async function leaveLoginPage(mode: LoginExit['mode'], url: string): Promise<void> {
  const leave = { back: () => goBack(), relaunch, redirect: replacePage }[mode]
  const left = await leave(url).catch(() => false)
  if (!left) await relaunch(PAGE_BUYER_SHELL).catch(() => false)
}

const accountKind = () =>
  isPendingDealer.value ? 'pendingDealer' : isMerchant.value ? 'merchant' : 'buyer'

/** Leads on from the login page. */
export async function goOnSignedIn({ redirect, tab }: LoginAsker): Promise<void> {
  // The user may have closed the page meanwhile.
  const [below, top] = [undefined, ...pageStack()].slice(-2)
  if (`/${top?.route}` !== PAGE_LOGIN) return
  const pathBelow = `/${below?.route}`
  const { mode, url } = loginExit(accountKind(), redirect, isNextUser() ? '' : pathBelow)
  if (mode === 'back') setPendingTab('buyer', tab)
  // The certification may be where the user has come from.
  await leaveLoginPage(pathBelow === url ? 'back' : mode, url)
}

/** Begins the session of a sign-in and leads to where its account belongs; false when nobody is signed in by it. */
export async function completeLogin(
  { token, refreshToken, accessExpiresAt, refreshExpiresAt }: AuthTokens,
  askedBy: LoginAsker,
): Promise<boolean> {
  // A dealer without certification, or somebody whose profile did not come, signs in as a guest does: what belongs to
  // the old session ends first.
  if (getAccessToken()) logout()
  saveTokens(token, refreshToken, accessExpiresAt, refreshExpiresAt)
  const session = getSessionId()
  if (!(await loadSession())) {
    // What is reported as failed must not turn out as done later.
    if (getSessionId() === session) localLogout()
    return false
  }
  await goOnSignedIn(askedBy)
  return true
}
