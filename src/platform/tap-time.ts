/** No phone is busy for longer. */
const LONGEST_DELAY_MS = 3000

/**
 * When a tap came, by the clock of `performance.now()`: a busy phone tells it late. Some browsers time their events by another
 * clock. There it counts as it is told, or it could look like one of long ago for ever.
 */
export function tapTime({ timeStamp }: Event): number {
  const now = performance.now()
  return timeStamp <= now && timeStamp > now - LONGEST_DELAY_MS ? timeStamp : now
}
