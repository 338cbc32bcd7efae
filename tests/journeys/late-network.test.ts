import type { Page } from 'playwright'
import { test } from 'vitest'
import { startApp } from './app'
import { button, says } from './screen'
import { onTop } from './visit'

const SHELL = '/pages/buyer/shell/shell'
const OUTAGE_MS = 20_000

test('a network that comes late brings the home without a tap', async () => {
  const app = await startApp()
  const page = await app.open('/pages/common/legal/legal')
  await page.route('**/api/**', (route) => route.abort())
  await page.evaluate((hash) => history.replaceState(null, '', hash), `#${SHELL}`)
  await page.reload()
  await page.waitForTimeout(OUTAGE_MS)
  await page.unroute('**/api/**')
  await page.locator('.vehicle-card').first().waitFor()
})

/** Starts the app anew while the profile of its user cannot be had, and shows the user's own tab. */
async function restartWithoutProfile(page: Page) {
  const profile = '**/auth/me*'
  await page.route(profile, (route) => route.fulfill({ json: { code: 500, message: 'Busy' } }))
  await page.reload()
  await button(page, 'Me').click()
  await says(page, 'Sign in now')
  await page.unroute(profile)
}

test('a user whose profile could not be had at the start need not sign in again', async () => {
  const app = await startApp()
  const page = await app.openAs('timur@example.com', SHELL)
  await restartWithoutProfile(page)
  await page.context().setOffline(true)
  await page.context().setOffline(false)
  await says(page, 'timur@example.com')

  await restartWithoutProfile(page)
  await button(page, 'Cart').click()
  await onTop(page).locator('[aria-current=page]', { hasText: 'Cart' }).waitFor()
})
