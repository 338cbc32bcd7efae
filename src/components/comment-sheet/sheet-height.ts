import { computed, ref } from 'vue'
import { windowInfo } from '@/platform/window-info'
import { clamp } from '@/utils/clamp'
import type { HandleListeners } from '../bottom-sheet/use-drag-down'

const NORMAL_PX = 320
const TALL_PX = 480
export const COMMENT_SHEET_MIN_HEIGHT = 160
/** What the sheet needs besides its list, and a gap above it. */
const BESIDES_PX = 229
/** Less is a finger that has changed its mind. */
const CLOSE_PX = 56

/** What a list of the wanted height gets in a window. */
export function clampSheetHeight(wanted: number, windowHeight: number, bottomInset: number) {
  const most = Math.min(TALL_PX, windowHeight - BESIDES_PX - bottomInset)
  return clamp(wanted, COMMENT_SHEET_MIN_HEIGHT, most)
}

/** The height of the list in a sheet, which a finger on the handle changes; pulled down further, the sheet closes. */
export function useCommentSheetHeight(close: () => void) {
  const height = ref(NORMAL_PX)
  let start = { y: 0, height: 0 }
  let lastY = 0

  function setHeight(wanted: number): void {
    const { windowHeight, safeAreaBottom } = windowInfo()
    height.value = clampSheetHeight(wanted, windowHeight, safeAreaBottom)
  }

  const handleListeners: HandleListeners = {
    touchstart({ targetTouches }) {
      lastY = targetTouches[0]!.clientY
      start = { y: lastY, height: height.value }
    },
    touchmove({ targetTouches }) {
      lastY = targetTouches[0]!.clientY
      setHeight(start.height - (lastY - start.y))
    },
    touchend() {
      if (lastY - start.y > CLOSE_PX && height.value <= COMMENT_SHEET_MIN_HEIGHT) close()
    },
    touchcancel() {},
  }

  return {
    listStyle: computed(() => `height:${height.value}px`),
    resetHeight: (isTall: boolean) => setHeight(isTall ? TALL_PX : NORMAL_PX),
    handleListeners,
  }
}
