import { computed, ref, shallowRef } from 'vue'
import { isNotFoundError, mayPass } from '@/api/api-error'
import {
  fetchConversationMessages,
  fetchDealerConversationMessages,
  markMessagesRead,
} from '@/api/conversations'
import { quietly } from '@/api/error-toast'
import { hasExpired } from '@/api/object-address'
import { getSessionId } from '@/api/tokens'
import { reportMistake } from '@/composables/actions/report-mistake'
import { buildChatMessages, type ChatMessage } from '@/composables/chat/chat-message'
import { useNextTry } from '@/composables/loading/use-next-try'
import { bumpUnreadChanged, refreshUnreadCounts } from '@/composables/messages/use-unread-total'
import { isGuest, knownUserId } from '@/stores/session'
import { parseDateTime } from '@/utils/date-format'
import { inTurn } from '@/utils/in-turn'
import { insertRowByTime, joinHistory } from './join-history'

const HISTORY_PAGE_SIZE = 20
/** For so long a message can be taken back, with time to spare. */
const RECALLABLE_MS = 300_000
/** So many rows are there before the reader scrolls. */
const ROWS_AT_START = 40

export interface ChatHistoryOptions {
  conversationId: number
  /** The view of a conversation that a shop's own account has and somebody of its staff leads. */
  readOnly: boolean
  /** Whether the user sees the chat: what nobody sees is not read. */
  isInSight: () => boolean
}

/**
 * The messages of a conversation, oldest first. None of the operations rejects; the failures of calls are toasted by the
 * HTTP client.
 */
