import { mkdirSync, readFileSync, readdirSync, rmSync, writeFileSync } from 'node:fs'
import { join, resolve } from 'node:path'
import { Resvg } from '@resvg/resvg-js'

const DRAWINGS = resolve(import.meta.dirname, '../../node_modules/@discordapp/twemoji/dist/svg')

/** Skin tones, parts of flags and a private character: the app recognises no emoji made of these. */
const LEFT_OUT = /1f3f[b-f]|^1f1(e[6-9a-f]|f[0-9a-f])$|^e50a$/

/**
 * The code points of an emoji as people type it. The drawings' names leave out the emoji sign (fe0f) of the keycaps
 * and of one joined emoji, the eye in a speech bubble.
 */
const keyOf = (drawing) =>
  drawing
    .replace(/-20e3$/, '-fe0f-20e3')
    .replace(/^1f441-200d-1f5e8$/, '1f441-fe0f-200d-1f5e8-fe0f')

/** Each emoji's key with the file that it is drawn from. */
export function emojiDrawings() {
  const drawings = readdirSync(DRAWINGS).map((file) => file.replace('.svg', ''))
  return new Map(
    drawings
      .filter((drawing) => !LEFT_OUT.test(drawing))
      .map((drawing) => [keyOf(drawing), join(DRAWINGS, `${drawing}.svg`)]),
  )
}

/** Draws a picture for each emoji into the folder, and lists their keys beside the pictures for the app to import. */
export function makeEmojiPictures(folder) {
  rmSync(folder, { recursive: true, force: true })
  mkdirSync(join(folder, '72x72'), { recursive: true })
  const options = { fitTo: { mode: 'width', value: 72 }, font: { loadSystemFonts: false } }
  const drawings = emojiDrawings()
  for (const [key, file] of drawings) {
    const picture = new Resvg(readFileSync(file, 'utf8'), options).render()
    writeFileSync(join(folder, '72x72', `${key}.png`), picture.asPng())
  }
  writeFileSync(join(folder, 'keys.json'), JSON.stringify([...drawings.keys()]))
}
