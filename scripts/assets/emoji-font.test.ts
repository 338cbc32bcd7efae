import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { chromium } from 'playwright'
import { expect, it } from 'vitest'
import { findBrowser } from '../lib/browser.mjs'
import { makeEmojiFont, overlookEmojiSigns } from './emoji-font.mjs'

it('draws keycaps and joined emoji as one glyph', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'emoji-font-'))
  makeEmojiFont(join(folder, 'emoji.woff2'))
  const font = readFileSync(join(folder, 'emoji.woff2'), 'base64')
  rmSync(folder, { recursive: true })

  const browser = await chromium.launch({ executablePath: findBrowser() })
  const page = await browser.newPage()
  const widths = await page.evaluate(
    async ({ font, samples }) => {
      const face = new FontFace('emoji', `url(data:font/woff2;base64,${font})`)
      document.fonts.add(await face.load())
      const context = document.createElement('canvas').getContext('2d')!
      context.font = '100px emoji'
      return samples.map((sample) => context.measureText(sample).width)
    },
    { font, samples: ['😀', '1️⃣', '❤️', '❤️‍🔥', '🏳️‍🌈', '🏋️‍♀️', '👩‍❤️‍💋‍👩', '🇨🇳'] },
  )
  await browser.close()
  expect(widths[0]).toBeGreaterThan(0)
  expect(new Set(widths).size).toBe(1)
})

it('leaves a font alone whose tables it does not know', () => {
  const table = Buffer.alloc(100, 1)
  expect(() => overlookEmojiSigns(table, table)).toThrow('laid out in a new way')
  expect(table).toEqual(Buffer.alloc(100, 1))
})
