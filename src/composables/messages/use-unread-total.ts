import { computed, shallowRef, watch, type ShallowRef } from 'vue'
import { fetchUnreadMessageCount } from '@/api/conversations'
import { quietly } from '@/api/error-toast'
import { fetchUnreadByCategory, type UnreadByCategory } from '@/api/notifications'
import { getSessionId } from '@/api/tokens'
import { velmorImSetBadge } from '@/native-modules/velmor-im'
import { logoutHooks } from '@/stores/auth-hooks'
import { isGuest } from '@/stores/session'
import { MESSAGE_REFRESH_EVENTS, useRealtimeEvents } from '../loading/use-realtime-events'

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

/** Asks for a count; when the backend does not tell, the last one stays. False once somebody else is signed in. */
async function count<T>(
  fetchCount: () => Promise<T>,
  ofGuest: T,
  show: (counted: T) => void,
): Promise<boolean> {
  const session = getSessionId()
  const counted = isGuest.value ? ofGuest : await quietly(fetchCount).catch(() => undefined)
  // Whoever is signed in now has a refresh of their own.
  if (getSessionId() !== session) return false
  const current = isGuest.value ? ofGuest : counted
  if (current) show(current)
  return true
}

/** Asks the backend which notices are unread. */
export const refreshUnreadNotices = () =>
  count(fetchUnreadByCategory, NO_NOTICES, (counts) => {
    noticesByCategory.value = counts
  })

/** Asks the backend how much the user has not read. */
export async function refreshUnreadCounts(): Promise<void> {
  const isSameUser = await count(fetchUnreadMessageCount, { count: 0 }, (chats) => {
    chatUnreadCount.value = chats.count
  })
  if (isSameUser) await refreshUnreadNotices()
}

async function loadUnread(): Promise<void> {
  const before = unreadTotal.value
  await refreshUnreadCounts()
  if (unreadTotal.value !== before) bumpUnreadChanged()
}

/**
 * The number at a shell's message tab and at the app's icon: unread chat messages and notices, kept up to date for the
 * lifetime of the calling component. `loadUnread` is for each show of the shell.
 */
export function useUnreadTotal() {
  useRealtimeEvents(({ type, data }) => {
    if (type === 'new_message' && typeof data?.unreadCount === 'number') {
      chatUnreadCount.value = data.unreadCount
    } else if (type === 'new_message') void loadUnread()
    else if (MESSAGE_REFRESH_EVENTS.includes(type)) void refreshUnreadCounts()
  }, loadUnread)
  watch(isGuest, loadUnread)
  watch(unreadTotal, velmorImSetBadge, { immediate: true })

  return { unreadTotal, loadUnread }
}
