import { fetchUserStats } from '@/api/account'
import { fetchBuyerOrders } from '@/api/orders'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { unreadTotal } from '@/composables/messages/use-unread-total'
import { onTabActivated } from '@/composables/shell/shell-tabs'
import { isProfileAwaited } from '@/stores/session'

/** What the signed-in buyer has in the app: how much of it, and the latest order. */
export function useMineData() {
  const mine = useRecordLoader(
    async () => {
      const [stats, orders] = await Promise.all([
        fetchUserStats(),
        fetchBuyerOrders({ page: 1, pageSize: 1 }),
      ])
      return { stats, latestOrder: orders.list[0] }
    },
    // What is unread changes while the pane is in sight, too.
    { needs: 'user', reloadOn: [unreadTotal, isProfileAwaited] },
  )
  onTabActivated('buyer', 'mine', () => void mine.refresh())
  return mine
}
