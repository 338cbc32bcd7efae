import type { PermissionCode } from '../../src/api/auth'
import type { AuditStatus } from '../../src/api/vehicles'
import { notAllowed, notSignedIn } from './failures'
import type { Lang } from './texts'

export type UserType = 'foreign_buyer' | 'dealer' | 'sub_account'

export interface User {
  id: number
  type: UserType
  nickname: string
  avatar: string
  email: string
  phone: string
  /** The language in which the user last asked. */
  lang: Lang
  /** 0 for a buyer, and for a dealer before the first certification. */
  dealerId: number
  dealerAudit: AuditStatus | null
  permissions: PermissionCode[]
  /** The sign-in by which a call came; none for simulated people. */
  signIn?: string
}

/** Who may call a route: gives the user as the route's handler can count on, or refuses. */
export type Right<Who> = (user: User | undefined) => Who

/** Guests as well. */
export const anyone: Right<User | undefined> = (user) => user

export const signedIn: Right<User> = (user) => {
  if (!user) throw notSignedIn()
  return user
}

/** Accounts of the dealer side, certified or not. */
export const dealerAccount: Right<User> = (user) => {
  if (signedIn(user).type === 'foreign_buyer') throw notAllowed()
  return user!
}

/** Everybody who works for a certified dealer. */
export const merchant: Right<User> = (user) => {
  if (dealerAccount(user).dealerAudit !== 1) throw notAllowed()
  return user!
}

/** The certified dealer's own account, not its staff. */
export const mainAccount: Right<User> = (user) => {
  if (merchant(user).type !== 'dealer') throw notAllowed()
  return user!
}

/** Whoever of a certified dealer holds the permission, or one of several. */
export const may =
  (...permissions: PermissionCode[]): Right<User> =>
  (user) => {
    if (!merchant(user).permissions.some((held) => permissions.includes(held))) throw notAllowed()
    return user!
  }
