import { onMounted } from 'vue'
import { fetchNewSeriesList } from '@/api/new-cars'
import { readApiCache } from '@/api/response-cache'
import { useListLoader } from '@/composables/loading/use-list-loader'
import { useBannerSlides } from '@/composables/shell/use-banner-slides'
import { withDictLabels } from '@/composables/texts/dict-labels'
import { currentLocale } from '@/locale/locale'
import { currentCurrency } from '@/stores/currency'
import { usePreviewCount } from '../vehicle-filter/use-preview-count'
import { buildNewSeriesQuery, newFilterDirtyCount } from './new-car-filter'
import { buildNewSeriesRows } from './new-series-card'
import { useNewCarFilter } from './use-new-car-filter'

/** All that the market of new cars shows. Its first page is all of it, whatever the total. */
export function useNewCarList() {
  const { previewCount, loadPreview, schedulePreview } = usePreviewCount(
    () => filter.previewQuery(),
    (choice) => fetchNewSeriesList(buildNewSeriesQuery(choice, { page: 1, pageSize: 1 })),
  )
  const filter = useNewCarFilter(schedulePreview, () => {
    void list.load()
    // Cars may have been sold since the button counted them.
    void loadPreview()
  })
  const list = useListLoader({
    query: filter.query,
    async fetchPage(paging, choice) {
      const page = await withDictLabels(fetchNewSeriesList(buildNewSeriesQuery(choice, paging)))
      return { ...page, hasMore: false }
    },
    readCached(paging, choice) {
      const page = readApiCache('/common/vehicles/new/series', buildNewSeriesQuery(choice, paging))
      return page && { ...page, hasMore: false }
    },
    toRows: buildNewSeriesRows,
    keyOf: ({ key }) => key,
    reloadOn: [currentLocale, currentCurrency],
  })
  const banners = useBannerSlides('app_new_car_top')

  /** What the models of a series are to have; undefined when all are there. */
  function wantedModels() {
    const choice = filter.query()
    const isNarrowed = newFilterDirtyCount(choice) > 0
    return isNarrowed ? buildNewSeriesQuery(choice, { page: 1, pageSize: 1 }) : undefined
  }

  const load = () => Promise.all([list.load(), banners.load(), filter.loadOptions(), loadPreview()])
  onMounted(load)

  return { filter, previewCount, list, banners, load, wantedModels }
}
