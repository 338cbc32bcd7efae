/** Whoever is so near to the end reads the last row. */
const NEAR_PX = 48

/** Holds a scroll area at its end while what stands there grows, until the reader leaves it. */
export function useKeptEnd(area: () => HTMLElement) {
  let isAtEnd = true
  /** Where the end was when sizes last changed: what has grown since is no way that the reader has gone. */
  let end = 0

  /** Call after each scroll event. */
  function remember() {
    isAtEnd = area().scrollTop >= end - NEAR_PX
  }

  /** Call when a size has changed; true when the area is at its end. */
  function restore(): boolean {
    const { scrollHeight, clientHeight } = area()
    // Out of sight nothing has a place.
    if (!clientHeight) return true
    end = scrollHeight - clientHeight
    if (isAtEnd) area().scrollTop = end
    return isAtEnd
  }

  return { remember, restore }
}
