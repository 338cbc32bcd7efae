import { computed, onBeforeUnmount, onMounted, ref, shallowRef } from 'vue'
import { followFinger, onAnyTouch } from '@/platform/elements/finger'
import { clamp } from '@/utils/clamp'

/** The row that shows its button: never more than one in the app. */
const openRow = shallowRef<HTMLElement>()

export const closeAllMsgRows = (): void => void (openRow.value = undefined)

// A finger that begins something else closes it.
onAnyTouch((target) => openRow.value?.contains(target) || closeAllMsgRows())

/** Lets a finger push a row aside, which brings the button at its end into sight. */
export function useSwipeRow(row: () => HTMLElement | null, buttonWidth: () => number) {
  const isOpen = computed(() => openRow.value !== undefined && openRow.value === row())
  /** Px to the left while a finger is on it. */
  const pushed = ref<number>()

  let stopFollowing: (() => void) | undefined
  onMounted(() => {
    let from = 0
    let way = 0
    let lead = 0
    stopFollowing = followFinger(row()!, {
      axis: 'x',
      canFollow: (direction) => direction < 0 || isOpen.value,
      start(wayBefore) {
        lead = wayBefore
        way = 0
        from = isOpen.value ? buttonWidth() : 0
        openRow.value = row()!
      },
      move(distance) {
        way = distance
        pushed.value = clamp(from - distance, 0, buttonWidth())
      },
      end() {
        // The row begins to follow a little late; what counts is how far the finger has gone.
        if (from - lead - way <= buttonWidth() / 2) closeAllMsgRows()
        pushed.value = undefined
      },
    })
  })
  onBeforeUnmount(() => {
    stopFollowing?.()
    if (isOpen.value) closeAllMsgRows()
  })

  return { isOpen, pushed }
}
