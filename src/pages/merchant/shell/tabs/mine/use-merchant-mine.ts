import { computed } from 'vue'
import { fetchDealerDashboard } from '@/api/dealer-stats'
import { fetchDealerServiceProducts } from '@/api/service-products'
import { fetchDealerShop } from '@/api/shop'
import { fetchSubAccounts } from '@/api/sub-accounts'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { currentLocale } from '@/locale/locale'
import {
  hasPermission,
  isMainAccount,
  PERMISSION_SERVICE_PRODUCT,
  PERMISSION_SHOP,
  sessionPermissions,
} from '@/stores/session'

/** The shop as its people manage it, and which parts of that the account may use. */
export function useMerchantMine() {
  const showStoreRow = computed(() => hasPermission(PERMISSION_SHOP))
  const showServiceRow = computed(() => hasPermission(PERMISSION_SERVICE_PRODUCT))

  const mine = useRecordLoader(
    async () => {
      const [shop, dashboard, services, members] = await Promise.all([
        fetchDealerShop(),
        fetchDealerDashboard(),
        showServiceRow.value
          ? fetchDealerServiceProducts({ page: 1, pageSize: 1, status: 1 })
          : undefined,
        isMainAccount.value ? fetchSubAccounts() : undefined,
      ])
      return {
        shop,
        dashboard,
        serviceCount: services?.total ?? 0,
        memberCount: members?.list.length ?? 0,
      }
    },
    {
      needs: 'user',
      // What the account may see is known only once its profile has come.
      reloadOn: [currentLocale, isMainAccount, () => sessionPermissions.value.join()],
    },
  )

  return { mine, showStoreRow, showServiceRow }
}
