import type { FilterListeners } from '../vehicle-filter/filter-item'
import { useVehicleFilter } from '../vehicle-filter/use-vehicle-filter'
import { ANY_NEW_CAR, resetNewFilterSection } from './new-car-filter'
import { newFilterItems } from './new-filter-items'

/**
 * What the list of new cars is filtered by.
 *
 * @param onEdit runs when another number of series matches what the panels show
 * @param onApply runs when the list is filtered by something else
 */
export function useNewCarFilter(onEdit: () => void, onApply: () => void) {
  const filter = useVehicleFilter({
    start: ANY_NEW_CAR,
    resetSection: resetNewFilterSection,
    itemsOf: newFilterItems,
    toQuery: (choice) => choice,
    onEdit,
    onApply,
  })
  const listeners: FilterListeners = {
    ...filter.listeners,
    pick(item, value) {
      if (item === 'energy') filter.edit({ energy: value })
      else filter.listeners.pick(item, value)
    },
  }
  return { ...filter, listeners }
}
