import { computed } from 'vue'
import { fetchUsedVehicle } from '@/api/used-cars'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { currentLocale } from '@/locale/locale'
import { ordersChangedTick } from '@/stores/order-signals'
import { isGuest } from '@/stores/session'

export type UsedCarDetailState = ReturnType<typeof useUsedCarDetail>

/** The used car that a page is about. */
export function useUsedCarDetail(id: number) {
  const loader = useRecordLoader(async () => (id ? fetchUsedVehicle(id) : undefined), {
    // Whether the car is a favourite, and who holds it, depends on who asks and what he has ordered.
    reloadOn: [currentLocale, isGuest, ordersChangedTick],
  })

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
