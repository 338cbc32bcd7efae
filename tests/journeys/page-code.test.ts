/*
 * Tests what becomes of the app when the script of a page cannot be loaded or comes late. Routes
 * on the names of the built assets abort or hold one script, and updateServer makes the app's
 * address answer as a newer build would. A failed script together with a newer build leads to a
 * restart of the whole app, except where typed text would be lost. Promises for browser events are
 * made before the tap that causes them and awaited after it, or the event could pass unseen.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { startApp } from './app'
import { holdAnswers } from './network'
import { DEALER } from './people'
import { button, field, says } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

/**
 * Begins with the hash sign because it is assigned to location.hash, which changes the page
 * without loading the document again.
 */
const SHELL = '#/pages/buyer/shell/shell'

/** Has the server send another build: the address of the app stands for it, since its scripts have other names. */
const updateServer = (page: Page, url: string) =>
  page.route(`${url}/`, (route) =>
    route.request().resourceType() === 'fetch'
      ? route.fulfill({ body: '<html>' })
      : route.continue(),
  )

test('a page whose code is gone comes with the newer build of the app, but costs nothing that was typed', async () => {
  const app = await startApp()
  const dealer = await app.openAs(DEALER, '/pages/merchant/publish/publish')
  await dealer.route('**/assets/licence-*', (route) => route.abort())
  const title = field(dealer, 'Vehicle title')
  await title.fill('Half a listing')
  const openLicence = async () => {
    await onTop(dealer).getByText('Scan licence to fill VIN').click()
    // The button belongs to the notice that stands in for the missing page, so the load has failed
    // once when this returns.
    await button(dealer, 'Reload').waitFor()
  }
  await openLicence()
  await updateServer(dealer, app.url)
  const lost = dealer.waitForEvent('requestfailed')
  await button(dealer, 'Reload').click()
  // The script was asked for again and failed again. A newer build is there by now, yet the app
  // must not restart, for the title below is typed and not saved.
  await lost
  await dealer.goBack()
  expect(await title.inputValue()).toBe('Half a listing')
  // With the title empty nothing can be lost any more, and the same steps now lead to a restart.
  await title.fill('')

  await openLicence()
  // Unblocked before the press, since the licence page has to load its script after the restart.
  await dealer.unroute('**/assets/licence-*')
  const restart = dealer.waitForEvent('load')
  await button(dealer, 'Reload').click()
  await restart
  // The restart comes back to the licence page itself and not to the start of the app.
  await button(dealer, 'Choose from album').waitFor()
})

test('the preferences open after an update, and another language comes with it', async () => {
  const app = await startApp()
  const page = await app.open('/pages/common/legal/legal')
  await page.route('**/assets/prefs-panel-*', (route) => route.abort())
  // Nobody has tapped on "Preferences" yet: the shell asks for this script by itself, and the
  // failure must go by without harm.
  const lost = page.waitForEvent('requestfailed')
  await page.evaluate((hash) => (location.hash = hash), SHELL)
  await lost
  const openPreferences = async () => {
    await button(page, 'Me').click()
    await onTop(page).getByText('Preferences').click()
  }
  await openPreferences()
  // The server still has the same build, so a restart would not help and a message is all that
  // follows.
  await tells(page, 'Network error, please try again')

  await updateServer(page, app.url)
  const lostAgain = page.waitForEvent('requestfailed')
  const restart = page.waitForEvent('load')
  await openPreferences()
  await lostAgain
  // Lifted between the failed request and the restart, so that the new start finds the script.
  await page.unroute('**/assets/prefs-panel-*')
  await restart

  await openPreferences()
  // Only the first request for the Russian texts fails. The choice must still take effect, which
  // takes a second try.
  await page.route('**/assets/ru-*', (route) => route.abort(), { times: 1 })
  await page.getByText('Русский').click()
  await page.getByText('US dollar').click()
  await page.getByText('Confirm', { exact: true }).click()
  await button(page, 'Профиль').click()
  await says(page, 'Русский · Доллар США · Как в системе')
})

test('a page whose code is slow to come can be left meanwhile', async () => {
  const app = await startApp()
  const page = await app.open()
  await button(page, 'Cart').click()
  // Holds the script of the legal page until arrive is called, so its place is taken by a busy
  // one.
  const arrive = await holdAnswers(page, '**/assets/legal-*')
  const link = onTop(page).getByText('Privacy Policy')
  await link.click()
  await onTop(page).locator('[aria-busy]').waitFor()
  await button(page, 'Back').click()

  // Opened a second time while the first request is still pending. When the script arrives, it
  // must fill the page that is open now and leave nothing busy on top.
  await link.click()
  await button(page, 'Back').waitFor()
  arrive()
  await onTop(page).getByRole('heading', { name: 'Privacy Policy' }).waitFor()
  expect(await onTop(page).locator('[aria-busy]').count()).toBe(0)
})
