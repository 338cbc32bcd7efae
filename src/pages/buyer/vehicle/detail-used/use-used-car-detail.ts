import { computed, watch } from 'vue'
import { fetchRecommendedUsedVehicles, fetchUsedVehicle } from '@/api/used-cars'
import { buildUsedVehicleCard } from '@/components/vehicle-card/vehicle-card-view'
import { useListLoader } from '@/composables/use-list-loader'
import { useRecordLoader } from '@/composables/use-record-loader'
import { currentLocale, translate } from '@/locale/locale'
import { isGuest } from '@/stores/session'

const RECOMMENDED_ASKED = 8
const RECOMMENDED_SHOWN = 6

export type UsedCarDetailState = ReturnType<typeof useUsedCarDetail>

/** The used car that a page is about. */
export function useUsedCarDetail(id: number) {
  const loader = useRecordLoader(async () => (id ? fetchUsedVehicle(id) : undefined), {
    reloadOn: [currentLocale],
  })
  // Whether the car is a favourite, and held by another buyer, depends on who asks.
  watch(isGuest, loader.refresh)

  return {
    ...loader,
    id,
    favorited: computed(() => loader.record.value?.favorite === 1),
    /** Once the backend has taken it. */
    setFavorited(favorited: boolean): void {
      loader.update((shown) => ({ ...shown, favorite: favorited ? 1 : 0 }))
    },
  }
}

/** A few other used cars. */
export const useRecommendedUsed = (id: number) =>
  useListLoader({
    fetchPage: () => fetchRecommendedUsedVehicles({ page: 1, pageSize: RECOMMENDED_ASKED }),
    toRows: (cars) =>
      cars
        .filter((car) => car.id !== id)
        .slice(0, RECOMMENDED_SHOWN)
        .map((car) => {
          const card = buildUsedVehicleCard(car, translate('home.tag.used'), false)
          return { key: `u${car.id}`, card, extraLine: '' }
        }),
    keyOf: ({ key }) => key,
    reloadOn: [currentLocale],
  })
