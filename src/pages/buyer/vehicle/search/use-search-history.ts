import { readonly, shallowRef } from 'vue'
import { readText, writeText } from '@/platform/storage'

/** The words, newest first, each on a line. */
export const STORAGE_KEY_SEARCH_HISTORY = 'velmor.searchHistory'
const MOST_WORDS = 10

const searchHistoryWords = shallowRef<readonly string[]>([])

function store(words: readonly string[]): void {
  searchHistoryWords.value = words.slice(0, MOST_WORDS)
  writeText(STORAGE_KEY_SEARCH_HISTORY, searchHistoryWords.value.join('\n'))
}

/** What was searched for on this device. All who use it share one list. */
export function useSearchHistory() {
  return {
    words: readonly(searchHistoryWords),
    load(): void {
      const lines = readText(STORAGE_KEY_SEARCH_HISTORY).split('\n')
      searchHistoryWords.value = lines
        .map((line) => line.trim())
        .filter(Boolean)
        .slice(0, MOST_WORDS)
    },
    add(text: string): void {
      const word = text.trim()
      if (word) store([word, ...searchHistoryWords.value.filter((other) => other !== word)])
    },
    remove: (word: string) => store(searchHistoryWords.value.filter((other) => other !== word)),
    clear: () => store([]),
  }
}
