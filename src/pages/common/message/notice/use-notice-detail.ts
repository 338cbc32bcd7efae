import { ref } from 'vue'
import { markNotificationRead, type Notification } from '@/api/notifications'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { notificationCache } from '@/composables/messages/message-cache'
import { isOrderNotification } from '@/composables/messages/notification-kind'
import { markReadLocally } from '@/composables/messages/read-notifications'
import { refreshUnreadCounts } from '@/composables/messages/use-unread-total'
import { usePortNames } from '@/composables/texts/port-names'
import { currentLocale } from '@/locale/locale'
import { loadNoticeBiz } from './notice-biz'
import { relatedNoticesOf } from './related-notices'

/** One notice with what it is about. To open it is to read it. */
export function useNoticeDetail(id: number) {
  /** This visit has marked it as read. */
  const isMarked = ref(false)
  async function markRead({ isRead }: Notification): Promise<void> {
    if (isRead || isMarked.value) return
    await markNotificationRead(id)
    isMarked.value = true
    markReadLocally([id])
    await refreshUnreadCounts()
  }

  let about: Notification | undefined
  const biz = useRecordLoader(async () => about && loadNoticeBiz(about), {
    needs: 'user',
    untilAnswered: true,
  })
  const ports = usePortNames()

  const notice = useRecordLoader(
    async () => {
      const found = await notificationCache.read(id)
      if (!found) return undefined
      // It stays unread when that fails, and is marked the next time.
      markRead(found).catch(() => {})
      about = found
      if (isOrderNotification(found.type)) void ports.load()
      // They show together, unless what the notice is about does not come at once.
      await biz.refresh()
      return { ...found, related: relatedNoticesOf(found, notificationCache.all()) }
    },
    { needs: 'user', reloadOn: [currentLocale] },
  )

  return { notice, biz, isMarked }
}
