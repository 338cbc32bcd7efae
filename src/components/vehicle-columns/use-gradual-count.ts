import { onScopeDispose, ref, watch } from 'vue'

/**
 * How many rows of a list to draw: at first those in sight, then a few more in each frame, since a whole page of them
 * at once would hold up the scrolling.
 */
export function useGradualCount(
  total: () => number,
  { first, step }: { first: number; step: number },
) {
  const count = ref(first)
  let frame = 0

  function drawMore() {
    cancelAnimationFrame(frame)
    if (count.value >= total()) return
    frame = requestAnimationFrame(() => {
      count.value += step
      drawMore()
    })
  }

  watch(total, drawMore, { immediate: true })
  onScopeDispose(() => cancelAnimationFrame(frame))
  return count
}
