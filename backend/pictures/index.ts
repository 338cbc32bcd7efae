import { buffer } from 'node:stream/consumers'
import { promisify } from 'node:util'
import { gzip } from 'node:zlib'
import PDFDocument from 'pdfkit'
import sharp from 'sharp'
import { createQueue } from '../core/queue'
import { DRAWN } from '../files/keys'
import { avatarPicture } from './avatar.js'
import { badgePicture } from './badge.js'
import { bannerPicture } from './banner.js'
import { carPicture } from './car.js'
import { documentPicture } from './paper.js'

const BODIES = ['sedan', 'hatchback', 'suv', 'mpv', 'coupe', 'pickup', 'van'] as const
const VIEWS = [
  'front34',
  'side',
  'rear34',
  'front',
  'rear',
  'interior',
  'dials',
  'screen',
  'wheel',
  'engine',
  'boot',
] as const
const SCENES = ['studio-dark', 'studio-light', 'port', 'street'] as const

export type CarBody = (typeof BODIES)[number]
export type CarView = (typeof VIEWS)[number]
export type CarScene = (typeof SCENES)[number]

export interface CarLook {
  body: CarBody
  /** As "8a9098". */
  colour: string
  /** Two cars of one look differ by it. */
  seed: number
}

/** The key of a picture of a car; all views of one look show the same car. */
export const carKey = (
  { body, colour, seed }: CarLook,
  view: CarView = 'front34',
  scene: CarScene = 'studio-dark',
): string => `${DRAWN}car/${body}/${colour}/${seed}/${view}/${scene}.webp`

/** The key of an avatar that shows the initials of a person or firm. */
export const avatarKey = (name: string): string => `${DRAWN}avatar/${name.replaceAll('/', ' ')}.svg`

export const brandKey = (name: string): string => `${DRAWN}brand/${name}.svg`

/** The key of a wide picture with room for words at its left. */
export const bannerKey = ({ body, colour, seed }: CarLook): string =>
  `${DRAWN}banner/${body}/${colour}/${seed}.webp`

/** The key of a scanned paper, plainly made up. */
export const paperKey = (
  kind: 'licence' | 'receipt',
  seed: number,
  type: 'svg' | 'pdf' = 'svg',
): string => `${DRAWN}paper/${kind}/${seed}.${type}`

const word = (words: readonly string[]) => `(${words.join('|')})`
const COLOUR = '([0-9a-f]{6})'
const SEED = String.raw`(\d{1,9})`

/** What each kind of key draws from the words in it. */
const DRAWERS: [RegExp, (...words: string[]) => string][] = [
  [
    RegExp(`^car/${word(BODIES)}/${COLOUR}/${SEED}/${word(VIEWS)}/${word(SCENES)}$`),
    (body, colour, seed, view, scene) =>
      carPicture({ body, colour: `#${colour}`, seed, view, scene, width: 960, height: 640 }),
  ],
  // No image format takes control characters.
  [/^avatar\/(\P{C}{1,60})$/u, (name) => avatarPicture({ name })],
  [/^brand\/([\w -]{1,30})$/, (name) => badgePicture({ name })],
  [
    RegExp(`^banner/${word(BODIES)}/${COLOUR}/${SEED}$`),
    (body, colour, seed) => bannerPicture({ body, colour: `#${colour}`, title: seed }),
  ],
  [
    RegExp(`^paper/${word(['licence', 'receipt'])}/${SEED}$`),
    (kind, seed) => documentPicture({ kind: kind as 'licence', seed }),
  ],
]

/** Draws the picture of a key as SVG text; undefined when the key names none. */
function drawerOf(key: string): (() => string) | undefined {
  const name = key.slice(DRAWN.length).replace(/\.(svg|webp|pdf)$/, '')
  for (const [pattern, draw] of DRAWERS) {
    const words = pattern.exec(name)?.slice(1)
    if (words) return () => draw(...words)
  }
  return undefined
}

export interface Picture {
  type: string
  encoding?: 'gzip'
  bytes: Buffer
}

/** One page, as an office scanner makes it. */
async function scan(svg: string): Promise<Buffer> {
  const { data, info } = await sharp(Buffer.from(svg)).jpeg().toBuffer({ resolveWithObject: true })
  const page = new PDFDocument({ size: [info.width, info.height], margin: 0 })
  page.image(data, 0, 0).end()
  return buffer(page)
}

const zip = promisify(gzip)

/** Cars are full of shades, which a phone scrolls past far more easily as a photo than as a drawing. */
async function encode(key: string, svg: string): Promise<Picture> {
  if (key.endsWith('.pdf')) return { type: 'application/pdf', bytes: await scan(svg) }
  return key.endsWith('.webp')
    ? { type: 'image/webp', bytes: await sharp(Buffer.from(svg)).webp().toBuffer() }
    : { type: 'image/svg+xml', encoding: 'gzip', bytes: await zip(svg) }
}

/** With more of them, whoever signs in or waits for a reply would wait for pictures that nobody may look at. */
const drawInTurn = createQueue(2)

const MOST_KEPT = 2000
const kept = new Map<string, Promise<Picture>>()

/** The picture of a key as it is sent, kept for the next one who asks. */
export function drawPicture(key: string): Promise<Picture> | undefined {
  const known = kept.get(key)
  if (known) return known
  const draw = drawerOf(key)
  if (!draw) return undefined
  if (kept.size >= MOST_KEPT) kept.delete(kept.keys().next().value!)
  const picture = drawInTurn(() => encode(key, draw()))
  kept.set(key, picture)
  return picture
}
