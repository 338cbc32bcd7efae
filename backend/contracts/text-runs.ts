import createBidi from 'bidi-js'
import type { Font } from 'fontkit'
import { fontOf, type Weight } from './fonts'

const bidi = createBidi()

/** A stretch of text in one font and one direction. */
export interface Run {
  text: string
  font: Font
  /** How deep it is nested: odd ones are read from right to left, even ones in them, as figures, from left to right. */
  level: number
}

/** Fonts turn a run round when it is Arabic to them, figures included. The rest of what has to turn is turned here. */
function turnLetters(run: Run): Run {
  const { text, font, level } = run
  const isReadLeftwards = level % 2 === 1
  if (level === 0 || (font.layout(text).direction === 'rtl') === isReadLeftwards) return run
  const turned = [...text].reverse()
  const signs = isReadLeftwards
    ? turned.map((sign) => bidi.getMirroredCharacter(sign) ?? sign)
    : turned
  return { ...run, text: signs.join('') }
}

/** Reverses each unbroken stretch of runs that are nested at least so deep. */
function turnStretches(runs: Run[], level: number): Run[] {
  const turned: Run[] = []
  let start = 0
  for (const run of runs) {
    const isOutside = run.level < level
    turned.splice(isOutside ? turned.length : start, 0, run)
    if (isOutside) start = turned.length
  }
  return turned
}

/** Only leads the reading or the breaking of lines: a font without a glyph for it would draw a box. */
const isMark = (character: string) =>
  /[\u00ad\u200b\u200e\u200f\u202a-\u202e\u2060-\u206f\ufeff]/.test(character)

/** Blanks that no font has, such as the tabs of a table from which a name was pasted. */
const OTHER_BLANKS = /[\p{Cc}\p{Z}]/gu

/** Lets a text that somebody has typed run in its own direction, whatever stands around it. */
export function asTyped(text: string): string {
  const isReadLeftwards = bidi.getEmbeddingLevels(text).paragraphs[0]?.level === 1
  return `${isReadLeftwards ? '\u2067' : '\u2066'}${text}\u2069`
}

/** What the next line begins with, so that a text that goes on there keeps its direction. */
export const directionAtEnd = (line: string): string =>
  /[\u2066\u2067](?=[^\u2069]*$)/.exec(line)?.[0] ?? ''

/** Cuts a line into runs, in the order in which they stand on paper from left to right. */
export function runsOf(line: string, weight: Weight): Run[] {
  const text = line.normalize().replace(OTHER_BLANKS, ' ')
  const { levels } = bidi.getEmbeddingLevels(text, 'ltr')
  const logical: Run[] = []
  let index = 0
  for (const character of text) {
    const level = levels[index]!
    index += character.length
    if (isMark(character)) continue
    const font = fontOf(character, weight)
    const last = logical.at(-1)
    if (last?.font === font && last.level === level) last.text += character
    else logical.push({ text: character, font, level })
  }
  let runs = logical.map(turnLetters)
  for (let level = Math.max(0, ...levels); level > 0; level--) runs = turnStretches(runs, level)
  return runs
}
