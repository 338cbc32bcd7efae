import type { Domain } from '../core/backend'
import { shareReply } from '../core/keep'
import { oneOf, filter, keyword, paging, text, whole } from '../core/readers'
import { route } from '../core/route'
import { anyone } from '../core/who'
import { SALE_TABLES } from '../used-cars/records'
import { bannersOf } from './banners'
import { seriesRank } from './ranks'
import { recommend } from './recommend'
import { search, suggest } from './search'

/** What buyers meet before they have chosen anything: recommendations, banners, rankings and the search. */
export const home: Domain = {
  routes: [
    route(
      'GET /common/recommend',
      anyone,
      { ...paging, type: oneOf('new_car', 'used_car'), deviceId: filter(text) },
      (call) =>
        shareReply(call, SALE_TABLES, ['recommend', call.query], () => recommend(call, call.query)),
    ),
    route(
      'GET /common/banners',
      anyone,
      { type: oneOf('app_home_recommend', 'app_new_car_top', 'app_used_car_top') },
      (call) => ({ list: bannersOf(call, call.query.type) }),
    ),
    route(
      'GET /common/public/series/rank',
      anyone,
      {
        type: oneOf(
          'new_car_series_rank',
          'used_car_series_rank',
          'new_energy_range_rank',
          'used_car_retention_rank',
        ),
        sort: filter(oneOf('price_desc')),
      },
      (call) =>
        shareReply(call, SALE_TABLES, ['rank', call.query], () => ({
          list: seriesRank(call, call.query),
        })),
    ),
    route(
      'GET /common/search',
      anyone,
      {
        ...paging,
        keyword,
        type: filter(oneOf('all', 'newCar', 'usedCar', 'article', 'video', 'dealer')),
        brandId: filter(whole),
      },
      (call) => search(call, call.query),
    ),
    route('GET /common/search/suggest', anyone, { keyword }, (call) =>
      suggest(call, call.query.keyword),
    ),
  ],
}
