import { expect, test } from 'vitest'
import { startApp } from './app'
import { holdAnswers } from './network'
import { button } from './screen'
import { onTop } from './visit'

const LEGAL = '#/pages/common/legal/legal'

test('a page whose code is gone comes with the newer build of the app', async () => {
  const app = await startApp()
  const page = await app.open()
  await button(page, 'Cart').waitFor()
  await page.route('**/assets/legal-*', (route) => route.abort())
  await page.evaluate((hash) => (location.hash = hash), LEGAL)
  await button(page, 'Reload').waitFor()

  // The address of the page itself stands for the new build: its scripts have other names.
  await page.route(`${app.url}/`, (route) =>
    route.request().resourceType() === 'fetch'
      ? route.fulfill({ body: '<html>' })
      : route.continue(),
  )
  await page.unroute('**/assets/legal-*')
  const restart = page.waitForEvent('load')
  await button(page, 'Reload').click()
  await restart
  await onTop(page).getByRole('heading', { name: 'Privacy Policy' }).waitFor()
  expect(page.url()).toContain(LEGAL)
})

test('a page whose code is slow to come can be left meanwhile', async () => {
  const app = await startApp()
  const page = await app.open()
  await button(page, 'Cart').click()
  const arrive = await holdAnswers(page, '**/assets/legal-*')
  const link = onTop(page).getByText('Privacy Policy')
  await link.click()
  await onTop(page).locator('[aria-busy]').waitFor()
  await button(page, 'Back').click()

  await link.click()
  await button(page, 'Back').waitFor()
  arrive()
  await onTop(page).getByRole('heading', { name: 'Privacy Policy' }).waitFor()
  expect(await onTop(page).locator('[aria-busy]').count()).toBe(0)
})
