/*
 * Joins the dragging of `useFloating` to the limits of `stageRoom` and gives the result as an
 * inline style with touch listeners.
 */
import { computed } from 'vue'
import { useFloating } from '@/platform/elements/use-floating'
import { windowInfo } from '@/platform/window-info'
import { stageRoom } from './stage-place'

/** The small picture follows the finger; a tap on it calls `onTap`. */
export function useFloatingPicture(onTap: () => void) {
  // Worked out at each use, so a drag is held inside the window as it is then.
  const room = () => stageRoom(windowInfo())
  const { place, listeners } = useFloating(
    room().start,
    (wanted) => room().keepInside(wanted),
    onTap,
  )
  const style = computed(() => {
    const { x, y } = place.value
    const { w, h } = room()
    return `width:${w}px;height:${h}px;left:${x}px;top:${y}px`
  })
  return { style, listeners }
}
