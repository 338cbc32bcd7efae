import { endpoint } from './endpoints'
import { PlainList } from './paging'

/** Codes of the region tree, '' for a level that is not given or does not exist there. */
export const RegionCodes = {
  countryCode: '',
  provinceCode: '',
  cityCode: '',
  districtCode: '',
}
export type RegionCodes = typeof RegionCodes

export const Region = {
  ...RegionCodes,
  countryName: '',
  provinceName: '',
  cityName: '',
  districtName: '',
}
export type Region = typeof Region

export const DictOption = {
  /** What records carry; read as text, and an option without one is skipped. */
  value: '' as string | number,
  label: '',
}
export type DictOption = typeof DictOption

/** The option lists of vehicle and dealer attributes. */
export const DictConfig = {
  gearboxTypes: [DictOption],
  energyTypes: [DictOption],
  emissionStandards: [DictOption],
  driveTypes: [DictOption],
  bodyStructures: [DictOption],
  colorExteriors: [DictOption],
  colorInteriors: [DictOption],
  dealerTypes: [DictOption],
}
export type DictConfig = typeof DictConfig

/** A destination port; the port fee lies between `minPrice` and `price`, in CNY. */
export const DictPort = {
  portCode: '',
  countryCode: '',
  countryName: '',
  portName: '',
  price: 0,
  minPrice: 0,
}
export type DictPort = typeof DictPort

export interface PortQuery {
  /** All ports when absent. */
  countryCode?: string
}

export const CountryOption = {
  code: '',
  /** The name in the language asked for. */
  name: '',
  nameEn: '',
  nameRu: '',
}
export type CountryOption = typeof CountryOption

export const LocalizedOption = {
  code: '',
  nameZh: '',
  nameEn: '',
  nameRu: '',
}
export type LocalizedOption = typeof LocalizedOption

export const GeoNode = {
  id: 0,
  code: '',
  /** Code of the parent region, '' for a country. */
  pcode: '',
  name: '',
  /** 1 country, 2 province, 3 city, 4 district. */
  type: 0,
  isPort: 0,
  price: 0,
  minPrice: 0,
  hasChildren: false,
}
export type GeoNode = typeof GeoNode

export interface GeoChildrenQuery {
  /** The countries when absent or ''. */
  parentCode?: string
}

export type CategoryType = 'article' | 'post' | 'video' | 'service'

const CategoryFields = {
  id: 0,
  name: '',
  type: '' as CategoryType,
  parentId: 0,
  sortOrder: 0,
}
type CategoryFields = typeof CategoryFields

export interface CategoryNode extends CategoryFields {
  children: CategoryNode[]
}
export const CategoryNode: CategoryNode = {
  ...CategoryFields,
  get children() {
    return [CategoryNode]
  },
}

export interface CategoryQuery {
  type: CategoryType
}

export const Tag = {
  id: 0,
  name: '',
  type: '',
}
export type Tag = typeof Tag

export interface TagQuery {
  /** Tags that describe a vehicle, or its selling points. */
  type?: 'vehicle_tag' | 'highlight_config'
}

export const CatalogBrand = {
  id: 0,
  name: '',
  logo: '',
  initial: '',
  /** The letter under which an index lists the brand; may be empty. */
  firstLetter: '',
}
export type CatalogBrand = typeof CatalogBrand

export const CatalogSeries = {
  id: 0,
  name: '',
  brandName: '',
  suggestedMinPrice: 0,
  suggestedMaxPrice: 0,
}
export type CatalogSeries = typeof CatalogSeries

export const CatalogModel = {
  id: 0,
  name: '',
  brandName: '',
  seriesName: '',
}
export type CatalogModel = typeof CatalogModel

/** The subjects that a message to the operators can have. */
export const MessageTopicsReply = {
  topics: [''],
}
export type MessageTopicsReply = typeof MessageTopicsReply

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

export const fetchDictConfig = endpoint('GET /common/dict/config', DictConfig)
export const fetchPorts = endpoint('GET /common/dict/ports', PlainList(DictPort))
export const fetchDictTags = endpoint('GET /common/dict/tags', PlainList(Tag))
export const fetchCountryOptions = endpoint(
  'GET /common/countries/options',
  PlainList(CountryOption),
)
export const fetchGeoChildren = endpoint('GET /common/geo/children', PlainList(GeoNode))
export const fetchCategories = endpoint('GET /common/categories', PlainList(CategoryNode))
export const fetchServiceTypes = endpoint('GET /common/service-types', PlainList(LocalizedOption))
export const fetchBrands = endpoint('GET /common/brands', PlainList(CatalogBrand))
export const fetchBrandSeries = endpoint(
  'GET /common/brands/:brandId/series',
  PlainList(CatalogSeries),
)
export const fetchSeriesModels = endpoint(
  'GET /common/series/:seriesId/models',
  PlainList(CatalogModel),
)
export const fetchMessageTopics = endpoint('GET /common/message-topics', MessageTopicsReply)
