import { onScopeDispose } from 'vue'

const LONG_PRESS_MS = 500
/** A finger that goes further scrolls. */
const MOVED_PX = 10

/** Tells of a finger that rests on a message; the tap that ends it does nothing else. Bind `pressListeners`. */
export function useRowLongPress(onLongPress: () => void) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let isFired = false
  let from = { x: 0, y: 0 }

  const cancel = () => clearTimeout(timer)

  function fire() {
    cancel()
    isFired = true
    onLongPress()
  }

  function onTouchstart({ touches: [touch] }: TouchEvent) {
    cancel()
    isFired = false
    if (touch) from = { x: touch.clientX, y: touch.clientY }
    timer = setTimeout(fire, LONG_PRESS_MS)
  }

  function onTouchmove({ touches: [touch] }: TouchEvent) {
    if (!touch) return
    if (Math.hypot(touch.clientX - from.x, touch.clientY - from.y) > MOVED_PX) cancel()
  }

  function onClickCapture(click: MouseEvent) {
    if (isFired) click.stopPropagation()
    isFired = false
  }

  onScopeDispose(cancel)

  return {
    pressListeners: {
      onTouchstartPassive: onTouchstart,
      onTouchmovePassive: onTouchmove,
      onTouchend: cancel,
      onTouchcancel: cancel,
      onClickCapture,
    },
    /** For a menu key or a right click. */
    fire,
  }
}
