import leven from 'leven'
import { pinyin } from 'pinyin-pro'
import { inLatinLetters, inTitles, rootOf, soundOf, spelled, wordsOf } from '../core/spelling'
import {
  saysNothing,
  VALUE_WORDS,
  valuesCalled,
  type CalledValues,
} from '../dictionaries/value-words'
import { allSeries, brands, GRADES } from './catalogue'

// People type names without gaps and with wrong letters. What they mean is found among the names of the catalogue.

export interface SearchedWord {
  word: string
  /** What titles may have in its place. */
  names: string[]
  /** The word also stands for values, as "electric", "внедорожники" or "自动". */
  standsFor?: CalledValues
}

const searchTexts = allSeries
  .flatMap(({ models }) => models.map(({ searchText }) => searchText))
  .join('')

/** A word as names have it: longer than a letter and also a part of others, it is a whole one, as "Han" is not "Changan". */
function inNames(word: string): string {
  const others = searchTexts.replaceAll(` ${word} `, ' ')
  const isPart = others !== searchTexts && others.includes(word)
  if (isPart && /[^a-zа-я\d]|../.test(word)) return ` ${word} `
  // A TT is no Quattro.
  return /^[a-z]{2}$/.test(word) ? ` ${word}` : inTitles(word)
}

const isInNames = (word: string) => searchTexts.includes(inTitles(word))

/** The names of cars, closed up and by their words, since "Mercedes" goes without "Benz"; long ones first. */
const NAMES = [
  ...new Set(
    [...brands, ...allSeries]
      .flatMap(({ name, alsoCalled }) => [name.zh, name.en, ...alsoCalled])
      .concat(Object.values(GRADES).flatMap(({ zh, en }) => [zh, en]))
      .map(spelled)
      .flatMap((name) => [
        name.replace(/[ -]/g, ''),
        ...name.split(/(?<=..)[ -]/).filter((word) => word.length > 2),
        ...(/^\p{Script=Han}+/u.exec(name) ?? []),
      ]),
  ),
].sort((a, b) => b.length - a.length)

/** Chinese has no blanks: "有白色丰田吗" is four words. */
const IN_CHINESE = new RegExp(
  [...NAMES, ...VALUE_WORDS]
    .filter((word) => /^\p{Script=Han}+$/u.test(word))
    .sort((a, b) => b.length - a.length)
    .join('|'),
  'g',
)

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

const isOfLetters = (word: string) => /^\d?[a-zа-я-]+$/.test(word)

/** Trims have other names in Russian. */
const MEANT = new Map([
  ['люкс', 'luxury'],
  ['флагман', 'flagship'],
  ['про', 'pro'],
])

/** Names by what all their forms have in common: "хондой" is "хонда", and "атласов" is "атлас". */
const FORMS = new Map(
  NAMES.filter(isOfLetters).flatMap((name) =>
    [rootOf(name), inLatinLetters(name)].map((root) => [root, name] as const),
  ),
)

/** What names sound like; of several that sound alike, the longest. */
const SOUNDS = new Map(
  NAMES.toReversed().map((name) => [
    soundOf(pinyin(name, { toneType: 'none', separator: '' })),
    name,
  ]),
)

/** How many letters may be wrong. Short words are too much alike: a Tang is no Tank. */
function mostWrong(word: string, name: string): number {
  const shorter = Math.min(word.length, name.length)
  if (shorter >= 8) return 2
  return shorter >= 4 && Math.max(word.length, name.length) >= 5 ? 1 : 0
}

/** The names that sound nearest to a word that stands in none. Chinese is not guessed. */
function nearestNames(word: string): string[] {
  const typed = word.replaceAll('-', '')
  const meant = MEANT.get(typed)
  if (meant || !isOfLetters(word) || isInNames(word)) return meant ? [meant] : []
  const form = FORMS.get(rootOf(typed))
  if (form && /[а-я]/.test(word)) return [form]
  const heard = soundOf(typed)
  const near = [...SOUNDS]
    .map(([sound, name]) => ({ sound, name, wrong: leven(heard, sound) }))
    .filter(({ sound, name, wrong }) => sound[0] === heard[0] && wrong <= mostWrong(typed, name))
  const least = Math.min(...near.map(({ wrong }) => wrong))
  return near.filter(({ wrong }) => wrong === least).map(({ name }) => name)
}

