import { computed } from 'vue'
import type { UsedCarListItem } from '@/api/used-cars'
import { imageUrlsToMediaItems } from '@/components/media-gallery/gallery-items'
import { buildUsedVehicleCard, type FeedCardRow } from '@/components/vehicle-card/vehicle-card-view'
import { useRecordLoader } from '@/composables/use-record-loader'
import { translate } from '@/locale/locale'
import { loadUsedDetail } from './load-used-detail'
import { useUsedDealerCard } from './use-used-dealer-card'

export type UsedCarDetailState = ReturnType<typeof useUsedCarDetail>

function buildRecommendedRow(car: UsedCarListItem): FeedCardRow {
  const card = buildUsedVehicleCard(car, translate('home.tag.used'), false)
  return { key: String(car.id), card, extraLine: '' }
}

/** A used car with its pictures, its dealer and others like it. Its texts follow the display currency. */
export function useUsedCarDetail(id: number) {
  const { record, loading, failed, load, refresh, update } = useRecordLoader(() =>
    loadUsedDetail(id),
  )
  const car = computed(() => record.value?.car)
  const { dealer, loadOnSaleCount } = useUsedDealerCard(record)

  /** Once the backend has taken it. */
  function setFavorited(favorited: boolean): void {
    update((shown) => ({ ...shown, car: { ...shown.car, favorite: favorited ? 1 : 0 } }))
  }

  return {
    id,
    car,
    loading,
    failed,
    load,
    refresh,
    dealer,
    loadOnSaleCount,
    setFavorited,
    favorited: computed(() => car.value?.favorite === 1),
    galleryItems: computed(() => imageUrlsToMediaItems(record.value?.pictures ?? [])),
    recommend: computed(() => (record.value?.recommend ?? []).map(buildRecommendedRow)),
  }
}
