import { h, render, type Component } from 'vue'
import { addLayer, appLayers } from '../pages/layers'

/** Draws a component beside the pages, over all of them, until the returned function is called. */
export function drawOver(component: Component, props: object): () => void {
  const host = document.body.appendChild(document.createElement('div'))
  render(h(component, props), host)
  return () => {
    render(null, host)
    host.remove()
  }
}

/** The same for a layer that covers the app: a Back press calls `onBack` and does nothing to the pages below. */
export function showLayer(component: Component, props: object, onBack: () => void): () => void {
  const end = addLayer(appLayers, { back: onBack })
  const remove = drawOver(component, props)
  return () => {
    end()
    remove()
  }
}
