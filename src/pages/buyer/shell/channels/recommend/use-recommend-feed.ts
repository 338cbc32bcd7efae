import { fetchRecommend, PATH_RECOMMEND, type RecommendQuery } from '@/api/home'
import { fetchNewVehicles } from '@/api/new-cars'
import type { PageQuery } from '@/api/paging'
import { readApiCache } from '@/api/response-cache'
import { fetchUsedVehicles, PATH_USED_VEHICLES } from '@/api/used-cars'
import type { FeedCardRow } from '@/components/vehicle-card/vehicle-card-view'
import type { ListReply } from '@/composables/loading/list-pages'
import { useListLoader } from '@/composables/loading/use-list-loader'
import { currentLocale } from '@/locale/locale'
import { currentCurrency } from '@/stores/currency'
import {
  buildNewSpuFeedRows,
  buildUsedListFeedRows,
  interleaveLists,
  mapRecommendList,
  RECOMMEND_TYPE_NEW,
  RECOMMEND_TYPE_USED,
} from './feed-rows'

/** So many pages are recommended; after them the feed goes on with all that is on offer. */
const RECOMMEND_PAGES = 2
const RECOMMEND_PAGE_SIZE = 10
const RECOMMEND_FALLBACK_PAGE_SIZE = 10

// The cache knows a reply by its query as written, so the queries are made here alone.
const recommendQuery = (type: RecommendQuery['type'], page: number): RecommendQuery => {
  return { type, page, pageSize: RECOMMEND_PAGE_SIZE }
}
const fallbackQuery = (page: number): PageQuery => {
  return { page, pageSize: RECOMMEND_FALLBACK_PAGE_SIZE }
}

type FeedPage = ListReply<FeedCardRow>

async function fetchRecommendPage(page: number): Promise<FeedPage> {
  // At once: the home's first picture waits for both.
  const [newCars, usedCars] = await Promise.all([
    fetchRecommend(recommendQuery(RECOMMEND_TYPE_NEW, page)),
    fetchRecommend(recommendQuery(RECOMMEND_TYPE_USED, page)),
  ])
  const list = interleaveLists(
    mapRecommendList(newCars.list, RECOMMEND_TYPE_NEW),
    mapRecommendList(usedCars.list, RECOMMEND_TYPE_USED),
  )
  return { list, hasMore: true }
}

let firstPage: Promise<FeedPage> | undefined

/** Asks for the first page before the feed is drawn, so that it comes while the processor is busy with that. */
export function fetchFeedAhead(): void {
  firstPage = fetchRecommendPage(1)
  // Whoever takes the page deals with its failure.
  firstPage.catch(() => {})
}

function takeFirstPage(): Promise<FeedPage> {
  const page = firstPage ?? fetchRecommendPage(1)
  firstPage = undefined
  return page
}

async function fetchFallbackPage(page: number): Promise<FeedPage> {
  const newCars = await fetchNewVehicles(fallbackQuery(page))
  const usedCars = await fetchUsedVehicles(fallbackQuery(page))
  const list = interleaveLists(
    buildNewSpuFeedRows(newCars.list),
    buildUsedListFeedRows(usedCars.list),
  )
  const read = page * RECOMMEND_FALLBACK_PAGE_SIZE
  return { list, hasMore: read < Math.max(newCars.total, usedCars.total) }
}

/** All that the cache holds of the first pages. */
function readCachedFeed(): FeedPage | undefined {
  const recommended = (type: RecommendQuery['type']) =>
    mapRecommendList(readApiCache(PATH_RECOMMEND, recommendQuery(type, 1))?.list ?? [], type)
  const newCars = readApiCache('/common/vehicles/new', fallbackQuery(1))?.list ?? []
  const usedCars = readApiCache(PATH_USED_VEHICLES, fallbackQuery(1))?.list ?? []
  const list = interleaveLists(
    [...recommended(RECOMMEND_TYPE_NEW), ...buildNewSpuFeedRows(newCars)],
    [...recommended(RECOMMEND_TYPE_USED), ...buildUsedListFeedRows(usedCars)],
  )
  return list.length > 0 ? { list, hasMore: true } : undefined
}

/** The endless feed of the home: new and used cars by turns, each offer once. */
export const useRecommendFeed = () =>
  useListLoader({
    fetchPage({ page }) {
      if (page === 1) return takeFirstPage()
      if (page <= RECOMMEND_PAGES) return fetchRecommendPage(page)
      return fetchFallbackPage(page - RECOMMEND_PAGES)
    },
    readCached: readCachedFeed,
    keyOf: ({ key }) => key,
    reloadOn: [currentLocale, currentCurrency],
  })
