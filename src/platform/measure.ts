import { nextTick } from 'vue'
import { findInPage } from './pages/page-stack'

/** A place in the window, in px. */
export interface ElementRect {
  readonly left: number
  readonly top: number
  readonly right: number
  readonly bottom: number
  readonly width: number
  readonly height: number
}

function rectOf(element: Element | null): ElementRect {
  const { left, top, right, bottom, width, height } =
    element?.getBoundingClientRect() ?? new DOMRect()
  return { left, top, right, bottom, width, height }
}

/**
 * Measures the elements with these ids once all pending changes are drawn: one rectangle each, in order, all zeros for
 * a missing one. A failure gives no answer.
 */
export function measureElements(
  ids: readonly string[],
  callback: (rects: ElementRect[]) => void,
): void {
  void nextTick(() => {
    let rects
    try {
      rects = ids.map((id) => rectOf(findInPage(id)))
    } catch {
      return
    }
    callback(rects)
  })
}

/** Reports an element's rectangle once, and again after each change of its size, until the returned function is called. */
export function observeSize(element: Element, callback: (rect: ElementRect) => void): () => void {
  let last: ElementRect | undefined
  let stopped = false
  const report = () => {
    if (stopped) return
    const rect = rectOf(element)
    if (last && rect.width === last.width && rect.height === last.height) return
    last = rect
    callback(rect)
  }
  const observer = new ResizeObserver(report)
  observer.observe(element, { box: 'border-box' })
  // The observer says nothing of an element without a size.
  void nextTick(report)
  return () => {
    stopped = true
    observer.disconnect()
  }
}
