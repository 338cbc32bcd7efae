import { endpoint } from './endpoints'

export const UserStats = {
  favoriteCount: 0,
  commentCount: 0,
  unreadMessageCount: 0,
}
export type UserStats = typeof UserStats

/** An empty text leaves its value as it is. */
export interface ProfileUpdateRequest {
  nickname: string
  avatar: string
  position?: string
}

/** An open order. */
export const AccountCancelBlocker = {
  orderId: 0,
  orderNo: '',
  status: '',
  /** The status in the language asked for. */
  statusText: '',
  role: '' as 'buyer' | 'seller' | 'store',
  /** CNY. */
  amount: 0,
  memberUserId: 0,
  memberName: '',
}
export type AccountCancelBlocker = typeof AccountCancelBlocker

/** Whether the account can be deleted now, and what stands against it. */
export const AccountCancelCheck = {
  canCancel: false,
  alreadyCancelled: false,
  /** "foreign_buyer" for a buyer, "dealer" for the main account of a dealer. */
  accountType: '',
  /** Where the confirming code goes. */
  verifyChannel: '' as 'sms' | 'email',
  maskedContact: '',
  blockers: [AccountCancelBlocker],
  /** Open orders of the dealer's sub-accounts. */
  subAccountBlockers: [AccountCancelBlocker],
}
export type AccountCancelCheck = typeof AccountCancelCheck

/** The code of the channel in use; the other one is ''. */
export interface AccountCancelRequest {
  smsCode: string
  emailCode: string
}

export const AccountCancelResult = {
  cancelled: false,
  alreadyCancelled: false,
  cancelledAt: '',
}
export type AccountCancelResult = typeof AccountCancelResult

export interface AccountEndpoints {
  'GET /user/stats': { reply: UserStats }
  'PUT /user/profile': { body: ProfileUpdateRequest }
  'GET /user/account/cancel-check': { reply: AccountCancelCheck }
  'POST /user/account/cancel': { body: AccountCancelRequest; reply: AccountCancelResult }
}

export const fetchUserStats = endpoint('GET /user/stats', UserStats)
export const updateProfile = endpoint('PUT /user/profile')
export const fetchAccountCancelCheck = endpoint(
  'GET /user/account/cancel-check',
  AccountCancelCheck,
)
/** It ends all sessions of the account. */
export const cancelAccount = endpoint('POST /user/account/cancel', AccountCancelResult, {
  outlivesSession: true,
})
