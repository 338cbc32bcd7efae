import { computed, shallowRef, watch } from 'vue'
import type { ChatRowView } from './chat-row-view'

/** What the other one has just written into the open chat: neither what was there before nor older messages. */
export function useChatNews(rows: () => readonly ChatRowView[], isLoading: () => boolean) {
  const news = shallowRef<readonly ChatRowView[]>([])
  const incoming = computed(() => (isLoading() ? undefined : rows().filter(({ out }) => !out)))

  watch(incoming, (now, before) => {
    if (!now || !before) return
    const last = before.at(-1)
    const lastAt = now.findIndex(({ key }) => key === last?.key)
    // The last one may have been deleted, which is no news.
    if (last && lastAt < 0) return
    const came = now.slice(lastAt + 1)
    if (came.length) news.value = came
  })
  return news
}
