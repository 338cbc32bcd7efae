interface Exchange {
  /** When anything of it has moved last. */
  movedAt: number
  end: (reason: Error) => void
}

/** What waits for its answer. */
const underWay = new Set<Exchange>()

/** Whether an answer is still to come. */
export const isRequesting = () => underWay.size > 0

/**
 * Notes a request, an upload or a download from its start until `settle` is called, so that it ends with a dead line. One
 * that takes its time calls `move` with each part that is through.
 */
export function noteUnderWay(end: Exchange['end']) {
  const exchange = { movedAt: performance.now(), end }
  underWay.add(exchange)
  return {
    move: () => void (exchange.movedAt = performance.now()),
    settle: () => void underWay.delete(exchange),
  }
}

/** Far longer than an answer takes, also on a bad line. */
const LONG_MS = 10_000

/**
 * Ends what has stood still for long, once the line turns out to be dead: no answer will come, and what is asked for next
 * may have to wait until it ends.
 */
export function endDeadRequests(): void {
  for (const { movedAt, end } of underWay)
    if (performance.now() - movedAt > LONG_MS) end(new Error('the line is dead'))
}
