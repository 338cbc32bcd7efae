import { translate } from '@/locale/locale'
import { hideToast, showToast } from '@/platform/device/toast'

/** Nobody notices a shorter wait. */
const NOTICED_MS = 400
/** After so long, people ask themselves whether anything still happens. */
const SLOW_MS = 10_000
/** Longer than any call or upload lasts. */
const LONGEST_MS = 15 * 60_000

/**
 * Says "Loading…" while a tap waits for the call that it needs, and after a while that the line is slow, so that a bad
 * network does not make it look dead.
 *
 * `const { conversationId } = await tellWaiting(initConversation(…))`
 */
export async function tellWaiting<T>(call: Promise<T>): Promise<T> {
  const texts = [translate('common.loading'), translate('common.slowLine')] as const
  const tellAfter = (ms: number, text: string) =>
    setTimeout(() => showToast(text, { duration: LONGEST_MS }), ms)
  const timers = [tellAfter(NOTICED_MS, texts[0]), tellAfter(SLOW_MS, texts[1])]
  try {
    return await call
  } finally {
    for (const timer of timers) clearTimeout(timer)
    for (const text of texts) hideToast(text)
  }
}
