import type { PageQuery, PageResult } from '../../src/api/paging'
import type { Backend } from './backend'
import type { Values } from './database'

const ROWS_PER_PAGE = 20
const MOST_ROWS = 200

/** One page of what the SQL text finds, which says how it is ordered. */
export function selectPage<Row>(
  { db }: Backend,
  sql: string,
  values: Values,
  { page, pageSize }: PageQuery,
): PageResult<Row> {
  const current = Math.max(page ?? 1, 1)
  const limit = Math.min(Math.max(pageSize ?? ROWS_PER_PAGE, 1), MOST_ROWS)
  const { total } = db.one<{ total: number }>(`select count(*) as total from (${sql})`, values)!
  const offset = (current - 1) * limit
  const list =
    offset < total
      ? db.all<Row>(`${sql} limit :limit offset :offset`, { ...values, limit, offset })
      : []
  return { total, page: current, list }
}
