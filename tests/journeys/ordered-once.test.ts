/*
 * Checks that one wish to buy makes one order, even if the reply is lost, several checkouts are
 * open or the buyer returns to one. Most tests place an order whose reply never comes, order
 * again, and compare what the backend holds with what was meant. The watcher made by watchOrders
 * has to exist before the first tap, as it reports just what was added since. A repeated tap
 * should lead back to the unpaid order, while another quantity, or an order that is cancelled,
 * calls for a new one.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { startApp, type App } from './app'
import { loseReply } from './network'
import { TIMUR } from './people'
import { button, isAt, says } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

/**
 * The units read as kind, item and quantity: service:1:3 is ordered as 1×3.
 */
const checkoutOf = (units: string) => `/pages/buyer/order/down/down?units=${units}`

/** Opens another checkout above what is open. */
async function openCheckout(page: Page, units: string) {
  // Only the hash changes, so the page is not loaded anew: the app keeps what it holds in memory,
  // and the earlier checkout stays one step back.
  await page.evaluate((url) => (location.hash = url), checkoutOf(units))
  await isAt(page, checkoutOf(units))
}

/** Orders, and is led to the payment. */
async function order(page: Page) {
  // By key: of two taps at one place, with a sheet that goes between them, a quick second one counts for nothing.
  await button(page, 'Submit order').press('Enter')
  await says(page, 'Amount due')
}

async function closeSheet(page: Page) {
  await button(page, 'Close').click()
  await onTop(page).getByRole('dialog').waitFor({ state: 'hidden' })
}

/** The order arrives, its reply does not. */
async function orderUnheard(page: Page) {
  // Set before the tap. It loses one reply only, so a later attempt on the same page is answered.
  await loseReply(page, '/checkout/submit')
  await button(page, 'Submit order').click()
  await tells(page, 'Network error, please try again later')
}

/** Tells of each new order what was bought: `['1×3']` are three of service 1. */
async function watchOrders(app: App) {
  const buyer = app.signIn(TIMUR)
  const list = async () =>
    (await buyer('GET /user/buyer/v2/orders', { page: 1, pageSize: 20 })).list.map(({ id }) => id)
  // Orders the buyer had earlier are remembered here and left out of each later report.
  const before = await list()
  return async () => {
    // The ids are sorted as numbers, so the result does not depend on the order of the list.
    const ids = (await list()).filter((id) => !before.includes(id)).sort((a, b) => a - b)
    const orders = await Promise.all(
      ids.map((id) => buyer('GET /user/buyer/v2/orders/:id', { id })),
    )
    return orders.map(({ items }) =>
      items.map(({ itemId, quantity }) => `${itemId}×${quantity}`).join(),
    )
  }
}

test('three are ordered where the reply to the order of one was lost', async () => {
  const app = await startApp()
  const ordered = await watchOrders(app)
  const page = await app.openAs(TIMUR, checkoutOf('service:1:1'))
  await orderUnheard(page)
  await openCheckout(page, 'service:1:3')
  await order(page)
  await says(page, '¥2,040')
  // Both remain: the lost order of one must not be taken for the order of three.
  expect(await ordered()).toEqual(['1×1', '1×3'])
})

test('an order whose reply was lost is found again behind a later one', async () => {
  const app = await startApp()
  const ordered = await watchOrders(app)
  const page = await app.openAs(TIMUR, checkoutOf('service:1:1'))
  await orderUnheard(page)
  await openCheckout(page, 'service:2:1')
  await order(page)
  // Back to the units of the lost order, with a newer order of service 2 in between. No third
  // order may come of it.
  await openCheckout(page, 'service:1:1')
  await order(page)
  expect(await ordered()).toEqual(['1×1', '2×1'])
})

test('of two open checkouts each knows its own order', async () => {
  const app = await startApp()
  const ordered = await watchOrders(app)
  const first = await app.openAs(TIMUR, checkoutOf('service:1:1'))
  // A page of the same context shares cookies and local storage with the first, but has its own
  // session storage.
  const second = await first.context().newPage()
  await second.goto(`${app.url}/#${checkoutOf('service:1:1')}`)
  // The first round makes one order in each page; the second must find them again, so four taps
  // leave two orders.
  for (const page of [first, second, first, second]) {
    await page.bringToFront()
    await order(page)
    await closeSheet(page)
  }
  // The one above another, too.
  await openCheckout(second, 'service:2:1')
  await order(second)
  await second.goBack()
  await isAt(second, checkoutOf('service:1:1'))
  // The checkout below still knows its order after the one above it was used, so the list gains
  // only 2×1.
  await order(second)
  expect(await ordered()).toEqual(['1×1', '1×1', '2×1'])
})

test('who buys the same again is not led to an order that is paid or cancelled by now', async () => {
  const app = await startApp()
  const ordered = await watchOrders(app)
  const buyer = app.signIn(TIMUR)
  const page = await app.openAs(TIMUR, checkoutOf('service:1:1'))
  await orderUnheard(page)
  // Looked up through the API, as the page never got the reply to it.
  const [cancelled] = (await buyer('GET /user/buyer/v2/orders', { page: 1, pageSize: 1 })).list
  await buyer('POST /user/buyer/v2/orders/:id/cancel', { id: cancelled!.id }, { reason: '' })
  await openCheckout(page, 'service:1:1')
  await order(page)
  expect(await onTop(page).getByText('This payment order is closed').count()).toBe(0)
  expect(await ordered()).toEqual(['1×1', '1×1'])

  // The new one is his to pay, also at a further tap; once it is paid, that leads to the order.
  await closeSheet(page)
  await order(page)
  // Marks the payment as paid in the table, without going through a payment.
  app.backend.db.run("update payments set status = 'PAID' where status = 'PENDING'")
  await closeSheet(page)
  // The helper order() can't be used here: it waits for the amount due, but this tap leads to the
  // order's page.
  await button(page, 'Submit order').press('Enter')
  await isAt(page, '/pages/buyer/order/detail/detail')
  expect(await ordered()).toEqual(['1×1', '1×1'])
})

test('an order whose reply was lost is found again, though its buyer’s profile came later than that', async () => {
  const app = await startApp()
  const ordered = await watchOrders(app)
  const page = await app.openAs(TIMUR, checkoutOf('service:1:1'))
  const profile = '**/auth/me*'
  // The failure is in the body, while the HTTP status is 200, Playwright's default for fulfill.
  await page.route(profile, (route) => route.fulfill({ json: { code: 500, message: 'Busy' } }))
  // Makes the app start again with the profile call already failing, so the order below is sent
  // before the profile is known.
  await page.reload()
  await loseReply(page, '/checkout/submit')
  await button(page, 'Submit order').click()
  await page.unroute(profile)
  await page.waitForResponse(profile)
  await tells(page, 'Network error, please try again later')
  await order(page)
  // The tap after the profile arrived must find the first order, not add a second.
  expect(await ordered()).toEqual(['1×1'])
})
