import { onScopeDispose } from 'vue'
import type { ListPaging, ListReply } from '@/composables/loading/list-pages'
import { useListLoader } from '@/composables/loading/use-list-loader'

const PREVIEW_DELAY_MS = 300

/** How many offers match what a filter panel shows, for its button: asked for a moment after the last choice. */
export function usePreviewCount(fetchPage: (paging: ListPaging) => Promise<ListReply<unknown>>) {
  const { total, load } = useListLoader({ fetchPage, pageSize: 1, keyOf: () => 0 })
  let timer: ReturnType<typeof setTimeout> | undefined

  function schedulePreview() {
    clearTimeout(timer)
    timer = setTimeout(load, PREVIEW_DELAY_MS)
  }
  onScopeDispose(() => clearTimeout(timer))

  return { previewTotal: total, loadPreview: load, schedulePreview }
}
