import type { Tag } from './dictionaries'
import { endpoint } from './endpoints'
import type { PageQuery, PageResult } from './paging'
import type { DealerContact, DealerTier, DealerType } from './shop'
import type {
  ConfigGroup,
  UsedCarFacts,
  UsedCarSummary,
  VehicleAttributes,
  VehicleImage,
  VehicleMedia,
  VehicleModel,
} from './vehicles'

/** The dealer who offers a car, as lists show it. */
export interface OfferingDealer {
  dealerId: number
  dealerName: string
  dealerLogo: string
  dealerAvatar: string
  dealerType: DealerType
}

export interface UsedCarListItem
  extends UsedCarSummary, VehicleModel, VehicleAttributes, OfferingDealer {
  id: number
  /** A transaction of another buyer holds the car. */
  locked: boolean
  /** The price of the car when new; 0 when not given. */
  suggestedPrice: number
  powerHp: number
  emissionStandard: string
  vin: string
  isRecommended: boolean
  tier: DealerTier | ''
  /** 1 when among the user's favourites. */
  favorite: number
  images: VehicleImage[]
}

export interface UsedCarDetail extends UsedCarFacts {
  isRecommended: boolean
  videos: VehicleMedia[]
  tags: Tag[]
  highlights: Tag[]
  dealer?: VehicleDealer | null
  configs: ConfigGroup[]
  /** 1 when among the user's favourites. */
  favorite: number
}

export interface VehicleDealer extends DealerContact {
  id: number
  enterpriseName: string
  logo: string
  avatar: string
  dealerType: DealerType
  tier: DealerTier | ''
}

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

export const fetchUsedVehicles = endpoint('GET /common/vehicles')
export const fetchBestValueVehicles = endpoint('GET /common/vehicles/best-value')
export const fetchRecommendedUsedVehicles = endpoint('GET /common/vehicles/recommended')
export const fetchUsedVehicle = endpoint('GET /common/vehicles/:id')
