import { shallowRef, type ShallowRef } from 'vue'
import { attempt } from '../attempt'
import { keepTabInside } from './tab-stops'
import { changing, pageOnTop } from './page-stack'

/** Something open over a page or over the whole app: a sheet, a dialog, a menu. */
export interface Layer {
  /** Back was pressed, or Escape. */
  readonly back: () => void
  /** What the focus stays in; a layer without one leaves the keyboard to what lies beneath. */
  readonly element?: () => HTMLElement | null | undefined
}

/** From the first that opened to the last, which lies on top. */
export type Layers = ShallowRef<readonly Layer[]>

/** Those that belong to no page lie over all pages. */
export const appLayers: Layers = shallowRef([])

export const topLayer = () => appLayers.value.at(-1) ?? pageOnTop()?.layers.value.at(-1)

/** Opens a layer above all others; the returned function ends it. */
export function addLayer(layers: Layers, layer: Layer): () => void {
  layers.value = [...layers.value, layer]
  return () => (layers.value = layers.value.filter((other) => other !== layer))
}

/** Gives a Back press to the layer on top, whatever it does with it; false when there is none. */
export function closeTopLayer(): boolean {
  const layer = topLayer()
  if (layer) attempt(layer.back)
  return !!layer
}

window.addEventListener('keydown', (event) => {
  if (event.defaultPrevented || event.isComposing) return
  // The page that is being covered stays in sight for a moment.
  const element = topLayer()?.element?.() ?? (changing.value ? pageOnTop()?.element : undefined)
  if (event.key === 'Tab' && element) keepTabInside(element, event)
  else if (event.key === 'Escape' && closeTopLayer()) event.preventDefault()
})
