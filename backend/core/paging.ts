import type { PageQuery, PageResult } from '../../src/api/paging'
import type { Backend } from './backend'
import type { Values } from './database'

const ROWS_PER_PAGE = 20
/** So many rows are read at once, also of a list without pages, which ends there. */
export const MOST_ROWS = 200

/**
 * The conditions of those filters that were given, each under the name of its value, to go on a `where` with. One that
 * asks whether it was given keeps SQLite from using an index.
 */
export const fitsGiven = (conditions: Record<string, string>, values: Values): string =>
  Object.entries(conditions)
    .filter(([name]) => values[name] !== undefined && values[name] !== null)
    .map(([, condition]) => `and ${condition}`)
    .join(' ')

/** One page of what the SQL text finds, which ends with how it is ordered: that is left out of counting. */
export function selectPage<Row>(
  { db }: Backend,
  sql: string,
  values: Values,
  { page, pageSize }: PageQuery,
): PageResult<Row> {
  const current = Math.max(page ?? 1, 1)
  const limit = Math.min(Math.max(pageSize ?? ROWS_PER_PAGE, 1), MOST_ROWS)
  const unordered = sql.slice(0, sql.lastIndexOf('order by'))
  const { total } = db.one<{ total: number }>(
    `select count(*) as total from (${unordered})`,
    values,
  )!
  const offset = (current - 1) * limit
  const list =
    offset < total
      ? db.all<Row>(`${sql} limit :limit offset :offset`, { ...values, limit, offset })
      : []
  return { total, page: current, list }
}
