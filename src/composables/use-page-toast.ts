import { onScopeDispose, ref } from 'vue'

const TOAST_MS = 2000

/** The state of a page's one toast: a new text replaces the one that shows. */
export function usePageToast() {
  const show = ref(false)
  const msg = ref('')
  let timer: ReturnType<typeof setTimeout> | undefined

  function onClosed() {
    show.value = false
  }

  function showToast(text: string) {
    msg.value = text
    show.value = true
    clearTimeout(timer)
    timer = setTimeout(onClosed, TOAST_MS)
  }

  onScopeDispose(() => clearTimeout(timer))
  return { show, msg, showToast, onClosed }
}
