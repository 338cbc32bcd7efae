import { endpoint } from './endpoints'

export interface UserStats {
  favoriteCount: number
  commentCount: number
  unreadMessageCount: number
}

/** An empty text leaves its value as it is. */
export interface ProfileUpdateRequest {
  nickname: string
  avatar: string
  position?: string
}

/** Whether the account can be deleted now, and what stands against it. */
export interface AccountCancelCheck {
  canCancel: boolean
  alreadyCancelled: boolean
  /** "foreign_buyer" for a buyer, "dealer" for the main account of a dealer. */
  accountType: string
  /** Where the confirming code goes. */
  verifyChannel: 'sms' | 'email'
  maskedContact: string
  blockers: AccountCancelBlocker[]
  /** Open orders of the dealer's sub-accounts. */
  subAccountBlockers: AccountCancelBlocker[]
}

/** An open order. */
export interface AccountCancelBlocker {
  orderId: number
  orderNo: string
  status: string
  /** The status in the language asked for. */
  statusText: string
  role: 'buyer' | 'seller' | 'store'
  /** CNY. */
  amount: number
  memberUserId: number
  memberName: string
}

/** The code of the channel in use; the other one is ''. */
export interface AccountCancelRequest {
  smsCode: string
  emailCode: string
}

export interface AccountCancelResult {
  cancelled: boolean
  alreadyCancelled: boolean
  cancelledAt: string
}

export interface AccountEndpoints {
  'GET /user/stats': { reply: UserStats }
  'PUT /user/profile': { body: ProfileUpdateRequest }
  'GET /user/account/cancel-check': { reply: AccountCancelCheck }
  'POST /user/account/cancel': { body: AccountCancelRequest; reply: AccountCancelResult }
}

export const fetchUserStats = endpoint('GET /user/stats')
export const updateProfile = endpoint('PUT /user/profile')
export const fetchAccountCancelCheck = endpoint('GET /user/account/cancel-check')
export const cancelAccount = endpoint('POST /user/account/cancel')
