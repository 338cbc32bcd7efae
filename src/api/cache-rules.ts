const MINUTE_MS = 60_000
/** Details and searches. */
export const CACHE_TTL_DETAIL_MS = MINUTE_MS
export const CACHE_TTL_LIST_MS = 5 * MINUTE_MS
export const CACHE_TTL_DICT_MS = 24 * 60 * MINUTE_MS
const CACHE_TTL_RATES_MS = 60 * MINUTE_MS

interface CacheTtlRule {
  /** A path; a segment that begins with ":" stands for any. */
  pattern: string
  ttl: number
}

const rulesOf = (ttl: number, patterns: string[]): CacheTtlRule[] =>
  patterns.map((pattern) => ({ pattern, ttl }))

/** The replies that are kept, and for how long. */
export const CACHE_TTL_RULES: readonly CacheTtlRule[] = [
  ...rulesOf(CACHE_TTL_LIST_MS, [
    '/common/vehicles',
    '/common/vehicles/new',
    '/common/vehicles/new/series',
    '/common/vehicles/best-value',
    '/common/vehicles/latest',
    '/common/vehicles/recommended',
    '/common/banners',
    '/common/home',
    '/common/recommend',
    '/common/public/series',
    '/common/public/series/rank',
    '/common/post/posts',
    '/common/post/tags',
    '/common/articles',
    '/common/brands',
    '/common/dealers',
  ]),
  ...rulesOf(CACHE_TTL_DETAIL_MS, [
    '/common/vehicles/:id',
    '/common/vehicles/new/:id',
    '/common/vehicles/new/series/:id',
    '/common/dealers/:id',
    '/common/search',
    '/common/search/suggest',
    '/common/geo/search',
  ]),
  ...rulesOf(CACHE_TTL_DICT_MS, [
    '/common/dict/config',
    '/common/dict/sys-config',
    '/common/dict/tags',
    '/common/dict/ports',
    '/common/categories',
    '/common/countries/options',
    '/common/cities/options',
    '/common/geo/flat',
    '/common/service-types',
    '/common/message-topics',
    '/common/v2/currency-options',
  ]),
  ...rulesOf(CACHE_TTL_RATES_MS, ['/common/v2/fx-rates']),
  ...rulesOf(CACHE_TTL_LIST_MS, [
    '/common/vehicle-favorites',
    '/common/conversations',
    '/user/conversations',
    '/user/notifications',
    '/user/messages/unread-count',
    '/user/buyer/v2/cart',
    '/user/buyer/v2/orders',
  ]),
]

interface CacheDropRule {
  prefix: string
  drop: readonly string[]
}

const CHAT_LISTS = ['/common/conversations', '/user/conversations', '/user/messages/unread-count']

/** Which kept replies no longer hold after a successful write below a path. */
export const CACHE_DROP_RULES: readonly CacheDropRule[] = [
  { prefix: '/user/messages', drop: [...CHAT_LISTS, '/user/notifications'] },
  { prefix: '/common/messages', drop: CHAT_LISTS },
  { prefix: '/user/notifications', drop: ['/user/notifications'] },
  { prefix: '/user/conversations', drop: ['/user/conversations', '/user/messages/unread-count'] },
  {
    prefix: '/common/conversations',
    drop: ['/common/conversations', '/user/messages/unread-count'],
  },
  { prefix: '/common/im', drop: CHAT_LISTS },
  { prefix: '/user/buyer/v2/cart', drop: ['/user/buyer/v2/cart'] },
  { prefix: '/user/buyer/v2/orders', drop: ['/user/buyer/v2/orders'] },
  { prefix: '/user/buyer/v2/checkout', drop: ['/user/buyer/v2/cart'] },
  {
    prefix: '/user/dealer/vehicles',
    drop: [
      '/common/vehicles',
      '/common/vehicles/new',
      '/common/vehicles/best-value',
      '/common/vehicles/latest',
      '/common/vehicles/recommended',
      '/common/recommend',
      '/common/brands',
      '/common/dealers',
    ],
  },
  { prefix: '/common/post', drop: ['/common/post/posts', '/common/post/tags'] },
]

const segmentsOf = (path: string) => path.split('/').filter(Boolean)

/** How many characters of the path the pattern names; -1 when it does not match. */
function matchScore(pattern: string, path: string): number {
  const [wanted, given] = [segmentsOf(pattern), segmentsOf(path)]
  if (wanted.length !== given.length) return -1
  let score = 0
  for (const [index, segment] of wanted.entries()) {
    if (segment === given[index]) score += segment.length
    else if (!segment.startsWith(':')) return -1
  }
  return score
}

/** How long a reply of the path is kept, by the rule that names most of it; 0 for not at all. */
export function cacheTtlFor(path: string): number {
  let best = { score: -1, ttl: 0 }
  for (const { pattern, ttl } of CACHE_TTL_RULES) {
    const score = matchScore(pattern, path)
    if (score > best.score) best = { score, ttl }
  }
  return best.ttl
}

/** The paths whose kept replies a write to this path makes untrue. */
export function droppedBy(path: string): string[] {
  return CACHE_DROP_RULES.filter(({ prefix }) => path.startsWith(prefix)).flatMap(
    ({ drop }) => drop,
  )
}
