import { ref } from 'vue'
import { markNotificationRead, type Notification } from '@/api/notifications'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { notificationCache } from '@/composables/messages/message-cache'
import { markReadLocally } from '@/composables/messages/read-notifications'
import { refreshUnreadCounts } from '@/composables/messages/use-unread-total'
import { currentLocale } from '@/locale/locale'
import { loadNoticeBiz } from './notice-biz'
import { relatedNoticesOf } from './related-notices'

/** One notice with what it is about. To open it is to read it. */
export function useNoticeDetail(id: number) {
  /** This visit has marked it as read. */
  const isMarked = ref(false)
  async function markRead({ isRead }: Notification): Promise<void> {
    if (isRead) return
    await markNotificationRead(id)
    isMarked.value = true
    markReadLocally([id])
    await refreshUnreadCounts()
  }

  const notice = useRecordLoader(
    async () => {
      const found = await notificationCache.read(id)
      if (!found) return undefined
      // It stays unread when that fails, and is marked the next time.
      markRead(found).catch(() => {})
      const biz = await loadNoticeBiz(found).catch(() => undefined)
      return { ...found, biz, related: relatedNoticesOf(found, notificationCache.all()) }
    },
    { needs: 'user', reloadOn: [currentLocale] },
  )

  return { notice, isMarked }
}
