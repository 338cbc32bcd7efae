/*
 * Passes lists of keys through the news composable, one after another, and reads what it holds
 * after each.
 */
import { expect, test } from 'vitest'
import { nextTick, ref, shallowRef } from 'vue'
import type { ChatRowView } from './chat-row-view'
import { useChatNews } from './use-chat-news'

test('news is what the other one writes into the open chat, and nothing else', async () => {
  const rows = shallowRef<ChatRowView[]>([])
  const isLoading = ref(true)
  const news = useChatNews(
    () => rows.value,
    () => isLoading.value,
  )
  /** Keys in their order; what the user has written begins with "my". */
  const show = async (...keys: string[]) => {
    rows.value = keys.map((key) => ({ key, out: key.startsWith('my') }) as ChatRowView)
    isLoading.value = false
    await nextTick()
    return news.value.map(({ key }) => key)
  }

  expect(await show('old')).toEqual([])
  expect(await show('older', 'old', 'my 1')).toEqual([])
  expect(await show('older', 'old', 'a', 'b', 'my 1')).toEqual(['a', 'b'])
  // The last incoming key was "b" and is gone now, so the earlier news stays; the next step is
  // compared with "a" as the last one.
  expect(await show('older', 'old', 'a', 'my 1')).toEqual(['a', 'b'])
  expect(await show('older', 'old', 'a', 'my 1', 'c')).toEqual(['c'])
})
