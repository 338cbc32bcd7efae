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

/** Where an element lies in the window once its page stands still: a page on its way in would measure askew. */
function rectOf(element: Element | null): ElementRect {
  if (!element) return { left: 0, top: 0, right: 0, bottom: 0, width: 0, height: 0 }
  const { left, top, right, bottom, width, height } = element.getBoundingClientRect()
  const { x = 0, y = 0 } = element.closest('.page')?.getBoundingClientRect() ?? {}
  return { left: left - x, top: top - y, right: right - x, bottom: bottom - y, width, height }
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
