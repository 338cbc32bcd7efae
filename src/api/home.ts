import { optional } from '@/utils/record'
import { endpoint } from './endpoints'
import { type PageQuery, PlainList } from './paging'
import type { DealerTier } from './shop'
import { OfferingDealer } from './used-cars'
import { VehicleAttributes, VehicleLocation, VehicleModel } from './vehicles'

export interface RecommendQuery extends PageQuery {
  type: 'new_car' | 'used_car'
  deviceId?: string | null
}

/** A recommended offer: a series of new cars, or the listing of a used one. */
export const RecommendItem = {
  ...VehicleModel,
  ...VehicleAttributes,
  ...OfferingDealer,
  /** The listing of a used car; a new car goes by its `seriesId`. */
  id: 0,
  title: '',
  coverImage: '',
  year: 0,
  emissionStandard: '',
  suggestedPrice: 0,
  province: '',
  city: '',
  provinceCode: '',
  ...optional({ location: VehicleLocation }),
  isRecommended: false,
  createdAt: '',
  reason: '',
  // A series of new cars only; `minPrice` is that of its cheapest variant.
  minPrice: 0,
  skuCount: 0,
  soldOut: false,
  // A used car only.
  price: 0,
  mileage: 0,
  powerHp: 0,
  dealerTier: '' as DealerTier | '',
}
export type RecommendItem = typeof RecommendItem

export const FeedPage = {
  list: [RecommendItem],
  page: 0,
  pageSize: 0,
  hasMore: false,
}
export type FeedPage = typeof FeedPage

export type BannerSlot = 'app_home_recommend' | 'app_new_car_top' | 'app_used_car_top'

export interface BannerQuery {
  type: BannerSlot
}

export const Banner = {
  id: 0,
  type: '' as BannerSlot,
  title: '',
  label: '',
  detail: '',
  imageUrl: '',
  /** A page of the app when it starts with "/". */
  linkUrl: '',
  sort: 0,
}
export type Banner = typeof Banner

export interface HomeEndpoints {
  'GET /common/recommend': { query: RecommendQuery; reply: FeedPage }
  'GET /common/banners': { query: BannerQuery; reply: PlainList<Banner> }
}

/** Where the response cache keeps the replies of `fetchRecommend`. */
export const PATH_RECOMMEND = '/common/recommend'

export const fetchRecommend = endpoint('GET /common/recommend', FeedPage)

export const fetchBanners = (slot: BannerSlot) =>
  endpoint('GET /common/banners', PlainList(Banner))({ type: slot })
