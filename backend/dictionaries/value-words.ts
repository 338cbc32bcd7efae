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
const VALUE_FIELDS = Object.keys(VALUES) as ValueField[]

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

export interface SearchedWord {
  word: string
  /** The word finds what has one of the `values` there, and also what it is a name of, as in "Black Edition". */
  standsFor?: {
    field: ValueField
    values: string[]
    /** Finds the name in a text with a blank before it, for `glob` and RegExp alike. */
    name: string
  }
}

/** In a name, a word has to begin with it: "red" is no part of "registered". Chinese has no blanks. */
const namePattern = (word: string) => (isChinese(word) ? word : `[^a-zа-я]${word}`)

/** The words of a keyword. Those as "electric", "внедорожник" or "自动" also stand for values. */
export const readKeyword = (keyword?: string): SearchedWord[] =>
  wordsOf(keyword).map((word) => {
    const called = ALSO_CALLED.get(word) ?? word
    for (const field of VALUE_FIELDS) {
      const values = valuesCalled(field, called)
      if (values.length) return { word, standsFor: { field, values, name: namePattern(word) } }
    }
    return { word }
  })
