import { watch, type WatchSource } from 'vue'
import { tapTime } from './tap-time'

/** So soon and so close to each other come the taps of a hurried or trembling finger, and a computer's double clicks. */
const WITHIN_MS = 500
const WITHIN_PX = 24

let last = { at: -Infinity, x: 0, y: 0 }
/** When the first of the quick taps came to which the latest one belongs. */
let firstAt = Infinity
/** What they were meant for has gone since then. */
let isUncovered = false
/** What came until then was meant for another page. */
let droppedUntil = -Infinity

/**
 * A sheet, a dialog or a row goes away: the second of two quick taps reaches nothing that is there instead. "Delete" on a
 * row that leaves at the first one would otherwise delete the next row, too.
 */
export const holdStrayTap = () => (isUncovered = true)

/** Other pages are in sight: a tap that came before, and that a busy phone tells only now, reaches nothing there. */
export const dropEarlierTaps = () => (droppedUntil = performance.now())

/** Tells a tap that came before a moment and that a busy phone tells only now. */
export function tapCameBefore(moment: number): boolean {
  const tap = globalThis.window?.event
  return !!tap && tapTime(tap) < moment
}

globalThis.window?.addEventListener(
  'click',
  (event) => {
    const { clientX: x, clientY: y, detail } = event
    const at = tapTime(event)
    const isQuick = at - last.at <= WITHIN_MS && Math.hypot(x - last.x, y - last.y) < WITHIN_PX
    // The keyboard's clicks have no place.
    if (!isQuick || detail === 0) {
      firstAt = at
      isUncovered = false
    }
    last = { at, x, y }
    if (!isUncovered && at >= droppedUntil) return
    event.stopImmediatePropagation()
    event.preventDefault()
  },
  true,
)

/**
 * Tells the second of two quick taps when it hits what has come under the finger since the first one, and that nobody can
 * have read: the answer to a question, "Publish" in the place of "Next".
 *
 * `const isStrayTap = useStrayTap(() => props.show)`
 *
 * @param shown changes when something else comes under the finger
 */
export function useStrayTap(shown: WatchSource): () => boolean {
  let shownAt = performance.now()
  watch(shown, () => (shownAt = performance.now()), { flush: 'sync' })
  // The browser's clock is coarse: what a tap shows at once bears its time.
  return () => firstAt <= shownAt
}
