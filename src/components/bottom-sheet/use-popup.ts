import { computed, nextTick, onBeforeUnmount, ref, watch } from 'vue'
import { onBackPress } from '@/platform/pages/page-hooks'

/** The browser must have drawn the hidden place before the way in can start from there. */
const ENTER_MS = 50
/** Somewhat longer than the way out. */
const LEAVE_MS = 320

/**
 * The life of a sheet or dialog: it exists from the moment it is shown until it has left the screen, and is "on" in
 * between. It takes the focus and gives it back, and the Back key closes it.
 *
 * @param show what the owner wants
 * @param element what takes the focus, unless a field in it has done so already
 * @param close asks the owner to let it go
 */
export function usePopup(
  show: () => boolean | undefined,
  element: () => HTMLElement | null,
  close: () => void,
) {
  const exists = ref(false)
  const on = ref(false)
  let timer: ReturnType<typeof setTimeout> | undefined

  let opener: HTMLElement | null = null

  const hasFocus = () => element()?.matches(':focus-within')

  function takeFocus() {
    if (hasFocus()) return
    opener = element()?.ownerDocument.activeElement as HTMLElement | null
    element()?.focus({ preventScroll: true })
  }

  function enter() {
    exists.value = true
    timer = setTimeout(() => (on.value = true), ENTER_MS)
    void nextTick(takeFocus)
  }

  function leave() {
    if (hasFocus()) opener?.focus({ preventScroll: true })
    timer = setTimeout(() => (exists.value = false), LEAVE_MS)
  }

  watch(
    () => !!show(),
    (shown) => {
      clearTimeout(timer)
      on.value = false
      if (shown) enter()
      else if (exists.value) leave()
    },
    { immediate: true },
  )
  onBeforeUnmount(() => clearTimeout(timer))
  onBackPress(() => {
    if (show()) close()
    return show()
  })

  return {
    exists: computed(() => exists.value),
    on: computed(() => on.value),
  }
}
