import { endpoint } from './endpoints'
import type { PageQuery, PlainList } from './paging'
import type { DealerTier } from './shop'
import type { OfferingDealer } from './used-cars'
import type { VehicleAttributes, VehicleLocation, VehicleModel } from './vehicles'

export interface RecommendQuery extends PageQuery {
  type: 'new_car' | 'used_car'
  deviceId?: string | null
}

export interface FeedPage {
  list: RecommendItem[]
  page: number
  pageSize: number
  hasMore: boolean
}

/** A recommended offer: a series of new cars, or the listing of a used one. */
export interface RecommendItem extends VehicleModel, VehicleAttributes, OfferingDealer {
  /** The listing of a used car; a new car goes by its `seriesId`. */
  id: number
  title: string
  coverImage: string
  year: number
  emissionStandard: string
  suggestedPrice: number
  province: string
  city: string
  provinceCode: string
  location?: VehicleLocation | null
  isRecommended: boolean
  createdAt: string
  reason: string

  // A series of new cars only; `minPrice` is that of its cheapest variant.
  minPrice: number
  skuCount: number
  soldOut: boolean

  // A used car only.
  price: number
  mileage: number
  powerHp: number

  dealerTier: DealerTier | ''
}

export type BannerSlot = 'app_home_recommend' | 'app_new_car_top' | 'app_used_car_top'

export interface BannerQuery {
  type: BannerSlot
}

export interface Banner {
  id: number
  type: BannerSlot
  title: string
  label: string
  detail: string
  imageUrl: string
  /** A page of the app when it starts with "/". */
  linkUrl: string
  sort: number
}

export interface HomeEndpoints {
  'GET /common/recommend': { query: RecommendQuery; reply: FeedPage }
  'GET /common/banners': { query: BannerQuery; reply: PlainList<Banner> }
}

/** Where the response cache keeps the replies of `fetchRecommend`. */
export const PATH_RECOMMEND = '/common/recommend'

export const fetchRecommend = endpoint('GET /common/recommend')

export const fetchBanners = (slot: BannerSlot) => endpoint('GET /common/banners')({ type: slot })
