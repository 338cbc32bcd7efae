/** The end is told of earlier, so that the next rows are there before the reader is. */
const START_PX = 50
const END_PX = 100

interface ScrollEdgeOptions {
  area: () => HTMLElement
  content: () => HTMLElement
  sideways: () => boolean
  reachStart: () => void
  reachEnd: () => void
}

/**
 * Tells when the start or the end of a scroll area comes near: once each time, and again when the content has grown and
 * still ends in sight, since nobody can scroll a list that is too short.
 */
export function useScrollEdges(options: ScrollEdgeOptions) {
  let atStart = true
  let atEnd = false
  let knownLength = 0

  function measure() {
    const area = options.area()
    const content = options.content()
    return options.sideways()
      ? {
          offset: area.scrollLeft,
          view: area.clientWidth,
          end: area.scrollWidth,
          length: content.offsetWidth,
        }
      : {
          offset: area.scrollTop,
          view: area.clientHeight,
          end: area.scrollHeight,
          length: content.offsetHeight,
        }
  }

  /** Call after each scroll event and each change of size. */
  function check() {
    const { offset, view, end, length } = measure()
    // Out of sight nothing has a length.
    if (!view) return
    const wasAtStart = atStart
    const wasAtEnd = atEnd && length <= knownLength
    atStart = offset <= START_PX
    atEnd = end - view - offset <= END_PX
    knownLength = length
    if (atStart && !wasAtStart) options.reachStart()
    if (atEnd && !wasAtEnd) options.reachEnd()
  }

  /** A list that was loaded anew may have more again, however long it is. */
  function startAnew() {
    atEnd = false
    check()
  }

  return { check, startAnew }
}
