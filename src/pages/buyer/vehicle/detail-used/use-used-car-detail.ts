import { computed, ref } from 'vue'
import { fetchDealerDetail } from '@/api/dealers'
import { imageUrlsToMediaItems } from '@/components/media-gallery/gallery-items'
import { buildUsedVehicleCard, type FeedCardRow } from '@/components/vehicle-card/vehicle-card-view'
import { useRecordLoader } from '@/composables/use-record-loader'
import { translate } from '@/locale/locale'
import { readUsedCar, type RecommendedCar } from './read-used-car'
import { buildDealerCardView } from './used-dealer'

export type UsedCarDetailState = ReturnType<typeof useUsedCarDetail>

function buildRecommendedRow({ car, cover }: RecommendedCar): FeedCardRow {
  const card = buildUsedVehicleCard(car, translate('home.tag.used'), false, cover)
  return { key: String(car.id), card, extraLine: '' }
}

/** A used car with its pictures, its dealer and others like it. Its texts follow the display currency. */
export function useUsedCarDetail(id: number) {
  const { record, loading, failed, load, refresh, update } = useRecordLoader(() => readUsedCar(id))
  const car = computed(() => record.value?.car)

  const onSaleCount = ref(0)
  async function loadOnSaleCount(): Promise<void> {
    const dealerId = car.value?.dealer?.id ?? 0
    if (dealerId <= 0) return
    const reply = await fetchDealerDetail(dealerId, { page: 1, pageSize: 1 }).catch(() => undefined)
    onSaleCount.value = reply?.dealer?.vehicleCount ?? 0
  }

  /** Once the backend has taken it. */
  function setFavorite(isFavorite: boolean): void {
    update((shown) => ({ ...shown, car: { ...shown.car, favorite: isFavorite ? 1 : 0 } }))
  }

  return {
    id,
    car,
    loading,
    failed,
    load,
    refresh,
    loadOnSaleCount,
    setFavorite,
    isFavorite: computed(() => car.value?.favorite === 1),
    pictures: computed(() => imageUrlsToMediaItems(record.value?.pictures ?? [])),
    recommended: computed(() => (record.value?.recommended ?? []).map(buildRecommendedRow)),
    dealer: computed(() => {
      const dealer = car.value?.dealer
      return dealer
        ? buildDealerCardView(dealer, record.value!.avatar, onSaleCount.value)
        : undefined
    }),
  }
}
