import { PATH_RECOMMEND, type RecommendQuery } from '@/api/home'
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
  fetchRecommended,
  RECOMMEND_TYPE_NEW,
  RECOMMEND_TYPE_USED,
  recommendQuery,
  takeFeedAhead,
  type Recommended,
} from './feed-ahead'
import {
  buildNewSpuFeedRows,
  buildUsedListFeedRows,
  interleaveLists,
  mapRecommendList,
} from './feed-rows'

/** So many pages are recommended; after them the feed goes on with all that is on offer. */
const RECOMMEND_PAGES = 2
const RECOMMEND_FALLBACK_PAGE_SIZE = 10

/** Made here alone, as `recommendQuery` is. */
const fallbackQuery = (page: number): PageQuery => {
  return { page, pageSize: RECOMMEND_FALLBACK_PAGE_SIZE }
}

type FeedPage = ListReply<FeedCardRow>

const toFeedPage = ([newCars, usedCars]: Recommended): FeedPage => {
  const list = interleaveLists(
    mapRecommendList(newCars.list, RECOMMEND_TYPE_NEW),
    mapRecommendList(usedCars.list, RECOMMEND_TYPE_USED),
  )
  return { list, hasMore: true }
}

const fetchRecommendPage = async (page: number): Promise<FeedPage> =>
  toFeedPage(await fetchRecommended(page))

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
export function useRecommendFeed() {
  const { reply, arrived } = takeFeedAhead()
  /** The first page as it was asked for ahead, for the first load. */
  let firstPage = arrived ? toFeedPage(arrived) : reply?.then(toFeedPage)

  return useListLoader({
    async fetchPage({ page }) {
      if (page > RECOMMEND_PAGES) return fetchFallbackPage(page - RECOMMEND_PAGES)
      const ahead = page === 1 ? firstPage : undefined
      firstPage = undefined
      // The user is told only of what fails in sight.
      return (await Promise.resolve(ahead).catch(() => undefined)) ?? fetchRecommendPage(page)
    },
    readCached: () => (firstPage && 'list' in firstPage ? firstPage : readCachedFeed()),
    ownPages: true,
    keyOf: ({ key }) => key,
    reloadOn: [currentLocale, currentCurrency],
  })
}
