import { msSince } from './ms-since'

const REPEAT_MS = 3000

/** Tells whether a text has just been dealt with: the same thing often arrives by more than one road. */
export function createRepeatGuard(): (text: string) => boolean {
  let last: { text: string; at: number } | undefined
  return (text) => {
    if (last?.text === text && msSince(last.at) < REPEAT_MS) return true
    last = { text, at: Date.now() }
    return false
  }
}
