import { onScopeDispose, ref, watch } from 'vue'
import { onNetworkReturn } from '@/platform/network/network-return'
import { useInSight } from '@/platform/pages/use-in-sight'

const FIRST_WAIT_MS = 2000
const LAST_WAIT_MS = 30_000

/**
 * When to try again what has failed for a moment: after 2 s, then after ever longer, for as long as the user sees the
 * page; at once when the network returns. Whatever calls for it, two tries begin at least 2 s apart.
 */
export function useNextTry(tryAgain: () => void) {
  const isInSight = useInSight()
  const isDue = ref(false)
  let timer: ReturnType<typeof setTimeout> | undefined
  let beganAt = 0
  /** 0 unless the last try has failed. */
  let waitMs = 0
  let isPlanned = false

  function planIn(ms: number) {
    clearTimeout(timer)
    isPlanned = true
    timer = setTimeout(() => {
      isPlanned = false
      isDue.value = true
    }, ms)
  }

  function cancel() {
    clearTimeout(timer)
    isPlanned = isDue.value = false
  }

  /** Brings the next try forward; false when none is planned, or it may begin right now. */
  function hasten(): boolean {
    const restMs = beganAt + FIRST_WAIT_MS - performance.now()
    if (!isPlanned || restMs <= 0) return false
    planIn(restMs)
    return true
  }

  watch(
    () => isDue.value && isInSight.value,
    (isTime) => isTime && tryAgain(),
    { flush: 'sync' },
  )
  onScopeDispose(onNetworkReturn(() => isPlanned && !hasten() && planIn(0)))
  onScopeDispose(cancel)

  return {
    hasten,
    /** A try begins; true when it follows a failed one. */
    begin(): boolean {
      cancel()
      beganAt = performance.now()
      return waitMs > 0
    },
    /** The try has failed for a moment. */
    fail(): void {
      waitMs = Math.min(2 * waitMs || FIRST_WAIT_MS, LAST_WAIT_MS)
      planIn(waitMs)
    },
    /** There is an answer, or nobody to ask for: no further try. */
    end(): void {
      cancel()
      waitMs = 0
    },
  }
}
