import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { join, resolve } from 'node:path'
import { Readable } from 'node:stream'
import { text } from 'node:stream/consumers'
import svg2ttf from 'svg2ttf'
import { SVGIcons2SVGFontStream } from 'svgicons2svgfont'
import { APP_PICTURES, KIT_PICTURES } from './icon-pictures.mjs'

const ROOT = resolve(import.meta.dirname, '../..')
const PHOSPHOR = join(ROOT, 'node_modules/@phosphor-icons/core/assets')
const DRAWN = join(import.meta.dirname, 'drawn-icons')

/** The fonts, each with the list of names from which the app's own glyph table is built too. */
const FONTS = [
  { family: 'nuv-icons', glyphs: 'src/nuv-ui/u-icon/kit-glyphs.json', pictures: KIT_PICTURES },
  {
    family: 'velmor-icons',
    glyphs: 'src/components/app-icon/app-glyphs.json',
    pictures: APP_PICTURES,
  },
]

/** A shell shows the icon of its open tab filled: a bold face of the font, with these icons alone. */
const TAB_ICONS = ['home', 'video-camera', 'message', 'cart', 'user', 'archive', 'ordered-list']

function readPicture(picture) {
  const weight = /-(fill|bold)$/.exec(picture)?.[1] ?? 'regular'
  const file = [join(DRAWN, `${picture}.svg`), join(PHOSPHOR, weight, `${picture}.svg`)].find(
    existsSync,
  )
  if (!file) throw new Error(`There is no picture "${picture}" for an icon`)
  return readFileSync(file, 'utf8')
}

function iconsOf({ glyphs, pictures }) {
  const { firstCodePoint, names } = JSON.parse(readFileSync(join(ROOT, glyphs), 'utf8'))
  return names.map((name, index) => ({
    name,
    unicode: [String.fromCodePoint(parseInt(firstCodePoint, 16) + index)],
    picture: pictures[name] ?? name,
  }))
}

async function writeFont(folder, fontName, icons) {
  // An em of 1024 with an eighth below the baseline: an icon in a line of text stands level with its capitals.
  const font = new SVGIcons2SVGFontStream({ fontName, fontHeight: 1024, descent: 128 })
  for (const { picture, ...metadata } of icons) {
    font.write(Object.assign(Readable.from([readPicture(picture)]), { metadata }))
  }
  font.end()
  const file = svg2ttf(await text(font), { ts: 0 })
  writeFileSync(join(folder, `${fontName}.ttf`), Buffer.from(file.buffer))
}

/** Draws both icon fonts into the folder, each with a bold face. */
export async function makeIconFonts(folder) {
  for (const font of FONTS) {
    const icons = iconsOf(font)
    await writeFont(folder, font.family, icons)
    const filled = icons
      .filter(({ name }) => TAB_ICONS.includes(name))
      .map((icon) => ({ ...icon, picture: `${icon.picture}-fill` }))
    await writeFont(folder, `${font.family}-fill`, filled)
  }
}
