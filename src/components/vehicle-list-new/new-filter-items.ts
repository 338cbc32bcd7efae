/*
 * Turns the new-car filter into the items of the filter bar: the order, the brand, the energy and
 * one panel with three more dimensions. Two states come in side by side. The titles of the energy
 * and of the panel are read from the live state, while marks and selections come from the edited
 * one, so a choice that is not applied yet never shows in these titles. Nothing is kept between
 * calls; each call builds the whole list from its arguments and the current texts.
 */
import type { LabeledValue } from '@/composables/texts/dict-labels'
import { translate } from '@/locale/locale'
import { brandItem, sortItem } from '../vehicle-filter/common-items'
import {
  anyDimDirty,
  buildFilterDims,
  dimOptionsOf,
  type FilterDimDef,
} from '../vehicle-filter/filter-dims'
import type { FilterItem } from '../vehicle-filter/filter-item'
import type { FilterOptions } from '../vehicle-filter/filter-options'
import { filterOpenTitle, type OptionDef } from '../vehicle-filter/filter-titles'
import { newFilterDirtyCount, type NewCarFilterState } from './new-car-filter'

/**
 * The type ties each value to the sort field of the state, so an order the state does not know
 * fails to compile.
 */
const NEW_SORT_OPTIONS: readonly (OptionDef & { value: NewCarFilterState['sort'] })[] = [
  { value: '', labelKey: 'enum.newCarFilter.sortDefault' },
  { value: 'price_asc', labelKey: 'enum.newCarFilter.sortPriceAsc' },
  { value: 'price_desc', labelKey: 'enum.newCarFilter.sortPriceDesc' },
]

/**
 * The literal types are kept so that the keys can index the edited state below. Energy is absent
 * here because it has an item of its own.
 */
const NEW_PANEL_DIMS = [
  { key: 'body', labelKey: 'buyerVehicleListNew.filter.body', optionsKey: 'bodyStructures' },
  { key: 'gear', labelKey: 'common.gearbox', optionsKey: 'gearboxTypes' },
  { key: 'drive', labelKey: 'common.drive', optionsKey: 'driveTypes' },
] as const satisfies readonly FilterDimDef[]

/** What the cars run on; the name of the choice while there is none. */
const energyTitleOf = (energy: string, options: readonly LabeledValue[]): string =>
  options.find(({ value }) => value && value === energy)?.label ??
  translate('buyerVehicleListNew.filter.energy')

/** The filter bar: its titles tell what the list is filtered by, its panels what is being chosen. */
export function newFilterItems(
  live: NewCarFilterState,
  edited: NewCarFilterState,
  options: FilterOptions,
): FilterItem[] {
  const energyOptions = dimOptionsOf('energyTypes', options)
  // Built from the edited state, so the mark of the panel follows each tap, while the number in
  // its title waits for the live state.
  const dims = buildFilterDims(
    NEW_PANEL_DIMS,
    options,
    (dim) => edited[dim as (typeof NEW_PANEL_DIMS)[number]['key']],
  )
  return [
    sortItem(live, NEW_SORT_OPTIONS),
    brandItem(live, edited, options.brandGroups),
    {
      key: 'energy',
      kind: 'chips',
      name: translate('buyerVehicleListNew.filter.energy'),
      title: energyTitleOf(live.energy, energyOptions),
      applied: edited.energy !== '',
      options: energyOptions,
      selected: edited.energy,
    },
    {
      key: 'panel',
      kind: 'dims',
      title: filterOpenTitle(newFilterDirtyCount(live)),
      applied: anyDimDirty(dims),
      dims,
    },
  ]
}
