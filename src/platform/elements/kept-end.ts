/** Whoever is so near to the end reads the last row. */
const NEAR_PX = 48

/** Holds a scroll area at its end while what stands there grows, until the reader leaves it. */
export function useKeptEnd(area: () => HTMLElement) {
  let isAtEnd = true
  /** Where the end was when sizes last changed. */
  let knownEnd = 0

  const findEnd = () => area().scrollHeight - area().clientHeight

  /** Call after each scroll event. */
  function remember() {
    // The end may have moved since, with or without the area: that is no way that the reader has gone.
    isAtEnd = area().scrollTop >= Math.min(knownEnd, findEnd()) - NEAR_PX
  }

  /** Call when a size has changed; true when the area is at its end. */
  function restore(): boolean {
    // Out of sight nothing has a place.
    if (!area().clientHeight) return true
    knownEnd = findEnd()
    if (isAtEnd) area().scrollTop = knownEnd
    return isAtEnd
  }

  return { remember, restore }
}
