/*
 * Describes dealers as the public lists and pages show them, with their stock, members and totals,
 * and makes the functions that fetch these. Larger records are spread together from shared
 * samples, and each finished sample gives both a type and the empty reply of its endpoint. The
 * table of endpoints ties route, query and reply together, so the compiler checks each fetch
 * function against it.
 */
import { optional } from '@/utils/record'
import { endpoint } from './endpoints'
import { type PageQuery, PageResult, PlainList } from './paging'
import { type DealerTier, type DealerType, ShopProfile } from './shop'
import { type MemberPosition, MemberReplySpeed } from './sub-accounts'
import { UsedCarSummary } from './vehicles'

/** How fast a shop answers: unknown without `seconds` or without sufficient data. */
export const ReplyAggregate = {
  ...optional({ seconds: 0 }),
  sampleCount: 0,
  dataSufficient: false,
}
export type ReplyAggregate = typeof ReplyAggregate

/**
 * The shared profile is spread first, so a field written out below it wins over one of the same
 * name.
 */
export const Dealer = {
  ...ShopProfile,
  id: 0,
  enterpriseName: '',
  avatar: '',
  dealerType: '' as DealerType,
  tier: '' as DealerTier | '',
  vehicleCount: 0,
  mainBrandIds: [0],
  mainBrands: [{ id: 0, name: '' }],
  ...optional({ replyAgg: ReplyAggregate }),
}
export type Dealer = typeof Dealer

export const DealerStats = {
  dealerCount: 0,
  vehicleCount: 0,
}
export type DealerStats = typeof DealerStats

export interface DealerListQuery extends PageQuery {
  keyword?: string
  dealerType?: string
  sort?: string
  countryCode?: string
  provinceCode?: string
  cityCode?: string
  districtCode?: string
}

/**
 * `favorite` is a number, not a boolean, so compare it with 1 or test its truth rather than
 * comparing with `true`.
 */
export const DealerStockVehicle = {
  ...UsedCarSummary,
  id: 0,
  brandName: '',
  seriesName: '',
  powerHp: 0,
  isRecommended: false,
  /** 1 when among the user's favourites. */
  favorite: 0,
}
export type DealerStockVehicle = typeof DealerStockVehicle

/**
 * A dealer that does not exist is told by the missing `dealer`, so check that field before reading
 * the page.
 */
export const DealerDetailResponse = {
  ...optional({
    /** Missing when there is no such dealer. */
    dealer: Dealer,
  }),
  /** One page of the vehicles on sale, of `total`. */
  vehicleList: [DealerStockVehicle],
  total: 0,
}
export type DealerDetailResponse = typeof DealerDetailResponse

export const DealerMember = {
  ...MemberReplySpeed,
  userId: 0,
  nickname: '',
  avatar: '',
  role: '' as 'main' | 'sub',
  position: '' as MemberPosition | '',
}
export type DealerMember = typeof DealerMember

export const DealerMemberList = PlainList(DealerMember)
export type DealerMemberList = typeof DealerMemberList

export interface DealerEndpoints {
  'GET /common/dealers': { query: DealerListQuery; reply: PageResult<Dealer> }
  'GET /common/dealers/stats': { reply: DealerStats }
  'GET /common/dealers/:id': { query: PageQuery; reply: DealerDetailResponse }
  'GET /common/dealers/:id/members': { reply: DealerMemberList }
}

export const fetchDealers = endpoint('GET /common/dealers', PageResult(Dealer))
/**
 * `stats` stands where the detail path has its id; as ids are typed as numbers,
 * `fetchDealerDetail` cannot be asked for this path by mistake.
 */
export const fetchDealerStats = endpoint('GET /common/dealers/stats', DealerStats)
/**
 * Takes the id first and the page query after it: id 7 asks for `/common/dealers/7`.
 */
export const fetchDealerDetail = endpoint('GET /common/dealers/:id', DealerDetailResponse)
export const fetchDealerMembers = endpoint('GET /common/dealers/:id/members', DealerMemberList)
