/** Milliseconds since the clock showed a moment. One that still lies ahead is long ago: the clock was set back since. */
export function msSince(moment: number): number {
  const age = Date.now() - moment
  return age < 0 ? Infinity : age
}
