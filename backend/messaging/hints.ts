import { asLang, LANGS, type Lang, type Texts } from '../core/texts'
import { spread } from '../core/lists'
import * as lines from './lines'
import { EXCHANGES, TALKS, THANKS } from './sample-talks'
import type { MessageRow } from './schema'

// The assistant that reads along: it translates what it knows and proposes answers.

const known: Texts[] = [
  ...lines.TOPICS.flatMap(({ answer, proposal }) => [answer, proposal]),
  ...[lines.GREETING, lines.GREETING_OF_SHOP, lines.NOT_FREE, lines.WILL_ASK],
  ...[lines.ORDER_SEEN, lines.WHAT_SETTLES_IT],
  ...[lines.WHICH_CAR, lines.SERVICE_DONE, lines.SERVICE_DONE_FOR_NO_CAR],
  ...[...lines.BUYERS_NEXT, ...lines.OPENINGS, ...lines.BUYERS_TALK],
  ...TALKS.flatMap((talk) => talk.lines.flatMap(({ text }) => text ?? [])),
  ...EXCHANGES.flatMap(({ question, answer }) => [question, answer]),
  THANKS,
]

const inEachLanguage = known.flatMap((line) =>
  LANGS.map((language) => ({ line, language, text: line[language] })),
)
const exact = new Map(inEachLanguage.map((found) => [found.text, found]))

const escape = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, String.raw`\$&`)

/** Lines with something left open, as patterns that find it. */
const open = inEachLanguage
  .filter(({ text }) => text.includes('{0}'))
  .map((found) => {
    const [before = '', after = ''] = found.text.split('{0}')
    return { ...found, pattern: RegExp(`^${escape(before)}(.+)${escape(after)}$`) }
  })

/** The known line that a text is, with what fills its gap. */
function findLine(text: string) {
  const line = exact.get(text.trim())
  if (line) return { ...line, value: '' }
  for (const { pattern, ...found } of open) {
    const [, value] = pattern.exec(text.trim()) ?? []
    if (value) return { ...found, value }
  }
  return undefined
}

/** A known line keeps its language around the Chinese name of a car. */
const languageOf = (text: string): Lang =>
  findLine(text)?.language ??
  (/[\u4e00-\u9fff]/.test(text) ? 'zh' : /[а-яё]/i.test(text) ? 'ru' : 'en')

/** What a text says in that language; '' when the assistant does not know it, or when it is in that language. */
export function translate(text: string, lang: Lang): string {
  const found = findLine(text)
  if (!found || found.language === lang) return ''
  return found.line[lang].replace('{0}', () => found.value)
}

export const topicOf = (text: string): lines.Topic | undefined =>
  lines.TOPICS.find(({ asked }) => asked.test(text))

function proposalsFor({ id, content }: MessageRow, isForDealer: boolean): Texts[] {
  if (isForDealer) return [topicOf(content)?.proposal ?? lines.WILL_ASK]
  const first = spread(id, lines.BUYERS_NEXT.length)
  return [0, 1].map((step) => lines.BUYERS_NEXT[(first + step) % lines.BUYERS_NEXT.length]!)
}

/** What the assistant shows the reader under a message; '' while it has nothing to say. */
export function hintFor(
  message: MessageRow,
  lang: Lang,
  { isForDealer, isNewest }: { isForDealer: boolean; isNewest: boolean },
): string {
  const { content, hintedAt, msgType } = message
  if (!hintedAt || msgType !== 'text') return ''
  const language = languageOf(content)
  const translation = translate(content, lang)
  // Only an open question wants an answer.
  const suggestions = isNewest ? proposalsFor(message, isForDealer).map((text) => text[lang]) : []
  if (!translation && !suggestions.length) return ''
  return JSON.stringify({
    detected_lang: asLang(language),
    translation,
    suggestions,
    generated_at: hintedAt,
  })
}
