import type { GeoNode, Region, RegionCodes } from '../../src/api/dictionaries'
import { texts, type Lang, type Texts } from '../core/texts'
import { CHINA, COUNTRIES } from './countries'
import type { RegionSeed } from './region-seed'

interface Place extends Omit<GeoNode, 'name'> {
  names: Texts
}

/** Every region by its code, each after the one around it. */
const places = new Map<string, Place>()

function place(seed: RegionSeed, pcode: string, type: number): void {
  const { code, names, children, childType = type + 1 } = seed
  places.set(code, {
    id: places.size + 1,
    code,
    pcode,
    names,
    type,
    isPort: 0,
    price: 0,
    minPrice: 0,
    hasChildren: children.length > 0,
  })
  children.forEach((child) => place(child, code, childType))
}

COUNTRIES.forEach((country) => place(country, '', 1))

export const regionName = (code: string, lang: Lang): string => places.get(code)?.names[lang] ?? ''

export const regionTexts = (code: string): Texts => places.get(code)?.names ?? texts('', '', '')

/** The names of the one city that somebody has written in some language. */
export function cityCalled(name: string, lang: Lang): Texts | undefined {
  const short = name.replace(/市$/, '')
  const cities = [...places.values()].filter(
    ({ type, names }) => type === 3 && names[lang] === short,
  )
  return cities.length === 1 ? { ...cities[0]!.names, [lang]: name } : undefined
}

/** The codes of a place and of all the regions around it. */
export function regionCodes(code: string): RegionCodes {
  const codes: RegionCodes = { countryCode: '', provinceCode: '', cityCode: '', districtCode: '' }
  const levels = ['countryCode', 'provinceCode', 'cityCode', 'districtCode'] as const
  for (let at = places.get(code); at; at = places.get(at.pcode))
    codes[levels[at.type - 1]!] = at.code
  return codes
}

/** The regions directly below one, or the countries. Those abroad are looked for by the alphabet of who reads them. */
export function childrenOf(parentCode: string, lang: Lang): GeoNode[] {
  const children = [...places.values()]
    .filter(({ pcode }) => pcode === parentCode)
    .map(({ names, ...node }) => ({ ...node, name: names[lang] }))
  const { countryCode } = regionCodes(parentCode)
  if (!countryCode || countryCode === CHINA.code) return children
  const { compare } = new Intl.Collator(lang)
  return children.sort((one, other) => compare(one.name, other.name))
}

/** The codes of a record with their names. */
export const withNames = (
  { countryCode, provinceCode, cityCode, districtCode }: RegionCodes,
  lang: Lang,
): Region => ({
  countryCode,
  provinceCode,
  cityCode,
  districtCode,
  countryName: regionName(countryCode, lang),
  provinceName: regionName(provinceCode, lang),
  cityName: regionName(cityCode, lang),
  districtName: regionName(districtCode, lang),
})

export const countryOptions = (lang: Lang) =>
  COUNTRIES.map(({ code, names }) => ({
    code,
    name: names[lang],
    nameEn: names.en,
    nameRu: names.ru,
  }))
