import { onBeforeUnmount, ref, watch } from 'vue'
import { useLayer } from '@/platform/pages/use-layer'
import { holdStrayTap } from '@/platform/use-stray-tap'

/** The browser must have drawn the hidden place before the way in can start from there. */
const ENTER_MS = 50
/** Somewhat longer than the way out. */
const LEAVE_MS = 320
/** For most of this time one still sees it go, and may tap it once more. */
const STRAY_TAP_MS = 500

/**
 * The life of a sheet or dialog: it exists from the moment it is shown until it has left the screen, and is "on" in
 * between. While it is shown it is a layer of its page.
 *
 * @param show what the owner wants
 * @param element what takes the focus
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
  let shownAt = 0

  watch(
    () => !!show(),
    (shown, before = false) => {
      if (before && !shown) holdStrayTap(STRAY_TAP_MS, shownAt)
      clearTimeout(timer)
      on.value = false
      if (shown) {
        exists.value = true
        shownAt = performance.now()
      }
      timer = shown
        ? setTimeout(() => (on.value = true), ENTER_MS)
        : setTimeout(() => (exists.value = false), LEAVE_MS)
    },
    { immediate: true },
  )
  onBeforeUnmount(() => clearTimeout(timer))

  return { exists, on, ...useLayer({ isOpen: show, back: close, element }) }
}
