/*
 * Starts the app, or opens a page, while something is missing: the whole API, a script, a
 * stylesheet, the fonts, or a single call that hangs or fails. Each test sets up the disturbance
 * first, then reloads or changes the hash, and waits for the page to recover without a tap on a
 * retry button. Where the reload must land on another page, the address is swapped beforehand with
 * history.replaceState. The tests for a missing profile share restartWithoutProfile, whose
 * returned function ends the outage.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { startApp } from './app'
import { cutNetwork, holdAnswers, restoreNetwork } from './network'
import { ALEXEY, DEALER, TIMUR } from './people'
import { button, isAt, says } from './screen'
import { onTop } from './visit'

const SHELL = '/pages/buyer/shell/shell'
const MERCHANT_SHELL = '/pages/merchant/shell/shell'
const OUTAGE_MS = 20_000

test('a network that comes late brings the home without a tap', async () => {
  const app = await startApp()
  const page = await app.open('/pages/common/legal/legal')
  await page.route('**/api/**', (route) => route.abort())
  // replaceState changes the address without a hashchange event, so the app moves to the shell
  // only with the reload below.
  await page.evaluate((hash) => history.replaceState(null, '', hash), `#${SHELL}`)
  // The clock is replaced before the reload, so that the timers of the new start run on it.
  await page.clock.install()
  await page.reload()
  // Fires the timers of 20 seconds without waiting that long, while all calls still fail.
  await page.clock.runFor(OUTAGE_MS)
  await page.unroute('**/api/**')
  await page.locator('.vehicle-card').first().waitFor()
})

test.each(['**/index-*.js', '**/start-*.css'])(
  'a start that loses %s begins anew',
  async (part) => {
    const app = await startApp()
    const page = await app.open(SHELL)
    // With times set to 1 only the first matching request fails, and a second try gets the real
    // part.
    await page.route(part, (route) => route.abort(), { times: 1 })
    // The wait begins before the reload, since a failure that comes during it would otherwise be
    // missed.
    const lost = page.waitForEvent('requestfailed')
    await page.reload()
    await lost
    // This property has a value only once a stylesheet that sets it is applied, so it shows that
    // the styles arrived after all.
    const hasStyles = () =>
      page.evaluate(() => getComputedStyle(document.body).getPropertyValue('--accent') !== '')
    await expect.poll(hasStyles).toBe(true)
    await page.locator('.vehicle-card').first().waitFor()
  },
)

test('icons whose font was lost on the way come a little later', async () => {
  const app = await startApp()
  const page = await app.open(SHELL)
  // The first two font requests fail, and the check below asks for both icon families.
  await page.route('**/*.ttf', (route) => route.abort(), { times: 2 })
  const lost = page.waitForEvent('requestfailed')
  await page.reload()
  await lost
  const areThere = () =>
    page.evaluate(() =>
      ['nuv-icons', 'velmor-icons'].every((family) => document.fonts.check(`1em ${family}`)),
    )
  await expect.poll(areThere).toBe(true)
})

test('the preferences open while another call hangs', async () => {
  const app = await startApp()
  const page = await app.open(SHELL)
  // The function that would release the answers is not kept, so the rates hang until the test
  // ends.
  await holdAnswers(page, '**/fx-rates*')
  await page.reload()
  await button(page, 'Me').click()
  await onTop(page).getByText('Preferences').click()
  // Shorter than any call lasts.
  await page.getByText('Русский').waitFor({ timeout: 30_000 })
})

/** Starts the app anew while the backend cannot tell who is signed in; the function that this gives ends that. */
async function restartWithoutProfile(page: Page) {
  const profile = '**/auth/me*'
  await page.route(profile, (route) => route.fulfill({ json: { code: 500, message: 'Busy' } }))
  // Listening starts before the reload and ends with the failed answer, so callers go on only when
  // the app has really been refused.
  const asked = page.waitForResponse(profile)
  await page.reload()
  await asked
  // Removing the route lets later calls through but sends none. Cutting and restoring the line
  // gives the page a moment at which to ask again.
  return async () => {
    await page.unroute(profile)
    await cutNetwork(page)
    await restoreNetwork(page)
  }
}

