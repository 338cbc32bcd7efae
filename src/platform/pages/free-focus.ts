/** Nothing has the focus, or what has it can no longer be reached. */
function isFree() {
  const focused = document.activeElement
  return !focused?.getClientRects().length || focused.matches('body, [inert] *')
}

/** Gives the focus that nothing has to an element, without scrolling; a text field would bring up the phone's keyboard. */
export function takeFreeFocus(element: Element | null | undefined) {
  if (!(element instanceof HTMLElement) || !isFree()) return
  if (!element.matches('input, textarea')) element.focus({ preventScroll: true })
}
