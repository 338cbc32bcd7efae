import { readFileSync, writeFileSync } from 'node:fs'
import { resolve } from 'node:path'
import { brotliCompressSync, brotliDecompressSync, constants } from 'node:zlib'

const SOURCE = resolve(import.meta.dirname, '../../node_modules/twemoji-colr-font/twemoji.woff2')

const HEADER_SIZE = 48

/** The numbers that packed fonts (WOFF2) give to the tables that matter here. */
const TABLE = { cmap: 0, glyf: 10, loca: 11, GDEF: 26, GSUB: 28, COLR: 34 }

/** Tells where the tables lie in the unpacked data of the font, and where its packed data begins. */
function readDirectory(font) {
  let at = HEADER_SIZE
  const readLength = () => {
    let length = 0
    for (;;) {
      const byte = font[at++]
      length = length * 128 + (byte & 127)
      if (byte < 128) return length
    }
  }
  const places = new Map()
  let place = 0
  for (let left = font.readUInt16BE(12); left > 0; left--) {
    const id = font[at] & 63
    const form = font[at] >> 6
    at += id === 63 ? 5 : 1
    let length = readLength()
    // A second length follows where the table is stored in another than its plain form.
    if (form !== (id === TABLE.glyf || id === TABLE.loca ? 3 : 0)) length = readLength()
    places.set(id, place)
    place += length
  }
  return { places, packed: at }
}

/**
 * What the tables begin with: no classes of glyphs yet, and a single lookup, with a single list of joined glyphs. A new
 * version of the font may be laid out in another way, and would be written over.
 */
const LAYOUT = {
  gdef: { from: 0, words: [1, 0, 12, 0, 16, 0, 2, 0] },
  gsub: { from: 44, words: [1, 4, 4, 0, 1, 8, 1] },
}

function checkLayout(table, { from, words }) {
  if (words.some((word, i) => table.readUInt16BE(from + 2 * i) !== word))
    throw new Error('The emoji font is laid out in a new way: see in emoji-font.mjs what it needs.')
}

/**
 * Makes joined emoji and keycaps independent of the emoji sign (U+FE0F) among their characters. The font asks for the
 * sign, but Chromium takes it out before it looks for the joined glyph, and would draw the parts one by one.
 */
export function overlookEmojiSigns(gdef, gsub) {
  checkLayout(gdef, LAYOUT.gdef)
  checkLayout(gsub, LAYOUT.gsub)
  const word = (at) => gsub.readUInt16BE(at)
  const words = (at, count) => Array.from({ length: count }, (_, i) => word(at + 2 * i))

  // The joined glyphs are grouped by the character that they begin with.
  const lookup = 48
  const list = lookup + word(lookup + 6)
  const groups = words(list + 6, word(list + 4)).map((offset) => list + offset)
  const joined = groups.flatMap((group) => words(group + 2, word(group)).map((at) => group + at))

  // The first joined glyph is the keycap "#": the hash, the sign, the key.
  const sign = word(joined[0] + 4)
  for (const at of joined) {
    const parts = words(at + 4, word(at + 2) - 1).filter((glyph) => glyph !== sign)
    const values = [parts.length + 1, ...parts]
    values.forEach((value, i) => gsub.writeUInt16BE(value, at + 2 + 2 * i))
  }

  // Other browsers leave the sign in: it becomes a mark, and the lookup skips marks.
  gsub.writeUInt16BE(8, lookup + 2)
  const marks = [1, 0, 12, 0, 0, 0, 2, 1, sign, sign, 3]
  marks.forEach((value, i) => gdef.writeUInt16BE(value, 2 * i))
}

/** Signs that the font draws in black alone, which nobody sees on the app's dark ground. */
const WRITTEN = '©®™✔✖✴➕➖➗➰〰🟰💲🔙🔚🔛🔜🔝♠♣'
/** Stands for the colour of the text, in place of one of the font's. */
const TEXT_COLOUR = 0xffff

/** Gives the number of a character's glyph. */
function glyphFinder(cmap) {
  const subtables = Array.from({ length: cmap.readUInt16BE(2) }, (_, i) =>
    cmap.subarray(cmap.readUInt32BE(8 + 8 * i)),
  )
  // The one that knows all characters, as runs of {first, last, glyph of the first}.
  const runs = subtables.find((subtable) => subtable.readUInt16BE(0) === 12)
  return (character) => {
    const code = character.codePointAt(0)
    let at = 16
    while (code > runs.readUInt32BE(at + 4)) at += 12
    const further = code - runs.readUInt32BE(at)
    if (further < 0) throw new Error(`The emoji font lacks ${character}.`)
    return runs.readUInt32BE(at + 8) + further
  }
}

/** Has signs take the colour of the text in which they stand. */
function writeInTextColour(signs, cmap, colr) {
  const glyphOf = glyphFinder(cmap)
  const [emoji, layers] = [colr.readUInt32BE(4), colr.readUInt32BE(8)]
  const first = new Map(
    Array.from({ length: colr.readUInt16BE(2) }, (_, i) => [
      colr.readUInt16BE(emoji + 6 * i),
      emoji + 6 * i,
    ]),
  )
  for (const sign of signs) {
    const at = first.get(glyphOf(sign))
    const [layer, count] = [colr.readUInt16BE(at + 2), colr.readUInt16BE(at + 4)]
    for (let i = layer; i < layer + count; i++) colr.writeUInt16BE(TEXT_COLOUR, layers + 4 * i + 2)
  }
}

/** Writes the colour emoji font, packed: a third of its plain size, and somebody waits for it. */
export function makeEmojiFont(file) {
  const font = readFileSync(SOURCE)
  const { places, packed } = readDirectory(font)
  const data = brotliDecompressSync(font.subarray(packed, packed + font.readUInt32BE(20)))
  const table = (id) => data.subarray(places.get(id))
  overlookEmojiSigns(table(TABLE.GDEF), table(TABLE.GSUB))
  writeInTextColour(WRITTEN, table(TABLE.cmap), table(TABLE.COLR))

  const params = { [constants.BROTLI_PARAM_QUALITY]: 9 }
  const repacked = brotliCompressSync(data, { params })
  const end = packed + repacked.length
  const result = Buffer.concat([font.subarray(0, packed), repacked], end + (-end & 3))
  result.writeUInt32BE(result.length, 8)
  result.writeUInt32BE(repacked.length, 20)
  writeFileSync(file, result)
}
