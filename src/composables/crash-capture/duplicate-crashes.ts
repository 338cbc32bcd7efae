const SAME_CRASH_MS = 10_000

/** Who saw a crash: the native module or the platform's runtime. */
export type CrashSource = 'plugin' | 'engine'

let lastCrash: { at: number; source: CrashSource } | undefined

/** Whether the other source has just told of the same crash. Two crashes of one source are two. */
export function isDuplicateCrash(at: number, source: CrashSource): boolean {
  if (!(at > 0)) return false
  if (lastCrash && lastCrash.source !== source && Math.abs(at - lastCrash.at) <= SAME_CRASH_MS) {
    return true
  }
  lastCrash = { at, source }
  return false
}
