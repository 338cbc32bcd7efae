/*
 * Holds the shapes and calls of the catalogue search and of the suggestions shown for a keyword. A
 * search answers with hits grouped by kind, each group with its own total, while suggestions are
 * plain lists. The empty values are built from those of other modules and serve both as types and
 * as the reply patterns given to `endpoint`.
 */
import { optional } from '@/utils/record'
import { NewsListItem } from './articles'
import { Dealer } from './dealers'
import { endpoint } from './endpoints'
import { NewCarSpuListItem } from './new-cars'
import { ListResult, type PageQuery } from './paging'
import { SearchUsedItem } from './used-cars'
import { VideoListItem } from './videos'

/** A group without hits may be missing. */
export const SearchGroups = optional({
  newCar: ListResult(NewCarSpuListItem),
  usedCar: ListResult(SearchUsedItem),
  article: ListResult(NewsListItem),
  video: ListResult(VideoListItem),
  dealer: ListResult(Dealer),
})
export type SearchGroups = typeof SearchGroups

/**
 * Follows the keys of `SearchGroups`, so a new group there becomes a search type here too.
 */
export type SearchType = 'all' | keyof SearchGroups

export interface SearchQuery extends PageQuery {
  keyword: string
  type?: SearchType
  brandId?: number
}

/**
 * Has to stand above `SearchBrandHit` and `SuggestResponse`, which use its value while the module
 * loads.
 */
export const BrandOption = {
  id: 0,
  name: '',
  logo: '',
}
export type BrandOption = typeof BrandOption

export const SearchBrandHit = {
  ...BrandOption,
  vehicleCount: 0,
}
export type SearchBrandHit = typeof SearchBrandHit

/**
 * Both `groups` and `brandAgg` may be missing, and so may each group inside `groups`: a reader
 * checks at both levels.
 */
export const SearchResponse = {
  keyword: '',
  type: '' as SearchType,
  page: 0,
  pageSize: 0,
  ...optional({
    groups: SearchGroups,
    /** The brands among the vehicles found. */
    brandAgg: ListResult(SearchBrandHit),
  }),
}
export type SearchResponse = typeof SearchResponse

export interface SuggestQuery {
  keyword: string
}

/**
 * `brandId` ties a series to its brand, as `seriesId` below ties a model to its series.
 */
export const SuggestSeries = {
  id: 0,
  name: '',
  brandId: 0,
}
export type SuggestSeries = typeof SuggestSeries

export const SuggestModel = {
  id: 0,
  name: '',
  seriesId: 0,
}
export type SuggestModel = typeof SuggestModel

/**
 * `type` tells new cars from used ones; the `id` has to be read together with it.
 */
export const SuggestVehicle = {
  type: '' as 'newCar' | 'usedCar',
  id: 0,
  title: '',
  coverImage: '',
}
export type SuggestVehicle = typeof SuggestVehicle

export const SuggestResponse = {
  keyword: '',
  brands: [BrandOption],
  series: [SuggestSeries],
  models: [SuggestModel],
  vehicles: [SuggestVehicle],
}
export type SuggestResponse = typeof SuggestResponse

export interface SearchEndpoints {
  'GET /common/search': { query: SearchQuery; reply: SearchResponse }
  'GET /common/search/suggest': { query: SuggestQuery; reply: SuggestResponse }
}

export const searchCatalog = endpoint('GET /common/search', SearchResponse)
export const fetchSearchSuggest = endpoint('GET /common/search/suggest', SuggestResponse)
