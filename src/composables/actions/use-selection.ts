import { computed, shallowRef } from 'vue'

/**
 * Which rows of a list the user has selected; they keep the order in which that was done.
 *
 * @param keys of all rows that may be selected; what is no longer among them counts as not selected
 */
export function useSelection<Key extends string | number>(keys: () => readonly Key[]) {
  const chosen = shallowRef<readonly Key[]>([])
  const selected = computed(() => chosen.value.filter((key) => keys().includes(key)))

  function select(next: readonly Key[]): void {
    chosen.value = next
  }

  return {
    selected,
    isAllSelected: computed(() => keys().length > 0 && selected.value.length === keys().length),
    isSelected: (key: Key) => selected.value.includes(key),
    toggle: (key: Key) =>
      select(
        selected.value.includes(key)
          ? selected.value.filter((other) => other !== key)
          : [...selected.value, key],
      ),
    selectAll: () => select(keys()),
    clear: () => select([]),
  }
}
