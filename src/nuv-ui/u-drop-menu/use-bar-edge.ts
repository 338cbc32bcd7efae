import { readonly, ref, watch } from 'vue'
import { usePage } from '@/platform/pages/page-hooks'
import { onWindowResize, windowInfo } from '@/platform/window-info'

/**
 * Tells where the bar ends, in px from the window's top, or from its bottom for panels above it. While something hangs
 * on the bar its way is followed, since the page can scroll or turn meanwhile.
 */
export function useBarEdge(bar: () => HTMLElement, upwards: () => boolean, inUse: () => boolean) {
  const offset = ref(0)
  const measured = ref(false)
  const page = usePage()

  function measure() {
    const { top, bottom } = bar().getBoundingClientRect()
    offset.value = upwards() ? windowInfo().windowHeight - top : bottom
    measured.value = true
  }

  watch(inUse, (hanging, _, onCleanup) => {
    if (!hanging) return
    measure()
    const stopListening = onWindowResize(measure)
    // The list around the bar may scroll as well as the page itself.
    page?.element?.addEventListener('scroll', measure, { capture: true, passive: true })
    onCleanup(() => {
      stopListening()
      page?.element?.removeEventListener('scroll', measure, { capture: true })
    })
  })

  return { offset: readonly(offset), measured: readonly(measured) }
}
