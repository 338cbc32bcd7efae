import { computed, onScopeDispose, ref, shallowReactive, shallowRef, watch, type Ref } from 'vue'
import { reportMistake } from '@/composables/actions/report-mistake'
import { lacksUser } from '@/composables/loading/lacks-user'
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
  MSG_ROW_KIND_NOTICE,
  type MessageCat,
  type MessageItem,
} from './message-items'
import { createMessagePager, type MessagePager } from './message-pager'
import type { MessageCenterConfig } from './message-sources'

/** A further page that brings nothing to the list in sight is followed by the next one, so many at most. */
const MAX_PAGES_AT_ONCE = 3

/**
 * What the message centre shows, of all its parts. It follows by itself what comes, as far as the lists were read; what
 * is shown stays when that fails.
 *
 * @param activeCat the part in sight
 */
export function useMessageItems(config: MessageCenterConfig, activeCat: Readonly<Ref<MessageCat>>) {
  const items = shallowRef<readonly MessageItem[]>([])
  const loading = ref(true)
  const loadingMore = ref(false)
  /** The next pages did not come. They are not asked for again until the user says so. */
  const moreFailed = ref(false)
  /** Why there is nothing to show. */
  const failure = shallowRef<unknown>()
  /** How it goes with the parts that are read when they are opened, until they are there. */
  const openings = shallowReactive(new Map<MessageCat, 'loading' | 'failed'>())

  const staff = useRecordLoader(config.loadMembers, { needs: 'user', untilAnswered: true })

  let pager: MessagePager = createMessagePager([])
  let shownLocale = currentLocale.value
  /** The user waits for the next load, and is told when it fails. */
  let isAwaited = false
  let reload = takeTurns()

  /** One load after another; those of former turns count for nothing any more. */
  function takeTurns(): () => Promise<boolean> {
    const own: () => Promise<boolean> = inTurn(() => read(() => own === reload))
    return own
  }

  async function read(isCurrent: () => boolean): Promise<boolean> {
    if (!isCurrent()) return false
    const quiet = !isAwaited
    const locale = currentLocale.value
    isAwaited = false
    try {
      await config.ensureIdentity()
      const next = createMessagePager(config.sourcesOf(), pager)
      const [first] = await Promise.all([next.first(quiet), staff.refresh()])
      if (!isCurrent()) return false
      const notices = items.value.filter(({ kind }) => kind === MSG_ROW_KIND_NOTICE)
      items.value = mergeItems(first, locale === shownLocale ? notices : [])
      failure.value = undefined
      shownLocale = locale
      pager = next
    } catch (error) {
      reportMistake(error)
      if (isCurrent() && items.value.length === 0) failure.value = error
      return false
    } finally {
      if (isCurrent()) loading.value = isAwaited
    }
    await Promise.all([openCat(quiet), refreshUnreadNotices()])
    return true
  }

  /** Reads the part in sight, if it has waited for that. */
  async function openCat(quiet = false): Promise<void> {
    const cat = activeCat.value
    const from = pager
    if (!from.lazyPending(cat)) return
    // Nobody is told of a part that is only read anew.
    const isToldOf = !quiet || openings.has(cat)
    if (isToldOf) openings.set(cat, 'loading')
    try {
      const rows = await from.loadLazy(cat, quiet)
      // A load that has come since has read it, too.
      if (from !== pager) return
      items.value = mergeItems(items.value, rows)
      openings.delete(cat)
    } catch (error) {
      reportMistake(error)
      if (isToldOf && from === pager) openings.set(cat, 'failed')
    }
  }

  function clear(): void {
    reload = takeTurns()
    pager = createMessagePager([])
    items.value = []
    loading.value = false
    failure.value = undefined
    moreFailed.value = false
    openings.clear()
  }

  /** Loads everything before the user's eyes. */
  async function load(): Promise<boolean> {
    if (lacksUser('user')) {
      clear()
      return false
    }
    loading.value = isAwaited = true
    moreFailed.value = false
    failure.value = undefined
    return reload()
  }

  /** Loads it anew behind what is shown. */
  const refresh = async (): Promise<boolean> => !lacksUser('user') && reload()

  /** Adds the next pages; true when the part in sight has grown. For the end of the scroll area. */
  async function loadMore(): Promise<boolean> {
    if (loadingMore.value || moreFailed.value || !pager.hasMore()) return false
    const cat = activeCat.value
    const count = () => items.value.filter((item) => item.cat === cat).length
    const shownCount = count()
    loadingMore.value = true
    try {
      for (let page = 1; page <= MAX_PAGES_AT_ONCE && pager.hasMore(); page++) {
        const from = pager
        const rows = await from.more()
        // What a load has overtaken is asked for again, from where that load has ended.
        if (from === pager) items.value = mergeItems(items.value, rows)
        if (count() > shownCount) return true
      }
    } catch (error) {
      reportMistake(error)
      moreFailed.value = true
    } finally {
      loadingMore.value = false
    }
    return false
  }

  function retryMore(): Promise<boolean> {
    moreFailed.value = false
    return loadMore()
  }

  /** Takes an entry out after the backend has removed it. */
  function removeItem(key: string): void {
    items.value = items.value.filter((item) => messageItemKey(item) !== key)
    // What is under way may still hold it.
    reload = takeTurns()
    void refresh()
  }

  watch(activeCat, () => openCat())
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
