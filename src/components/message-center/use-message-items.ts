import { computed, onScopeDispose, ref, shallowReactive, shallowRef, watch, type Ref } from 'vue'
import { mayPass } from '@/api/api-error'
import { reportMistake } from '@/composables/actions/report-mistake'
import { lacksUser } from '@/composables/loading/lacks-user'
import { MOST_ROWS } from '@/composables/loading/list-pages'
import { useNextTry } from '@/composables/loading/use-next-try'
import {
  MESSAGE_REFRESH_EVENTS,
  useRealtimeEvents,
} from '@/composables/loading/use-realtime-events'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { watchReload } from '@/composables/loading/watch-reload'
import { commentsChangedTick } from '@/composables/messages/message-cache'
import { refreshUnreadNotices, unreadChangedTick } from '@/composables/messages/use-unread-total'
import { currentLocale } from '@/locale/locale'
import { onNetworkReturn } from '@/platform/network/network-return'
import { inTurn } from '@/utils/in-turn'
import {
  mergeItems,
  messageItemKey,
  MSG_CAT_MEMBER,
  MSG_ROW_KIND_NOTICE,
  type MessageCat,
  type MessageItem,
} from './message-items'
import { createMessagePager, type MessagePager } from './message-pager'
import type { MessageCenterConfig } from './message-sources'

/** What is no part of a load, and stays until it is read anew. */
const isReadWhenOpened = ({ kind, cat }: MessageItem) =>
  kind === MSG_ROW_KIND_NOTICE || cat === MSG_CAT_MEMBER

/**
 * What the message centre shows, of all its parts. It follows by itself what comes, as far as the lists were read; what
 * is shown stays when that fails.
 *
 * @param activeCat the part in sight
 */
