import type { NewCarSeriesQuery } from '@/api/new-cars'
import type { ListPaging } from '@/composables/loading/list-pages'
import type { VehicleFilterState } from '../vehicle-filter/use-vehicle-filter'

/** What a buyer looks for among the new cars; "" and 0 stand for any. */
export interface NewCarFilterState extends VehicleFilterState {
  sort: NonNullable<NewCarSeriesQuery['sort']> | ''
  energy: string
  body: string
  gear: string
  drive: string
}

const ANY_BRAND = { brandId: 0, brandName: '' }
const ANY_DIMS = { body: '', gear: '', drive: '' }

export const ANY_NEW_CAR: NewCarFilterState = { sort: '', ...ANY_BRAND, energy: '', ...ANY_DIMS }

/** The filter without what one item of the bar chooses; the order always stays. */
export function resetNewFilterSection(filter: NewCarFilterState, item: string): NewCarFilterState {
  if (item === 'brand') return { ...filter, ...ANY_BRAND }
  if (item === 'energy') return { ...filter, energy: '' }
  return { ...filter, ...ANY_DIMS }
}

/** How many choices narrow the list. */
export const newFilterDirtyCount = ({ brandId, energy, body, gear, drive }: NewCarFilterState) =>
  [brandId, energy, body, gear, drive].filter(Boolean).length

/** The query for one page. Equal filters make equal texts, by which the cache knows a reply. */
export function buildNewSeriesQuery(
  filter: NewCarFilterState,
  { page, pageSize }: ListPaging,
): NewCarSeriesQuery {
  return {
    page,
    pageSize,
    brandId: filter.brandId || undefined,
    sort: filter.sort || undefined,
    energyType: filter.energy || undefined,
    gearboxType: filter.gear || undefined,
    bodyStructure: filter.body || undefined,
    driveType: filter.drive || undefined,
  }
}
