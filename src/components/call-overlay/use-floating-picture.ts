import { computed, onScopeDispose, ref } from 'vue'
import { onWindowResize, windowInfo } from '@/platform/window-info'
import { stageRoom } from './stage-place'

/** A finger that goes no further has tapped. */
const TAP_PX = 8

/** The small picture follows the finger; a tap on it calls `onTap`. */
export function useFloatingPicture(onTap: () => void) {
  let room = stageRoom(windowInfo())
  const place = ref(room.start)
  let from: { touchX: number; touchY: number; x: number; y: number } | undefined
  let travelled = 0

  onScopeDispose(
    onWindowResize((info) => {
      room = stageRoom(info)
      place.value = room.keepInside(place.value)
    }),
  )

  function onTouchstart({ touches: [touch] }: TouchEvent) {
    if (!touch) return
    from = { touchX: touch.pageX, touchY: touch.pageY, ...place.value }
    travelled = 0
  }

  function onTouchmove(event: TouchEvent) {
    const touch = event.touches[0]
    if (!touch || !from) return
    // Nothing behind the picture scrolls along.
    if (event.cancelable) event.preventDefault()
    const [dx, dy] = [touch.pageX - from.touchX, touch.pageY - from.touchY]
    travelled = Math.max(travelled, Math.abs(dx) + Math.abs(dy))
    place.value = room.keepInside({ x: from.x + dx, y: from.y + dy })
  }

  function onTouchend() {
    if (from && travelled < TAP_PX) onTap()
    from = undefined
  }

  const style = computed(
    () => `width:${room.w}px;height:${room.h}px;left:${place.value.x}px;top:${place.value.y}px`,
  )
  return { style, listeners: { onTouchstart, onTouchmove, onTouchend } }
}
