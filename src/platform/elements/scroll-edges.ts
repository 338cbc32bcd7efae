import { onBeforeUnmount, onMounted } from 'vue'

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
 * still ends in sight, since nobody can scroll a list that is too short. What lies beside in a pager has no end until it
 * is turned to: it would load what nobody may ever look at.
 */
export function useScrollEdges(options: ScrollEdgeOptions) {
  let atStart = true
  let atEnd = false
  let knownLength = 0
  let isSeen = false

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
    atEnd = isSeen && end - view - offset <= END_PX
    knownLength = length
    if (atStart && !wasAtStart) options.reachStart()
    if (atEnd && !wasAtEnd) options.reachEnd()
  }

  /** A list that was loaded anew may have more again, however long it is. */
  function startAnew() {
    atEnd = false
    check()
  }

  let observer: IntersectionObserver | undefined
  onMounted(() => {
    // Beside counts as touching, hence the ratio and a threshold above 0.
    const follow = (entries: IntersectionObserverEntry[]) => {
      isSeen = entries.at(-1)!.intersectionRatio > 0
      check()
    }
    observer = new IntersectionObserver(follow, { threshold: 0.01 })
    observer.observe(options.area())
  })
  onBeforeUnmount(() => observer?.disconnect())

  return { check, startAnew }
}
