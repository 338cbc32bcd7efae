import { computed, shallowReactive, shallowRef } from 'vue'
import { isSameContent } from '@/utils/same-content'

/**
 * What a user changes of a stored record. Reading the record anew leaves unsaved changes alone, whatever comes.
 *
 * `const { values, changed, takeStored, markSaved } = useUnsavedEdits({ name: '', tags: [] })`
 *
 * Values are replaced, never changed in place.
 */
export function useUnsavedEdits<Values extends object>(empty: Values) {
  const values = shallowReactive({ ...empty })
  const stored = shallowRef(empty)
  const fields = Object.keys(empty) as (keyof Values)[]
  const changed = computed(() =>
    fields.filter((field) => !isSameContent(values[field as never], stored.value[field])),
  )

  /** Shows what the record holds now. */
  function takeStored(next: Values): void {
    const edited = new Set(changed.value)
    for (const field of fields) {
      if (!edited.has(field)) Object.assign(values, { [field]: next[field] })
    }
    stored.value = next
  }

  /** The record holds these values from now on. */
  function markSaved(saved: Values): void {
    stored.value = saved
  }

  return { values, changed, takeStored, markSaved }
}
