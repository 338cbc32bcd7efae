/*
 * Describes the dashboard figures of a dealer and the reply statistics of shop members, and makes
 * the two functions that fetch them. The sample objects serve twice: `typeof` turns them into
 * types, and `endpoint` takes them as empty replies.
 */
import { optional } from '@/utils/record'
import { endpoint } from './endpoints'
import type { MemberPosition } from './sub-accounts'

/**
 * As a `dailyLimit` of 0 means no limit, test for it before subtracting: 0 with 3 used would give
 * -3 left.
 */
export const DealerDashboard = {
  onSaleCount: 0,
  pendingCount: 0,
  rejectedCount: 0,
  todayViews: 0,
  totalFavorites: 0,
  /** Listings that the dealer may publish today, 0 when not limited. */
  dailyLimit: 0,
  dailyUsed: 0,
}
export type DealerDashboard = typeof DealerDashboard

/** The replies of one member, over 7 and over 30 days. */
export const SubAccountStats = {
  memberUserId: 0,
  role: '' as 'main' | 'sub',
  status: 0,
  nickname: '',
  position: '' as MemberPosition | '',
  ...optional({
    /** Seconds. */
    avg7: 0,
    avg30: 0,
  }),
  sample7: 0,
  sample30: 0,
  activeConversations7: 0,
  activeConversations30: 0,
}
export type SubAccountStats = typeof SubAccountStats

/**
 * The one sample row makes the type an array of `SubAccountStats`; it does not stand for a member.
 */
export const ShopMemberStats = {
  rows: [SubAccountStats],
}
export type ShopMemberStats = typeof ShopMemberStats

export interface DealerStatsEndpoints {
  'GET /user/dealer/dashboard': { reply: DealerDashboard }
  'GET /user/dealer/shop/stats': { reply: ShopMemberStats }
}

export const fetchDealerDashboard = endpoint('GET /user/dealer/dashboard', DealerDashboard)
export const fetchShopMemberStats = endpoint('GET /user/dealer/shop/stats', ShopMemberStats)
