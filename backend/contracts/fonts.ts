import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { create, type Font } from 'fontkit'

const PACKAGE = '@fontsource-variable/noto-sans-sc'
const { resolve } = createRequire(import.meta.url)

export type Weight = 'Regular' | 'Bold'

interface Range {
  first: number
  last: number
  file: string
}

const inHex = (text: string) => parseInt(text, 16)

/** The font comes in many small files; its own list says which characters each of them holds. */
function readRanges(): Range[] {
  const files: Record<string, string> = JSON.parse(
    readFileSync(resolve(`${PACKAGE}/unicode.json`), 'utf8'),
  )
  return Object.entries(files).flatMap(([name, ranges]) =>
    ranges.split(',').map((range) => {
      const [first = '', last = first] = range.replace('U+', '').split('-')
      return { first: inHex(first), last: inHex(last), file: name.replace(/[[\]]/g, '') }
    }),
  )
}

let ranges: Range[] | undefined
const files = new Map<string, string>()
const fonts = new Map<string, Font>()

function fileOf(character: string): string {
  const known = files.get(character)
  if (known) return known
  const code = character.codePointAt(0)!
  ranges ??= readRanges()
  const file = ranges.find(({ first, last }) => first <= code && code <= last)?.file ?? 'latin'
  files.set(character, file)
  return file
}

function openFont(file: string, weight: Weight): Font {
  const name = `${file}/${weight}`
  const known = fonts.get(name)
  if (known) return known
  const path = resolve(`${PACKAGE}/files/noto-sans-sc-${file}-wght-normal.woff2`)
  const font = create(readFileSync(path), weight) as Font
  // The PDF writer takes fonts of one name for the same.
  Object.defineProperty(font, 'postscriptName', { value: `NotoSansSC-${weight}-${file}` })
  fonts.set(name, font)
  return font
}

export interface Run {
  text: string
  font: Font
}

/** Cuts a text where its characters change from one file of the font to another. */
export function runsOf(text: string, weight: Weight): Run[] {
  const runs: (Run & { file: string })[] = []
  for (const character of text) {
    const file = fileOf(character)
    const last = runs.at(-1)
    if (last?.file === file) last.text += character
    else runs.push({ text: character, file, font: openFont(file, weight) })
  }
  return runs
}
