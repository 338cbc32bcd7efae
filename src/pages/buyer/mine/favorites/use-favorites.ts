/*
 * Loads the saved cars in pages, turns them into card views and removes a car on request. The
 * vehicle id is the key of the rows and of the removals, so a card's id can be passed straight to
 * removeOne.
 */
import { fetchVehicleFavorites, removeVehicleFavorite } from '@/api/favorites'
import { useActions } from '@/composables/actions/use-actions'
import { useListLoader } from '@/composables/loading/use-list-loader'
import { currentLocale, translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { buildFavoriteCard } from './favorite-card'

/** The cars that the signed-in buyer has saved. */
export function useFavorites() {
  const list = useListLoader({
    fetchPage: (paging) => fetchVehicleFavorites(paging),
    toRows: (vehicles) => vehicles.map(buildFavoriteCard),
    keyOf: (card) => card.id,
    needs: 'user',
    reloadOn: [currentLocale],
  })

  const { busy, isBusy, removeOne } = useActions(
    {
      async removeOne(vehicleId: number) {
        // Awaited first: if the request fails, the row stays and no success is told.
        await removeVehicleFavorite({ vehicleId })
        list.removeRow(vehicleId)
        showToast(translate('buyerMineFavorites.removed'))
      },
    },
    { keyOf: (vehicleId) => vehicleId },
  )

  return { list, removing: busy, isLeaving: isBusy, removeOne }
}
