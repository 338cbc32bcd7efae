import { fetchCountryOptions, fetchGeoChildren, type GeoNode } from '@/api/dictionaries'
import { oncePerLocale, oncePerLocaleFor } from '@/locale/once-per-locale'
import type { LabeledValue } from './dict-labels'

/** What `GeoNode` says of a city; above it are provinces and countries, below it districts. */
export const REGION_TYPE_CITY = 3

/**
 * The regions directly below one, in the user's language; the countries below "". Each list is asked for once a
 * language, so pickers may load it whenever they need it.
 */
export const loadRegionChildren = oncePerLocaleFor(
  async (parentCode): Promise<readonly GeoNode[]> => (await fetchGeoChildren({ parentCode })).list,
)

/** Regions or countries as choices. */
export const toRegionOptions = (
  regions: readonly Pick<GeoNode, 'code' | 'name'>[],
): LabeledValue[] =>
  regions
    .filter(({ code }) => code)
    .map(({ code, name }) => {
      return { value: code, label: name || code }
    })

/** The countries that buyers come from. */
export const loadCountryOptions = oncePerLocale(async () =>
  toRegionOptions((await fetchCountryOptions()).list),
)
