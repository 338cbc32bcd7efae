import { onScopeDispose, shallowRef, watch } from 'vue'
import { zeroRect, type ElementRect } from './element-rects'

/**
 * Where an element lies in the window, as long as something hangs on it: the page may scroll or turn meanwhile, and the
 * keyboard may push it. Before the first use it is all zeros, afterwards the last place.
 */
export function useFollowedRect(element: () => HTMLElement, inUse: () => boolean) {
  const rect = shallowRef<ElementRect>(zeroRect())
  let frame = 0

  function follow() {
    const { left, top, right, bottom, width, height } = element().getBoundingClientRect()
    const last = rect.value
    if (left !== last.left || top !== last.top || width !== last.width || height !== last.height)
      rect.value = { left, top, right, bottom, width, height }
    frame = requestAnimationFrame(follow)
  }

  const stop = () => cancelAnimationFrame(frame)
  watch(inUse, (used) => (used ? follow() : stop()))
  onScopeDispose(stop)
  return rect
}
