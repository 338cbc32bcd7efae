import { computed, watch } from 'vue'
import { fetchDealerConversations } from '@/api/conversations'
import { fetchDealerDashboard } from '@/api/dealer-stats'
import {
  ORDER_STATUS_DISPUTED,
  ORDER_STATUS_PAID,
  ORDER_STATUS_PAYMENT_REVIEW,
  ORDER_STATUS_PENDING_CONTRACT,
  ORDER_STATUS_PENDING_PAYMENT,
} from '@/api/order-status'
import { fetchDealerOrders } from '@/api/orders'
import { fetchDealerShop } from '@/api/shop'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { currentLocale } from '@/locale/locale'
import {
  hasPermission,
  isMainAccount,
  PERMISSION_ORDER_MANAGE,
  sessionPermissions,
} from '@/stores/session'
import { onShopNews } from '../../on-shop-news'
import { filterMerchantApps } from './merchant-apps'

/** What waits in the orders, in the order of their road. */
export const ORDER_TODO_SHORTCUTS = [
  ORDER_STATUS_PENDING_PAYMENT,
  ORDER_STATUS_PENDING_CONTRACT,
  ORDER_STATUS_PAYMENT_REVIEW,
  ORDER_STATUS_PAID,
  ORDER_STATUS_DISPUTED,
] as const

const INQUIRIES = 3

/** How the shop is doing, what waits for the dealer, and where to go from here. */
export function useMerchantHome() {
  const canManageOrders = computed(() => hasPermission(PERMISSION_ORDER_MANAGE))

  const countOrders = async (status: (typeof ORDER_TODO_SHORTCUTS)[number]) =>
    (await fetchDealerOrders({ page: 1, pageSize: 1, status })).total

  const shop = useRecordLoader(fetchDealerShop, { needs: 'user', reloadOn: [currentLocale] })
  const dashboard = useRecordLoader(fetchDealerDashboard, { needs: 'user', untilAnswered: true })
  const todos = useRecordLoader(() => Promise.all(ORDER_TODO_SHORTCUTS.map(countOrders)), {
    needs: 'user',
    untilAnswered: true,
  })
  const inquiries = useRecordLoader(
    async () => (await fetchDealerConversations({ page: 1, pageSize: INQUIRIES })).list,
    { needs: 'user', reloadOn: [currentLocale] },
  )

  /** What the account may see. One that fails leaves the others: the shop can be run without it. */
  const parts = computed(() => [
    shop,
    dashboard,
    ...(canManageOrders.value ? [todos] : []),
    ...(isMainAccount.value ? [inquiries] : []),
  ])
  const load = () => Promise.all(parts.value.map((part) => part.load()))
  const reload = () => Promise.all(parts.value.map((part) => part.reload()))
  // The profile, which tells of the permissions, may come late.
  watch(parts, (now, before) => {
    for (const part of now) if (!before.includes(part)) void part.load()
  })

  onShopNews('home', ['notification', 'new_message', 'message_recalled'], () => {
    // One that is on its way knows of it.
    if (shop.record.value) for (const part of parts.value) void part.refresh()
  })

  const apps = computed(() => filterMerchantApps(isMainAccount.value, sessionPermissions.value))

  return { shop, dashboard, todos, inquiries, load, reload, canManageOrders, apps }
}
