import { computed, onMounted, ref } from 'vue'
import { RANK_TABS, type RankTab } from '@/components/ranking/rank-tabs'
import { usePullRefresh } from '@/composables/loading/use-pull-refresh'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { currentLocale, translate } from '@/locale/locale'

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

/** One ranking; when it does not come at once, the others do without it until it does. */
function useRanking(key: string) {
  const { labelKey, read } = RANK_TABS.find((tab) => tab.key === key) as RankTab
  const { record, load, reload } = useRecordLoader(read, {
    reloadOn: [currentLocale],
    untilAnswered: true,
  })
  const isAsked = ref(false)
  onMounted(async () => {
    await load()
    isAsked.value = true
  })
  const ranking = computed(() => {
    const rows = record.value ?? []
    return { key, title: translate(labelKey), rows, isMissing: isAsked.value && rows.length === 0 }
  })
  return { ranking, reload }
}

/** What one may want to search for: popular series, and what others read and buy. */
export function useSearchIdle() {
  const all = [HOT_ARTICLES, ...SEARCH_RANK_RAILS].map(useRanking)
  const rankings = all.map(({ ranking }) => ranking)
  const rails = rankings.slice(1)

  const railIndex = ref(0)
  const expanded = ref(false)
  /** The ranking of the index, or the next one that is there. */
  const series = computed(() => {
    const { length } = rails
    const turned = rails.map((_, step) => rails[(railIndex.value + step) % length]!.value)
    return turned.find(({ isMissing }) => !isMissing) ?? turned[0]!
  })

  return {
    pullRefresh: usePullRefresh(() => Promise.all(all.map(({ reload }) => reload()))),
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
