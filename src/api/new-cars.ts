import { endpoint } from './endpoints'
import type { PageQuery, PageResult, PlainList } from './paging'
import type { ConfigGroup, VehicleAttributes, VehicleImage, VehicleModel } from './vehicles'

// A series holds SPUs (a model year and trim, what a detail page shows), and an SPU holds SKUs
// (its variants with their own price and stock).

export interface NewCarSpuListItem extends VehicleModel, VehicleAttributes {
  id: number
  title: string
  coverImage: string
  year: number
  /** The lowest price of the SKUs; 0 or less when none has one. */
  minPrice: number
  skuCount: number
  suggestedPrice: number
  province: string
  city: string
  soldOut: boolean
  isRecommended: boolean
  createdAt: string
}

export interface NewCarSeriesListItem extends Omit<VehicleAttributes, 'energyType'> {
  seriesId: number
  seriesName: string
  brandId: number
  brandName: string
  coverImage: string
  minPrice: number
  spuCount: number
  soldOut: boolean
  suggestedMinPrice: number
  suggestedMaxPrice: number
}

export interface NewCarSeriesDetail {
  seriesId: number
  seriesName: string
  brandId: number
  brandName: string
  suggestedMinPrice: number
  suggestedMaxPrice: number
  /** The page asked for, of `total`. */
  spus: NewCarSpuListItem[]
  total: number
}

export interface NewCarSpuDetail extends VehicleAttributes {
  id: number
  title: string
  coverImage: string
  brandName: string
  seriesName: string
  modelName: string
  year: number
  displacement: string
  emissionStandard: string
  province: string
  city: string
  manufactureDate: string
  description: string
  suggestedPrice: number
  highlights: string[]
  images: VehicleImage[]
  skus: NewCarSku[]
  configs: ConfigGroup[]
  sourceChannel: string
  createdAt: string
}

export interface NewCarSku {
  id: number
  /** 0 or less when not priced. */
  price: number
  stockCount: number
  title: string
  officialRecommendedPrice: number
  specs: SkuSpec[]
}

export interface SkuSpec {
  attributeId: number
  attributeName: string
  valueId: number
  value: string
}

export interface SeriesRankItem {
  id: number
  name: string
  brandId: number
  brandName: string
  logo: string
  img: string
  minPrice: number
  maxPrice: number
  suggestedMinPrice: number
  suggestedMaxPrice: number
  itemCount: number
}

export interface NewCarSeriesQuery extends PageQuery, Partial<VehicleAttributes> {
  brandId?: number
  priceMin?: number
  priceMax?: number
  province?: string
  city?: string
  keyword?: string
  sort?: 'price_asc' | 'price_desc'
}

export interface NewCarSpuQuery extends Omit<NewCarSeriesQuery, 'keyword'> {
  seriesId?: number
  modelId?: number
}

export interface SeriesSpuQuery extends PageQuery {
  sort?: string
}

export interface SeriesRankQuery {
  type:
    | 'new_car_series_rank'
    | 'used_car_series_rank'
    | 'new_energy_range_rank'
    | 'used_car_retention_rank'
  sort?: 'price_desc'
}

export interface NewCarEndpoints {
  'GET /common/vehicles/new': { query: NewCarSpuQuery; reply: PageResult<NewCarSpuListItem> }
  'GET /common/vehicles/new/series': {
    query: NewCarSeriesQuery
    reply: PageResult<NewCarSeriesListItem>
  }
  'GET /common/vehicles/new/series/:seriesId': { query: SeriesSpuQuery; reply: NewCarSeriesDetail }
  'GET /common/vehicles/new/:spuId': { reply: NewCarSpuDetail }
  'GET /common/public/series/rank': { query: SeriesRankQuery; reply: PlainList<SeriesRankItem> }
}

export const fetchNewVehicles = endpoint('GET /common/vehicles/new')
export const fetchNewSeriesList = endpoint('GET /common/vehicles/new/series')
export const fetchNewSeries = endpoint('GET /common/vehicles/new/series/:seriesId')
export const fetchNewVehicle = endpoint('GET /common/vehicles/new/:spuId')
export const fetchSeriesRank = endpoint('GET /common/public/series/rank')
