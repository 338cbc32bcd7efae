/** Keeps an event from the elements around and the browser from acting on it. */
export function stopEvent(event: Event) {
  event.preventDefault()
  event.stopPropagation()
}
