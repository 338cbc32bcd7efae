/*
 * Lists the rankings, each with the function that fetches its rows. The helpers only build those
 * functions while the list is set up; a request goes out when `read` is called, and its failure
 * reaches that caller. Articles and videos are ordered here by their views, while series keep the
 * order of the backend's answer.
 */
import { fetchArticles, type ArticleQuery } from '@/api/articles'
import { fetchSeriesRank, type SeriesRankQuery } from '@/api/new-cars'
import { fetchVideos } from '@/api/videos'
import type { MessageKey } from '@/locale/locale'
import { rankByMetric, toSeriesRow, type RankRow, type RankTarget } from './rank-rows'

export interface RankTab {
  key: string
  labelKey: MessageKey
  read: () => Promise<RankRow[]>
}

/**
 * Up to fifty are asked for and at most twenty kept, so the order by views is made among more than
 * are shown.
 */
const HOTTEST = { sort: 'hot', page: 1, pageSize: 50 } as const

/**
 * Without a tag the request names none, as for the general article ranking.
 */
const articles =
  (tagType?: ArticleQuery['tagType']): RankTab['read'] =>
  async () =>
    rankByMetric((await fetchArticles({ ...HOTTEST, tagType })).list, 'article')

/**
 * `type` picks the ranking to fetch; `target` only says what a tap on its rows opens.
 */
const series =
  (type: SeriesRankQuery['type'], target: RankTarget): RankTab['read'] =>
  async () =>
    (await fetchSeriesRank({ type, sort: 'price_desc' })).list.map((item) =>
      toSeriesRow(item, target),
    )

export const RANK_TABS: readonly RankTab[] = [
  {
    key: 'daily_hot_list',
    labelKey: 'enum.buyerRank.DAILY_HOT',
    read: articles('daily_hot_list'),
  },
  { key: 'latest_deals', labelKey: 'enum.buyerRank.DEALS', read: articles('latest_deals') },
  {
    key: 'heavyweight_new_cars',
    labelKey: 'enum.buyerRank.HEAVYWEIGHT_NEW_CARS',
    read: articles('heavyweight_new_cars'),
  },
  {
    key: 'video',
    labelKey: 'enum.buyerRank.VIDEOS',
    read: async () => rankByMetric((await fetchVideos(HOTTEST)).list, 'video'),
  },
  { key: 'article', labelKey: 'enum.buyerRank.ARTICLE', read: articles() },
  {
    key: 'new_car_series_rank',
    labelKey: 'enum.buyerRank.NEW_CAR',
    read: series('new_car_series_rank', 'seriesNew'),
  },
  {
    key: 'used_car_series_rank',
    labelKey: 'enum.buyerRank.USED_CAR',
    read: series('used_car_series_rank', 'seriesUsed'),
  },
  {
    key: 'new_energy_range_rank',
    labelKey: 'enum.buyerRank.RANGE',
    read: series('new_energy_range_rank', 'seriesNew'),
  },
  {
    key: 'used_car_retention_rank',
    labelKey: 'enum.buyerRank.RESALE',
    read: series('used_car_retention_rank', 'seriesUsed'),
  },
]
