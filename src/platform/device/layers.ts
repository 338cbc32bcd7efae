import { h, render, type Component } from 'vue'

let backTakers: readonly (() => void)[] = []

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
  backTakers = [...backTakers, onBack]
  const remove = drawOver(component, props)
  return () => {
    backTakers = backTakers.filter((other) => other !== onBack)
    remove()
  }
}

/** Gives a Back press to the layer on top; false when there is none. */
export function closeTopLayer(): boolean {
  const onBack = backTakers.at(-1)
  onBack?.()
  return !!onBack
}
