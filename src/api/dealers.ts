import { endpoint } from './endpoints'
import type { PageQuery, PageResult, PlainList } from './paging'
import type { DealerTier, DealerType, ShopProfile } from './shop'
import type { MemberPosition, MemberReplySpeed } from './sub-accounts'
import type { UsedCarSummary } from './vehicles'

export interface Dealer extends ShopProfile {
  id: number
  enterpriseName: string
  avatar: string
  dealerType: DealerType
  tier: DealerTier | ''
  vehicleCount: number
  mainBrandIds: number[]
  mainBrands: { id: number; name: string }[]
  replyAgg?: ReplyAggregate | null
}

/** How fast a shop answers: unknown without `seconds` or without sufficient data. */
export interface ReplyAggregate {
  seconds?: number | null
  sampleCount: number
  dataSufficient: boolean
}

export interface DealerStats {
  dealerCount: number
  vehicleCount: number
}

export interface DealerListQuery extends PageQuery {
  keyword?: string
  dealerType?: string
  sort?: string
  countryCode?: string
  provinceCode?: string
  cityCode?: string
  districtCode?: string
}

export interface DealerDetailResponse {
  /** Missing when there is no such dealer. */
  dealer?: Dealer | null
  /** One page of the vehicles on sale, of `total`. */
  vehicleList: DealerStockVehicle[]
  total: number
}

export interface DealerStockVehicle extends UsedCarSummary {
  id: number
  brandName: string
  seriesName: string
  powerHp: number
  isRecommended: boolean
  /** 1 when among the user's favourites. */
  favorite: number
}

export interface DealerMember extends MemberReplySpeed {
  userId: number
  nickname: string
  avatar: string
  role: 'main' | 'sub'
  position: MemberPosition | ''
}

export type DealerMemberList = PlainList<DealerMember>

export interface DealerEndpoints {
  'GET /common/dealers': { query: DealerListQuery; reply: PageResult<Dealer> }
  'GET /common/dealers/stats': { reply: DealerStats }
  'GET /common/dealers/:id': { query: PageQuery; reply: DealerDetailResponse }
  'GET /common/dealers/:id/members': { reply: DealerMemberList }
}

export const fetchDealers = endpoint('GET /common/dealers')
export const fetchDealerStats = endpoint('GET /common/dealers/stats')
export const fetchDealerDetail = endpoint('GET /common/dealers/:id')
export const fetchDealerMembers = endpoint('GET /common/dealers/:id/members')
