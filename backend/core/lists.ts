import type { PageQuery, PageResult } from '../../src/api/paging'

/** One page of a list that is held in memory. */
export function pageOf<T>(items: T[], { page = 1, pageSize = 20 }: PageQuery): PageResult<T> {
  const current = Math.max(page, 1)
  const start = (current - 1) * pageSize
  return { total: items.length, page: current, list: items.slice(start, start + pageSize) }
}

/** The same number for the same text, spread evenly over 0 … below. */
export function spread(text: string | number, below: number): number {
  let hash = 2166136261
  for (const character of `${text}`) hash = Math.imul(hash ^ character.charCodeAt(0), 16777619)
  return ((hash ^ (hash >>> 15)) >>> 0) % below
}
