import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { create, type Font } from 'fontkit'

const { resolve } = createRequire(import.meta.url)

/**
 * Where a letter is looked for, in this order. The Chinese font has some Latin and Cyrillic letters, too, but not those
 * of every language, and a name is to be in one hand.
 */
const FAMILIES = ['noto-sans', 'noto-sans-arabic', 'noto-sans-georgian', 'noto-sans-sc']

export type Weight = 'Regular' | 'Bold'

interface FontFile {
  /** As "noto-sans-cyrillic-ext". */
  name: string
  path: string
  /** The first and the last character of each stretch that it covers. */
  ranges: [first: number, last: number][]
}

const readRange = (range: string): [number, number] => {
  const [first = '', last = first] = range.replace('U+', '').split('-')
  return [parseInt(first, 16), parseInt(last, 16)]
}

/** Each font comes in many small files; its own list says which characters they are for. */
const filesOf = (family: string): FontFile[] => {
  const fontPackage = `@fontsource-variable/${family}`
  const parts: Record<string, string> = JSON.parse(
    readFileSync(resolve(`${fontPackage}/unicode.json`), 'utf8'),
  )
  return Object.entries(parts).map(([part, ranges]) => {
    const name = `${family}-${part.replace(/[[\]]/g, '')}`
    const path = resolve(`${fontPackage}/files/${name}-wght-normal.woff2`)
    return { name, path, ranges: ranges.split(',').map(readRange) }
  })
}

let files: FontFile[] | undefined
const chosen = new Map<string, FontFile>()
const fonts = new Map<string, Font>()

function openFont({ name, path }: FontFile, weight: Weight): Font {
  const postscriptName = `${name}-${weight}`
  const known = fonts.get(postscriptName)
  if (known) return known
  const font = create(readFileSync(path), weight) as Font
  // The PDF writer takes fonts of one name for the same.
  Object.defineProperty(font, 'postscriptName', { value: postscriptName })
  fonts.set(postscriptName, font)
  return font
}

/** The file that draws a character: several may name it in their lists without having its glyph. */
function fileOf(character: string): FontFile {
  const known = chosen.get(character)
  if (known) return known
  const code = character.codePointAt(0)!
  files ??= FAMILIES.flatMap(filesOf)
  const file =
    files.find(
      (each) =>
        each.ranges.some(([first, last]) => first <= code && code <= last) &&
        openFont(each, 'Regular').hasGlyphForCodePoint(code),
    ) ?? files[0]!
  chosen.set(character, file)
  return file
}

/** The font for a character. Those of one file are one font. */
export const fontOf = (character: string, weight: Weight): Font =>
  openFont(fileOf(character), weight)
