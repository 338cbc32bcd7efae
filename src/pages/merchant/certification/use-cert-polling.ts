import { ref, watch } from 'vue'
import { useActions } from '@/composables/actions/use-actions'
import { usePolling } from '@/composables/loading/use-polling'

const POLL_MS = 8000
/** Two hours. */
const MAX_CHECKS = 900

/**
 * Looks for the result of the review while that is wanted, and when the user asks for it.
 *
 * @param check is told whether the user has asked
 */
export function useCertPolling(
  check: (isAsked: boolean) => Promise<unknown>,
  isWanted: () => boolean,
) {
  const count = ref(0)
  /** When the last check has ended, 0 before. */
  const lastAt = ref(0)

  const { busy: checking, run } = useActions({
    async run(isAsked: boolean) {
      count.value++
      try {
        await check(isAsked)
      } finally {
        lastAt.value = Date.now()
      }
    },
  })

  usePolling(
    () => run(false),
    POLL_MS,
    () => isWanted() && count.value < MAX_CHECKS,
  )
  watch(isWanted, () => {
    count.value = 0
    lastAt.value = 0
  })

  return { count, lastAt, checking, refreshNow: () => run(true) }
}
