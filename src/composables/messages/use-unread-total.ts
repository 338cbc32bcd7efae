import { computed, shallowRef, watch, type ShallowRef } from 'vue'
import { fetchUnreadMessageCount } from '@/api/conversations'
import { quietly } from '@/api/error-toast'
import { fetchUnreadByCategory, type UnreadByCategory } from '@/api/notifications'
import { getSessionId } from '@/api/tokens'
import { velmorImSetBadge } from '@/native-modules/velmor-im'
import { logoutHooks } from '@/stores/auth-hooks'
import { isGuest } from '@/stores/session'
import { inTurn } from '@/utils/in-turn'
import { sleep } from '@/utils/sleep'
import { useRecordLoader } from '../loading/use-record-loader'
import { MESSAGE_REFRESH_EVENTS, useRealtimeEvents } from '../loading/use-realtime-events'

/** The notices of a group are read one by one, and each tells of it. */
const READING_MS = 300

const NO_NOTICES: UnreadByCategory = { trade: 0, interact: 0, sys: 0 }

const chatUnreadCount = shallowRef(0)
const noticesByCategory = shallowRef(NO_NOTICES)
logoutHooks.push(() => {
  chatUnreadCount.value = 0
  noticesByCategory.value = NO_NOTICES
})

/** All that the user has not read: the number at the message tab. */
export const unreadTotal = computed(() => {
  const { trade, interact, sys } = noticesByCategory.value
  return chatUnreadCount.value + trade + interact + sys
})

const changes = shallowRef(0)

/** Counts on when something was read, or has come, that a list of messages does not show yet. */
export const unreadChangedTick: Readonly<ShallowRef<number>> = changes

/** Has the lists of messages load anew. */
export const bumpUnreadChanged = (): void => void changes.value++

/** Unread messages of all chats, also those that no list has loaded. */
export const unreadChatCount: Readonly<ShallowRef<number>> = chatUnreadCount

/** Unread notices by the part of the message centre in which they stand. */
export const unreadByCategory: Readonly<ShallowRef<UnreadByCategory>> = noticesByCategory

/** Asks for a count; a guest has none. */
async function count<T>(
  fetchCount: () => Promise<T>,
  ofGuest: T,
  show: (counted: T) => void,
): Promise<void> {
  const session = getSessionId()
  const counted = isGuest.value ? ofGuest : await quietly(fetchCount)
  // Whoever is signed in now has a refresh of their own.
  if (getSessionId() === session) show(isGuest.value ? ofGuest : counted)
}

const countNotices = () =>
  count(fetchUnreadByCategory, NO_NOTICES, (counts) => {
    noticesByCategory.value = counts
  })

/** How often a new message has told the number. */
let toldCounts = 0

async function countChats(): Promise<void> {
  const told = toldCounts
  await count(fetchUnreadMessageCount, { count: 0 }, (chats) => {
    // What a message has told meanwhile is newer.
    if (told === toldCounts) chatUnreadCount.value = chats.count
  })
}

async function countAll(): Promise<void> {
  await Promise.all([countChats(), countNotices()])
}

/** Asks the backend which notices are unread. When it does not tell, the last number stays. */
export const refreshUnreadNotices = (): Promise<void> => countNotices().catch(() => {})

/** Asks the backend how much the user has not read. When it does not tell, the last number stays. */
export const refreshUnreadCounts = (): Promise<void> => countAll().catch(() => {})

/**
 * The number at a shell's message tab and at the app's icon: unread chat messages and notices, kept up to date for the
 * lifetime of the calling component. `loadUnread` is for each show of the shell.
 */
export function useUnreadTotal() {
  const { refresh: loadUnread } = useRecordLoader(
    async () => {
      const before = unreadTotal.value
      await countAll()
      if (unreadTotal.value !== before) bumpUnreadChanged()
    },
    // Counted for a guest as well: what he `needs` would not set the numbers back to 0.
    { reloadOn: [isGuest], untilAnswered: true },
  )

  const countAfterReading = inTurn(async () => {
    await sleep(READING_MS)
    await loadUnread()
  })

  useRealtimeEvents(({ type, data }) => {
    if (type === 'new_message' && typeof data?.unreadCount === 'number') {
      toldCounts++
      chatUnreadCount.value = data.unreadCount
    } else if (type === 'new_message') void countAfterReading()
    else if (MESSAGE_REFRESH_EVENTS.includes(type)) void refreshUnreadCounts()
  }, loadUnread)
  watch(unreadTotal, velmorImSetBadge, { immediate: true })

  return { unreadTotal, loadUnread }
}
