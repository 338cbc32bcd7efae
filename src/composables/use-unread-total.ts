import { computed, shallowRef, watch, type ShallowRef } from 'vue'
import { fetchUnreadMessageCount } from '@/api/conversations'
import { quietly } from '@/api/error-toast'
import { fetchUnreadByCategory, type UnreadByCategory } from '@/api/notifications'
import { getSessionId } from '@/api/tokens'
import { velmorImSetBadge } from '@/native-modules/velmor-im'
import { isGuest } from '@/stores/session'
import { MESSAGE_REFRESH_EVENTS, useRealtimeEvents } from './use-realtime-events'

const NO_NOTICES: UnreadByCategory = { trade: 0, interact: 0, sys: 0 }

const chatUnreadCount = shallowRef(0)
const noticeUnreadCount = shallowRef(0)
const noticesByCategory = shallowRef(NO_NOTICES)
/** All that the user has not read: the number at the message tab. */
export const unreadTotal = computed(() => chatUnreadCount.value + noticeUnreadCount.value)

const changes = shallowRef(0)

/** Counts on when something was read, or has come, that a list of messages does not show yet. */
export const unreadChangedTick: Readonly<ShallowRef<number>> = changes

/** Has the lists of messages load anew. */
export const bumpUnreadChanged = (): void => void changes.value++

/** Unread messages of all chats, also those that no list has loaded. */
export const unreadChatCount: Readonly<ShallowRef<number>> = chatUnreadCount

/** Unread notices by the part of the message centre in which they stand. */
export const unreadByCategory: Readonly<ShallowRef<UnreadByCategory>> = noticesByCategory

/** Asks for a count, which is undefined after a failure. False once somebody else is signed in. */
async function count<T>(
  fetchCount: () => Promise<T>,
  ofGuest: T,
  show: (counted: T | undefined) => void,
): Promise<boolean> {
  const session = getSessionId()
  const counted = isGuest.value ? ofGuest : await quietly(fetchCount).catch(() => undefined)
  // Whoever is signed in now has a refresh of their own.
  if (getSessionId() !== session) return false
  show(isGuest.value ? ofGuest : counted)
  return true
}

function showNotices(counts: UnreadByCategory) {
  noticesByCategory.value = counts
  noticeUnreadCount.value = counts.trade + counts.interact + counts.sys
}

/** Asks the backend which notices are unread; when it does not tell, the last counts stay. */
export const refreshUnreadNotices = () =>
  count(fetchUnreadByCategory, NO_NOTICES, (counts) => counts && showNotices(counts))

/** Asks the backend how much the user has not read; what it does not tell counts as nothing. */
export async function refreshUnreadCounts(): Promise<void> {
  const isSameUser = await count(fetchUnreadMessageCount, { count: 0 }, (chats) => {
    chatUnreadCount.value = chats?.count ?? 0
  })
  if (!isSameUser) return
  await count(fetchUnreadByCategory, NO_NOTICES, (counts) => {
    if (counts) showNotices(counts)
    else noticeUnreadCount.value = 0
  })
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
