import { spelled, wordsOf } from './spelling'

export const LANGS = ['zh', 'en', 'ru'] as const

export type Lang = (typeof LANGS)[number]

/** One text in the three languages; a column keeps it as JSON, and SQL picks with `name ->> :lang`. */
export type Texts = Record<Lang, string>

export const texts = (zh: string, en: string, ru: string): Texts => ({ zh, en, ru })

/** What somebody wrote in one language, where other records have three. */
export const sameInAll = (text: string): Texts => texts(text, text, text)

/** What somebody has written over one of three texts. Left as it was, it keeps the other two. */
export const rewritten = (stored: Texts | undefined, lang: Lang, text: string): Texts =>
  stored?.[lang] === text ? stored : sameInAll(text)

export const asLang = (value: unknown): Lang => LANGS.find((lang) => lang === value) ?? 'zh'

/** Puts values in place of {0}, {1} … */
export const fill = (template: Texts, ...values: (string | number | Texts)[]): Texts => {
  const put = (lang: Lang) =>
    template[lang].replace(/\{(\d)\}/g, (_, index) => {
      const value = values[index]!
      return String(typeof value === 'object' ? value[lang] : value)
    })
  return texts(put('zh'), put('en'), put('ru'))
}

/** One sentence after another. */
export const sentences = (...parts: Texts[]): Texts => {
  const inLang = (lang: Lang) => parts.map((part) => part[lang]).join(lang === 'zh' ? '' : ' ')
  return texts(inLang('zh'), inLang('en'), inLang('ru'))
}

const FULL_STOP = texts('。', '.', '.')

/** One text below another. A full stop parts them where lines run on, as in a push notification. */
export const inLines = (first: Texts, second: Texts): Texts => {
  const ended = (lang: Lang) => first[lang].trim().replace(/(?<=[\p{L}\p{N}])$/u, FULL_STOP[lang])
  return fill(sameInAll('{0}\n{1}'), texts(ended('zh'), ended('en'), ended('ru')), second)
}

/** The words of texts as `search` columns keep them. */
export const searchText = (...parts: (string | Texts)[]): string =>
  spelled(
    parts.flatMap((part) => (typeof part === 'string' ? part : Object.values(part))).join(' '),
  )

/**
 * What somebody looks for, as a JSON list of words. In a short list a record fits when its `search` column holds them
 * all: `not exists (select 1 from json_each(:words) where not instr(search, value))`. Long ones have a `textIndex`.
 */
export const searchWords = (keyword?: string): string => JSON.stringify(wordsOf(keyword))
