import { shallowReactive } from 'vue'
import { Region, type RegionCodes } from '@/api/dictionaries'
import type { DropdownOption } from '@/components/filter-dropdown/dropdown-option'
import { useCascadeSheet } from '@/components/region-cascade/use-cascade-sheet'
import { loadRegionChildren, toRegionOptions } from '@/composables/texts/region-tree'
import { translate, type MessageKey } from '@/locale/locale'
import { REGION_LEVELS, withRegion, type CompanyAddress, type RegionLevel } from './company-address'

const LEVEL_KEYS: Readonly<Record<RegionLevel, { label: MessageKey; pick: MessageKey }>> = {
  country: { label: 'merchantStore.geoCountry', pick: 'merchantStore.pickCountry' },
  province: { label: 'merchantStore.geoProvince', pick: 'merchantStore.pickProvince' },
  city: { label: 'merchantStore.geoCity', pick: 'merchantStore.pickCity' },
  district: { label: 'merchantStore.geoDistrict', pick: 'merchantStore.pickDistrict' },
}

/** The region in which those of a level lie; "" for countries, nothing while it is not picked. */
function parentCode(codes: RegionCodes, level: RegionLevel): string | undefined {
  const outer = REGION_LEVELS[REGION_LEVELS.indexOf(level) - 1]
  return outer ? codes[`${outer}Code`] || undefined : ''
}

/** The choices of a level; none when they cannot be had, of which the HTTP client has told. */
async function loadOptions(codes: RegionCodes, level: RegionLevel): Promise<DropdownOption[]> {
  const parent = parentCode(codes, level)
  return parent === undefined
    ? []
    : loadRegionChildren(parent).then(toRegionOptions, (): DropdownOption[] => [])
}

/** The names of stored regions in the user's language, "" for one that is not found. */
export async function loadRegionNames(codes: RegionCodes): Promise<Region> {
  const region = { ...Region }
  await Promise.all(
    REGION_LEVELS.map(async (level) => {
      const code = codes[`${level}Code`]
      region[`${level}Code`] = code
      const options = code ? await loadOptions(codes, level) : []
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
  const options = shallowReactive<Record<RegionLevel, readonly DropdownOption[]>>({
    country: [],
    province: [],
    city: [],
    district: [],
  })

  async function load(level: RegionLevel) {
    const { region } = address()
    const loaded = await loadOptions(region, level)
    // Meanwhile another region may have been picked around it.
    if (parentCode(region, level) === parentCode(address().region, level)) options[level] = loaded
  }

  function pick(level: RegionLevel, code: string, name: string) {
    const moved = withRegion(address(), level, code, name)
    if (moved === address()) return
    change(moved)
    const inner = REGION_LEVELS.slice(REGION_LEVELS.indexOf(level) + 1)
    for (const emptied of inner) options[emptied] = []
    return inner[0] ? load(inner[0]) : undefined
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
      const found = options[key as RegionLevel]
      return { options: found, disabled: found.length === 0 }
    },
    onPicked: (key, code, text) => pick(key as RegionLevel, code, text),
    searchable: false,
    separator: ' / ',
  })

  function open() {
    sheet.openSheet()
    for (const level of REGION_LEVELS) void load(level)
  }

  return { ...sheet, open }
}
