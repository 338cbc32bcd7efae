import { translate } from '@/locale/locale'
import { hideToast, showToast } from '@/platform/device/toast'

/** Nobody notices a shorter wait. */
const NOTICED_MS = 400
/** Longer than any call lasts. */
const LONGEST_MS = 120_000

/**
 * Says "Loading…" while a tap waits for the call that it needs, so that a slow network does not make it look dead.
 *
 * `const { conversationId } = await tellWaiting(initConversation(…))`
 */
export async function tellWaiting<T>(call: Promise<T>): Promise<T> {
  const text = translate('common.loading')
  const timer = setTimeout(() => showToast(text, { duration: LONGEST_MS }), NOTICED_MS)
  try {
    return await call
  } finally {
    clearTimeout(timer)
    hideToast(text)
  }
}
