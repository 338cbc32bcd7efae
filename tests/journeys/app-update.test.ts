/*
 * Sets an update offer in the backend, starts the app and watches its dialog. A forced offer must
 * outlast reloads and every way out that is tried, an optional one stays away once put off until
 * its version changes, and without an offer the update page gives way to home.
 */
import { expect, test } from 'vitest'
import { setAppOffer } from '../../backend/platform/app-version'
import { startApp } from './app'
import { button, isAt } from './screen'

test('a forced update cannot be left, and comes back with every start', async () => {
  const app = await startApp()
  setAppOffer(app.backend, { kind: 'forced', version: '9.0.0', notes: 'Safer payments' })
  const page = await app.open('/pages/buyer/shell/shell')
  const dialog = page.getByRole('alertdialog', { name: 'Update required to continue' })
  await dialog.getByText('Safer payments').waitFor()
  await page.reload()
  await dialog.getByText('Safer payments').waitFor()
  // The only button is the one that updates; there is none to put it off.
  expect(await dialog.getByRole('button').count()).toBe(1)

  // Nothing is checked right after these three: had one of them closed the dialog, the click on
  // Update below would find no button.
  await page.touchscreen.tap(20, 20)
  await page.keyboard.press('Escape')
  await page.goBack()
  // Also after it has led to the shop: a dialog on its way out takes no tap.
  for (let time = 0; time < 2; time++) {
    // The wait begins before the click, since a window that opens sooner would be missed.
    const shop = page.waitForEvent('popup')
    await dialog.getByRole('button', { name: 'Update', exact: true }).click()
    await (await shop).close()
  }
})

test('an update that was put off is offered again only with the next version', async () => {
  const app = await startApp()
  const offer = (version: string) =>
    setAppOffer(app.backend, { kind: 'optional', version, notes: '' })
  offer('9.0.0')
  const page = await app.open('/pages/buyer/shell/shell')
  const dialog = page.getByRole('alertdialog', { name: 'New version available' })
  await dialog.getByRole('button', { name: 'Later', exact: true }).click()
  await dialog.waitFor({ state: 'detached' })
  await button(page, 'Cart').waitFor()

  // A check follows another only after a while.
  const restart = async () => {
    // Without the time of the last check, the reload asks the backend again. Waiting for the
    // answer gives meaning to a dialog that then fails to show.
    await page.evaluate(() => localStorage.removeItem('velmor.appUpdateCheckedAt'))
    const checked = page.waitForResponse(/app-version/)
    await page.reload()
    await checked
  }
  await restart()
  // Under an offer, the app would take no tap.
  await button(page, 'Cart').click()
  await isAt(page, '/pages/common/login/login')
  expect(await dialog.count()).toBe(0)
  offer('9.1.0')
  await restart()
  await dialog.waitFor()
})

test('without an update, its page leads home', async () => {
  const app = await startApp()
  const page = await app.open('/pages/common/app-update/app-update')
  await button(page, 'Cart').waitFor()
})
