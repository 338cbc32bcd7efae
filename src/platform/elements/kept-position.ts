/** Where in the area the row lies that is held on to, tried from the first on. */
const HEIGHTS = [0.25, 0.4, 0.55, 0.7]

/**
 * Holds a row of a scroll area in its place while rows come in above it. Browsers do that by themselves only in part:
 * not at the very top, and some not at all.
 */
export function useKeptPosition(area: () => HTMLElement, content: () => HTMLElement) {
  let row: Element | undefined
  let rowTop = 0

  const topOf = (element: Element) =>
    element.getBoundingClientRect().top - content().getBoundingClientRect().top

  /** Call when the area was moved on purpose. */
  function remember() {
    const { left, top, width, height } = area().getBoundingClientRect()
    for (const part of HEIGHTS) {
      const found = document.elementFromPoint(left + width / 2, top + height * part)
      // Between two rows lies only what holds them all.
      if (!found || !content().contains(found) || found.clientHeight > height) continue
      row = found
      rowTop = topOf(found)
      return
    }
  }

  /** Call after each scroll event, and when the content has another size. */
  function restore() {
    // Out of sight nothing has a place.
    if (!area().clientHeight) return
    if (row?.isConnected) {
      const moved = topOf(row) - rowTop
      if (moved) area().scrollTop += moved
    }
    remember()
  }

  return { remember, restore }
}
