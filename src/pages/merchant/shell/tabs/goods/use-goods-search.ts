import { onScopeDispose, ref } from 'vue'
import { onNextUser } from '@/composables/forms/on-next-user'

const SEARCH_DELAY_MS = 300

/** What is searched for among the goods: the text typed, once the typing pauses. */
export function useGoodsSearch() {
  const inputText = ref('')
  const keyword = ref('')
  let timer: ReturnType<typeof setTimeout> | undefined

  function onInput(text: string): void {
    inputText.value = text
    clearTimeout(timer)
    if (text) timer = setTimeout(() => (keyword.value = text.trim()), SEARCH_DELAY_MS)
    else keyword.value = ''
  }
  const clear = () => onInput('')
  onNextUser(clear)
  onScopeDispose(() => clearTimeout(timer))

  return { inputText, keyword, onInput, clear }
}