export function useChatHistory({ conversationId, readOnly, isInSight }: ChatHistoryOptions) {
  const source = shallowRef<readonly ChatMessage[]>([])
  const loading = ref(true)
  const loadingMore = ref(false)
  /** Older messages did not come. They are not asked for again until the user says so. */
  const moreFailed = ref(false)
  const failed = ref(false)
  /** There is no such conversation, or it is somebody else's. */
  const missing = ref(conversationId <= 0)
  const hasMore = ref(false)

  /** Counts the loads: what an earlier one has asked for no longer counts. */
  let loads = 0
  /** What the user has deleted, which a reply under way may still hold. */
  let deletedIds: readonly number[] = []
  let readUpTo = 0

  const stored = () => source.value.filter(({ id }) => id > 0)
  const countShown = () => source.value.filter(({ hidden }) => !hidden).length

  /** A question that a later load, or another user, has made idle has no answer. */
  async function fetchHistoryPage(page: number) {
    const [load, session] = [loads, getSessionId()]
    const fetchPage = readOnly ? fetchDealerConversationMessages : fetchConversationMessages
    const fetchRows = () => fetchPage(conversationId, { page, pageSize: HISTORY_PAGE_SIZE })
    const isAwaited = loading.value || loadingMore.value
    const { list, total } = await (isAwaited ? fetchRows() : quietly(fetchRows))
    // Which ones are the user's own shows only when it is known who that is.
    const userId = await knownUserId()
    if (load !== loads || session !== getSessionId()) return undefined
    return {
      rows: buildChatMessages(list, userId),
      hasMore: page * HISTORY_PAGE_SIZE < total,
    }
  }

  function show(rows: readonly ChatMessage[]) {
    source.value = joinHistory(
      source.value,
      rows.filter(({ id }) => !deletedIds.includes(id)),
    )
  }

  /** Tells the backend up to where the user has read, when that has changed. */
  async function markRead(): Promise<void> {
    const lastReadMessageId = stored().at(-1)?.id ?? 0
    if (readOnly || isGuest.value || !isInSight() || lastReadMessageId <= readUpTo) return
    readUpTo = lastReadMessageId
    try {
      await quietly(() => markMessagesRead({ conversationId, lastReadMessageId }))
      await refreshUnreadCounts()
      bumpUnreadChanged()
    } catch (error) {
      reportMistake(error)
      readUpTo = 0
    }
  }

  /**
   * Whether these rows reach all that may be new: what has come since, what can have been taken back, and files whose
   * address has run out since they were shown.
   */
  function isAllNew(rows: readonly ChatMessage[]): boolean {
    const [first, shown] = [rows[0], stored()]
    if (!first || !shown.length || first.id <= shown[0]!.id) return true
    if (shown.some(({ id, mediaUrl }) => id < first.id && hasExpired(mediaUrl))) return false
    // What was older than this when the newest one shown came, could not be taken back any more.
    const settledBefore = parseDateTime(shown.at(-1)!.createdAt) - RECALLABLE_MS
    return parseDateTime(first.createdAt) < settledBefore
  }

  /** Reads what is new, however much that is; true when all of it is there. */
  async function readNewest(): Promise<boolean> {
    const own = loads
    const isFirst = stored().length === 0
    let rows: ChatMessage[] = []
    for (let page = 1; ; page++) {
      const read = await fetchHistoryPage(page)
      if (!read || own !== loads) return false
      rows = [...read.rows, ...rows]
      if (isFirst) hasMore.value = read.hasMore
      if (!read.hasMore || isAllNew(rows)) break
    }
    show(rows)
    failed.value = false
    void markRead()
    return true
  }

  const readInTurn = inTurn(readNewest)

  /** Loads the conversation before the user's eyes. */
  async function load(): Promise<void> {
    const own = ++loads
    source.value = []
    hasMore.value = loadingMore.value = moreFailed.value = failed.value = false
    missing.value = conversationId <= 0
    deletedIds = []
    readUpTo = 0
    loading.value = conversationId > 0 && !isGuest.value
    if (!loading.value) return
    try {
      await readInTurn()
    } catch (error) {
      reportMistake(error)
      if (own !== loads) return
      missing.value = isNotFoundError(error)
      failed.value = !missing.value
    }
    if (own !== loads) return
    loading.value = false
    if (countShown() < ROWS_AT_START) await loadMore()
  }

  /** Adds older messages, enough of them to read on. */
  async function loadMore(): Promise<void> {
    if (loading.value || loadingMore.value || moreFailed.value || !hasMore.value) return
    const own = loads
    const shownBefore = countShown()
    loadingMore.value = true
    try {
      // Each deletion has moved a row up, perhaps into a page that was read before.
      let page = Math.floor(stored().length / HISTORY_PAGE_SIZE) + (deletedIds.length ? 0 : 1)
      while (hasMore.value && countShown() < shownBefore + HISTORY_PAGE_SIZE / 2) {
        const deletedBefore = deletedIds
        const read = await fetchHistoryPage(Math.max(page, 1))
        if (!read) return
        const isMoved = deletedIds !== deletedBefore
        page += isMoved ? -1 : 1
        hasMore.value = read.hasMore || isMoved
        const newestId = stored().at(-1)?.id ?? Infinity
        // What has come since is for `readNewest`, which leaves none out.
        show(read.rows.filter(({ id }) => id <= newestId))
      }
    } catch (error) {
      reportMistake(error)
      if (own === loads) moreFailed.value = true
    } finally {
      if (own === loads) loadingMore.value = false
    }
  }

  function retryMore(): Promise<void> {
    moreFailed.value = false
    return loadMore()
  }

  const nextTry = useNextTry(() => void refreshNew())

  /**
   * Catches up with the backend, without a sign of it; true when that came through. What fails for a moment is tried
   * again, as nothing else may tell of the news that it would have brought.
   */
  async function refreshNew(): Promise<boolean> {
    if (conversationId <= 0 || isGuest.value) return false
    nextTry.begin()
    try {
      const isThere = await readInTurn()
      nextTry.end()
      return isThere
    } catch (error) {
      reportMistake(error)
      if (mayPass(error)) nextTry.fail()
      else nextTry.end()
      return false
    }
  }

  const rowById = (id: number) => source.value.find((row) => row.id === id)

  /** Takes a message out that the backend has deleted for the user. */
  function dropRow(id: number): void {
    deletedIds = [...deletedIds, id]
    source.value = source.value.filter((row) => row.id !== id)
  }

  /** Adds a message that came through the messaging service, unless it is there. */
  function appendIncoming(row: ChatMessage): void {
    const isKnown = source.value.some(({ imMsgKey }) => imMsgKey && imMsgKey === row.imMsgKey)
    if (!isKnown) source.value = insertRowByTime(source.value, row)
  }

  return {
    source,
    loading,
    loadingMore,
    moreFailed,
    failed,
    missing,
    /** Nothing older is there to be read. */
    isComplete: computed(() => !loadingMore.value && !hasMore.value && source.value.length > 0),
    load,
    loadMore,
    retryMore,
    refreshNew,
    rowById,
    dropRow,
    appendIncoming,
  }
}
