/** A living line sends its next frame within ten seconds. */
const WAKING_MS = 12_000
/** Browsers keep the timers of a hidden page waiting for up to a second. */
const MUCH_TOO_LATE_MS = 1200

/**
 * Gives up on something that has not come in time, unless the returned function is called before. A phone that was asleep
 * runs its overdue timers first, and only then reads what has come meanwhile: it gets time for that.
 */
export function startDeadline(giveUp: () => void, ms: number): () => void {
  let timer: ReturnType<typeof setTimeout>
  function wait(ms: number) {
    const due = performance.now() + ms
    timer = setTimeout(() => {
      if (performance.now() - due > MUCH_TOO_LATE_MS) wait(WAKING_MS)
      else giveUp()
    }, ms)
  }
  wait(ms)
  return () => clearTimeout(timer)
}
