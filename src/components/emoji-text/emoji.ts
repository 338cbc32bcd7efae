import keys from '@/static/twemoji/keys.json'

/** The emoji that have a picture, by their code points: "1f600", "2764-fe0f-200d-1f525". */
const TWEMOJI_SET: ReadonlySet<string> = new Set(keys)

const VARIATION = 0xfe0f
const JOINER = 0x200d
const KEYCAP = 0x20e3
const CANCEL_TAG = 0xe007f

type Range = readonly [from: number, to: number]

const isWithin = (code: number, [from, to]: Range) => code >= from && code <= to

const START_RANGES: readonly Range[] = [
  [0x1f000, 0x1faff],
  [0x2600, 0x27bf],
  [0x2b00, 0x2bff],
  [0x2190, 0x21ff],
  [0x2900, 0x297f],
  [0x25aa, 0x25fe],
]
const START_CODES = new Set([
  0xa9, 0xae, 0x203c, 0x2049, 0x2122, 0x2139, 0x24c2, 0x3030, 0x303d, 0x3297, 0x3299,
])

/** The code point that begins at an index; -1 outside of the text. */
export const codePointAtIndex = (text: string, index: number) => text.codePointAt(index) ?? -1

/** How many UTF-16 units a code point takes. */
export const codePointUnits = (code: number) => (code > 0xffff ? 2 : 1)

export const isSkinToneModifier = (code: number) => isWithin(code, [0x1f3fb, 0x1f3ff])
const isRegionalIndicator = (code: number) => isWithin(code, [0x1f1e6, 0x1f1ff])
const isTag = (code: number) => isWithin(code, [0xe0020, 0xe007e])

/** Whether an emoji can begin with it. */
export const isEmojiCodePoint = (code: number) =>
  START_CODES.has(code) || START_RANGES.some((range) => isWithin(code, range))

/** The picture of one emoji, "" when it has none. */
export function twemojiImagePath(emoji: string): string {
  // A variation mark at the end only asks for the colours; within a joined emoji it is part of the name.
  const name = emoji.includes('\u200d') ? emoji : emoji.replace(/\ufe0f+$/, '')
  const key = Array.from(name, (character) => character.codePointAt(0)!.toString(16)).join('-')
  return TWEMOJI_SET.has(key) ? `/static/twemoji/72x72/${key}.png` : ''
}

/** How many UTF-16 units the emoji takes that begins at an index; 0 when none does. */
export function emojiClusterLength(text: string, index: number): number {
  let end = index
  const next = () => codePointAtIndex(text, end)

  function take(isWanted: (code: number) => boolean): boolean {
    const code = next()
    if (code < 0 || !isWanted(code)) return false
    end += codePointUnits(code)
    return true
  }
  const takeOne = (wanted: number) => take((code) => code === wanted)

  function takeLooks() {
    takeOne(VARIATION)
    while (take(isSkinToneModifier));
  }

  const first = next()
  if (!take(isEmojiCodePoint)) {
    const isKey = take((code) => /[#*0-9]/.test(String.fromCodePoint(code)))
    if (!isKey || ![VARIATION, KEYCAP].includes(next())) return 0
  }
  takeLooks()
  takeOne(KEYCAP)
  while (next() === JOINER && isEmojiCodePoint(codePointAtIndex(text, end + 1))) {
    takeOne(JOINER)
    take(isEmojiCodePoint)
    takeLooks()
  }
  if (isRegionalIndicator(first)) take(isRegionalIndicator)
  while (take(isTag));
  takeOne(CANCEL_TAG)
  return twemojiImagePath(text.slice(index, end)) ? end - index : 0
}

export interface EmojiTextRun {
  emoji: boolean
  text: string
}

/** A text cut into its emoji and what stands between them. */
export function emojiTextRuns(text: string): EmojiTextRun[] {
  const runs: EmojiTextRun[] = []
  let start = 0
  const addWords = (end: number) => {
    if (end > start) runs.push({ emoji: false, text: text.slice(start, end) })
  }
  let index = 0
  while (index < text.length) {
    const length = emojiClusterLength(text, index)
    if (length) {
      addWords(index)
      runs.push({ emoji: true, text: text.slice(index, index + length) })
      start = index + length
    }
    index += length || codePointUnits(codePointAtIndex(text, index))
  }
  addWords(text.length)
  return runs
}
