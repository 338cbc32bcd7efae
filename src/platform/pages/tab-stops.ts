const STOPS = 'a[href], button, input, textarea, select, video, iframe, [tabindex]'

function tabStops(element: HTMLElement): HTMLElement[] {
  return [...element.querySelectorAll<HTMLElement>(STOPS)].filter(
    (stop) =>
      stop.tabIndex >= 0 &&
      !stop.matches(':disabled, [inert] *') &&
      stop.getClientRects().length > 0,
  )
}

/** Lets a Tab key lead from the last stop of an element to its first, and back, instead of out of it. */
export function keepTabInside(element: HTMLElement, tab: KeyboardEvent) {
  const stops = tabStops(element)
  const [first = element, last = element] = [stops[0], stops.at(-1)]
  const focused = document.activeElement
  const isInside = element.contains(focused)
  const leaves = tab.shiftKey ? focused === first || focused === element : focused === last
  if (isInside && !leaves) return
  tab.preventDefault()
  ;(tab.shiftKey ? last : first).focus()
}
