import { optional, orNull } from '@/utils/record'
import { Tag } from './dictionaries'
import { endpoint } from './endpoints'
import { type PageQuery, PageResult } from './paging'
import { DealerContact, type DealerTier, type DealerType } from './shop'
import {
  ConfigGroup,
  UsedCarFacts,
  UsedCarSummary,
  VehicleAttributes,
  VehicleImage,
  VehicleMedia,
  VehicleModel,
} from './vehicles'

/** The dealer who offers a car, as lists show it. */
export const OfferingDealer = {
  dealerId: 0,
  dealerName: '',
  dealerLogo: '',
  dealerAvatar: '',
  dealerType: '' as DealerType,
}
export type OfferingDealer = typeof OfferingDealer

/** A used car that a search has found. */
export const SearchUsedItem = {
  ...UsedCarSummary,
  ...VehicleModel,
  ...VehicleAttributes,
  ...OfferingDealer,
  id: 0,
  /** The price of the car when new; 0 when not given. */
  suggestedPrice: 0,
  powerHp: 0,
  emissionStandard: '',
  vin: '',
  isRecommended: false,
  tier: '' as DealerTier | '',
  images: [VehicleImage],
}
export type SearchUsedItem = typeof SearchUsedItem

export const UsedCarListItem = {
  ...SearchUsedItem,
  /** A transaction of another buyer holds the car. */
  locked: false,
  /** 1 when among the user's favourites. */
  favorite: 0,
}
export type UsedCarListItem = typeof UsedCarListItem

export const VehicleDealer = {
  ...DealerContact,
  id: 0,
  enterpriseName: '',
  logo: '',
  avatar: '',
  dealerType: '' as DealerType,
  tier: '' as DealerTier | '',
}
export type VehicleDealer = typeof VehicleDealer

export const UsedCarDetail = {
  ...UsedCarFacts,
  isRecommended: false,
  videos: [VehicleMedia],
  tags: [Tag],
  highlights: [Tag],
  ...optional({ dealer: VehicleDealer }),
  configs: [ConfigGroup],
  /** 1 when among the user's favourites. */
  favorite: 0,
  /** The order by which the user holds it, 0 for none. */
  ownOrderId: 0,
}
export type UsedCarDetail = typeof UsedCarDetail

export interface UsedCarQuery extends PageQuery, Partial<VehicleAttributes> {
  brandId?: number
  seriesId?: number
  modelId?: number
  priceMin?: number
  priceMax?: number
  yearMin?: number
  yearMax?: number
  mileageMin?: number
  mileageMax?: number
  emissionStandard?: string
  displacement?: string
  dealerType?: string
  provinceCode?: string
  cityCode?: string
  highlightIds?: number[]
  keyword?: string
  sort?: 'price_asc' | 'price_desc' | 'mileage_asc' | 'year_desc'
}

export interface UsedCarListQuery extends UsedCarQuery {
  colorExterior?: string
  countryCode?: string
}

export interface UsedCarEndpoints {
  'GET /common/vehicles': { query: UsedCarListQuery; reply: PageResult<UsedCarListItem> }
  'GET /common/vehicles/best-value': { query: PageQuery; reply: PageResult<UsedCarListItem> }
  'GET /common/vehicles/recommended': { query: PageQuery; reply: PageResult<UsedCarListItem> }
  /** No data when the listing is gone or not public. */
  'GET /common/vehicles/:id': { reply: UsedCarDetail | null }
}

/** Where the response cache keeps the replies of `fetchUsedVehicles`. */
export const PATH_USED_VEHICLES = '/common/vehicles'

export const fetchUsedVehicles = endpoint('GET /common/vehicles', PageResult(UsedCarListItem))
export const fetchBestValueVehicles = endpoint(
  'GET /common/vehicles/best-value',
  PageResult(UsedCarListItem),
)
export const fetchRecommendedUsedVehicles = endpoint(
  'GET /common/vehicles/recommended',
  PageResult(UsedCarListItem),
)
export const fetchUsedVehicle = endpoint('GET /common/vehicles/:id', orNull(UsedCarDetail))
