import { onScopeDispose, watch } from 'vue'
import { reportMistake } from '../actions/report-mistake'

/**
 * Repeats something for as long as it is wanted, never before the last time has ended: for what no event tells of.
 *
 * `usePolling(order.refresh, 18_000, () => !isFinished(order.record.value))`
 */
export function usePolling(
  run: () => Promise<unknown>,
  everyMs: number,
  isWanted: () => boolean = () => true,
): void {
  let timer: ReturnType<typeof setInterval> | undefined
  let isRunning = false

  async function repeat() {
    if (isRunning) return
    isRunning = true
    await run().catch(reportMistake)
    isRunning = false
  }

  watch(
    isWanted,
    (wanted) => {
      clearInterval(timer)
      if (wanted) timer = setInterval(repeat, everyMs)
    },
    { immediate: true },
  )
  onScopeDispose(() => clearInterval(timer))
}
