/*
 * Fills src/static with the icon fonts, the emoji font and the twemoji pictures; the font folder
 * is made first, and the icon fonts are finished before the emoji font is begun.
 */
import { mkdirSync } from 'node:fs'
import { join, resolve } from 'node:path'
import { makeEmojiFont } from './emoji-font.mjs'
import { makeEmojiPictures } from './emoji-pictures.mjs'
import { makeIconFonts } from './icon-fonts.mjs'

const STATIC = resolve(import.meta.dirname, '../../src/static')

/** Makes the fonts and pictures that are drawn from registry packages. */
export async function makeAssets() {
  const fonts = join(STATIC, 'fonts')
  mkdirSync(fonts, { recursive: true })
  await makeIconFonts(fonts)
  makeEmojiFont(join(fonts, 'velmor-emoji.woff2'))
  makeEmojiPictures(join(STATIC, 'twemoji'))
}
