/*
 * Builds the icon fonts once into a temporary folder and compares the characters found in the
 * files with the glyph tables that the app uses. It also pins a few code points and the answer for
 * unknown names.
 */
import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeAll, describe, expect, it } from 'vitest'
import { APP_GLYPHS, appIconGlyph } from '@/components/app-icon/app-glyphs'
import { KIT_GLYPHS, kitIconGlyph } from '@/nuv-ui/u-icon/kit-glyphs'
import { makeIconFonts } from './icon-fonts.mjs'
import { APP_PICTURES, KIT_PICTURES } from './icon-pictures.mjs'

/** The characters that a font can draw, read from the table that covers all of Unicode (format 12). */
function charactersOf(font: Buffer) {
  // The table records begin at byte 12 and take 16 bytes each: the name first, the table's offset
  // 8 bytes in.
  const tables = Array.from({ length: font.readUInt16BE(4) }, (_, i) => 12 + 16 * i)
  const entry = tables.find((at) => font.toString('latin1', at, at + 4) === 'cmap')!
  const cmap = font.subarray(font.readUInt32BE(entry + 8))
  const parts = Array.from({ length: cmap.readUInt16BE(2) }, (_, i) =>
    cmap.subarray(cmap.readUInt32BE(8 + 8 * i)),
  )
  const part = parts.find((part) => part.readUInt16BE(0) === 12)!
  return Array.from({ length: part.readUInt32BE(12) }, (_, i) => 16 + 12 * i).flatMap((at) => {
    const [first, last] = [part.readUInt32BE(at), part.readUInt32BE(at + 4)]
    // Both ends of a run belong to it: e001 to e003 gives three characters.
    return Array.from({ length: last - first + 1 }, (_, i) => String.fromCodePoint(first + i))
  })
}

describe('icon fonts', () => {
  const folder = mkdtempSync(join(tmpdir(), 'icon-fonts-'))
  beforeAll(() => makeIconFonts(folder))
  afterAll(() => rmSync(folder, { recursive: true }))

  it.each([
    { family: 'nuv-icons', glyphs: KIT_GLYPHS, pictures: KIT_PICTURES, count: 305 },
    { family: 'velmor-icons', glyphs: APP_GLYPHS, pictures: APP_PICTURES, count: 54 },
  ])('$family draws every glyph of its table', ({ family, glyphs, pictures, count }) => {
    const drawn = charactersOf(readFileSync(join(folder, `${family}.ttf`)))
    expect(glyphs.size).toBe(count)
    // Runs are stored by rising code point, so the order of the glyph table is compared too.
    expect(drawn).toEqual([...glyphs.values()])
    // iconsOf looks pictures up by glyph name, so a misspelt key would otherwise go unnoticed.
    expect(Object.keys(pictures).filter((name) => !glyphs.has(name))).toEqual([])
  })

  it('keeps the code points that the app font is known by', () => {
    // A code point is the first one plus the name's place in its list, so a name inserted early
    // moves all those after it.
    expect(['badge', 'home', 'wrench'].map(appIconGlyph)).toEqual(['\ue001', '\ue014', '\ue02f'])
  })

  it('has no glyph for other names', () => {
    // Plain objects inherit "constructor", so a bare property lookup would find something for it.
    expect(['cart', 'fire', 'constructor', ''].map(kitIconGlyph)).toEqual(['', '', '', ''])
  })
})
