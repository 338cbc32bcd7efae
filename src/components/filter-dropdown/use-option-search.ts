import { computed, ref } from 'vue'
import { matchesDropdownKeyword, toKeyword, type DropdownOption } from './dropdown-option'

/** The options that match what was typed; all of them while nothing was, or when there is no search. */
export function useOptionSearch(
  enabled: () => boolean,
  options: () => readonly DropdownOption[],
  fields: (option: DropdownOption) => readonly (string | undefined)[],
) {
  const keyword = ref('')
  const shown = computed(() => {
    const wanted = enabled() ? toKeyword(keyword.value) : ''
    if (!wanted) return options()
    return options().filter((option) =>
      fields(option).some((text) => text && matchesDropdownKeyword(text, wanted)),
    )
  })

  function clear() {
    keyword.value = ''
  }

  return { keyword, shown, clear }
}
