import { computed, shallowRef, type Ref } from 'vue'
import type { FilterItem, FilterListeners } from './filter-item'
import { useFilterOptions, type FilterOptions } from './filter-options'
import { useFilterDraft } from './use-filter-draft'

/** What every list of vehicles is filtered by; "" and 0 stand for any. */
export interface VehicleFilterState {
  sort: string
  brandId: number
  brandName: string
}

export interface VehicleFilterOptions<Filter, Query> {
  /** What the list begins with. */
  start: Filter
  /** The filter without what the panel of an item chooses. */
  resetSection: (filter: Filter, item: string) => Filter
  /** The bar; its titles tell what the list is filtered by, its panels what is being chosen. */
  itemsOf: (live: Filter, edited: Filter, options: FilterOptions) => FilterItem[]
  toQuery: (filter: Filter) => Query
  /** Another number of vehicles matches what the panels show. */
  onEdit: () => void
  /** The list is filtered by something else. */
  onApply: () => void
}

/**
 * What a list of vehicles is filtered by, and what its filter bar needs: `<vehicle-filter :items v-on="listeners">`.
 * The list's own dimensions are added to the listeners with `edit`.
 */
export function useVehicleFilter<Filter extends VehicleFilterState, Query>(
  ways: VehicleFilterOptions<Filter, Query>,
) {
  const state = shallowRef(ways.start) as Ref<Filter>
  const { options, loadOptions } = useFilterOptions()
  const draft = useFilterDraft({
    live: state,
    resetSection: ways.resetSection,
    onEdit: ways.onEdit,
    onCommit: ways.onApply,
  })
  const { effective } = draft
  const edit = (choice: Partial<Filter>) => draft.edit(choice)

  /** For what needs no panel to be applied. */
  function apply(choice: Partial<Filter>) {
    state.value = { ...state.value, ...choice }
    ways.onApply()
  }

  const listeners = {
    panelOpen: draft.begin,
    panelClose: draft.discard,
    pick: (item, value) => item === 'sort' && apply({ sort: value } as Partial<Filter>),
    pickBrand: (_, brandId, brandName) => edit({ brandId, brandName } as Partial<Filter>),
    pickChip: (_, dim, value) => edit({ [dim]: value } as Partial<Filter>),
    reset: draft.reset,
    apply: draft.commit,
  } satisfies FilterListeners

  return {
    state,
    items: computed(() => ways.itemsOf(state.value, effective.value, options.value)),
    listeners,
    /** What the list shows. */
    query: () => ways.toQuery(state.value),
    /** What it would show once the open panel is applied, in whatever order: for the number of matches. */
    previewQuery: () => ways.toQuery({ ...effective.value, sort: '' }),
    loadOptions,
    edit,
    apply,
  }
}
