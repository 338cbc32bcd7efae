/** Pages are counted from 1. */
export interface PageQuery {
  page?: number
  pageSize?: number
}

/** The rows of one page; `total` counts those of all pages and alone decides whether more exist. */
export interface PageResult<T> {
  total: number
  page: number
  list: T[]
}

export interface ListResult<T> {
  total: number
  list: T[]
}

/** A list that always comes whole. */
export interface PlainList<T> {
  list: T[]
}

/** One stretch of a list that is read by cursor: 0 at first, then the last `nextCursor`. */
export interface CursorPage<T> {
  list: T[]
  nextCursor: number
  hasMore: boolean
}
