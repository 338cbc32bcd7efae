/*
 * Tests how a buyer pays by bank transfer: he orders on the checkout page, sends photos of
 * receipts in the sheet that opens, and learns what the platform makes of them. Both tests first
 * bring the order numbers to the point where Timur's next order gets its first receipts rejected.
 * After that the page is used as the buyer would, while the dealer acts through the API and
 * app.pass gives the platform time to review. The order matters: receipts must be shown as under
 * review before time is passed.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import type { CheckoutItem } from '../../src/api/checkout'
import { startApp, type App } from './app'
import { DEALER, TIMUR } from './people'
import { button, isAt, ownClipboard, pickFiles, says } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

const CHECKOUT = '/pages/buyer/order/down/down'
const ORDER = '/pages/buyer/order/detail/detail'

/** The platform questions the first receipts of every third order: this leads to the one before it. */
async function orderUpToTheThird(app: App) {
  const marina = app.signIn('marina@example.com')
  const addressId = (await marina('GET /user/partner/addresses')).list[0]!.id
  const inspection: CheckoutItem = {
    ...{ itemType: 'service', itemId: 1, qty: 1, currency: 'CNY', addressId },
    ...{ channel: 'bank_transfer', remark: '' },
  }
  // The remainder of 0 is 0, so at least one order is placed even if the last number was already
  // right. If the first new order is number 6, then 7 and 8 follow, the loop ends as 8 % 3 is 2,
  // and the next order is number 9.
  for (let orderId = 0; orderId % 3 !== 2;) {
    const { results } = await marina('POST /user/buyer/v2/checkout/submit', { items: [inspection] })
    orderId = results[0]!.orderId
  }
}

/**
 * Waits for the count, so that the receipts are not submitted before both pictures have been taken
 * in.
 */
async function pickReceipts(page: Page) {
  await pickFiles(button(page, 'Add photo'), ['docs/home.png', 'docs/car.png'])
  await says(page, '2 selected (up to 5)')
}

/**
 * A page of one entry, so this is the order Timur has just placed, provided that nobody orders for
 * him in between. raisePrice needs it to exist already.
 */
const newestOrder = async (app: App) =>
  (await app.signIn(TIMUR)('GET /user/buyer/v2/orders', { page: 1, pageSize: 1 })).list[0]!

/** The dealer asks another price for what Timur has ordered last. */
async function raisePrice(app: App) {
  const order = await newestOrder(app)
  const dealer = app.signIn(DEALER)
  const { id, items } = await dealer('GET /user/dealer/v2/orders/:id', { id: order.id })
  // The price is set for a row of the order, so it takes itemRowId and not the number of the
  // service.
  const price = { itemId: items[0]!.itemRowId, unitPrice: 9999, amount: 9999 }
  await dealer('PUT /user/dealer/v2/orders/:id/price', { id }, price)
}

/** Closed and opened again, the sheet tells how the payment stands by now. */
async function openAgain(page: Page) {
  await button(page, 'Close').click()
  await button(page, 'Submit order').click()
}

test('a buyer copies where to transfer, sends receipts, and sends better ones after a rejection', async () => {
  const app = await startApp()
  await orderUpToTheThird(app)
  const page = await app.openAs(TIMUR, `${CHECKOUT}?id=1&type=service`)
  await page.clock.install()
  await page.reload()
  await ownClipboard(page)
  await button(page, 'Submit order').click()
  await onTop(page).getByRole('button', { name: 'Account no.' }).click()
  await tells(page, 'Copied')
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe('5710 0000 1866 0156')

  // What does not get through has to be picked again, and nobody is told otherwise.
  await pickReceipts(page)
  // Aborted uploads must empty the selection and bring back the first request for a receipt,
  // without any word of success.
  await page.route('**/oss/upload*', (route) => route.abort())
  await button(page, 'Submit receipt').click()
  await says(page, 'Upload the payment receipt after the transfer')
  expect(await page.getByText('Receipt submitted').count()).toBe(0)
  await page.unroute('**/oss/upload*')

  // Nobody proves a payment of another sum than he has seen.
  await pickFiles(button(page, 'Add photo'), {
    ...{ name: 'receipt.png', mimeType: 'image/png', buffer: Buffer.from('no picture') },
  })
  // The bytes are no picture although name and type say so, which means that the content is looked
  // at when the file is picked.
  await tells(page, 'This photo cannot be opened, please choose another one')
  await pickReceipts(page)
  // Changed behind the back of the open sheet, which still shows the old sum. The first press must
  // therefore send nothing for review.
  await raisePrice(app)
  await button(page, 'Submit receipt').click()
  await tells(page, 'The price has changed')
  await says(page, '¥9,999')
  // Unlike after the failed upload, the two photos stay selected, and a second press under the new
  // price is enough.
  await says(page, '2 selected (up to 5)')
  await button(page, 'Submit receipt').click()
  await says(page, 'Receipt submitted (2), pending review')
  app.pass(15)
  await openAgain(page)
  await says(page, 'Rejection reason: the amount cannot be read')

  await pickReceipts(page)
  await button(page, 'Submit receipt').click()
  await says(page, 'Under review')
  // An open sheet follows by itself.
  app.pass(15)
  // The sheet stays open this time. Its timer has to fetch the result, after the backend was moved
  // on and without openAgain.
  await page.clock.runFor(18_000)
  await says(page, 'This payment order is closed')
  expect(await button(page, 'Add photo').count()).toBe(0)
})

test('who has sent money for an order that is cancelled keeps the receipt, and is told whom to write to', async () => {
  const app = await startApp()
  await orderUpToTheThird(app)
  const page = await app.openAs(TIMUR, `${CHECKOUT}?id=1&type=service`)
  await button(page, 'Submit order').click()
  await pickReceipts(page)
  await button(page, 'Submit receipt').click()
  await says(page, 'Under review')
  // Enough for the first receipts to be rejected, so the order is cancelled while money may
  // already be on its way.
  app.pass(15)
  const { id } = await newestOrder(app)
  const reason = 'Fully booked'
  await app.signIn(DEALER)('POST /user/dealer/v2/orders/:id/cancel', { id }, { reason })

  // Replaces everything from the hash on, so the address of the app stays and only its page
  // changes.
  await page.goto(page.url().replace(/#.*/, `#${ORDER}?id=${id}`))
  await says(page, 'If you have already sent money, please contact support')
  const receipts = onTop(page).locator('div', { hasText: /^Receipts not accepted/ })
  // Two receipts were sent, and both must still be listed although they were rejected and the
  // order is gone.
  await expect.poll(() => receipts.getByRole('listitem').count()).toBe(2)
  await button(page, 'Contact platform').click()
  await isAt(page, '/pages/buyer/contact/contact')
})
