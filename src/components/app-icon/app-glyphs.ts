import { glyphTable } from '@/nuv-ui/u-icon/glyph-table'
import glyphNames from './app-glyphs.json'

/** The app's own icons: each name's character in the font "velmor-icons". */
export const APP_GLYPHS = glyphTable(glyphNames)

/** The character of an app icon, or an empty text for a name that the font lacks. */
export const appIconGlyph = (name: string) => APP_GLYPHS.get(name) ?? ''
