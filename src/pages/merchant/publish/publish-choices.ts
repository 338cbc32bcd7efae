import {
  fetchBrands,
  fetchBrandSeries,
  fetchDictTags,
  fetchSeriesModels,
  type DictConfig,
} from '@/api/dictionaries'
import type { DropdownOption } from '@/components/filter-dropdown/dropdown-option'
import { loadDictConfig } from '@/composables/texts/dict-labels'
import { loadRegionChildren, toRegionOptions } from '@/composables/texts/region-tree'
import { oncePerLocale, oncePerLocaleFor } from '@/locale/once-per-locale'
import { REGION_CHAIN_FIELDS, type BrandKey, type RegionKey } from './publish-fields'

/** A field of which the options depend on the one before, or lead on to the next. */
export type ChainKey = BrandKey | RegionKey

/** An option of a chain, with the field that it is for: below a country lie provinces or cities. */
export interface ChainOption extends DropdownOption {
  field: ChainKey
}

const named = (field: BrandKey, rows: readonly { id: number; name: string }[]): ChainOption[] =>
  rows.map(({ id, name }) => ({ field, value: String(id), label: name }))

const loadSeries = oncePerLocaleFor(async (brandId) =>
  named('series', (await fetchBrandSeries(Number(brandId))).list),
)
const loadModels = oncePerLocaleFor(async (seriesId) =>
  named('model', (await fetchSeriesModels(Number(seriesId))).list),
)

async function loadRegions(parentCode: string): Promise<ChainOption[]> {
  const regions = await loadRegionChildren(parentCode)
  return REGION_CHAIN_FIELDS.flatMap((field, index) =>
    toRegionOptions(regions.filter(({ type }) => type === index + 1)).map((option) => ({
      ...option,
      field,
    })),
  )
}

/** What can be picked once a field of a chain has this code. */
export async function loadOptionsBelow(
  field: ChainKey,
  code: string,
): Promise<readonly ChainOption[]> {
  if (field === 'brand') return loadSeries(code)
  if (field === 'series') return loadModels(code)
  return field === 'model' || field === 'districtCode' ? [] : loadRegions(code)
}

/** What the form of a listing offers whatever is picked. */
export interface PublishOptions {
  dictionary: DictConfig
  /** Brands and countries. */
  first: readonly ChainOption[]
  tags: readonly DropdownOption[]
  highlights: readonly DropdownOption[]
}

async function loadTags(type: 'vehicle_tag' | 'highlight_config'): Promise<DropdownOption[]> {
  const { list } = await fetchDictTags({ type })
  return list.map(({ id, name }) => ({ value: String(id), label: name }))
}

export const loadPublishOptions = oncePerLocale(async (): Promise<PublishOptions> => {
  const [dictionary, brands, countries, tags, highlights] = await Promise.all([
    loadDictConfig(),
    fetchBrands(),
    loadRegions(''),
    loadTags('vehicle_tag'),
    loadTags('highlight_config'),
  ])
  return { dictionary, first: [...named('brand', brands.list), ...countries], tags, highlights }
})