export function useMessageItems(config: MessageCenterConfig, activeCat: Readonly<Ref<MessageCat>>) {
  const items = shallowRef<readonly MessageItem[]>([])
  const loading = ref(true)
  /** The parts whose next pages are on their way. */
  const loadingMore = shallowReactive(new Set<MessageCat>())
  /** Those whose next pages did not come. They are not asked for again until the user says so. */
  const moreFailed = shallowReactive(new Set<MessageCat>())
  /** Why there is nothing to show. */
  const failure = shallowRef<unknown>()
  /** How it goes with the parts that were opened. */
  const openings = shallowReactive(new Map<MessageCat, 'loading' | 'failed' | 'open'>())
  /** The latest of them. */
  let opening: Promise<unknown> | undefined

  const staff = useRecordLoader(config.loadMembers, { needs: 'user', untilAnswered: true })

  let pager: MessagePager = createMessagePager([])
  let shownLocale = currentLocale.value
  /** The user waits for the next load, and is told when it fails. */
  let isAwaited = false
  let reload = takeTurns()
  /** What is shown is known to be out of date. */
  const nextTry = useNextTry(() => void refresh())

  /** One load after another; those of former turns count for nothing any more. */
  function takeTurns(): () => Promise<boolean> {
    const own: () => Promise<boolean> = inTurn(() => read(() => own === reload))
    return own
  }

  async function read(isCurrent: () => boolean): Promise<boolean> {
    if (!isCurrent()) return false
    const quiet = !isAwaited
    const locale = currentLocale.value
    const isRewritten = locale !== shownLocale
    const tryAgain = (error: unknown) =>
      (quiet || isRewritten) && mayPass(error) ? nextTry.fail() : nextTry.end()
    isAwaited = false
    nextTry.begin()
    try {
      await config.ensureIdentity()
      const next = createMessagePager(config.sourcesOf(), pager)
      const [first] = await Promise.all([next.first(quiet), staff.refresh()])
      if (!isCurrent()) return false
      items.value = mergeItems(first, isRewritten ? [] : items.value.filter(isReadWhenOpened))
      if (isRewritten) openings.clear()
      failure.value = undefined
      shownLocale = locale
      pager = next
    } catch (error) {
      reportMistake(error)
      if (!isCurrent()) return false
      if (items.value.length === 0) failure.value = error
      tryAgain(error)
      return false
    } finally {
      if (isCurrent()) loading.value = isAwaited
    }
    const [error] = await Promise.all([open(quiet), refreshUnreadNotices()])
    if (isCurrent()) tryAgain(error)
    return true
  }

  /**
   * Reads the part in sight, if it has waited for that, and on until it has a row: the first ones may all belong elsewhere.
   * Gives why it failed.
   */
  async function readOpened(quiet: boolean): Promise<unknown> {
    const cat = activeCat.value
    const from = pager
    const isEmpty = () => items.value.every((item) => item.cat !== cat)
    // Nobody is told of a part that is only read anew.
    if (!quiet || !openings.has(cat)) openings.set(cat, 'loading')
    try {
      if (from.lazyPending(cat)) {
        const rows = await from.loadLazy(cat, quiet)
        // A load that has come since has read it, too.
        if (from !== pager) return
        // What was there before and is neither among them nor behind them was taken back.
        const end = from.hasMore(cat) ? Math.min(...rows.map(({ ts }) => ts)) : -Infinity
        const isLeft = (item: MessageItem) =>
          item.cat !== cat || !isReadWhenOpened(item) || item.ts < end
        items.value = mergeItems(rows, items.value.filter(isLeft))
      }
      while (isEmpty() && from.hasMore(cat)) {
        const rows = await from.more(cat, MOST_ROWS, quiet)
        if (from !== pager) return
        items.value = mergeItems(items.value, rows)
      }
      openings.set(cat, 'open')
    } catch (error) {
      reportMistake(error)
      if (from !== pager) return
      if (openings.get(cat) !== 'open') openings.set(cat, 'failed')
      return error
    }
  }

  const open = (quiet = false) => (opening = readOpened(quiet))

  function clear(): void {
    reload = takeTurns()
    pager = createMessagePager([])
    items.value = []
    loading.value = false
    failure.value = undefined
    moreFailed.clear()
    openings.clear()
    nextTry.end()
  }

  /** Loads everything before the user's eyes. */
  async function load(): Promise<boolean> {
    if (lacksUser('user')) {
      clear()
      return false
    }
    loading.value = isAwaited = true
    moreFailed.clear()
    failure.value = undefined
    return reload()
  }

  /** Loads it anew behind what is shown. What fails for a moment is tried again until it comes through. */
  const refresh = async (): Promise<boolean> => !lacksUser('user') && reload()

  /**
   * Adds the next pages of a part until it has another row; true when it has. For the end of the scroll area.
   *
   * @param count the rows that it shows
   */
  async function loadMore(cat: MessageCat, count: () => number): Promise<boolean> {
    const isOpen = () => openings.get(cat) === 'open'
    // What ends in sight is its skeleton, which may be longer than the first rows: the end is looked for anew with them.
    if (!isOpen()) return Promise.resolve(opening).then(isOpen)
    if (loadingMore.has(cat) || moreFailed.has(cat)) return false
    const shownCount = count()
    loadingMore.add(cat)
    try {
      // Where a page has brought none, there may be many like it.
      for (let wanted = 0; pager.hasMore(cat); wanted = MOST_ROWS) {
        const from = pager
        const rows = await from.more(cat, wanted)
        // What a load has overtaken is asked for again, from where that load has ended.
        if (from === pager) items.value = mergeItems(items.value, rows)
        if (count() > shownCount) return true
      }
    } catch (error) {
      reportMistake(error)
      moreFailed.add(cat)
    } finally {
      loadingMore.delete(cat)
    }
    return false
  }

  function retryMore(cat: MessageCat, count: () => number): Promise<boolean> {
    moreFailed.delete(cat)
    return loadMore(cat, count)
  }

  /** Takes an entry out after the backend has removed it. */
  function removeItem(key: string): void {
    items.value = items.value.filter((item) => messageItemKey(item) !== key)
    // What is under way may still hold it.
    reload = takeTurns()
    void refresh()
  }

  watch(activeCat, () => open())
  watchReload({ needs: 'user', reloadOn: [currentLocale] }, () => {
    reload = takeTurns()
    void load()
  })
  watch([commentsChangedTick, unreadChangedTick], refresh)
  useRealtimeEvents(({ type }) => {
    if (MESSAGE_REFRESH_EVENTS.includes(type)) void refresh()
  }, refresh)
  onScopeDispose(onNetworkReturn(refresh))

  return {
    items,
    members: computed(() => staff.record.value ?? []),
    loading,
    loadingMore,
    moreFailed,
    failure,
    openings,
    load,
    refresh,
    loadMore,
    retryMore,
    removeItem,
  }
}
