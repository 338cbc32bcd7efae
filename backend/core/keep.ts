import { timeText } from './clock'
import type { Database } from './database'
import type { Call } from './route'

interface Kept {
  version: string
  value: unknown
}

/** Of long lists, so many take 200 MB. */
const MOST_KEPT = 500
const keptBy = new WeakMap<Database, Map<string, Kept>>()

/** Gives what `read` gave under the same name, until one of the tables changes. Nobody may change what is kept. */
export function remember<T>(db: Database, tables: string[], name: string, read: () => T): T {
  // What a transaction has written may still be taken back.
  if (db.isInTransaction()) return read()
  const kept = keptBy.get(db) ?? new Map<string, Kept>()
  keptBy.set(db, kept)
  const version = db.versionOf(tables)
  const known = kept.get(name)
  if (known?.version === version) return known.value as T

  const value = read()
  if (kept.size >= MOST_KEPT) kept.delete(kept.keys().next().value!)
  kept.set(name, { version, value })
  return value
}

/** Replies that many people read alike, each with its text once it was sent. */
const sharedReplies = new WeakMap<object, Buffer | null>()

/** Keeps a reply for everybody who asks for the same in the same language; for a day, as long as its addresses hold. */
export function shareReply<T extends object>(
  { clock, db, lang, origin }: Call,
  tables: string[],
  key: unknown[],
  make: () => T,
): T {
  const today = timeText(clock.now()).slice(0, 10)
  return remember(db, tables, JSON.stringify([today, lang, origin, ...key]), () => {
    const reply = make()
    sharedReplies.set(reply, null)
    return reply
  })
}

/**
 * A success in its envelope, ready to send.
 *
 * @param isEarlier it was given to an earlier version of what was sent
 */
export function envelopeOf(data: unknown, isEarlier = false): Buffer {
  const mark = isEarlier ? ',"earlier":true' : ''
  const write = () =>
    Buffer.from(`{"code":0,"message":"","data":${JSON.stringify(data ?? null)}${mark}}`)
  if (typeof data !== 'object' || data === null || !sharedReplies.has(data)) return write()
  const text = sharedReplies.get(data) ?? write()
  sharedReplies.set(data, text)
  return text
}
