import { watch, type WatchSource } from 'vue'
import { tapTime } from './tap-time'

/** So soon and so close to each other come the taps of a hurried or trembling finger, and a computer's double clicks. */
const WITHIN_MS = 500
const WITHIN_PX = 24

/** So long a tap is meant for what has gone. One that comes later is meant for what is there instead. */
const GONE_MS = 300

interface Tap {
  readonly at: number
  readonly x: number
  readonly y: number
  /** What was there. */
  on?: Element | null
  /** When all that it does at once was done. */
  doneAt?: number
}

let last: Tap = { at: -Infinity, x: 0, y: 0 }
/** When the first of the quick taps came to which the latest one belongs. */
let firstAt = Infinity
/** Where something has gone, and until when a tap there is meant for it. */
let gone = { ...last, until: -Infinity }
/** What came until then was meant for another page. */
let droppedUntil = -Infinity

/** What can be tapped, as a whole: the icon in it may change. */
const controlOf = (part: Element | null) => part?.closest('button, a, label, [tabindex]') ?? part

const controlAt = ({ x, y }: Tap) => controlOf(document.elementFromPoint(x, y))

/** What a tap has only moved or covered, as a sheet does, may still be on its way. */
const strayUntil = ({ on, doneAt = Infinity }: Tap) =>
  doneAt + (on?.isConnected ? WITHIN_MS : GONE_MS)

/**
 * What was tapped goes away: the second of two quick taps reaches nothing that is there instead. What goes at once is noticed
 * without it. Call it for what goes later, as a row does with its answer, and where a button stays but means something else,
 * as "Next" does at each step.
 *
 * @param shownAt when it came: what has gone without a tap, as by the Back key, gets no second one
 */
export function holdStrayTap(ms = GONE_MS, shownAt = -Infinity) {
  if (last.at > shownAt) gone = { ...last, until: Math.max(gone.until, performance.now() + ms) }
}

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
    const tap: Tap = { at: tapTime(event), x: event.clientX, y: event.clientY }
    // The keyboard's clicks have no place.
    const isAt = ({ x, y }: Tap) => event.detail > 0 && Math.hypot(tap.x - x, tap.y - y) < WITHIN_PX
    if (tap.at - last.at > WITHIN_MS || !isAt(last)) firstAt = tap.at
    // A mouse counts its quick clicks by itself.
    const isSecond = event.detail > 1 || (event as PointerEvent).pointerType !== 'mouse'
    const isSoon = isSecond && isAt(last) && tap.at < strayUntil(last)
    // What has only moved a little, as "Next" does to make room for "Previous", may still be hit.
    if (isSoon && controlAt(last) !== last.on && controlOf(event.target as Element) !== last.on)
      holdStrayTap()
    last = tap
    tap.on = controlAt(tap)
    setTimeout(() => (tap.doneAt = performance.now()))
    const isStray = tap.at < gone.until && isAt(gone)
    gone.until = isStray ? Math.max(gone.until, tap.at + GONE_MS) : -Infinity
    if (!isStray && tap.at >= droppedUntil) return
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
