import type { NewCarSpuQuery } from '../../src/api/new-cars'
import type { Domain } from '../core/backend'
import { shareReply } from '../core/keep'
import { number, oneOf, optional, paging, text, whole, type Fields } from '../core/readers'
import { route } from '../core/route'
import { anyone } from '../core/who'
import { pictureAddress } from '../files/keys'
import { catalogBrands, catalogModels, catalogSeries } from './catalogue'
import { listNewCars, listNewSeries, seriesDetail, spuDetail } from './new-cars'

const filters = {
  ...paging,
  brandId: optional(whole),
  priceMin: optional(number),
  priceMax: optional(number),
  energyType: optional(text),
  gearboxType: optional(text),
  driveType: optional(text),
  bodyStructure: optional(text),
  province: optional(text),
  city: optional(text),
  sort: optional(oneOf('price_asc', 'price_desc')),
}
const spuFilters: Fields<NewCarSpuQuery> = {
  ...filters,
  seriesId: optional(whole),
  modelId: optional(whole),
}

/** Brands, their series and models, and the new cars among them. */
export const catalogue: Domain = {
  routes: [
    route('GET /common/brands', anyone, (call) => ({
      list: catalogBrands(call.lang, pictureAddress(call)),
    })),
    route('GET /common/brands/:brandId/series', anyone, ({ lang, params }) => ({
      list: catalogSeries(params.brandId, lang),
    })),
    route('GET /common/series/:seriesId/models', anyone, ({ lang, params }) => ({
      list: catalogModels(params.seriesId, lang),
    })),
    route('GET /common/vehicles/new', anyone, spuFilters, (call) =>
      shareReply(call, [], ['new cars', call.query], () => listNewCars(call, call.query)),
    ),
    route(
      'GET /common/vehicles/new/series',
      anyone,
      { ...filters, keyword: optional(text) },
      (call) =>
        shareReply(call, [], ['new series', call.query], () => listNewSeries(call, call.query)),
    ),
    route(
      'GET /common/vehicles/new/series/:seriesId',
      anyone,
      { ...paging, sort: optional(text) },
      (call) => seriesDetail(call, call.params.seriesId, call.query),
    ),
    route('GET /common/vehicles/new/:spuId', anyone, (call) => spuDetail(call, call.params.spuId)),
  ],
}
