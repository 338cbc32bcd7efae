// Draws the committed pictures of src/static/images. Run it after changing one: node scripts/assets/draw-images.mjs
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join, resolve } from 'node:path'
import { Resvg } from '@resvg/resvg-js'
import sharp from 'sharp'

const IMAGES = resolve(import.meta.dirname, '../../src/static/images')
const ICONS = resolve(import.meta.dirname, '../../node_modules/@phosphor-icons/core/assets/duotone')

/** Screens show the pictures at their drawn size, and the sharpest phones have three dots to a pixel. */
const DOTS_PER_PIXEL = 3

/** The quick entries of the buyer's home, each with its icon. */
const QUICK_ENTRIES = {
  rank: 'trophy',
  dealer: 'storefront',
  partner: 'handshake',
  logistics: 'boat',
  contact: 'headset',
}

/** The pictures at the heads of pages: of each scene the part from `top` on, on a column of 480 pixels. */
const HEROES = {
  'dealer-list-hero': { scene: 'showroom', top: 90, height: 290 },
  'partner-hero': { scene: 'wheel', top: 75, height: 290 },
  'logistics-hero': { scene: 'ship', top: 20, height: 250 },
  'contact-hero': { scene: 'port', top: 60, height: 310 },
  'rank-hero-podium': { scene: 'podium', top: 0, height: 245 },
  'rank-hero-podium-small': { scene: 'podium', top: 62, height: 100 },
}
const HERO_WIDTH = 480
const BACKGROUND = '#161616'

function quickEntry(icon) {
  const drawing = readFileSync(join(ICONS, `${icon}-duotone.svg`), 'utf8')
  return `<svg xmlns="http://www.w3.org/2000/svg" width="48" height="48">
    <rect width="48" height="48" rx="16" fill="#1f1f21"/>
    <svg x="12" y="12" width="24" height="24" color="#fff">${drawing}</svg>
  </svg>`
}

function draw(name, svg) {
  const picture = new Resvg(svg, { fitTo: { mode: 'zoom', value: DOTS_PER_PIXEL } }).render()
  writeFileSync(join(IMAGES, `${name}.png`), picture.asPng())
}

mkdirSync(join(IMAGES, 'king'), { recursive: true })
for (const [name, icon] of Object.entries(QUICK_ENTRIES)) draw(`king/${name}`, quickEntry(icon))
draw('logo-text', readFileSync(join(import.meta.dirname, 'logo-text.svg'), 'utf8'))

for (const [name, { scene, top, height }] of Object.entries(HEROES)) {
  const picture = await sharp(join(import.meta.dirname, 'heroes', `${scene}.svg`), { density: 144 })
    .resize({ width: HERO_WIDTH * DOTS_PER_PIXEL })
    // Below a scene goes on the page.
    .extend({ bottom: height * DOTS_PER_PIXEL, background: BACKGROUND })
    .png()
    .toBuffer()
  await sharp(picture)
    .extract({
      left: 0,
      top: top * DOTS_PER_PIXEL,
      width: HERO_WIDTH * DOTS_PER_PIXEL,
      height: height * DOTS_PER_PIXEL,
    })
    .jpeg({ quality: 80, mozjpeg: true })
    .toFile(join(IMAGES, `${name}.jpg`))
}
