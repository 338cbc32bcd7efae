import { onMounted } from 'vue'
import { readApiCache } from '@/api/response-cache'
import {
  fetchBestValueVehicles,
  fetchUsedVehicles,
  PATH_USED_VEHICLES,
  type UsedCarListQuery,
} from '@/api/used-cars'
import { useListLoader } from '@/composables/loading/use-list-loader'
import { useBannerSlides } from '@/composables/shell/use-banner-slides'
import { currentLocale } from '@/locale/locale'
import { currentCurrency } from '@/stores/currency'
import { usePreviewCount } from '../vehicle-filter/use-preview-count'
import { useUsedCarFilter } from './use-used-car-filter'
import { buildUsedListRows } from './used-list-rows'

const DEALS_QUERY = { page: 1, pageSize: 6 }

/** The used cars on offer, page by page; the first page is shown from the cache while it loads. */
export function useUsedCarList(query: () => UsedCarListQuery) {
  return useListLoader({
    query,
    fetchPage: (paging, filter) => fetchUsedVehicles({ ...paging, ...filter }),
    readCached: (paging, filter) => readApiCache(PATH_USED_VEHICLES, { ...paging, ...filter }),
    toRows: (cars) => buildUsedListRows(cars, 'home.tag.used', true),
    keyOf: ({ key }) => key,
    reloadOn: [currentLocale, currentCurrency],
  })
}

/** The few cars whose price is furthest below that of a new one. */
export const useUsedCarDeals = () =>
  useListLoader({
    fetchPage: () => fetchBestValueVehicles(DEALS_QUERY),
    readCached: () => readApiCache('/common/vehicles/best-value', DEALS_QUERY),
    toRows: (cars) => buildUsedListRows(cars, 'common.dealTag'),
    keyOf: ({ key }) => key,
    reloadOn: [currentLocale, currentCurrency],
  })

/** All that the used-car market shows. */
export function useUsedListPage(entryKeyword: string) {
  const { previewCount, loadPreview, schedulePreview } = usePreviewCount(
    () => filter.previewQuery(),
    (query) => fetchUsedVehicles({ page: 1, pageSize: 1, ...query }),
  )
  const filter = useUsedCarFilter(entryKeyword, schedulePreview, () => {
    void list.load()
    // Cars may have been sold since the button counted them.
    void loadPreview()
  })
  const list = useUsedCarList(filter.query)
  const deals = useUsedCarDeals()
  const banners = useBannerSlides('app_used_car_top')

  const load = () =>
    Promise.all([list.load(), deals.load(), banners.load(), filter.loadOptions(), loadPreview()])
  onMounted(load)

  return { filter, previewCount, list, deals, banners, load }
}
