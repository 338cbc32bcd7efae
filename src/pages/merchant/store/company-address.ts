import type { Region, RegionCodes } from '@/api/dictionaries'
import { currentLocale } from '@/locale/locale'

/** From the whole to its part. */
export const REGION_LEVELS = ['country', 'province', 'city', 'district'] as const
export type RegionLevel = (typeof REGION_LEVELS)[number]

/** The address of a company as it is edited: its regions are picked, the rest is typed. */
export interface CompanyAddress {
  region: Region
  /** Street and number. */
  detail: string
  /**
   * The typed text names the regions, too, in words of its own, such as those of another language: the picked ones stay
   * away from it.
   */
  isWhole: boolean
}

const codesOf = (region: Region) => REGION_LEVELS.map((level) => region[`${level}Code`])

/** The names of the picked regions, the largest first. */
export const regionNames = (region: Region): string[] =>
  REGION_LEVELS.map((level) => region[`${level}Name`]).filter(Boolean)

/** One text out of names and a street, parted as the language does it. */
export const joinCompanyAddress = (names: readonly string[], detail: string): string =>
  [...names, detail.trim()].filter(Boolean).join(currentLocale.value === 'zh' ? '' : ' ')

/** What follows the names; nothing when the text does not begin with all of them. */
function textAfter(names: readonly string[], text: string): string | undefined {
  let rest = text.trim()
  for (const name of names) {
    if (!rest.startsWith(name)) return undefined
    rest = rest.slice(name.length).trim()
  }
  return rest
}

export function readCompanyAddress(stored: string, region: Region): CompanyAddress {
  const names = regionNames(region)
  const areNamesKnown = names.length === codesOf(region).filter(Boolean).length
  const detail = areNamesKnown ? textAfter(names, stored) : undefined
  return { region, detail: detail ?? stored.trim(), isWhole: detail === undefined && stored !== '' }
}

/** The address as buyers read it. */
export const companyAddressText = ({ region, detail, isWhole }: CompanyAddress): string =>
  joinCompanyAddress(isWhole ? [] : regionNames(region), detail)

export const companyRegionCodes = ({ region }: CompanyAddress): RegionCodes => {
  const { countryCode, provinceCode, cityCode, districtCode } = region
  return { countryCode, provinceCode, cityCode, districtCode }
}

/**
 * Another region: those within the former one go. So does a typed text that names the former one. The same region picked
 * once more changes nothing.
 */
export function withRegion(
  address: CompanyAddress,
  level: RegionLevel,
  code: string,
  name: string,
): CompanyAddress {
  const { region, detail, isWhole } = address
  if (region[`${level}Code`] === code) return address
  const picked = { ...region }
  for (const inner of REGION_LEVELS.slice(REGION_LEVELS.indexOf(level))) {
    picked[`${inner}Code`] = ''
    picked[`${inner}Name`] = ''
  }
  picked[`${level}Code`] = code
  picked[`${level}Name`] = name
  return { region: picked, detail: isWhole ? '' : detail, isWhole: false }
}
