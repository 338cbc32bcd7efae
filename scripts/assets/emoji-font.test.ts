/*
 * Builds the emoji font and judges it by what a real Chromium draws with it: draw measures the
 * width and brightness of each sample on a canvas, and the tests compare these. The last test
 * needs no browser and hands overlookEmojiSigns tables of a foreign layout.
 */
import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { chromium } from 'playwright'
import { expect, it } from 'vitest'
import { findBrowser } from '../lib/browser.mjs'
import { makeEmojiFont, overlookEmojiSigns } from './emoji-font.mjs'

/** How wide each sample is, and how bright, from 0 to 255, when the text is white. */
async function draw(samples: string[]) {
  const folder = mkdtempSync(join(tmpdir(), 'emoji-font-'))
  makeEmojiFont(join(folder, 'emoji.woff2'))
  const font = readFileSync(join(folder, 'emoji.woff2'), 'base64')
  rmSync(folder, { recursive: true })

  const browser = await chromium.launch({ executablePath: findBrowser() })
  const page = await browser.newPage()
  // This function runs inside the page, so it sees nothing of this module but the font and samples
  // passed along.
  const drawn = await page.evaluate(
    async ({ font, samples }) => {
      const face = new FontFace('emoji', `url(data:font/woff2;base64,${font})`)
      document.fonts.add(await face.load())
      const context = document.createElement('canvas').getContext('2d')!
      context.font = '100px emoji'
      context.fillStyle = '#fff'
      return samples.map((sample) => {
        // Without clearing, the brightness of one sample would count for the next.
        context.clearRect(0, 0, 150, 150)
        context.fillText(sample, 0, 100)
        const { data } = context.getImageData(0, 0, 150, 150)
        // Every fourth value is opacity, which is 255 even for solid black and would hide the
        // difference.
        const brightest = data.reduce((most, value, i) =>
          i % 4 < 3 ? Math.max(most, value) : most,
        )
        return { width: context.measureText(sample).width, brightest }
      })
    },
    { font, samples },
  )
  await browser.close()
  return drawn
}

it('draws keycaps and joined emoji as one glyph', async () => {
  const samples = ['😀', '1️⃣', '❤️', '❤️‍🔥', '🏳️‍🌈', '🏋️‍♀️', '👩‍❤️‍💋‍👩', '🇨🇳']
  const widths = (await draw(samples)).map(({ width }) => width)
  // Eight widths of zero would also be equal.
  expect(widths[0]).toBeGreaterThan(0)
  expect(new Set(widths).size).toBe(1)
})

it('writes signs in the colour of the text, and leaves black what is black', async () => {
  const samples = [...'©®™✔✖✴➕➖➗➰〰🟰💲🔙🔚🔛🔜🔝♠♣⚫⬛🖤📞🕶']
  const drawn = await draw(samples)
  const dark = samples.filter((_, index) => drawn[index]!.brightest < 255)
  expect(dark.join('')).toBe('⚫⬛🖤📞🕶')
})

it('leaves a font alone whose tables it does not know', () => {
  // Each word reads 0x0101 = 257 where the first should be 1, so the check throws before anything
  // is written.
  const table = Buffer.alloc(100, 1)
  expect(() => overlookEmojiSigns(table, table)).toThrow('laid out in a new way')
  expect(table).toEqual(Buffer.alloc(100, 1))
})
