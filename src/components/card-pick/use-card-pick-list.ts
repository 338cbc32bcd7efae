/*
 * Gives a picker its rows and all the texts around them, for whichever kind is set at the time.
 * `useListLoader` does the paging and loads again when the locale or the currency changes, as the
 * rows hold formatted texts; everything else is computed from its state. The kind and the parties
 * come as getters, but a change of either loads nothing by itself.
 */
import { computed } from 'vue'
import { pickByForbidden } from '@/api/api-error'
import { useListLoader } from '@/composables/loading/use-list-loader'
import { currentLocale, translate, type MessageKey } from '@/locale/locale'
import { currentCurrency } from '@/stores/currency'
import {
  loadCardPickPage,
  PICK_KIND_CONTRACT,
  PICK_KIND_ORDER,
  PICK_KIND_SERVICE,
  PICK_KIND_VEHICLE,
  type CardPickContext,
} from './card-pick-page'

/** The texts of a kind: what to do, and that there is nothing. */
const TEXTS: Record<string, readonly [title: MessageKey, empty: MessageKey]> = {
  [PICK_KIND_VEHICLE]: ['common.pickVehicle', 'common.pickVehicleEmpty'],
  [PICK_KIND_SERVICE]: ['common.pickService', 'common.pickServiceEmpty'],
  [PICK_KIND_ORDER]: ['common.pickOrder', 'common.pickOrderEmpty'],
  [PICK_KIND_CONTRACT]: ['common.pickContract', 'common.pickContractEmpty'],
}

/**
 * The rows and texts of a `card-pick`. For another kind call `reset` and then `load`.
 *
 * @param kind One of `PICK_KIND_…`, read at each load as the parties are
 */
export function useCardPickList(kind: () => string, parties: () => CardPickContext) {
  const list = useListLoader({
    // Uses the kind and parties in `query`, not the getters, so a request keeps to what it was
    // started for.
    fetchPage: (paging, query) => loadCardPickPage(query.kind, paging, query.parties),
    query: () => ({ kind: kind(), parties: parties() }),
    keyOf: ({ id }) => id,
    reloadOn: [currentLocale, currentCurrency],
  })
  const { rows, total, loading, loadingMore, moreFailed, retryMore } = list
  const { load, loadMore: more, clear: reset } = list

  const failed = computed(() => list.failure.value !== undefined)
  // An unknown kind has no texts and is looked up with an empty key.
  const text = (index: 0 | 1) => translate(TEXTS[kind()]?.[index] ?? '')

  return {
    rows,
    total,
    loading,
    loadingMore,
    moreFailed,
    failed,
    hasMore: computed(() => rows.value.length < total.value),
    titleText: computed(() => text(0)),
    countText: computed(() => {
      // No count at all rather than a zero; the state text says that there is nothing.
      if (total.value <= 0) return ''
      const key = kind() === PICK_KIND_VEHICLE ? 'common.pickVehicleCount' : 'common.pickCount'
      return translate(key, [total.value])
    }),
    stateText: computed(() => {
      // Loading comes before failure, so a retry does not show the old error. What is left is the
      // text for an empty list, given even when there are rows, so it fits only where there are
      // none.
      if (loading.value) return translate('common.loading')
      if (!failed.value) return text(1)
      const { value: failure } = list.failure
      return translate(pickByForbidden(failure, 'common.noPermTitle', 'common.networkError'))
    }),
    retryText: computed(() => (failed.value ? translate('common.retry') : '')),
    hintText: computed(() => (loadingMore.value ? translate('common.loading') : '')),
    load,
    more,
    retryMore,
    reset,
  }
}
