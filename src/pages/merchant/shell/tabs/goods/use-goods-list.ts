import { computed, ref } from 'vue'
import type { ShownList } from '@/components/loader-area/shown-state'
import { useActions } from '@/composables/actions/use-actions'
import { useListLoader } from '@/composables/loading/use-list-loader'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { currentLocale, translate } from '@/locale/locale'
import { sleep } from '@/utils/sleep'
import type { GoodsKind } from './goods-kind'

/** So long a row keeps its place after a tap: the second of two quick ones would hit the car that moves up. */
const SECOND_TAP_MS = 400

/**
 * The merchant's goods of one kind, by state and by what is searched for, with what can be done to them. What was read
 * stays in its place when it is read anew.
 */
export function useGoodsList<Item extends { id: number }>(
  kind: GoodsKind<Item>,
  keyword: () => string,
) {
  const activeFilter = ref(kind.filters[0]!.key)

  const list = useListLoader({
    query: () => ({ filter: activeFilter.value, keyword: keyword() }),
    fetchPage: kind.fetchPage,
    keyOf: ({ id }) => id,
    needs: 'user',
    reloadOn: [currentLocale],
  })
  const counts = useRecordLoader(kind.fetchCounts, { needs: 'user', untilAnswered: true })
  const countOf = (key: string) => counts.record.value?.[key]

  const load = () => Promise.all([list.load(), counts.reload()])
  const shownList: ShownList<Item> = { ...list, load }
  const refresh = () => Promise.all([list.refresh(), counts.refresh()])
  /** The same for somebody who comes back to the list, and is told when that fails. */
  const comeBack = () => Promise.all([list.refresh(), counts.reload()])

  // The second of two quick taps on a filter would lead back from it.
  const { pickFilter } = useActions(
    {
      async pickFilter(key: string) {
        const isChosen = key === activeFilter.value
        const next = isChosen ? (kind.allFilter ?? key) : key
        if (next === activeFilter.value) return false
        activeFilter.value = next
        void load()
      },
    },
    { keyOf: (key) => key },
  )

  const { isBusy, toggleStatus } = useActions(
    {
      async toggleStatus({ id, onSale }: { id: number; onSale: boolean }) {
        const secondTap = sleep(SECOND_TAP_MS)
        try {
          await kind.setStatus(id, { status: onSale ? 0 : 1 })
        } finally {
          await secondTap
          // Also when the backend refused: the car may be sold.
          await refresh()
        }
      },
    },
    { keyOf: ({ id }) => id },
  )

  function edit(id: number): void {
    const item = list.rows.value.find((row) => row.id === id)
    if (item) void kind.edit(item)
  }

  async function remove(id: number): Promise<void> {
    await kind.remove(id)
    list.removeRow(id)
    void counts.refresh()
  }

  return {
    kind,
    list: shownList,
    /** How many the filter and the search have found. */
    total: list.total,
    cards: computed(() => list.rows.value.map(kind.toCard)),
    /** How many there are, whatever is shown of them. */
    allTotal: computed(() => countOf('total')),
    /** The filters, each with its count once that has come, or "–" where it could not be had. */
    cells: computed(() =>
      kind.filters.map(({ key, labelKey }) => ({
        key,
        label: translate(labelKey),
        value: countOf(key) ?? (counts.loading.value ? undefined : '–'),
        active: key === activeFilter.value,
      })),
    ),
    summary: computed(() =>
      counts.record.value
        ? translate(
            kind.summary,
            kind.summaryFilters.map((key) => countOf(key) ?? 0),
          )
        : '',
    ),
    refresh,
    comeBack,
    pickFilter,
    isBusy,
    edit,
    toggleStatus,
    remove,
  }
}

export type GoodsList = ReturnType<typeof useGoodsList>
