import { endpoint } from './endpoints'
import type { PlainList } from './paging'

/** Codes of the region tree, '' for a level that is not given or does not exist there. */
export interface RegionCodes {
  countryCode: string
  provinceCode: string
  cityCode: string
  districtCode: string
}

export interface Region extends RegionCodes {
  countryName: string
  provinceName: string
  cityName: string
  districtName: string
}

/** The option lists of vehicle and dealer attributes. */
export interface DictConfig {
  gearboxTypes: DictOption[]
  energyTypes: DictOption[]
  emissionStandards: DictOption[]
  driveTypes: DictOption[]
  bodyStructures: DictOption[]
  colorExteriors: DictOption[]
  colorInteriors: DictOption[]
  dealerTypes: DictOption[]
}

export interface DictOption {
  /** What records carry; read as text, and an option without one is skipped. */
  value?: string | number | null
  label: string
}

/** A destination port; the port fee lies between `minPrice` and `price`, in CNY. */
export interface DictPort {
  portCode: string
  countryCode: string
  countryName: string
  portName: string
  price: number
  minPrice: number
}

export interface PortQuery {
  /** All ports when absent. */
  countryCode?: string
}

export interface CountryOption {
  code: string
  /** The name in the language asked for. */
  name: string
  nameEn: string
  nameRu: string
}

export interface LocalizedOption {
  code: string
  nameZh: string
  nameEn: string
  nameRu: string
}

export interface GeoNode {
  id: number
  code: string
  /** Code of the parent region, '' for a country. */
  pcode: string
  name: string
  /** 1 country, 2 province, 3 city, 4 district. */
  type: number
  isPort: number
  price: number
  minPrice: number
  hasChildren: boolean
}

export interface GeoChildrenQuery {
  /** The countries when absent or ''. */
  parentCode?: string
}

export type CategoryType = 'article' | 'post' | 'video' | 'service'

export interface CategoryNode {
  id: number
  name: string
  type: CategoryType
  parentId: number
  sortOrder: number
  children?: CategoryNode[] | null
}

export interface CategoryQuery {
  type: CategoryType
}

export interface Tag {
  id: number
  name: string
  type: string
}

export interface TagQuery {
  /** Tags that describe a vehicle, or its selling points. */
  type?: 'vehicle_tag' | 'highlight_config'
}

export interface CatalogBrand {
  id: number
  name: string
  logo: string
  initial: string
  /** The letter under which an index lists the brand; may be empty. */
  firstLetter: string
}

export interface CatalogSeries {
  id: number
  name: string
  brandName: string
  suggestedMinPrice: number
  suggestedMaxPrice: number
}

export interface CatalogModel {
  id: number
  name: string
  brandName: string
  seriesName: string
}

/** The subjects that a message to the operators can have. */
export interface MessageTopicsReply {
  topics: string[]
}

export interface DictionaryEndpoints {
  'GET /common/dict/config': { reply: DictConfig }
  'GET /common/dict/ports': { query: PortQuery; reply: PlainList<DictPort> }
  'GET /common/dict/tags': { query: TagQuery; reply: PlainList<Tag> }
  'GET /common/countries/options': { reply: PlainList<CountryOption> }
  'GET /common/geo/children': { query: GeoChildrenQuery; reply: PlainList<GeoNode> }
  'GET /common/categories': { query: CategoryQuery; reply: PlainList<CategoryNode> }
  'GET /common/service-types': { reply: PlainList<LocalizedOption> }
  'GET /common/brands': { reply: PlainList<CatalogBrand> }
  'GET /common/brands/:brandId/series': { reply: PlainList<CatalogSeries> }
  'GET /common/series/:seriesId/models': { reply: PlainList<CatalogModel> }
  'GET /common/message-topics': { reply: MessageTopicsReply }
}

/** Where the response cache keeps the reply of `fetchDictConfig`. */
export const PATH_DICT_CONFIG = '/common/dict/config'

export const fetchDictConfig = endpoint('GET /common/dict/config')
export const fetchPorts = endpoint('GET /common/dict/ports')
export const fetchDictTags = endpoint('GET /common/dict/tags')
export const fetchCountryOptions = endpoint('GET /common/countries/options')
export const fetchGeoChildren = endpoint('GET /common/geo/children')
export const fetchCategories = endpoint('GET /common/categories')
export const fetchServiceTypes = endpoint('GET /common/service-types')
export const fetchBrands = endpoint('GET /common/brands')
export const fetchBrandSeries = endpoint('GET /common/brands/:brandId/series')
export const fetchSeriesModels = endpoint('GET /common/series/:seriesId/models')
export const fetchMessageTopics = endpoint('GET /common/message-topics')
