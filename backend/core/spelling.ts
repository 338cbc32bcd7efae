import anyAscii from 'any-ascii'

// One name is written in many ways: "БМВ Х3" with Cyrillic letters, "ＢＹＤ" with wide ones, "CRV" for "CR-V". Texts and
// what people look for in them are spelled alike before they are compared.

/** Cyrillic letters, and the Latin ones below them that look the same. */
const CYRILLIC = 'авекмнорстух'
const LATIN = 'abekmhopctyx'
const LOOKALIKE = new RegExp(`[${CYRILLIC}]`, 'g')

/** A word with a figure in which each letter may be a Latin one, as in "х3" or "е300". */
const CODE = new RegExp(
  `(?<![a-zа-я\\d])[a-z${CYRILLIC}]*\\d[a-z\\d${CYRILLIC}]*(?![a-zа-я\\d])`,
  'g',
)

/** Small letters that look like Latin ones as those. */
export const inLatin = (code: string): string =>
  code.replace(LOOKALIKE, (letter) => LATIN[CYRILLIC.indexOf(letter)]!)

/** Figures as 0 to 9, in which Arabic, Persian and Chinese keyboards write others, and no invisible marks. */
export const plainFigures = (typed: string): string =>
  typed
    .replace(/\p{Cf}/gu, '')
    .replace(/[٠-٩۰-۹０-９]/g, (figure) => String(figure.charCodeAt(0) % 16))

/** A single figure after a comma, as Russians write litres: "1,5". */
const DECIMAL_COMMA = /(?<!\d)(\d),(?=\d(?!\d))/g

/** All signs but the point of "2.0" and the hyphen of "cr-v". A keyboard adds some by itself, as ". " for two blanks. */
const SIGNS = /(?:[^\p{L}\p{M}\p{N}.-]|(?<!\d)\.|\.(?!\d)|(?<![\p{L}\p{N}])-|-(?![\p{L}\p{N}]))+/gu

/** In small letters, with the one that most Russians write for "ё", and without signs that are left out or not on a keyboard. */
export const spelled = (text: string): string =>
  plainFigures(text)
    .normalize('NFKC')
    .toLowerCase()
    .replaceAll('ё', 'е')
    .replaceAll('×', 'x')
    .replace(/['’‘ʼ]/g, '')
    .replace(/\p{Pd}/gu, '-')
    .replace(DECIMAL_COMMA, '$1.')
    .replace(SIGNS, ' ')
    .replace(CODE, inLatin)

/** What follows a year: "2022款", "2022年", "2021 года выпуска", "2021 г. в.", "2023 model", though not in "2022 Model Y". */
const YEAR_WORD =
  /(?<!\d)((?:19|20)\d\d)\s*(?:年款|年|款|(?:год[ау]?(?:\s+выпуска)?|г(?:\s*в)?|years?|model(?!\s+[a-zа-я\d](?![a-zа-я\d])))(?![a-zа-я]))/g

/** What follows the size of an engine: "1.6L", "1.5 л", "2.0 литра". */
const LITRES = /(?<![\d.])(\d\.\d)\s*(?:升|(?:l|lit(?:er|re)s?|л|литр(?:а|ов)?)(?![a-zа-я\d]))/g

/** A model year as Chinese people say it: "22款". */
const SHORT_YEAR = /(?<![\d.])(\d\d)年?款/g

/**
 * Where Chinese meets Latin letters or figures. A single sign belongs to its neighbour, as in "星越L", "宋PLUS" and "3系",
 * unless a whole word stands before it: "BYD宋".
 */
const BETWEEN_SCRIPTS =
  /(?<=\p{Script=Han}{2})(?=[a-z\d]{2})|(?=\p{Script=Han}{2})(?<=[a-z\d][a-z\d.-]+)|(?<=[a-z]{3})(?=\p{Script=Han})/gu

/** Finds nothing, since no spelled text has it. */
const NO_WORD = ','

/** The words of a keyword, each once. */
export function wordsOf(keyword = ''): string[] {
  const words = spelled(keyword)
    .replace(YEAR_WORD, '$1 ')
    .replace(SHORT_YEAR, '20$1 ')
    .replace(LITRES, '$1 ')
    .replace(BETWEEN_SCRIPTS, ' ')
    .split(/\s+/)
  const found = new Set(words.filter(Boolean))
  return found.size || !keyword.trim() ? [...found] : [NO_WORD]
}

/** Blanks and hyphens, but not between figures: a "BMW X3 2021" is no 320. */
const GAP = /(?<!\d)[\s-]+|[\s-]+(?!\d)/g
const WIDE = '！'.charCodeAt(0) - '!'.charCodeAt(0)

/** A spelled text without its gaps, and in wide letters, which no spelled text has: ｃｒｖ for "cr-v". */
const closedUp = (text: string): string =>
  text
    .replace(GAP, '')
    .replace(/[!-~]/g, (letter) => String.fromCharCode(letter.charCodeAt(0) + WIDE))

/** The words of texts, each once and between blanks, so that " han " is no part of "changan". */
export const wordSet = (texts: string[]): string =>
  ` ${[...new Set(texts.join(' ').split(/\s+/))].filter(Boolean).join(' ')} `

/**
 * What titles are searched in: their words, and each title closed up. Short words and numbers are looked for in the words
 * alone: "L6" is no "Seal 650".
 */
export function titleText(titles: string[]): string {
  const texts = titles.map(spelled)
  return wordSet([...texts, ...texts.map(closedUp)])
}

/** A word as `titleText` has it. */
export const inTitles = (word: string): string =>
  word.length < 3 || /^[\d.]+$/.test(word) ? word : closedUp(word)

/** A word in Latin letters, as Russians also type theirs: "белый" and "belyi" are one. */
export const inLatinLetters = (word: string): string =>
  anyAscii(word)
    .toLowerCase()
    .replace(/kh/g, 'h')
    .replace(/zh/g, 'j')
    .replace(/c(?=[eiy])/g, 'ts')
    .replace(/[cq]/g, 'k')
    .replace(/x/g, 'ks')
    .replace(/yu/g, 'u')
    .replace(/y|ee/g, 'i')
    .replace(/[^a-z\d]/g, '')
    .replace(/([a-z])\1+/g, '$1')
    .replace(/w/g, 'v')

/**
 * How a word sounds, in a rough Latin spelling that is the same for Russian, English and pinyin: "джили" and "jili",
 * "хунци" and "hunci".
 */
export const soundOf = (word: string): string =>
  inLatinLetters(word)
    .replace(/sh|z|ts(?=[ei])/g, 's')
    .replace(/s+/g, 's')

/** What a Russian word changes with its case, gender and number, and the "s" of several things. A Seres is not "серый". */
const ENDING = /(?<=...)[aeiou]+([hjmv]|mi|go|mu)?$|(?<=....)es$|(?<=..)s$/

/** What all forms of a word have in common: "белая", "белые" and "belyi", or "танк" and "танков". */
export const rootOf = (word: string): string => inLatinLetters(word).replace(ENDING, '')
