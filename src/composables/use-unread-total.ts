import { computed, shallowRef, watch, type ShallowRef } from 'vue'
import { fetchUnreadMessageCount } from '@/api/conversations'
import { fetchUnreadByCategory } from '@/api/notifications'
import { getSessionId } from '@/api/tokens'
import { velmorImSetBadge } from '@/native-modules/velmor-im'
import { isGuest } from '@/stores/session'
import { useRealtimeEvents } from './use-realtime-events'

const chatUnreadCount = shallowRef(0)
const noticeUnreadCount = shallowRef(0)
const unreadTotal = computed(() => chatUnreadCount.value + noticeUnreadCount.value)

const changes = shallowRef(0)

/** Counts on when something was read, or has come, that a list of messages does not show yet. */
export const unreadChangedTick: Readonly<ShallowRef<number>> = changes

/** Has the lists of messages load anew. */
export const bumpUnreadChanged = (): void => void changes.value++

async function countChats(): Promise<number> {
  return (await fetchUnreadMessageCount()).count
}

async function countNotices(): Promise<number> {
  const { trade, interact, sys } = await fetchUnreadByCategory()
  return trade + interact + sys
}

/** Asks the backend how much the user has not read; what it does not tell counts as nothing. */
export async function refreshUnreadCounts(): Promise<void> {
  const session = getSessionId()
  const counts = [
    [chatUnreadCount, countChats],
    [noticeUnreadCount, countNotices],
  ] as const
  for (const [unread, count] of counts) {
    const counted = isGuest.value ? 0 : await count().catch(() => 0)
    // Whoever is signed in now has a refresh of their own.
    if (getSessionId() !== session) return
    unread.value = isGuest.value ? 0 : counted
  }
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
    else if (type === 'notification') void refreshUnreadCounts()
  }, loadUnread)
  watch(isGuest, loadUnread)
  watch(unreadTotal, velmorImSetBadge, { immediate: true })

  return { unreadTotal, loadUnread }
}
