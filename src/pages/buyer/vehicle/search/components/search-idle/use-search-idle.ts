import { computed, onMounted, onScopeDispose, ref } from 'vue'
import { RANK_TABS, type RankTab } from '@/components/ranking/rank-tabs'
import { useListLoader } from '@/composables/loading/use-list-loader'
import { currentLocale, translate } from '@/locale/locale'
import { onNetworkReturn } from '@/platform/network/network-return'

const HOT_ARTICLES = 'daily_hot_list'
const SEARCH_RANK_RAILS = [
  'new_energy_range_rank',
  'new_car_series_rank',
  'used_car_series_rank',
  'used_car_retention_rank',
]

const SERIES_SHOWN = 8
const SERIES_EXPANDED = 16
const CARD_ROWS = 10

/** One ranking; it is simply not there when it does not come, until there is a network again. */
function useRanking(key: string) {
  const { labelKey, read } = RANK_TABS.find((tab) => tab.key === key) as RankTab
  const { rows, loading, failure, load, refresh } = useListLoader({
    fetchPage: async () => ({ list: await read() }),
    keyOf: ({ id }) => id,
    reloadOn: [currentLocale],
  })
  onMounted(load)
  onScopeDispose(onNetworkReturn(() => failure.value && void refresh()))
  return computed(() => ({
    key,
    title: translate(labelKey),
    rows: rows.value,
    isMissing: !loading.value && rows.value.length === 0,
  }))
}

/** What one may want to search for: popular series, and what others read and buy. */
export function useSearchIdle() {
  const hotArticles = useRanking(HOT_ARTICLES)
  const rails = SEARCH_RANK_RAILS.map(useRanking)
  const rankings = [hotArticles, ...rails]

  const railIndex = ref(0)
  const expanded = ref(false)
  /** The ranking of the index, or the next one that is there. */
  const series = computed(() => {
    const { length } = rails
    const turned = rails.map((_, step) => rails[(railIndex.value + step) % length]!.value)
    return turned.find(({ isMissing }) => !isMissing) ?? turned[0]!
  })

  return {
    series,
    canExpand: computed(() => series.value.rows.length > SERIES_SHOWN),
    expanded,
    visibleSeries: computed(() =>
      series.value.rows.slice(0, expanded.value ? SERIES_EXPANDED : SERIES_SHOWN),
    ),
    /** Shows the series of the next ranking. */
    nextRank() {
      const shown = rails.findIndex(({ value }) => value.key === series.value.key)
      railIndex.value = (shown + 1) % rails.length
    },
    /** The top of each ranking that there is. They come together, so that none pushes another one aside. */
    cards: computed(() =>
      rankings.every(({ value }) => value.rows.length > 0 || value.isMissing)
        ? rankings
            .map(({ value }) => ({ ...value, rows: value.rows.slice(0, CARD_ROWS) }))
            .filter(({ rows }) => rows.length > 0)
        : [],
    ),
  }
}
