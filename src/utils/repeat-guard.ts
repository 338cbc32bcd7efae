const REPEAT_MS = 3000

/** Tells whether a text has just been dealt with: the same thing often arrives by more than one road. */
export function createRepeatGuard(): (text: string) => boolean {
  let last: { text: string; at: number } | undefined
  return (text) => {
    const now = Date.now()
    if (last?.text === text && now - last.at < REPEAT_MS) return true
    last = { text, at: now }
    return false
  }
}
