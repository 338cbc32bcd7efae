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

function readPicture(picture) {
  const weight = /-(fill|bold)$/.exec(picture)?.[1] ?? 'regular'
  const file = [join(DRAWN, `${picture}.svg`), join(PHOSPHOR, weight, `${picture}.svg`)].find(
    existsSync,
  )
  if (!file) throw new Error(`There is no picture "${picture}" for an icon`)
  return readFileSync(file, 'utf8')
}

async function makeFont({ family, glyphs, pictures }) {
  const { firstCodePoint, names } = JSON.parse(readFileSync(join(ROOT, glyphs), 'utf8'))
  // An em of 1024 with an eighth below the baseline: an icon in a line of text stands level with its capitals.
  const font = new SVGIcons2SVGFontStream({ fontName: family, fontHeight: 1024, descent: 128 })
  names.forEach((name, index) => {
    const unicode = [String.fromCodePoint(parseInt(firstCodePoint, 16) + index)]
    const icon = Readable.from([readPicture(pictures[name] ?? name)])
    font.write(Object.assign(icon, { metadata: { name, unicode } }))
  })
  font.end()
  return Buffer.from(svg2ttf(await text(font), { ts: 0 }).buffer)
}

/** Draws both icon fonts into the folder. */
export async function makeIconFonts(folder) {
  for (const font of FONTS) writeFileSync(join(folder, `${font.family}.ttf`), await makeFont(font))
}
