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

/** Reads a source page by page, each from the end of the one before. */
export function pagesOf<Item, Row, Query>(source: ListSource<Item, Row, Query>) {
  const { fetchPage, readCached, pageSize = 20 } = source
  const toRows = source.toRows ?? ((items) => items as unknown as readonly Row[])

  /** After a removal this is a page that was read before: its last row has moved up from the next one. */
  const pagingAt = ({ covered }: ListPosition<Query>): ListPaging => {
    return { page: Math.floor(covered / pageSize) + 1, pageSize }
  }

  function pageOf(
    { list, total = 0, hasMore, nextCursor = 0 }: ListReply<Item>,
    from: ListPosition<Query>,
  ): ListPage<Row, Query> {
    const covered = pagingAt(from).page * pageSize
    return {
      rows: toRows(list),
      total,
      end: { ...from, covered, cursor: nextCursor, hasMore: hasMore ?? covered < total },
    }
  }

  return {
    async read(from: ListPosition<Query>): Promise<ListPage<Row, Query>> {
      return pageOf(await fetchPage(pagingAt(from), from.query, from.cursor), from)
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
