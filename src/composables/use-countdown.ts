import { onScopeDispose, ref } from 'vue'

const SECOND_MS = 1000

/** Whole seconds that are left. They go by the clock, so that they are right when the app comes back to the front. */
export function useCountdown() {
  const left = ref(0)
  let end = 0
  let timer: ReturnType<typeof setTimeout> | undefined

  function stop() {
    clearTimeout(timer)
    left.value = 0
  }

  function tick() {
    left.value = Math.max(0, Math.round((end - Date.now()) / SECOND_MS))
    if (left.value > 0) timer = setTimeout(tick, SECOND_MS)
  }

  function start(seconds: number) {
    clearTimeout(timer)
    end = Date.now() + seconds * SECOND_MS
    tick()
  }

  onScopeDispose(stop)
  return { left, start, stop }
}