const RUSSIAN_KEYS = 'йцукенгшщзхъфывапролджэячсмитьбю'
const ENGLISH_KEYS = "qwertyuiop[]asdfghjkl;'zxcvbnm,."

const isKnown = (word: string) =>
  /\p{L}{3}/u.test(word) &&
  (isInNames(word) || FORMS.has(rootOf(word)) || valuesCalled(word) !== undefined)

/** What was typed on a keyboard in the other language: "nfyr 300 xthysq" is "танк 300 черный". */
function onRightKeys(keyword: string): string {
  const typed = keyword.toLowerCase()
  const [from, to] = /[а-я]/.test(typed)
    ? [RUSSIAN_KEYS, ENGLISH_KEYS]
    : [ENGLISH_KEYS, RUSSIAN_KEYS]
  const meant = typed.replace(/\d\.\d|./g, (key) => to[from.indexOf(key)] ?? key)
  return !wordsOf(keyword).some(isKnown) && wordsOf(meant).some(isKnown) ? meant : keyword
}

/** A letter or figure with the next word is one name: an "S class" is no "E class". */
const HALF_NAME = /(?<![\p{L}\d])([\p{L}\d]) (?=[ck]lass|series|класс|сери)/giu

/** Joins what was typed as two words, as "mini van", "hong qi" and "ли авто", though not in "есть ли авто". */
const joinWords = (keyword: string) =>
  keyword.replace(
    /(?<!\p{L}|есть )(\p{L}{2,}) (?=(\p{L}{2,}))/giu,
    (typed, word: string, next: string) =>
      SOUNDS.has(soundOf(word + next)) || (!valuesCalled(word) && valuesCalled(word + next))
        ? word
        : typed,
  )

/** What Russians call the letters of a code: "аш 6" is an H6. */
const LETTERS = new Map(Object.entries({ аш: 'h', икс: 'x', ку: 'q', эль: 'l', эм: 'm', эф: 'f' }))
const CALLED_LETTER = new RegExp(`(?<!\\p{L})(${[...LETTERS.keys()].join('|')})[ -]?(?=\\d)`, 'giu')

/** The year of a car in two figures, as in "23年" and "21 года". Elsewhere "10年" are ten years. */
const SHORT_YEAR = /(?<![\d.,])\d\d(?=\s*(?:年|год|г(?![а-я])))/gi

/** Sums and seats, which no name tells: "3 млн", "20 000", "15k", "10万" and "7 seater". */
const AMOUNT =
  /(?<![a-zа-я\d.])(?:\d{5,}|\d+ 000|[\d.,]+\s*(?:[万座]|[kк](?![a-zа-я])|(?:mln|mill|seat|млн|милл|тыс|мест)[a-zа-я]*))/gi

const partedWords = (keyword: string) => [
  ...new Set(wordsOf(keyword.replace(IN_CHINESE, ' $& ')).flatMap(partNames)),
]

/** The words of a keyword that tell something; all of them where none does. */
export function readKeyword(keyword = ''): SearchedWord[] {
  const typed = joinWords(onRightKeys(keyword))
    .replace(SHORT_YEAR, '20$&')
    .replace(HALF_NAME, '$1')
    .replace(CALLED_LETTER, (_, name: string) => LETTERS.get(name.toLowerCase())!)
  const telling = partedWords(typed.replace(AMOUNT, ' ')).filter((word) => !saysNothing(word))
  return (telling.length ? telling : partedWords(typed)).map((word) => {
    const standsFor = valuesCalled(word)
    const guessed = standsFor ? [] : nearestNames(word)
    return { word, standsFor, names: [word, ...guessed].map(inNames) }
  })
}
