import { shallowRef } from 'vue'
import { markNotificationRead } from '@/api/notifications'
import { logoutHooks } from '@/stores/auth-hooks'
import { refreshUnreadCounts } from './use-unread-total'

/** What was read since it was loaded: lists that still say otherwise show it as read. */
const localReadIds = shallowRef<ReadonlySet<number>>(new Set())
logoutHooks.push(() => void (localReadIds.value = new Set()))

export const isReadLocally = (id: number): boolean => localReadIds.value.has(id)

export function markReadLocally(ids: readonly number[]): void {
  localReadIds.value = new Set([...localReadIds.value, ...ids])
}

/** Marks notifications as read: here at once, then at the backend. */
export async function markNotificationsRead(ids: readonly number[]): Promise<void> {
  const unread = ids.filter((id) => !isReadLocally(id))
  if (unread.length === 0) return
  markReadLocally(unread)
  await Promise.allSettled(unread.map((id) => markNotificationRead(id)))
  await refreshUnreadCounts()
}