test('a buyer whose profile does not come at the start is no guest', async () => {
  const app = await startApp()
  const page = await app.openAs(TIMUR, SHELL)
  const letProfile = await restartWithoutProfile(page)
  await button(page, 'Me').click()
  // The card has to show that it is still waiting, not the invitation that a guest would see.
  await onTop(page).locator('.session-card[aria-busy=true]').waitFor()
  // A guest would be sent to the login here, as a tap on the cart does for him.
  await button(page, 'Cart').click()
  await onTop(page).locator('[aria-current=page]', { hasText: 'Cart' }).waitFor()
  await button(page, 'Me').click()
  // What needs no account is there all the same.
  await onTop(page).getByText('Settings').click()
  await button(page, 'Log out').waitFor()
  await letProfile()
  await says(page, TIMUR)
  await page.goBack()
  await says(page, TIMUR)
})

test('a dealer whose profile does not come at the start stays in the shop', async () => {
  const app = await startApp()
  const page = await app.openAs(DEALER, MERCHANT_SHELL)
  const letProfile = await restartWithoutProfile(page)
  await button(page, 'Orders').click()
  const orders = onTop(page).locator('.merchant-orders')
  await orders.locator('.skeleton').first().waitFor()
  // count() does not wait, so the skeleton is awaited first; on a page that has not been drawn yet
  // the count would be 0 too.
  expect(await orders.getByText('No permission').count()).toBe(0)
  await letProfile()
  await orders.locator('.order-card').first().waitFor()
  await isAt(page, MERCHANT_SHELL)
})

/**
 * The HTTP status stays 200, because fulfill uses that by default. Only the code in the body tells
 * of the failure.
 */
const BUSY = { json: { code: 500, message: 'Busy' } }

// Each row gives the title, the page, the call that fails and the button that is there only when
// the page is whole.
test.each([
  ['a notice', '/pages/common/message/notice/notice', '**/buyer/v2/orders/*', 'View order'],
  ['a chat', '/pages/common/message/chat/chat', '**/conversations?*', 'More'],
])('%s is whole after a call that fails once', async (_, path, address, name) => {
  const app = await startApp()
  const buyer = app.signIn(ALEXEY)
  // The ids come from the backend's own lists, and both are put into one address that serves
  // either case.
  const [notice] = (await buyer('GET /user/notifications', { page: 1, pageSize: 1, cat: 'trade' }))
    .list
  const [chat] = (await buyer('GET /user/conversations', { page: 1, pageSize: 1 })).list
  const page = await app.openAs(ALEXEY, '/pages/common/legal/legal')
  let failed = 0
  // The counter is read before it goes up: the first call sees 0 and gets the failure, the second
  // sees 1 and passes. A count above 1 at the end therefore proves a second try.
  await page.route(address, (route) => (failed++ ? route.continue() : route.fulfill(BUSY)))
  const url = `#${path}?id=${notice!.id}&conversationId=${chat!.id}`
  await page.evaluate((hash) => history.replaceState(null, '', hash), url)
  await page.reload()
  await button(page, name).waitFor()
  expect(failed).toBeGreaterThan(1)
})

test('a ranking that fails comes as soon as it can, and those that came wait for nothing', async () => {
  const app = await startApp()
  const page = await app.open('/pages/common/legal/legal')
  let isBusy = true
  await page.route('**/series/rank?*new_energy*', (route) =>
    isBusy ? route.fulfill(BUSY) : route.continue(),
  )
  // Setting the hash moves the running app, so the route above is already in place when the
  // rankings are asked for.
  await page.evaluate(() => (location.hash = '/pages/buyer/vehicle/search/search'))
  const cards = onTop(page).locator('.rank-card')
  // Four of the five cards must come while the fifth still fails, so none may wait for the whole
  // set.
  await expect.poll(() => cards.count()).toBe(4)
  isBusy = false
  await expect.poll(() => cards.count()).toBe(5)
})
