import { glyphTable } from './glyph-table'
import glyphNames from './kit-glyphs.json'

/** The control kit's icons: each name's character in the font "nuv-icons". */
export const KIT_GLYPHS = glyphTable(glyphNames)

/** The character of a kit icon, or an empty text for a name that the font lacks. */
export const kitIconGlyph = (name: string) => KIT_GLYPHS.get(name) ?? ''
