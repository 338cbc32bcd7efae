import { quietly } from '@/api/error-toast'
import { fetchRecommend, type FeedPage, type RecommendQuery } from '@/api/home'

export const RECOMMEND_TYPE_NEW = 'new_car'
export const RECOMMEND_TYPE_USED = 'used_car'
const RECOMMEND_PAGE_SIZE = 10

/** The cache knows a reply by its query as written, so it is made here alone. */
export const recommendQuery = (type: RecommendQuery['type'], page: number): RecommendQuery => {
  return { type, page, pageSize: RECOMMEND_PAGE_SIZE }
}

export type Recommended = readonly [newCars: FeedPage, usedCars: FeedPage]

/** At once: the home's first picture waits for both. */
export const fetchRecommended = (page: number): Promise<Recommended> =>
  Promise.all([
    fetchRecommend(recommendQuery(RECOMMEND_TYPE_NEW, page)),
    fetchRecommend(recommendQuery(RECOMMEND_TYPE_USED, page)),
  ])

interface FeedAhead {
  reply?: Promise<Recommended>
  /** The reply, once it is there. */
  arrived?: Recommended
}

let ahead: FeedAhead = {}

/** Asks for the first page while the home's code is still on its way. Part of the start: it brings little code along. */
export function fetchFeedAhead(): void {
  const asked: FeedAhead = { reply: quietly(() => fetchRecommended(1)) }
  ahead = asked
  asked.reply!.then(
    (reply) => (asked.arrived = reply),
    () => {},
  )
}

/** What was asked for ahead, once; nothing when there is none. */
export function takeFeedAhead(): FeedAhead {
  const taken = ahead
  ahead = {}
  return taken
}
