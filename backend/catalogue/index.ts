/*
 * Declares the public GET routes for brands, series, models and new cars, with the query fields
 * that the filtered ones read. The handlers pass the language, path parameters and query on to the
 * catalogue functions. The two filtered lists go through shareReply, under the names "new cars"
 * and "new series", which tell their replies apart when the queries are equal; the other routes
 * call their functions directly.
 */
import type { NewCarSpuQuery } from '../../src/api/new-cars'
import type { Domain } from '../core/backend'
import { shareReply } from '../core/keep'
import { number, oneOf, filter, paging, text, whole, type Fields } from '../core/readers'
import { route } from '../core/route'
import { anyone } from '../core/who'
import { pictureAddress } from '../files/keys'
import { catalogBrands, catalogModels, catalogSeries } from './catalogue'
import { listNewCars, listNewSeries, seriesDetail, spuDetail } from './new-cars'

/**
 * Shared by the list of cars and the list of series. Province and city are compared with region
 * names in the caller's language, not with codes.
 */
const filters = {
  ...paging,
  brandId: filter(whole),
  priceMin: filter(number),
  priceMax: filter(number),
  energyType: filter(text),
  gearboxType: filter(text),
  driveType: filter(text),
  bodyStructure: filter(text),
  province: filter(text),
  city: filter(text),
  sort: filter(oneOf('price_asc', 'price_desc')),
}
/**
 * The two ids narrow only the list of cars; the list of series takes a keyword instead.
 */
const spuFilters: Fields<NewCarSpuQuery> = {
  ...filters,
  seriesId: filter(whole),
  modelId: filter(whole),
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
      { ...filters, keyword: filter(text) },
      (call) =>
        shareReply(call, [], ['new series', call.query], () => listNewSeries(call, call.query)),
    ),
    route(
      'GET /common/vehicles/new/series/:seriesId',
      anyone,
      { ...paging, sort: filter(text) },
      (call) => seriesDetail(call, call.params.seriesId, call.query),
    ),
    route('GET /common/vehicles/new/:spuId', anyone, (call) => spuDetail(call, call.params.spuId)),
  ],
}
