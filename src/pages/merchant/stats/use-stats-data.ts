import { fetchDealerDashboard } from '@/api/dealer-stats'
import { fetchDealerOrders } from '@/api/orders'
import { useListLoader } from '@/composables/loading/use-list-loader'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { currentLocale } from '@/locale/locale'

/** The counters of a shop and its orders, which come together or not at all. */
export function useStatsData() {
  const orders = useListLoader({ fetchPage: fetchDealerOrders, keyOf: ({ id }) => id })

  const dashboard = useRecordLoader(
    async () => {
      const [counters] = await Promise.all([fetchDealerDashboard(), orders.load()])
      if (orders.failure.value) throw orders.failure.value
      return counters
    },
    { needs: 'user', reloadOn: [currentLocale] },
  )

  return { dashboard, orders }
}
