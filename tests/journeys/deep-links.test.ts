/*
 * Opens the app with a `link` in its address and checks which page comes of it. The route stands
 * behind the "#", while the link comes in the query before it, so the two are checked apart.
 */
import { expect, test } from 'vitest'
import { startApp } from './app'
import { onTop } from './visit'

const shownUrl = (url: string) => new URL(url).hash

test('a link waits for the answer to the first card, opens its page once, and leads back home', async () => {
  const app = await startApp()
  const page = await app.open('', { 'velmor.locale': 'en' })
  await page.goto(`${app.url}/?link=${encodeURIComponent('velmor://open/ru/dealers/7')}`)
  await onTop(page).getByRole('button', { name: 'Agree', exact: true }).click()
  await expect.poll(() => shownUrl(page.url())).toBe('#/pages/buyer/dealer/detail/detail?id=7')
  // The link has to be gone from the address, or a reload would find it there again.
  expect(new URL(page.url()).search).toBe('')
  await page.goBack()
  await onTop(page).getByRole('button', { name: 'Cart', exact: true }).waitFor()
  expect(shownUrl(page.url())).toBe('#/pages/buyer/shell/shell')
})

test('a link opens none of the pages that only the app itself opens', async () => {
  const app = await startApp()
  const page = await app.open()
  // With the page's clock in hand, the second in which a page might still open passes at once.
  await page.clock.install()
  for (const path of ['/common/login/login', '/common/call/call?room=1', '/nowhere/nowhere']) {
    await page.goto(`${app.url}/?link=velmor://page/pages${path}`)
    await onTop(page).getByRole('button', { name: 'Cart', exact: true }).waitFor()
    // A link looks again and again whether there is a page to open above.
    await page.clock.runFor(1000)
    expect(shownUrl(page.url())).toBe('#/pages/buyer/shell/shell')
  }
})
