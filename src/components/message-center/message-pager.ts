import { quietly } from '@/api/error-toast'
import {
  pagesOf,
  startOf,
  type ListPage,
  type ListPosition,
  type ListSource,
} from '@/composables/loading/list-pages'
import type { MessageCat, MessageItem } from './message-items'

type Position = ListPosition<undefined>

/** One of the lists that the message centre is made of. */
export interface MessageSource {
  readonly read: (from: Position) => Promise<ListPage<MessageItem, undefined>>
  /** The part of the centre that has to be opened before it is read; without it, it is there from the start. */
  readonly lazyCat?: MessageCat
}

export const messageSource = <Item>(
  source: ListSource<Item, MessageItem, undefined>,
  lazyCat?: MessageCat,
): MessageSource => ({ read: pagesOf(source).read, lazyCat })

export type MessagePager = ReturnType<typeof createMessagePager>

/**
 * Reads several lists as one. It serves one load of the centre; the next load hands its pager over as `former`, and the
 * lists are read as far as they were shown, however far that is by then.
 */
export function createMessagePager(
  sources: readonly MessageSource[],
  former?: { coveredOf: (source: MessageSource) => number },
) {
  /** How far each has been read. */
  const ends = new Map<MessageSource, Position>()
  const coveredOf = (source: MessageSource) => ends.get(source)?.covered ?? 0
  const withMore = () => sources.filter((source) => ends.get(source)?.hasMore)
  const pendingOf = (cat?: MessageCat) =>
    sources.filter((source) => source.lazyCat === cat && !ends.has(source))

  async function readNext(source: MessageSource): Promise<readonly MessageItem[]> {
    const page = await source.read(ends.get(source) ?? startOf(undefined))
    ends.set(source, page.end)
    return page.rows
  }

  const isBehind = (source: MessageSource) =>
    ends.get(source)?.hasMore && coveredOf(source) < (former?.coveredOf(source) ?? 0)

  async function readAnew(parts: readonly MessageSource[], quiet: boolean): Promise<MessageItem[]> {
    const rows: MessageItem[] = []
    let behind = parts
    try {
      while (behind.length > 0) {
        const read = () => Promise.all(behind.map(readNext))
        rows.push(...(await (quiet ? quietly(read) : read())).flat())
        behind = parts.filter(isBehind)
      }
    } catch (error) {
      // Half of it is as good as nothing: all of it is asked for again.
      for (const source of parts) ends.delete(source)
      throw error
    }
    return rows
  }

  return {
    coveredOf,
    /** Reads what is there from the start. One that fails fails all. `quiet` as in `quietly`. */
    first: (quiet = false) => readAnew(pendingOf(), quiet),
    hasMore: () => withMore().length > 0,
    /** The next page of each that has one. One that fails is asked for again the next time; rejects when all do. */
    async more(): Promise<MessageItem[]> {
      const pages = await Promise.allSettled(withMore().map(readNext))
      const failed = pages.filter((page) => page.status === 'rejected')
      if (failed.length === pages.length) throw failed[0]?.reason
      return pages.flatMap((page) => (page.status === 'fulfilled' ? page.value : []))
    },
    /** This part of the centre lacks what is read when it is opened. */
    lazyPending: (cat: MessageCat) => pendingOf(cat).length > 0,
    /** Reads it; after a failure it is still pending. */
    loadLazy: (cat: MessageCat, quiet = false) => readAnew(pendingOf(cat), quiet),
  }
}
