import { computed } from 'vue'
import { fetchBrands, type CatalogBrand } from '@/api/dictionaries'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { dictOptions, type LabeledValue } from '@/composables/texts/dict-labels'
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
  /** Undefined until the brands are there. */
  brandGroups?: readonly BrandGroup[]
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

/** Shared by all lists. */
const getBrandGroups = oncePerLocale(async () => groupBrands((await fetchBrands()).list))

/** The options of one list's filter, in the user's language; those that are on their way come by themselves. */
export function useFilterOptions() {
  const { record: brandGroups, load: loadOptions } = useRecordLoader(getBrandGroups, {
    reloadOn: [currentLocale],
    untilAnswered: true,
  })
  const options = computed(() => ({
    ...(Object.fromEntries(OPTION_LISTS.map((key) => [key, dictOptions(key)])) as Record<
      OptionListKey,
      LabeledValue[]
    >),
    brandGroups: brandGroups.value,
  }))
  return { options, loadOptions }
}
