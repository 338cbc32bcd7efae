import { test } from 'vitest'
import { startApp } from './app'

const OUTAGE_MS = 20_000

test('a network that comes late brings the home without a tap', async () => {
  const app = await startApp()
  const page = await app.open('/pages/common/legal/legal')
  await page.route('**/api/**', (route) => route.abort())
  await page.evaluate(() => history.replaceState(null, '', '#/pages/buyer/shell/shell'))
  await page.reload()
  await page.waitForTimeout(OUTAGE_MS)
  await page.unroute('**/api/**')
  await page.locator('.vehicle-card').first().waitFor()
})
