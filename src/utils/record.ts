import { isRecord } from './json-record'

// What the backend sends is written down as its empty value, and its type is taken from that:
//
//   export const Post = {
//     id: 0,
//     title: '',
//     status: '' as PostStatus,
//     tags: [Tag],                            a list by its empty row
//     counts: {} as Record<string, number>,   kept as it comes
//     ...optional({ author: User }),          may be missing
//   }
//   export type Post = typeof Post

/** The empty value of something that may be missing altogether. */
class Missable {
  constructor(readonly empty: unknown) {}
}

type Optional<Fields> = { [Key in keyof Fields]?: Fields[Key] | null }

/** Fields that may be missing. */
export function optional<Fields extends object>(fields: Fields): Optional<Fields> {
  const marked = Object.entries(fields).map(([key, empty]) => [key, new Missable(empty)])
  return Object.fromEntries(marked) as Optional<Fields>
}

/** A reply that may hold no data. */
export const orNull = <T>(empty: T) => new Missable(empty) as T | null

/**
 * Fills the holes of what the backend has sent, in place: what is missing gets its empty value, and lists lose their
 * entries that are null. What may be missing stays so, and what the empty value does not name is kept.
 */
export function fillHoles<T>(sent: unknown, empty: T): T
export function fillHoles(sent: unknown, empty: unknown): unknown {
  if (empty instanceof Missable) return sent == null ? sent : fillHoles(sent, empty.empty)
  if (Array.isArray(empty)) {
    const rows = Array.isArray(sent) ? sent.filter((row) => row != null) : []
    return empty.length > 0 ? rows.map((row) => fillHoles(row, empty[0])) : rows
  }
  if (!isRecord(empty)) return sent ?? empty
  const record = isRecord(sent) ? sent : {}
  for (const key in empty) {
    const value = fillHoles(record[key], empty[key])
    if (value !== record[key]) record[key] = value
  }
  return record
}
