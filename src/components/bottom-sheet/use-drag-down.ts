import { ref } from 'vue'

/** Less is a finger that has changed its mind. */
const CLOSE_PX = 60

export type HandleListeners = Record<
  'touchstart' | 'touchmove' | 'touchend' | 'touchcancel',
  (event: TouchEvent) => void
>

/** Lets a finger on the handle of a sheet pull it down; let go far enough below, it closes. */
export function useDragDown(close: () => void) {
  const offset = ref(0)
  let from = 0

  const pullListeners: HandleListeners = {
    touchstart({ targetTouches }) {
      from = targetTouches[0]!.clientY
    },
    touchmove({ targetTouches }) {
      offset.value = Math.max(0, targetTouches[0]!.clientY - from)
    },
    touchend() {
      if (offset.value > CLOSE_PX) close()
      offset.value = 0
    },
    touchcancel() {
      offset.value = 0
    },
  }

  return {
    /** Px below the sheet's place. */
    offset,
    pullListeners,
  }
}
