import { translate } from '@/locale/locale'
import type { BrandFilterItem, BrandGroup, ChipsFilterItem } from './filter-item'
import { brandTitleOf, sortTitleOf, translateOptionDefs, type OptionDef } from './filter-titles'
import type { VehicleFilterState } from './use-vehicle-filter'

// What the filter bars of all vehicle lists begin with.

/** The order, which needs no panel to be applied. */
export function sortItem(
  { sort }: VehicleFilterState,
  defs: readonly OptionDef[],
): ChipsFilterItem {
  const options = translateOptionDefs(defs)
  return {
    key: 'sort',
    kind: 'chips',
    name: translate('common.filter.sort'),
    title: sortTitleOf(sort, options),
    applied: sort !== '',
    options,
    selected: sort,
    closeOnPick: true,
  }
}

export const brandItem = (
  live: VehicleFilterState,
  { brandId }: VehicleFilterState,
  groups: readonly BrandGroup[] | undefined,
): BrandFilterItem => ({
  key: 'brand',
  kind: 'brand',
  title: brandTitleOf(live, groups ?? []),
  applied: brandId > 0,
  groups,
  brandId,
})
