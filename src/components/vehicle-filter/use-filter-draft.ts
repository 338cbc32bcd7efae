import { computed, shallowRef, type Ref } from 'vue'

export interface FilterDraftOptions<Filter> {
  /** What the list is filtered by; replaced whole. */
  live: Ref<Filter>
  /** The filter without what the panel of an item chooses. */
  resetSection: (filter: Filter, item: string) => Filter
  /** The number of matches is another one now. */
  onEdit: () => void
  onCommit: () => void
}

/**
 * Lets the panels of a filter bar edit a copy of the list's filter. Applying takes it over, closing a panel without
 * that drops it.
 *
 * `begin` and `discard`, `reset` and `commit` are made for the bar's events `panelOpen`, `panelClose`, `reset` and `apply`.
 */
export function useFilterDraft<Filter extends object>(options: FilterDraftOptions<Filter>) {
  const { live, resetSection, onEdit, onCommit } = options
  const draft = shallowRef<{ item: string; filter: Filter; isEdited: boolean }>()
  /** What the open panel shows, or else the list. */
  const effective = computed(() => draft.value?.filter ?? live.value)

  function leave(next?: typeof draft.value) {
    const wasEdited = draft.value?.isEdited
    draft.value = next
    if (wasEdited) onEdit()
  }

  const begin = (item: string) => leave({ item, filter: live.value, isEdited: false })

  /** A panel that closes while the next one is open already leaves the draft to that one. */
  function discard(item: string) {
    if (draft.value?.item === item) leave()
  }

  /** Takes a choice. One that comes after the panel was applied, while it folds up, is too late. */
  function edit(choice: Partial<Filter>) {
    if (!draft.value) return
    draft.value = { ...draft.value, filter: { ...effective.value, ...choice }, isEdited: true }
    onEdit()
  }

  const reset = (item: string) => edit(resetSection(effective.value, item))

  function commit() {
    live.value = effective.value
    draft.value = undefined
    onCommit()
  }

  return { effective, begin, discard, edit, reset, commit }
}
