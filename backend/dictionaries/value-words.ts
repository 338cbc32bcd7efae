import { wholeWord } from '../core/text-index'
import { searchText, wordsOf, type Texts } from '../core/texts'
import { BODY, COLOUR, DRIVE, ENERGY, GEARBOX } from './options'

const NAMES = new Map<string, Texts>(
  Object.entries({ ...ENERGY, ...GEARBOX, ...DRIVE, ...BODY, ...COLOUR }),
)

const isChinese = (word: string) => /\p{Script=Han}/u.test(word)

/**
 * The words for a car's values, as "electric", "внедорожник" or "自动", for the two columns by which it is found. Chinese
 * ones go by any part of them, others whole: "Li Auto" would else find every automatic.
 */
export function valueWords(values: string[]): { search: string; codes: string } {
  const words = values.flatMap((value) => wordsOf(searchText(NAMES.get(value) ?? '')))
  return {
    search: words.filter(isChinese).join(' '),
    codes: words
      .filter((word) => !isChinese(word))
      .map(wholeWord)
      .join(' '),
  }
}
