/*
 * Checks that a font which failed to load is requested a second time.
 */
import { expect, test } from 'vitest'
import { loadFont, retryLostFonts } from './fonts'

test('a lost font is asked for again, also beside a stylesheet that did not come', async () => {
  const sheet = Object.assign(document.createElement('link'), { rel: 'stylesheet' })
  const failed = new Promise((resolve) => (sheet.onerror = resolve))
  // Goes first, so that the sheet with unreadable rules is met before the one with the font.
  document.head.prepend(sheet)
  sheet.href = 'http://localhost:1/lost.css'
  await failed
  const rule = document.createElement('style')
  rule.textContent = '@font-face { font-family: Lost; src: url(/lost.woff2) }'
  document.head.append(rule)

  retryLostFonts()
  async function timesAsked() {
    await loadFont('Lost')
    const asked = performance.getEntriesByType('resource')
    return asked.filter(({ name }) => name.endsWith('/lost.woff2')).length
  }
  expect(await timesAsked()).toBe(1)
  // The wait doubles from 1000 to 2000 ms before the rule is renewed; until then `loadFont` causes
  // no new request.
  await expect.poll(timesAsked).toBe(2)
})
