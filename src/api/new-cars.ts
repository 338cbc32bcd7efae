/*
 * Describes new cars at three levels, series, SPU and SKU, together with the queries that filter
 * them and the requests that fetch them. Small records are nested as samples in larger ones, so a
 * change to `SkuSpec` passes through `NewCarSku` into the detail of an SPU. Each fetcher at the
 * end joins a path from `NewCarEndpoints` with the record that describes its reply, wrapped for a
 * page, a plain list or a missing result.
 */
import { orNull } from '@/utils/record'
import { endpoint } from './endpoints'
import { type PageQuery, PageResult, PlainList } from './paging'
import { ConfigGroup, VehicleAttributes, VehicleImage, VehicleModel } from './vehicles'

// A series holds SPUs (a model year and trim, what a detail page shows), and an SPU holds SKUs
// (its variants with their own price and stock).
export const NewCarSpuListItem = {
  ...VehicleModel,
  ...VehicleAttributes,
  id: 0,
  title: '',
  coverImage: '',
  year: 0,
  /** The lowest price of the SKUs; 0 or less when none has one. */
  minPrice: 0,
  skuCount: 0,
  suggestedPrice: 0,
  province: '',
  city: '',
  soldOut: false,
  isRecommended: false,
  createdAt: '',
}
export type NewCarSpuListItem = typeof NewCarSpuListItem

export const NewCarSeriesListItem = {
  gearboxType: '',
  driveType: '',
  bodyStructure: '',
  seriesId: 0,
  seriesName: '',
  brandId: 0,
  brandName: '',
  coverImage: '',
  minPrice: 0,
  spuCount: 0,
  soldOut: false,
  suggestedMinPrice: 0,
  suggestedMaxPrice: 0,
}
export type NewCarSeriesListItem = typeof NewCarSeriesListItem

/**
 * Brings the head of a series and a page of its SPUs in one reply. `total` can exceed the length
 * of `spus`, so it is the number to go by when asking for further pages.
 */
export const NewCarSeriesDetail = {
  seriesId: 0,
  seriesName: '',
  brandId: 0,
  brandName: '',
  suggestedMinPrice: 0,
  suggestedMaxPrice: 0,
  /** The page asked for, of `total`. */
  spus: [NewCarSpuListItem],
  total: 0,
}
export type NewCarSeriesDetail = typeof NewCarSeriesDetail

/**
 * One attribute of a variant and the value chosen for it, each with its id beside the text to
 * show.
 */
export const SkuSpec = {
  attributeId: 0,
  attributeName: '',
  valueId: 0,
  value: '',
}
export type SkuSpec = typeof SkuSpec

export const NewCarSku = {
  id: 0,
  /** 0 or less when not priced. */
  price: 0,
  stockCount: 0,
  title: '',
  officialRecommendedPrice: 0,
  specs: [SkuSpec],
}
export type NewCarSku = typeof NewCarSku

/**
 * The single elements in the arrays are samples that give the element type; they are not default
 * content.
 */
export const NewCarSpuDetail = {
  ...VehicleAttributes,
  id: 0,
  title: '',
  coverImage: '',
  brandName: '',
  seriesName: '',
  modelName: '',
  year: 0,
  displacement: '',
  /** 0 when not given. */
  powerHp: 0,
  emissionStandard: '',
  province: '',
  city: '',
  manufactureDate: '',
  description: '',
  suggestedPrice: 0,
  highlights: [''],
  images: [VehicleImage],
  skus: [NewCarSku],
  configs: [ConfigGroup],
  sourceChannel: '',
  createdAt: '',
}
export type NewCarSpuDetail = typeof NewCarSpuDetail

export const SeriesRankItem = {
  id: 0,
  name: '',
  brandId: 0,
  brandName: '',
  logo: '',
  img: '',
  minPrice: 0,
  maxPrice: 0,
  suggestedMinPrice: 0,
  suggestedMaxPrice: 0,
  itemCount: 0,
}
export type SeriesRankItem = typeof SeriesRankItem

/**
 * `Partial` turns the attributes that describe a vehicle into optional filters, so a field added
 * to `VehicleAttributes` becomes a filter here and in `NewCarSpuQuery` too.
 */
export interface NewCarSeriesQuery extends PageQuery, Partial<VehicleAttributes> {
  brandId?: number
  priceMin?: number
  priceMax?: number
  province?: string
  city?: string
  keyword?: string
  sort?: 'price_asc' | 'price_desc'
}

/**
 * Takes over the filters of the series list except `keyword`, which has to be omitted by name
 * because `extends` would bring it along. A new filter on the series query is thus accepted here
 * as well unless it is added to the `Omit`.
 */
export interface NewCarSpuQuery extends Omit<NewCarSeriesQuery, 'keyword'> {
  seriesId?: number
  modelId?: number
}

/**
 * `sort` is any string here, so the compiler does not catch a misspelt order as it does in
 * `NewCarSeriesQuery`.
 */
export interface SeriesSpuQuery extends PageQuery {
  sort?: string
}

/**
 * One path serves four rankings, used cars among them, so `type` is required.
 */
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
  /** No data when the model is gone. */
  'GET /common/vehicles/new/:spuId': { reply: NewCarSpuDetail | null }
  'GET /common/public/series/rank': { query: SeriesRankQuery; reply: PlainList<SeriesRankItem> }
}

export const fetchNewVehicles = endpoint('GET /common/vehicles/new', PageResult(NewCarSpuListItem))
export const fetchNewSeriesList = endpoint(
  'GET /common/vehicles/new/series',
  PageResult(NewCarSeriesListItem),
)
export const fetchNewSeries = endpoint(
  'GET /common/vehicles/new/series/:seriesId',
  NewCarSeriesDetail,
)
/**
 * `orNull` matches the `| null` in `NewCarEndpoints`: a missing model arrives as a result and not
 * as a failure, and callers must test for it before they read a field.
 */
export const fetchNewVehicle = endpoint('GET /common/vehicles/new/:spuId', orNull(NewCarSpuDetail))
export const fetchSeriesRank = endpoint('GET /common/public/series/rank', PlainList(SeriesRankItem))
