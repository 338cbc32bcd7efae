import type { FilterListeners } from '../vehicle-filter/filter-item'
import { useVehicleFilter } from '../vehicle-filter/use-vehicle-filter'
import {
  anyUsedCar,
  resetUsedFilterSection,
  usedFilterToQuery,
  usedRangeChoice,
} from './used-car-filter'
import { usedFilterItems } from './used-filter-items'

/**
 * What a list of used cars is filtered by.
 *
 * @param keyword what the list was opened with
 * @param onEdit runs when another number of cars matches what the panels show
 * @param onApply runs when the list is filtered by something else
 */
export function useUsedCarFilter(keyword: string, onEdit: () => void, onApply: () => void) {
  const filter = useVehicleFilter({
    start: anyUsedCar(keyword),
    resetSection: resetUsedFilterSection,
    itemsOf: usedFilterItems,
    toQuery: usedFilterToQuery,
    onEdit,
    onApply,
  })
  const { edit, apply } = filter

  const listeners: FilterListeners = {
    ...filter.listeners,
    pick(item, value) {
      if (item === 'price') edit({ priceKey: value })
      else filter.listeners.pick(item, value)
    },
    rangeChange: (item, low, high) => edit(usedRangeChoice(item, low, high)),
    setRange: (_, dim, low, high) => edit(usedRangeChoice(dim, low, high)),
  }

  return {
    ...filter,
    listeners,
    clearKeyword: () => apply({ keyword: '' }),
  }
}
