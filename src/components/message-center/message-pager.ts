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
  readonly read: (from: Position, wanted: number) => Promise<ListPage<MessageItem, undefined>>
  /** The part of the centre that it feeds. */
  readonly cat: MessageCat
  /** That part has to be opened before it is read; otherwise it is there from the start. */
  readonly isLazy: boolean
}

export const messageSource = <Item>(
  source: ListSource<Item, MessageItem, undefined>,
  cat: MessageCat,
  { isLazy = false } = {},
): MessageSource => ({ read: pagesOf(source).read, cat, isLazy })

export type MessagePager = ReturnType<typeof createMessagePager>

/**
 * Reads several lists as one. It serves one load of the centre; the next load hands its pager over as `former`, and the
 * lists are read as far as they were shown, however far that is by then.
 */
export function createMessagePager(
  sources: readonly MessageSource[],
  former?: { coveredOf: (source: MessageSource) => number },
) {
  /** Kept, though it may grow meanwhile: pages of another size would overlap. */
  const toReadAnew = new Map(sources.map((source) => [source, former?.coveredOf(source) ?? 0]))
  /** How far each has been read. */
  const ends = new Map<MessageSource, Position>()
  /** One that still waits to be opened is read as far as the last time. */
  const coveredOf = (source: MessageSource) =>
    ends.get(source)?.covered ?? toReadAnew.get(source) ?? 0
  const withMore = (cat: MessageCat) =>
    sources.filter((source) => source.cat === cat && ends.get(source)?.hasMore)
  const pendingOf = (cat?: MessageCat) =>
    sources.filter(
      (source) => !ends.has(source) && (cat ? source.isLazy && source.cat === cat : !source.isLazy),
    )

  async function readNext(
    source: MessageSource,
    wanted = toReadAnew.get(source)!,
  ): Promise<readonly MessageItem[]> {
    const page = await source.read(ends.get(source) ?? startOf(undefined), wanted)
    ends.set(source, page.end)
    return page.rows
  }

  const isBehind = (source: MessageSource) =>
    ends.get(source)?.hasMore &&
    coveredOf(source) < (former?.coveredOf(source) ?? toReadAnew.get(source)!)

  async function readAnew(parts: readonly MessageSource[], quiet: boolean): Promise<MessageItem[]> {
    const rows: MessageItem[] = []
    let behind = parts
    try {
      while (behind.length > 0) {
        const read = () => Promise.all(behind.map((source) => readNext(source)))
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
    async first(quiet = false): Promise<MessageItem[]> {
      const rows = await readAnew(pendingOf(), quiet)
      // Each would hold the one before it, and so all of them.
      former = undefined
      return rows
    },
    /** The lists of this part go on. */
    hasMore: (cat: MessageCat) => withMore(cat).length > 0,
    /**
     * The next page of each list of this part that has one; with `wanted` rows to look for, a large one. One that fails is
     * asked for again the next time; rejects when all do.
     */
    async more(cat: MessageCat, wanted = 0, quiet = false): Promise<MessageItem[]> {
      const read = () => Promise.allSettled(withMore(cat).map((source) => readNext(source, wanted)))
      const pages = await (quiet ? quietly(read) : read())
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
