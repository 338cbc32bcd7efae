/** The names of an icon font's glyphs, which stand on consecutive code points. The font is drawn from the same list. */
export interface GlyphNames {
  firstCodePoint: string
  names: string[]
}

/** Gives each glyph name its character in the icon font. */
export function glyphTable({ firstCodePoint, names }: GlyphNames): ReadonlyMap<string, string> {
  const first = parseInt(firstCodePoint, 16)
  return new Map(names.map((name, index) => [name, String.fromCodePoint(first + index)]))
}
