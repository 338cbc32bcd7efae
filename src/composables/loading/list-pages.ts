import { attempt } from '@/platform/attempt'

/** What is read of the reply for one page; the paged replies of the backend have this shape. */
export interface ListReply<Item> {
  list: readonly Item[]
  /** Rows of all pages together. It tells whether more exist, unless `hasMore` does. */
  total?: number
  hasMore?: boolean
  /** Where a list that is read by cursor goes on. */
  nextCursor?: number
}

export interface ListPaging {
  /** Counted from 1. */
  page: number
  pageSize: number
}

export interface ListSource<Item, Row, Query> {
  /** Asks for one page, with the query that the list was loaded with. */
  fetchPage: (paging: ListPaging, query: Query, cursor: number) => Promise<ListReply<Item>>
  /** The first page as an earlier call got it, to be shown until the new one is there. */
  readCached?: (paging: ListPaging, query: Query) => ListReply<Item> | undefined
  /** Makes the rows of a page, without a call: pictures are found when they are drawn. */
  toRows?: (items: readonly Item[]) => readonly Row[]
  /** 20 when absent. */
  pageSize?: number
  /** The source cuts its pages itself, whatever size it is asked for. */
  ownPages?: boolean
}

/** How far a list has been read, and with which query. */
export interface ListPosition<Query> {
  readonly query: Query
  /** Rows at the beginning of the backend's list that have been read; a removed one no longer counts. */
  readonly covered: number
  readonly cursor: number
  readonly hasMore: boolean
}

export interface ListPage<Row, Query> {
  rows: readonly Row[]
  total: number
  /** Where the next page begins. */
  end: ListPosition<Query>
}

export const startOf = <Query>(query: Query): ListPosition<Query> => {
  return { query, covered: 0, cursor: 0, hasMore: false }
}

/** A single call brings so many rows at most. */
export const MOST_ROWS = 100

/** Reads a source page by page, each from the end of the one before. */
export function pagesOf<Item, Row, Query>(source: ListSource<Item, Row, Query>) {
  const { fetchPage, readCached, pageSize: ownSize = 20, ownPages = false } = source
  const toRows = source.toRows ?? ((items) => items as unknown as readonly Row[])

  /** How long a page is when as few as possible are to bring so many rows. */
  function sizeFor(wanted: number): number {
    if (ownPages || wanted <= ownSize) return ownSize
    const calls = Math.ceil(wanted / MOST_ROWS)
    return Math.ceil(wanted / calls / ownSize) * ownSize
  }

  /**
   * After a removal, or with larger pages than before, this is one that was read in part: it begins no later than the rows
   * that are missing.
   */
  const pagingAt = ({ covered }: ListPosition<Query>, wanted = 0): ListPaging => {
    const pageSize = sizeFor(wanted)
    return { page: Math.floor(covered / pageSize) + 1, pageSize }
  }

  function pageOf(
    { list, total = 0, hasMore, nextCursor = 0 }: ListReply<Item>,
    from: ListPosition<Query>,
    { page, pageSize } = pagingAt(from),
  ): ListPage<Row, Query> {
    const covered = page * pageSize
    return {
      rows: toRows(list),
      total,
      end: { ...from, covered, cursor: nextCursor, hasMore: hasMore ?? covered < total },
    }
  }

  return {
    /** @param wanted How many rows this call and those after it are to bring: many come in large pages. */
    async read(from: ListPosition<Query>, wanted = 0): Promise<ListPage<Row, Query>> {
      const paging = pagingAt(from, wanted)
      return pageOf(await fetchPage(paging, from.query, from.cursor), from, paging)
    },
    /** Undefined when the cache has no such page, or one that cannot be used. */
    readCached(start: ListPosition<Query>): ListPage<Row, Query> | undefined {
      return attempt(() => {
        const reply = readCached?.(pagingAt(start), start.query)
        return reply && pageOf(reply, start)
      })
    },
  }
}
