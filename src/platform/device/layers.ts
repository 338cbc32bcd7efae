import { h, render, type Component } from 'vue'

let open: readonly (() => void)[] = []

/**
 * Shows a component over the whole app until the returned function is called. A Back press calls `onBack`, in place of
 * anything that it would do to the pages below.
 */
export function showLayer(component: Component, props: object, onBack: () => void): () => void {
  const host = document.body.appendChild(document.createElement('div'))
  open = [...open, onBack]
  render(h(component, props), host)
  return () => {
    open = open.filter((other) => other !== onBack)
    render(null, host)
    host.remove()
  }
}

/** Gives a Back press to the layer on top; false when there is none. */
export function closeTopLayer(): boolean {
  const onBack = open.at(-1)
  onBack?.()
  return !!onBack
}
