import { onScopeDispose, ref } from 'vue'
import { onWindowResize } from '../window-info'

export interface Point {
  x: number
  y: number
}

/** A finger that goes no further has tapped. */
const TAP_PX = 8

/**
 * Lets an element that floats over others follow the finger. `keepInside` gives the nearest place where it may stand;
 * `onTap` hears of a touch that was no drag. After a turn of the phone what stood at the right edge stands there again.
 */
export function useFloating(start: Point, keepInside: (place: Point) => Point, onTap = () => {}) {
  const place = ref(start)
  let atRight = false
  let from: { touchX: number; touchY: number; x: number; y: number } | undefined
  let travelled = 0

  function putAt(wanted: Point) {
    place.value = keepInside(wanted)
    atRight = place.value.x === keepInside({ x: Infinity, y: wanted.y }).x
  }
  putAt(start)
  onScopeDispose(
    onWindowResize(() => putAt({ x: atRight ? Infinity : place.value.x, y: place.value.y })),
  )

  function onTouchstart({ touches: [touch] }: TouchEvent) {
    if (!touch) return
    from = { touchX: touch.pageX, touchY: touch.pageY, ...place.value }
    travelled = 0
  }

  function onTouchmove(event: TouchEvent) {
    const touch = event.touches[0]
    if (!touch || !from) return
    // Nothing behind the element scrolls along.
    if (event.cancelable) event.preventDefault()
    const [dx, dy] = [touch.pageX - from.touchX, touch.pageY - from.touchY]
    travelled = Math.max(travelled, Math.abs(dx) + Math.abs(dy))
    putAt({ x: from.x + dx, y: from.y + dy })
  }

  function onTouchend() {
    if (from && travelled < TAP_PX) onTap()
    from = undefined
  }

  return { place, listeners: { onTouchstart, onTouchmove, onTouchend } }
}
