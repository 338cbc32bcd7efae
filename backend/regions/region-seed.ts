import { texts, type Texts } from '../core/texts'

export interface RegionSeed {
  code: string
  names: Texts
  children: RegionSeed[]
  /** The level of the children where it is not the next one: 3 for a country without provinces. */
  childType?: number
}

export const region = (
  code: string,
  zh: string,
  en: string,
  ru: string,
  ...children: RegionSeed[]
): RegionSeed => ({
  code,
  names: texts(zh, en, ru),
  children,
})

/** A city that is a region of its own. */
export const cityRegion = (
  code: string,
  cityCode: string,
  zh: string,
  en: string,
  ru: string,
  ...districts: RegionSeed[]
): RegionSeed => region(code, zh, en, ru, region(`${code}-${cityCode}`, zh, en, ru, ...districts))
