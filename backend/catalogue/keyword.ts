import leven from 'leven'
import { pinyin } from 'pinyin-pro'
import { inTitles, spelled, wordsOf } from '../core/spelling'
import {
  partValues,
  saysNothing,
  valuesCalled,
  type CalledValues,
} from '../dictionaries/value-words'
import { allSeries, brands } from './catalogue'

// People type names without gaps and with wrong letters. What they mean is found among the names of the catalogue.

export interface SearchedWord {
  word: string
  /** What titles may have in its place. */
  names: string[]
  /** The word also stands for values, as "electric", "внедорожники" or "自动". */
  standsFor?: CalledValues
}

const searchTexts = allSeries
  .flatMap(({ models }) => models)
  .map(({ searchText }) => ` ${searchText}`)
  .join('')

const isInNames = (word: string) => searchTexts.includes(inTitles(word))

/** The names of brands and series, closed up and by their words, since "Mercedes" goes without "Benz"; long ones first. */
const NAMES = [
  ...new Set(
    [...brands, ...allSeries]
      .flatMap(({ name, alsoCalled }) => [name.zh, name.en, ...alsoCalled].map(spelled))
      .flatMap((name) => [
        name.replace(/[ -]/g, ''),
        ...name.split(/[ -]/).filter((word) => word.length > 2),
      ]),
  ),
].sort((a, b) => b.length - a.length)

/** How a word may begin with a name. Of "танк300" all letters become Latin ones, as those of a code. */
const STARTS = NAMES.flatMap((name) =>
  [...new Set([name, spelled(`${name}0`).slice(0, -1)])].map((start) => ({ start, name })),
)

/** Names that stand in one word: "зикр001", "хавал-н6", "corolla2020" and "l7max", which leaves out the engine. */
function partNames(word: string): string[] {
  const typed = word.replaceAll('-', '')
  const begun = STARTS.find(({ start }) => typed.startsWith(start) && typed !== start)
  if (!begun || isInNames(word)) return [word]
  const { start, name } = begun
  const rest = typed.slice(start.length)
  const [next = '', ...others] = partNames(spelled(rest))
  const isYear = /^\d{4}$/.test(next)
  const isNext = isYear || (/[^a-zа-я]|.../.test(next) && searchTexts.includes(` ${next}`))
  // An H60 is no H6.
  const isCut = /\d$/.test(name) && /^\d/.test(rest)
  return isNext && !isCut ? [name, next, ...others] : [word]
}

const isOfLetters = (word: string) => /^[a-zа-я-]+$/.test(word)
const GUESSED = NAMES.filter(isOfLetters)

const RUSSIAN_KEYS = 'йцукенгшщзхъфывапролджэячсмитьбю'
const ENGLISH_KEYS = "qwertyuiop[]asdfghjkl;'zxcvbnm,."

/** What the keys of a name write in the other language. */
const onOtherKeys = (name: string) =>
  name.replace(/./g, (letter) => {
    const key = RUSSIAN_KEYS.indexOf(letter)
    return key < 0 ? RUSSIAN_KEYS[ENGLISH_KEYS.indexOf(letter)]! : ENGLISH_KEYS[key]!
  })

/** What comes from a keyboard in another language: "яуулк" for "zeekr", "biyadi" for "比亚迪". */
const MISTYPED = [
  ...GUESSED.map((name) => [spelled(onOtherKeys(name)).trim(), name] as const),
  ...NAMES.flatMap((name) => /^\p{Script=Han}{2,}/u.exec(name) ?? []).map(
    (name) => [pinyin(name, { toneType: 'none', separator: '' }), name] as const,
  ),
].filter(([typed]) => typed.length > 2 && !isInNames(typed))

/** Trims have their names in Latin letters, also for Russians. */
const TRIMS_IN_RUSSIAN = [
  ['комфорт', 'comfort'],
  ['люкс', 'luxury'],
  ['премиум', 'premium'],
  ['флагман', 'flagship'],
  ['спорт', 'sport'],
  ['про', 'pro'],
  ['макс', 'max'],
  ['ультра', 'ultra'],
] as const

const MEANT = new Map([...MISTYPED, ...TRIMS_IN_RUSSIAN])

/** How many letters may be wrong. Short words are too much alike: a Tang is no Tank. */
function mostWrong(word: string, name: string): number {
  const shorter = Math.min(word.length, name.length)
  if (shorter >= 8 && word[0] === name[0]) return 2
  return shorter >= 4 && Math.max(word.length, name.length) >= 5 ? 1 : 0
}

/** The names that a word of letters may stand for besides itself: those that differ least from it. Chinese is not guessed. */
function nearestNames(word: string): string[] {
  if (!isOfLetters(word)) return []
  const typed = word.replaceAll('-', '')
  const meant = MEANT.get(typed)
  if (meant) return [meant]
  let nearest: string[] = []
  let least = Infinity
  for (const name of GUESSED) {
    if (name === typed) return []
    // Of all names only these are worth a closer look: they begin or end as the word does.
    if (name[0] !== typed[0] && name.at(-1) !== typed.at(-1)) continue
    const wrong = leven(typed, name)
    if (wrong > Math.min(mostWrong(typed, name), least)) continue
    nearest = wrong < least ? [name] : [...nearest, name]
    least = wrong
  }
  return nearest.length && !isInNames(word) ? nearest : []
}

/** The year of a car in two figures, as in "23年" and "21 года". Elsewhere "10年" are ten years. */
const SHORT_YEAR = /(?<![\d.,])\d\d(?=\s*(?:年|год|г(?![а-я])))/gi

/** The words of a keyword that tell something; all of them where none does. */
export function readKeyword(keyword = ''): SearchedWord[] {
  const words = [
    ...new Set(wordsOf(partValues(keyword.replace(SHORT_YEAR, '20$&'))).flatMap(partNames)),
  ]
  // "Авто" is just a car, but "ли авто" a brand.
  const telling = words.filter(
    (word, index) => !saysNothing(word) || (index > 0 && isInNames(words[index - 1]! + word)),
  )
  return (telling.length ? telling : words).map((word) => {
    const standsFor = valuesCalled(word)
    const guessed = standsFor ? [] : nearestNames(word)
    return { word, standsFor, names: [word, ...guessed].map(inTitles) }
  })
}
