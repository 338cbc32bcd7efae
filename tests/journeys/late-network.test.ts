import { test } from 'vitest'
import { startApp } from './app'
import { button, field, says } from './screen'
import { onTop } from './visit'

const SHELL = '/pages/buyer/shell/shell'
const USER = 'timur@example.com'
const OUTAGE_MS = 20_000

test('a network that comes late brings the home without a tap', async () => {
  const app = await startApp()
  const page = await app.open('/pages/common/legal/legal')
  await page.route('**/api/**', (route) => route.abort())
  await page.evaluate((hash) => history.replaceState(null, '', hash), `#${SHELL}`)
  await page.clock.install()
  await page.reload()
  await page.clock.runFor(OUTAGE_MS)
  await page.unroute('**/api/**')
  await page.locator('.vehicle-card').first().waitFor()
})

test('a user whose profile could not be had at the start need not sign in again', async () => {
  const app = await startApp()
  const page = await app.openAs(USER, SHELL)
  const profile = '**/auth/me*'
  const restartWithoutProfile = async () => {
    await page.route(profile, (route) => route.fulfill({ json: { code: 500, message: 'Busy' } }))
    await page.reload()
    await button(page, 'Me').click()
    await says(page, 'Sign in now')
  }

  await restartWithoutProfile()
  await page.unroute(profile)
  await page.context().setOffline(true)
  await page.context().setOffline(false)
  await says(page, USER)

  await restartWithoutProfile()
  const asked = page.waitForResponse(profile)
  await button(page, 'Cart').click()
  await asked
  await field(page, 'Email').fill(USER)
  await page.goBack()
  // Still a guest, he is where he was before he asked for the cart.
  await says(page, 'Sign in now')
  await page.unroute(profile)
  await button(page, 'Cart').click()
  await onTop(page).locator('[aria-current=page]', { hasText: 'Cart' }).waitFor()
})
