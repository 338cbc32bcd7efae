import { endpoint } from './endpoints'
import type { MemberPosition } from './sub-accounts'

export interface DealerDashboard {
  onSaleCount: number
  pendingCount: number
  rejectedCount: number
  todayViews: number
  totalFavorites: number
  /** Listings that the dealer may publish today, 0 when not limited. */
  dailyLimit: number
  dailyUsed: number
}

/** The replies of one member, over 7 and over 30 days. */
export interface SubAccountStats {
  memberUserId: number
  role: 'main' | 'sub'
  status: number
  nickname: string
  position: MemberPosition | ''
  /** Seconds. */
  avg7?: number | null
  avg30?: number | null
  sample7: number
  sample30: number
  activeConversations7: number
  activeConversations30: number
}

export interface ShopMemberStats {
  rows: SubAccountStats[]
}

export interface DealerStatsEndpoints {
  'GET /user/dealer/dashboard': { reply: DealerDashboard }
  'GET /user/dealer/shop/stats': { reply: ShopMemberStats }
}

export const fetchDealerDashboard = endpoint('GET /user/dealer/dashboard')
export const fetchShopMemberStats = endpoint('GET /user/dealer/shop/stats')
