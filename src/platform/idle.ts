import { isRequesting } from './network/under-way'

const IDLE_LIMIT_MS = 5000
const LULL_MS = 100
const LONGEST_MS = 10_000

function whenIdle(): Promise<void> {
  return new Promise((resolve) => {
    if ('requestIdleCallback' in window)
      requestIdleCallback(() => resolve(), { timeout: IDLE_LIMIT_MS })
    else setTimeout(resolve, 200)
  })
}

/** Runs once what is drawn now is on the screen: for what may follow it. */
export function afterNextPaint(run: () => void): void {
  requestAnimationFrame(() => setTimeout(run))
}

let scrolledAt = -Infinity
globalThis.window?.addEventListener('scroll', () => (scrolledAt = performance.now()), {
  capture: true,
  passive: true,
})

/** New code brings new styles, for which the browser goes through all that is drawn. */
const isScrolling = () => performance.now() - scrolledAt < LULL_MS

/**
 * Resolves when the browser has nothing to do, the app waits for no answer and nobody scrolls: what is in sight has come.
 * One answer that hangs must not hold up all that follows.
 */
export async function whenQuiet(): Promise<void> {
  const start = performance.now()
  const isLate = () => performance.now() - start > LONGEST_MS
  do {
    // One call often follows another.
    await new Promise((resolve) => setTimeout(resolve, LULL_MS))
    await whenIdle()
  } while (!isLate() && (isRequesting() || isScrolling()))
}

let start!: () => void
let lastLoad: Promise<unknown> = new Promise<void>((resolve) => (start = resolve))

/** Loads code before it is needed, one piece at a time and only while all is quiet. Its use tells of a failure. */
export function loadAhead(load: () => Promise<unknown>): Promise<unknown> {
  lastLoad = lastLoad
    .then(whenQuiet)
    .then(load)
    .catch(() => {})
  return lastLoad
}

/** For the app's start, which nothing that is loaded ahead may hold up. */
export const startLoadingAhead = () => start()
