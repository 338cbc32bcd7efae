import type { NewsListItem } from './articles'
import type { Dealer } from './dealers'
import { endpoint } from './endpoints'
import type { NewCarSpuListItem } from './new-cars'
import type { ListResult, PageQuery } from './paging'
import type { UsedCarListItem } from './used-cars'
import type { VideoListItem } from './videos'

/** A group without hits may be missing. */
export interface SearchGroups {
  newCar?: ListResult<NewCarSpuListItem> | null
  usedCar?: ListResult<SearchUsedItem> | null
  article?: ListResult<NewsListItem> | null
  video?: ListResult<VideoListItem> | null
  dealer?: ListResult<Dealer> | null
}

export type SearchType = 'all' | keyof SearchGroups

export interface SearchQuery extends PageQuery {
  keyword: string
  type?: SearchType
  brandId?: number
}

export interface SearchResponse {
  keyword: string
  type: SearchType
  page: number
  pageSize: number
  groups?: SearchGroups | null
  /** The brands among the vehicles found. */
  brandAgg?: ListResult<SearchBrandHit> | null
}

export type SearchUsedItem = Omit<UsedCarListItem, 'locked' | 'favorite'>

export interface SearchBrandHit extends BrandOption {
  vehicleCount: number
}

export interface BrandOption {
  id: number
  name: string
  logo: string
}

export interface SuggestQuery {
  keyword: string
}

export interface SuggestResponse {
  keyword: string
  brands: BrandOption[]
  series: SuggestSeries[]
  models: SuggestModel[]
  vehicles: SuggestVehicle[]
}

export interface SuggestSeries {
  id: number
  name: string
  brandId: number
}

export interface SuggestModel {
  id: number
  name: string
  seriesId: number
}

export interface SuggestVehicle {
  type: 'newCar' | 'usedCar'
  id: number
  title: string
  coverImage: string
}

export interface SearchEndpoints {
  'GET /common/search': { query: SearchQuery; reply: SearchResponse }
  'GET /common/search/suggest': { query: SuggestQuery; reply: SuggestResponse }
}

export const searchCatalog = endpoint('GET /common/search')
export const fetchSearchSuggest = endpoint('GET /common/search/suggest')
