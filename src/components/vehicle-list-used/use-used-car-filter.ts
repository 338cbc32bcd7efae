import { computed, shallowRef } from 'vue'
import type { FilterListeners } from '../vehicle-filter/filter-item'
import { useFilterOptions } from '../vehicle-filter/filter-options'
import { useFilterDraft } from '../vehicle-filter/use-filter-draft'
import {
  anyUsedCar,
  resetUsedFilterSection,
  usedFilterToQuery,
  usedRangeChoice,
  type UsedCarFilterState,
} from './used-car-filter'
import { usedFilterItems } from './used-filter-items'

/**
 * What a list of used cars is filtered by.
 *
 * @param keyword what the list was opened with
 * @param onEdit runs when another number of cars matches what the panels show
 * @param onApply runs when the list is filtered by something else
 */
export function useUsedCarFilter(keyword: string, onEdit: () => void, onApply: () => void) {
  const state = shallowRef(anyUsedCar(keyword))
  const { options, loadOptions } = useFilterOptions()
  const draft = useFilterDraft({
    live: state,
    resetSection: resetUsedFilterSection,
    onEdit,
    onCommit: onApply,
  })
  const { effective, edit } = draft

  /** For what needs no panel to be applied. */
  function apply(choice: Partial<UsedCarFilterState>) {
    state.value = { ...state.value, ...choice }
    onApply()
  }

  const listeners: FilterListeners = {
    panelOpen: draft.begin,
    panelClose: draft.discard,
    pick(item, value) {
      if (item === 'price') edit({ priceKey: value })
      if (item === 'sort') apply({ sort: value as UsedCarFilterState['sort'] })
    },
    pickBrand: (_, brandId, brandName) => edit({ brandId, brandName }),
    rangeChange: (item, low, high) => edit(usedRangeChoice(item, low, high)),
    pickChip: (_, dim, value) => edit({ [dim]: value }),
    setRange: (_, dim, low, high) => edit(usedRangeChoice(dim, low, high)),
    reset: draft.reset,
    apply: draft.commit,
  }

  return {
    state,
    items: computed(() => usedFilterItems(state.value, effective.value, options.value)),
    listeners,
    /** What the list shows. */
    query: () => usedFilterToQuery(state.value),
    /** What it would show once the open panel is applied. */
    previewQuery: () => usedFilterToQuery(effective.value),
    loadOptions,
    clearKeyword() {
      apply({ keyword: '' })
      onEdit()
    },
  }
}
