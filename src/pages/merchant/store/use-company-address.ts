/*
 * Offers the regions of a company address level by level and reports each new choice through
 * `change`. Every level has a loader that asks for the children of the region picked one level
 * above, and its record remembers that parent. The address itself belongs to the caller: it is
 * read afresh through `address()`, so `change` must have stored the new one by the time the next
 * level is loaded.
 */
import { Region, type RegionCodes } from '@/api/dictionaries'
import type { DropdownOption } from '@/components/filter-dropdown/dropdown-option'
import { useCascadeSheet } from '@/components/region-cascade/use-cascade-sheet'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { loadRegionChildren, toRegionOptions } from '@/composables/texts/region-tree'
import { currentLocale, translate, type MessageKey } from '@/locale/locale'
import { REGION_LEVELS, withRegion, type CompanyAddress, type RegionLevel } from './company-address'

const LEVEL_KEYS: Readonly<Record<RegionLevel, { label: MessageKey; pick: MessageKey }>> = {
  country: { label: 'merchantStore.geoCountry', pick: 'merchantStore.pickCountry' },
  province: { label: 'merchantStore.geoProvince', pick: 'merchantStore.pickProvince' },
  city: { label: 'merchantStore.geoCity', pick: 'merchantStore.pickCity' },
  district: { label: 'merchantStore.geoDistrict', pick: 'merchantStore.pickDistrict' },
}

/** The region in which those of a level lie; "" for countries, nothing while it is not picked. */
function parentCode(codes: RegionCodes, level: RegionLevel): string | undefined {
  // Countries have index 0 and therefore no outer level, which gives "". For a city the province
  // code is returned, or undefined while that is empty.
  const outer = REGION_LEVELS[REGION_LEVELS.indexOf(level) - 1]
  return outer ? codes[`${outer}Code`] || undefined : ''
}

/** The choices of a level, with the region in which they lie. */
async function loadOptions(codes: RegionCodes, level: RegionLevel) {
  const parent = parentCode(codes, level)
  // The check is for undefined and not for falsiness, since "" is the valid parent of the
  // countries. Without a picked parent nothing is requested.
  const options: DropdownOption[] =
    parent === undefined ? [] : toRegionOptions(await loadRegionChildren(parent))
  return { parent, options }
}

/** The names of stored regions in the user's language, "" for one that is not found. */
export async function loadRegionNames(codes: RegionCodes): Promise<Region> {
  // A copy, so that the shared `Region` defaults are not written to.
  const region = { ...Region }
  // The levels load side by side, each writing its own code and name. If one load fails, the whole
  // call rejects instead of giving a region with some names missing.
  await Promise.all(
    REGION_LEVELS.map(async (level) => {
      const code = codes[`${level}Code`]
      region[`${level}Code`] = code
      const { options } = code ? await loadOptions(codes, level) : { options: [] }
      region[`${level}Name`] = options.find(({ value }) => value === code)?.label ?? ''
    }),
  )
  return region
}

/** The sheet in which the regions of a company's address are picked, from the country down to the district. */
export function useCompanyAddress(
  address: () => CompanyAddress,
  change: (address: CompanyAddress) => void,
) {
  // `untilAnswered` has a failed load tried again, so a level that could not be fetched fills in
  // later.
  const useLevel = (level: RegionLevel) =>
    useRecordLoader(() => loadOptions(address().region, level), {
      reloadOn: [currentLocale],
      untilAnswered: true,
    })
  const levels = {
    country: useLevel('country'),
    province: useLevel('province'),
    city: useLevel('city'),
    district: useLevel('district'),
  }

  /** None while those at hand lie in another region than the one picked. */
  function optionsOf(level: RegionLevel): readonly DropdownOption[] {
    // After a move from one province to another, the cities at hand still carry the former parent.
    // They are held back until the record for the new province arrives, so no city of the wrong
    // province can be picked.
    const found = levels[level].record.value
    return found?.parent === parentCode(address().region, level) ? (found?.options ?? []) : []
  }

  function pick(level: RegionLevel, code: string, name: string) {
    const moved = withRegion(address(), level, code, name)
    // `withRegion` returns the same object when the code is already picked, and then nothing is
    // reported.
    if (moved !== address()) change(moved)
    const inner = REGION_LEVELS[REGION_LEVELS.indexOf(level) + 1]
    // Loading has to follow `change`, because the loader reads the parent from the current
    // address. Levels further in need no load yet: their parent was just cleared, which leaves
    // them without options. A district has no inner level, so nothing is returned for it.
    return inner && levels[inner].load()
  }

  const sheet = useCascadeSheet({
    title: () => translate('merchantStore.companyAddress'),
    levels: () =>
      REGION_LEVELS.map((key) => ({
        key,
        label: translate(LEVEL_KEYS[key].label),
        ph: translate(LEVEL_KEYS[key].pick),
      })),
    pickTitle: (key) => translate(LEVEL_KEYS[key as RegionLevel].pick),
    searchHint: () => '',
    picked: () =>
      REGION_LEVELS.map((key) => {
        const { region } = address()
        return { key, code: region[`${key}Code`], text: region[`${key}Name`] }
      }),
    optionsFor: (key) => {
      const found = optionsOf(key as RegionLevel)
      // A level without choices is disabled, whether it is still loading, failed or has no parent
      // yet.
      return { options: found, disabled: found.length === 0 }
    },
    onPicked: (key, code, text) => pick(key as RegionLevel, code, text),
    searchable: false,
    separator: ' / ',
  })

  function open() {
    sheet.openSheet()
    // Every level is loaded, so an address that is already filled in can be changed at any of
    // them. The sheet does not wait for the answers.
    for (const level of REGION_LEVELS) void levels[level].load()
  }

  return { ...sheet, open }
}
