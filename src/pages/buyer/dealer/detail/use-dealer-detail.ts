import { computed, watch } from 'vue'
import { fetchDealerDetail, type DealerDetailResponse } from '@/api/dealers'
import type { PageQuery } from '@/api/paging'
import { fetchPublicDealerServiceProducts } from '@/api/service-products'
import { useListLoader } from '@/composables/loading/use-list-loader'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { currentLocale } from '@/locale/locale'
import { sleep } from '@/utils/sleep'
import { buildDealerVehicleRow } from './dealer-vehicle-row'

export const DEALER_VEHICLES_PAGE_SIZE = 20
/** How long a shop waits for its services once it has come itself. */
const SERVICES_WAIT_MS = 1000

/** A dealer's shop, its services, and the cars that it has on sale, of which the first come with it. */
export function useDealerDetail(id: number) {
  const readPage = (paging: PageQuery) => fetchDealerDetail(id, paging)
  let firstPage: Promise<DealerDetailResponse>

  const { record: services, refresh: readServices } = useRecordLoader(
    () => fetchPublicDealerServiceProducts(id),
    { untilAnswered: true },
  )

  async function readShop() {
    if (!id) return undefined
    firstPage = readPage({ page: 1, pageSize: DEALER_VEHICLES_PAGE_SIZE })
    const servicesRead = readServices()
    const { dealer } = await firstPage
    // They stand above the cars, which would move away under the finger.
    await Promise.race([servicesRead, sleep(SERVICES_WAIT_MS)])
    return dealer
  }

  const shop = useRecordLoader(readShop, { reloadOn: [currentLocale] })

  const cars = useListLoader({
    async fetchPage(paging) {
      const isFirst = paging.page === 1 && paging.pageSize === DEALER_VEHICLES_PAGE_SIZE
      const { vehicleList, total } = await (isFirst ? firstPage : readPage(paging))
      return { list: vehicleList, total }
    },
    toRows: (vehicles) => vehicles.map(buildDealerVehicleRow),
    keyOf: ({ key }) => key,
    pageSize: DEALER_VEHICLES_PAGE_SIZE,
  })
  watch(shop.record, (dealer) => dealer && void cars.refresh())

  return {
    shop,
    services: computed(() => services.value?.list ?? []),
    cars,
    /** Which of its pages the list has come to: "2 / 5"; "" for a single one. */
    pagerText: computed(() => {
      const [shown, all] = [cars.rows.value.length, cars.total.value].map((count) =>
        Math.ceil(count / DEALER_VEHICLES_PAGE_SIZE),
      ) as [number, number]
      return all > 1 ? `${shown} / ${all}` : ''
    }),
  }
}
