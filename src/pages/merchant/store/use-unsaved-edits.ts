import { computed, shallowReactive, shallowRef } from 'vue'
import { isUnsaved, sendVersion } from '@/composables/forms/form-versions'
import type { Merges } from '@/composables/forms/keep-newer'

/**
 * What a user changes of a stored record. Reading the record anew leaves unsaved changes alone, whatever comes.
 *
 * `const { values, changed, takeStored, save } = useUnsavedEdits({ name: '', tags: [] })`
 *
 * Values are replaced, never changed in place.
 */
export function useUnsavedEdits<Values extends object>(empty: Values, merges: Merges<Values> = {}) {
  type Field = keyof Values
  const values = shallowReactive({ ...empty }) as Values
  const stored = shallowRef(empty)
  /** What saves without an answer have sent. */
  const tries = shallowReactive<Partial<Values>[]>([])
  const versionsOf = (field: Field) =>
    [stored.value, ...tries.filter((sent) => field in sent)].map((version) => version[field])
  const fields = Object.keys(empty) as Field[]
  const changed = computed(() =>
    fields.filter((field) => isUnsaved(values[field], versionsOf(field))),
  )

  /** Shows what the record holds now. */
  function takeStored(next: Values): void {
    const edited = new Set(changed.value)
    for (const field of fields) {
      const versions = [...versionsOf(field), values[field]]
      if (!edited.has(field)) values[field] = next[field]
      else values[field] = merges[field]?.(next[field], versions) ?? values[field]
    }
    stored.value = next
  }

  /** Sends these fields of a record, which then holds all these values. */
  async function save(
    record: Values,
    sent: readonly Field[],
    send: () => Promise<unknown>,
  ): Promise<void> {
    const edits = Object.fromEntries(sent.map((field) => [field, record[field]]))
    await sendVersion(edits as Partial<Values>, tries, send)
    tries.length = 0
    stored.value = record
  }

  return { values, changed, takeStored, save }
}
