/** Pages are counted from 1. */
export interface PageQuery {
  page?: number
  pageSize?: number
}

// The empty value of each of these is made of that of its rows: `PageResult(Order)`.

/** The rows of one page; `total` counts those of all pages and alone decides whether more exist. */
export interface PageResult<T> {
  total: number
  page: number
  list: T[]
}
export const PageResult = <T>(row: T): PageResult<T> => ({ total: 0, page: 0, list: [row] })

export interface ListResult<T> {
  total: number
  list: T[]
}
export const ListResult = <T>(row: T): ListResult<T> => ({ total: 0, list: [row] })

/** A list that always comes whole. */
export interface PlainList<T> {
  list: T[]
}
export const PlainList = <T>(row: T): PlainList<T> => ({ list: [row] })

/** One stretch of a list that is read by cursor: 0 at first, then the last `nextCursor`. */
export interface CursorPage<T> {
  list: T[]
  nextCursor: number
  hasMore: boolean
}
export const CursorPage = <T>(row: T): CursorPage<T> => {
  return { list: [row], nextCursor: 0, hasMore: false }
}
