import { nextTick, onScopeDispose, ref, watch } from 'vue'
import { takeFreeFocus } from './free-focus'
import { addLayer, appLayers, topLayer } from './layers'
import { usePage } from './page-hooks'
import { pageOnTop } from './page-stack'

interface LayerOptions {
  isOpen: () => boolean | undefined
  /** Back or Escape was pressed: closes the layer, or leaves it open. */
  back: () => void
  /** What the keyboard stays in. */
  element?: () => HTMLElement | null | undefined
  /** False leaves the focus where it is; asked when the layer opens. */
  takesFocus?: () => boolean
}

let lastOrder = 0

/**
 * The one rule for all that opens over a page, however it is nested: what opened last lies on top, takes Back and
 * Escape, and keeps the focus inside until it closes. Bind `zIndex` to the outermost element.
 */
export function useLayer({ isOpen, back, element, takesFocus = () => true }: LayerOptions) {
  const page = usePage()
  const layers = page?.layers ?? appLayers
  const zIndex = ref('')
  let end: (() => void) | undefined
  let opener: Element | null = null

  const hasFocus = () => element?.()?.contains(document.activeElement)

  function open() {
    const holdsFocus = !!element && takesFocus()
    opener = document.activeElement
    zIndex.value = `calc(var(--z-layer) + ${++lastOrder})`
    end = addLayer(layers, { back, element: holdsFocus ? element : undefined })
    // A field in it that has taken the focus as soon as it was there keeps it.
    if (holdsFocus) void nextTick(() => hasFocus() || element()?.focus({ preventScroll: true }))
  }

  function close() {
    if (!end) return
    end()
    end = undefined
    if (hasFocus() && opener instanceof HTMLElement) opener.focus({ preventScroll: true })
    void nextTick(catchFocus)
  }

  /** What had the focus may be gone with the layer, and what had it before may be there again only now. */
  function catchFocus() {
    if (page !== pageOnTop()) return
    takeFreeFocus(opener)
    takeFreeFocus(topLayer()?.element?.() ?? page?.element)
  }

  watch(
    () => !!isOpen(),
    (shown) => (shown ? open() : close()),
    { immediate: true },
  )
  onScopeDispose(close)
  return { zIndex }
}
