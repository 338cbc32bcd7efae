import { onScopeDispose, ref, watch } from 'vue'
import { msSince } from '@/utils/ms-since'

const SECOND_MS = 1000

/**
 * Counts whole seconds down, again after each start. They go by the clock, so that they are right when the app comes
 * back to the front.
 */
export function useCountdown(seconds: number) {
  /** When it was started last, in ms, 0 for never: who keeps it can go on after a reload. */
  const startedAt = ref(0)
  const left = ref(0)
  let timer: ReturnType<typeof setTimeout> | undefined

  function tick() {
    clearTimeout(timer)
    left.value = Math.max(0, Math.round(seconds - msSince(startedAt.value) / SECOND_MS))
    if (left.value > 0) timer = setTimeout(tick, SECOND_MS)
  }

  watch(startedAt, tick, { flush: 'sync' })
  onScopeDispose(() => clearTimeout(timer))

  return { startedAt, left, start: () => void (startedAt.value = Date.now()) }
}
