import type { UsedCarListQuery } from '@/api/used-cars'
import { isFullRange } from '../vehicle-filter/filter-dims'
import type { RangeState } from '../vehicle-filter/filter-item'
import type { OptionDef } from '../vehicle-filter/filter-titles'

/** The dimensions in which one option is chosen, with their fields of the query. */
const CHIP_FIELDS = {
  energy: 'energyType',
  gear: 'gearboxType',
  emission: 'emissionStandard',
  body: 'bodyStructure',
  drive: 'driveType',
  color: 'colorExterior',
  dealer: 'dealerType',
} as const

type ChipKey = keyof typeof CHIP_FIELDS
const CHIP_KEYS = Object.keys(CHIP_FIELDS) as ChipKey[]

/** What a buyer looks for; "" and 0 stand for any. */
export interface UsedCarFilterState extends Record<ChipKey, string> {
  sort: NonNullable<UsedCarListQuery['sort']> | ''
  brandId: number
  brandName: string
  /** The value of a price bucket. */
  priceKey: string
  /** In units of 10 000 km. */
  mileageLow: number
  mileageHigh: number
  /** In years. */
  ageLow: number
  ageHigh: number
  keyword: string
}

interface PriceBucketDef extends OptionDef {
  /** In CNY; absent for no bound. */
  min?: number
  max?: number
}

export const USED_PRICE_BUCKETS: readonly PriceBucketDef[] = [
  { value: '', labelKey: 'common.filter.any' },
  { value: 'under3', labelKey: 'enum.usedFilter.price.under3', max: 30_000 },
  { value: 'p3to5', labelKey: 'enum.usedFilter.price.p3to5', min: 30_000, max: 50_000 },
  { value: 'p5to10', labelKey: 'enum.usedFilter.price.p5to10', min: 50_000, max: 100_000 },
  { value: 'p10to15', labelKey: 'enum.usedFilter.price.p10to15', min: 100_000, max: 150_000 },
  { value: 'p15to20', labelKey: 'enum.usedFilter.price.p15to20', min: 150_000, max: 200_000 },
  { value: 'over20', labelKey: 'enum.usedFilter.price.over20', min: 200_000 },
]

const MILEAGE = { max: 20, ticks: [0, 5, 10, 15, 20] }
const AGE = { max: 15, ticks: [0, 5, 10, 15] }

const ANY_BRAND = { brandId: 0, brandName: '' }
const ANY_MILEAGE = { mileageLow: 0, mileageHigh: MILEAGE.max }
const ANY_DIMS = {
  ...(Object.fromEntries(CHIP_KEYS.map((key) => [key, ''])) as Record<ChipKey, string>),
  ...ANY_MILEAGE,
  ageLow: 0,
  ageHigh: AGE.max,
}

export const anyUsedCar = (keyword: string): UsedCarFilterState => {
  return { sort: '', ...ANY_BRAND, priceKey: '', ...ANY_DIMS, keyword }
}

/** The filter without what one item of the bar chooses; the order and the keyword always stay. */
export function resetUsedFilterSection(
  filter: UsedCarFilterState,
  item: string,
): UsedCarFilterState {
  if (item === 'brand') return { ...filter, ...ANY_BRAND }
  if (item === 'price') return { ...filter, priceKey: '' }
  if (item === 'mileage') return { ...filter, ...ANY_MILEAGE }
  return { ...filter, ...ANY_DIMS }
}

/** The chosen option of a dimension of the panel. */
export const usedChipValue = (filter: UsedCarFilterState, dim: string): string =>
  dim in CHIP_FIELDS ? filter[dim as ChipKey] : ''

/** The range "mileage" or "age". */
export const usedRange = (filter: UsedCarFilterState, dim: string): RangeState =>
  dim === 'mileage'
    ? { low: filter.mileageLow, high: filter.mileageHigh, ...MILEAGE }
    : { low: filter.ageLow, high: filter.ageHigh, ...AGE }

/** What a new range changes. */
export const usedRangeChoice = (
  dim: string,
  low: number,
  high: number,
): Partial<UsedCarFilterState> =>
  dim === 'mileage' ? { mileageLow: low, mileageHigh: high } : { ageLow: low, ageHigh: high }

/** How many choices narrow the list. */
export function usedFilterDirtyCount(filter: UsedCarFilterState): number {
  const { keyword, brandId, priceKey } = filter
  const chips = CHIP_KEYS.map((key) => filter[key])
  const ranges = ['mileage', 'age'].map((dim) => !isFullRange(usedRange(filter, dim)))
  return [keyword, brandId, priceKey, ...chips, ...ranges].filter(Boolean).length
}

/** The query without its page. Equal filters make equal texts, by which the cache knows a reply. */
export function usedFilterToQuery(filter: UsedCarFilterState): UsedCarListQuery {
  const { mileageLow, mileageHigh, ageLow, ageHigh } = filter
  const bucket = USED_PRICE_BUCKETS.find(({ value }) => value === filter.priceKey)
  const year = new Date().getFullYear()
  const chips = CHIP_KEYS.map((key) => [CHIP_FIELDS[key], filter[key] || undefined])
  return {
    brandId: filter.brandId || undefined,
    priceMin: bucket?.min,
    priceMax: bucket?.max,
    yearMin: ageHigh < AGE.max ? year - ageHigh : undefined,
    yearMax: ageLow > 0 ? year - ageLow : undefined,
    mileageMin: mileageLow || undefined,
    mileageMax: mileageHigh < MILEAGE.max ? mileageHigh : undefined,
    ...Object.fromEntries(chips),
    keyword: filter.keyword || undefined,
    sort: filter.sort || undefined,
  }
}
