import { fetchBrands, type CatalogBrand } from '@/api/dictionaries'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { loadDictConfig, toLabeledValues, type LabeledValue } from '@/composables/texts/dict-labels'
import { currentLocale } from '@/locale/locale'
import { oncePerLocale } from '@/locale/once-per-locale'
import type { BrandGroup, BrandOption } from './filter-item'

const OPTION_LISTS = [
  'bodyStructures',
  'energyTypes',
  'gearboxTypes',
  'driveTypes',
  'emissionStandards',
  'dealerTypes',
  'colorExteriors',
] as const

export type OptionListKey = (typeof OPTION_LISTS)[number]

/** What the filters of all vehicle lists offer. */
export type FilterOptions = Record<OptionListKey, readonly LabeledValue[]> & {
  brandGroups: readonly BrandGroup[]
}

/** The brands under their first letters, all in the order in which they come. */
function groupBrands(brands: readonly CatalogBrand[]): BrandGroup[] {
  const groups = new Map<string, BrandOption[]>()
  for (const brand of brands) {
    if (brand.id <= 0) continue
    const { id, name, logo, firstLetter } = brand
    const letter = firstLetter || '#'
    groups.set(letter, [...(groups.get(letter) ?? []), { id, name, logo }])
  }
  return [...groups].map(([letter, items]) => ({ letter, items }))
}

export async function loadFilterOptions(): Promise<FilterOptions> {
  const config = await loadDictConfig()
  const { list } = await fetchBrands()
  const lists = OPTION_LISTS.map((key) => [key, toLabeledValues(config[key])])
  return { ...Object.fromEntries(lists), brandGroups: groupBrands(list) }
}

/** The options in the user's language, shared by all lists. */
export const getFilterOptions = oncePerLocale(loadFilterOptions)

/** The options of one list's filter; without them it offers what needs none. */
export function useFilterOptions() {
  const { record: options, load: loadOptions } = useRecordLoader(getFilterOptions, {
    reloadOn: [currentLocale],
  })
  return { options, loadOptions }
}
