import { computed, onScopeDispose } from 'vue'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { isSameContent } from '@/utils/same-content'

const PREVIEW_DELAY_MS = 300

/**
 * How many offers match what a filter panel shows, for its button: asked for a moment after the last choice, and "…"
 * until the answer to that choice is there.
 */
export function usePreviewCount<Query>(
  query: () => Query,
  fetchCount: (query: Query) => Promise<{ total: number }>,
) {
  const { record, load } = useRecordLoader(
    async () => {
      const asked = query()
      return { asked, total: (await fetchCount(asked)).total }
    },
    { untilAnswered: true },
  )
  let timer: ReturnType<typeof setTimeout> | undefined

  function schedulePreview() {
    clearTimeout(timer)
    timer = setTimeout(load, PREVIEW_DELAY_MS)
  }
  onScopeDispose(() => clearTimeout(timer))

  return {
    previewCount: computed(() =>
      record.value && isSameContent(record.value.asked, query()) ? record.value.total : '…',
    ),
    loadPreview: load,
    schedulePreview,
  }
}
