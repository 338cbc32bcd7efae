import type { LocalizedOption } from '@/api/dictionaries'
import { LOCALE_EN, LOCALE_RU } from '@/locale/locale'

/** Not a kind that a partner could be looked for by. */
const OTHER = 'other'

export function serviceTypeName(type: LocalizedOption, language: string): string {
  if (language === LOCALE_EN) return type.nameEn
  return language === LOCALE_RU ? type.nameRu : type.nameZh
}

/** What a partner does, in the order of the dictionary: the same in each row of a list. */
export const partnerServiceTags = (
  codes: readonly string[],
  types: readonly LocalizedOption[],
  language: string,
): string[] =>
  types
    .filter(({ code }) => code !== OTHER && codes.includes(code))
    .map((type) => serviceTypeName(type, language))
    .filter(Boolean)
