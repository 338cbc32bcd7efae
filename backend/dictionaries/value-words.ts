import { searchText, wordsOf, type Texts } from '../core/texts'
import { BODY, COLOUR, DRIVE, ENERGY, GEARBOX } from './options'

/** What cars are searched for besides their names. */
const VALUES = {
  energyType: ENERGY,
  gearboxType: GEARBOX,
  driveType: DRIVE,
  bodyStructure: BODY,
  colorExterior: COLOUR,
}

export type ValueField = keyof typeof VALUES
export const VALUE_FIELDS = Object.keys(VALUES) as ValueField[]

/** What people also call a value, with the word that stands for it here. */
const ALSO_CALLED = new Map([
  ['petrol', 'gasoline'],
  ['crossover', 'suv'],
  ['minivan', 'mpv'],
  ['электромобиль', 'электро'],
  ['кроссовер', 'внедорожник'],
  ['自动挡', '自动'],
  ['手动挡', '手动'],
  ['越野车', 'suv'],
])

const isChinese = (word: string) => /^\p{Script=Han}{2,}$/u.test(word)

/** A word of Chinese is found in a longer one. Others stand for themselves: "auto" is a brand's name and no gearbox. */
const isCalled = (names: Texts, word: string): boolean =>
  isChinese(word)
    ? names.zh.includes(word)
    : word.length > 2 && wordsOf(searchText(names)).includes(word)

const valuesCalled = (field: ValueField, word: string): string[] =>
  Object.entries<Texts>(VALUES[field])
    .filter(([, names]) => isCalled(names, word))
    .map(([value]) => value)

/**
 * A keyword taken apart: the values that each field may have by words as "electric", "внедорожник" or "自动", and the
 * other words, which are names.
 */
export function readKeyword(keyword?: string) {
  const names: string[] = []
  const values: Partial<Record<ValueField, string[]>> = {}
  for (const typed of wordsOf(keyword)) {
    const word = ALSO_CALLED.get(typed) ?? typed
    const field = VALUE_FIELDS.find((each) => valuesCalled(each, word).length)
    if (!field) {
      names.push(word)
      continue
    }
    const called = valuesCalled(field, word)
    values[field] = values[field]?.filter((value) => called.includes(value)) ?? called
  }
  return { names, values }
}
