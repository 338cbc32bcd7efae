import type { Domain } from '../core/backend'
import { oneOf, filter, text } from '../core/readers'
import { route } from '../core/route'
import { anyone } from '../core/who'
import { dictPorts } from '../regions/ports'
import { childrenOf, countryOptions } from '../regions/regions'
import { categoryTree } from './categories'
import { dictConfig } from './options'
import { SERVICE_TYPES } from './service-types'
import { dictTags } from './tags'

/** Look-ups that never change while the backend runs. */
export const dictionaries: Domain = {
  routes: [
    route('GET /common/dict/config', anyone, ({ lang }) => dictConfig(lang)),
    route(
      'GET /common/dict/tags',
      anyone,
      { type: filter(oneOf('vehicle_tag', 'highlight_config')) },
      ({ lang, query }) => ({ list: dictTags(lang, query.type) }),
    ),
    route(
      'GET /common/categories',
      anyone,
      { type: oneOf('article', 'post', 'video', 'service') },
      ({ lang, query }) => ({ list: categoryTree(query.type, lang) }),
    ),
    route('GET /common/service-types', anyone, () => ({ list: SERVICE_TYPES })),
    route('GET /common/countries/options', anyone, ({ lang }) => ({ list: countryOptions(lang) })),
    route('GET /common/geo/children', anyone, { parentCode: filter(text) }, ({ lang, query }) => ({
      list: childrenOf(query.parentCode ?? '', lang),
    })),
    route('GET /common/dict/ports', anyone, { countryCode: filter(text) }, ({ lang, query }) => ({
      list: dictPorts(lang, query.countryCode),
    })),
  ],
}
