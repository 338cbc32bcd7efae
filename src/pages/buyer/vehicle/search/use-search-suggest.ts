import { computed, onScopeDispose } from 'vue'
import { fetchSearchSuggest } from '@/api/search'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { buildSuggestRows } from './suggest-rows'

const TYPING_MS = 300

/** What may be meant by what is typed, asked for once the fingers rest. */
export function useSearchSuggest() {
  let keyword = ''
  let timer: ReturnType<typeof setTimeout> | undefined

  const { record, load } = useRecordLoader(async () =>
    keyword ? buildSuggestRows(await fetchSearchSuggest({ keyword })) : [],
  )

  /** For each change of the text; without one there are no suggestions, nor any that are on their way. */
  function schedule(text: string): void {
    clearTimeout(timer)
    keyword = text.trim()
    if (keyword) timer = setTimeout(load, TYPING_MS)
    else void load()
  }
  onScopeDispose(() => clearTimeout(timer))

  return { rows: computed(() => record.value ?? []), schedule, clear: () => schedule('') }
}
