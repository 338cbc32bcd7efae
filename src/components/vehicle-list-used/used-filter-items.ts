/*
 * Turns the used-car filter into the items of the filter bar: order, brand, price, mileage and a
 * panel with all dimensions. The titles of the last three are read from the live state, while
 * their marks, selections and ranges come from the edited one, so a title changes only once a
 * choice is applied. Mileage can be set in two places, its own item and the panel; both read the
 * same two fields and so cannot disagree. Nothing is stored here, and the list is built anew at
 * each call.
 */
import { translate } from '@/locale/locale'
import { brandItem, sortItem } from '../vehicle-filter/common-items'
import {
  anyDimDirty,
  buildFilterDims,
  isFullRange,
  type FilterDimDef,
} from '../vehicle-filter/filter-dims'
import type { FilterItem } from '../vehicle-filter/filter-item'
import type { FilterOptions } from '../vehicle-filter/filter-options'
import {
  filterOpenTitle,
  translateOptionDefs,
  type OptionDef,
} from '../vehicle-filter/filter-titles'
import {
  USED_PRICE_BUCKETS,
  usedChipValue,
  usedFilterDirtyCount,
  usedRange,
  type UsedCarFilterState,
} from './used-car-filter'

/**
 * The value '' is the order by default, which the query leaves out. The type keeps the list in
 * step with the orders the state allows.
 */
const USED_SORT_OPTIONS: readonly (OptionDef & { value: UsedCarFilterState['sort'] })[] = [
  { value: '', labelKey: 'enum.vehicleSort.default' },
  { value: 'price_asc', labelKey: 'enum.vehicleSort.priceAsc' },
  { value: 'price_desc', labelKey: 'enum.vehicleSort.priceDesc' },
  { value: 'mileage_asc', labelKey: 'enum.vehicleSort.mileageAsc' },
  { value: 'year_desc', labelKey: 'enum.vehicleSort.yearDesc' },
]

/**
 * An entry with an optionsKey offers chips, one with a unitKey a range. The keys have to match
 * those that usedChipValue and usedRange know: the former answers an unknown key with '', the
 * latter takes all but "mileage" for the age.
 */
const USED_FILTER_DIMS: readonly FilterDimDef[] = [
  { key: 'body', labelKey: 'vehicleListUsed.filter.level', optionsKey: 'bodyStructures' },
  { key: 'color', labelKey: 'vehicleListUsed.filter.color', optionsKey: 'colorExteriors' },
  { key: 'mileage', labelKey: 'common.mileage', unitKey: 'common.unit.wanKm' },
  { key: 'age', labelKey: 'vehicleListUsed.filter.age', unitKey: 'common.unit.year' },
  { key: 'energy', labelKey: 'vehicleListUsed.filter.energy', optionsKey: 'energyTypes' },
  { key: 'gear', labelKey: 'common.gearbox', optionsKey: 'gearboxTypes' },
  { key: 'drive', labelKey: 'vehicleListUsed.filter.drive', optionsKey: 'driveTypes' },
  { key: 'emission', labelKey: 'vehicleListUsed.filter.emission', optionsKey: 'emissionStandards' },
  { key: 'dealer', labelKey: 'vehicleListUsed.filter.seller', optionsKey: 'dealerTypes' },
]

/**
 * The bucket for any price has the value '' and is skipped on purpose. Without that check an empty
 * choice would be titled with the word for "any" instead of the name of the filter.
 */
function priceTitleOf(priceKey: string): string {
  const bucket = USED_PRICE_BUCKETS.find(({ value }) => value && value === priceKey)
  return translate(bucket?.labelKey ?? 'common.filter.price')
}

/**
 * The full range, 0 to 20, shows the plain name. Any other shows both ends: 0 to 5 reads "0–5
 * ×10,000 km" in English, and 5 to 20 names the 20 too, although the query then has no upper
 * bound.
 */
function mileageTitleOf(filter: UsedCarFilterState): string {
  const { low, high, max } = usedRange(filter, 'mileage')
  return isFullRange({ low, high, max })
    ? translate('common.mileage')
    : translate('common.filter.mileageRange', [low, high])
}

/** The panel with all dimensions. */
const usedFilterDims = (filter: UsedCarFilterState, options: FilterOptions) =>
  buildFilterDims(
    USED_FILTER_DIMS,
    options,
    (dim) => usedChipValue(filter, dim),
    (dim) => usedRange(filter, dim),
  )

/** The filter bar: its titles tell what the list is filtered by, its panels what is being chosen. */
export function usedFilterItems(
  live: UsedCarFilterState,
  edited: UsedCarFilterState,
  options: FilterOptions,
): FilterItem[] {
  // Spread into the mileage item below, this brings its low, high, max and ticks along.
  const mileage = usedRange(edited, 'mileage')
  // Made from the edited state, so the panel is marked as soon as one of its dimensions is
  // touched. The number in its title counts the live state and includes brand, price and keyword,
  // which the panel itself does not hold.
  const dims = usedFilterDims(edited, options)
  return [
    sortItem(live, USED_SORT_OPTIONS),
    brandItem(live, edited, options.brandGroups),
    {
      key: 'price',
      kind: 'chips',
      name: translate('common.filter.price'),
      title: priceTitleOf(live.priceKey),
      applied: edited.priceKey !== '',
      options: translateOptionDefs(USED_PRICE_BUCKETS),
      selected: edited.priceKey,
    },
    {
      key: 'mileage',
      kind: 'range',
      name: translate('common.mileage'),
      title: mileageTitleOf(live),
      applied: !isFullRange(mileage),
      ...mileage,
      unit: translate('common.unit.wanKm'),
    },
    {
      key: 'panel',
      kind: 'dims',
      title: filterOpenTitle(usedFilterDirtyCount(live)),
      applied: anyDimDirty(dims),
      dims,
    },
  ]
}
