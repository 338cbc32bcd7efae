/*
 * Walks a buyer through the life of a used-car order in a browser and compares what the pages show
 * with what the backend holds. A test starts its own app, finds an order in the state it needs or
 * submits a new one, and opens the page on it. Two clocks are in play: app.pass moves the backend
 * on, so that dealer, platform and carrier act, and page.clock moves the timers with which the
 * page asks for news. The backend has to move first, or the page would fetch the old state again.
 * Calls made through app.signIn go past the page and serve as the other phone or as proof.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import type { CheckoutItem } from '../../src/api/checkout'
import type { OrderStatus } from '../../src/api/order-status'
import { startApp, type App } from './app'
import { cutNetwork, holdAnswers, loseReply, restoreNetwork } from './network'
import { ALEXEY } from './people'
import { button, field, inReach, isAt, isIdle, pickFiles, says } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

const ORDER = '/pages/buyer/order/detail/detail'
const ORDERS = '/pages/buyer/order/list/list'
const PHOTO = 'docs/car.png'
/**
 * Made in memory, with nothing but the eight bytes of a PDF header. The contract upload accepts
 * it, while it answers PHOTO with "PDF only".
 */
const SCAN = { name: 'scan.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') }

/** The newest of Alexey's cars in this state. */
async function carIn(app: App, status: OrderStatus) {
  // The filter leaves one state and one kind of order, and the first entry is taken. If the sample
  // data hold no such order, list[0] is undefined, and the caller fails as soon as it reads id or
  // orderNo.
  const query = { page: 1, pageSize: 20, status, orderType: 'used_car' }
  return (await app.signIn(ALEXEY)('GET /user/buyer/v2/orders', query)).list[0]!
}

/** An order in the tab in sight: the next one may hold it, too. */
const cardOf = (page: Page, orderNo: string) =>
  inReach(page, onTop(page).getByRole('article').filter({ hasText: orderNo }))

/** What the bar at the bottom offers. */
const barOf = (page: Page) => onTop(page).locator('.bottom-bar button').allInnerTexts()

/**
 * A section is found by the heading inside it. The title matches as part of a heading and without
 * regard to case, so a short title must not occur in the heading of another section on the page.
 */
const part = (page: Page, title: string) =>
  onTop(page)
    .locator('section')
    .filter({ has: page.getByRole('heading', { name: title }) })

/**
 * Draws one zigzag stroke by raw touch events. Step 0 lies at 40, 60 within the canvas, step 4 at
 * 76, 88, step 5 at 85, 60 and step 19 at 211, 88, so the canvas must be larger than that for the
 * whole stroke to land on it.
 */
async function sign(page: Page) {
  const { x, y } = (await onTop(page).locator('canvas').boundingBox())!
  // Playwright's own touchscreen can only tap. A stroke needs the DevTools protocol, which ties
  // this helper to Chromium.
  const touch = await page.context().newCDPSession(page)
  // Without a step the list of points is empty, as the protocol demands for touchEnd.
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', step?: number) =>
    touch.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: step === undefined ? [] : [{ x: x + 40 + 9 * step, y: y + 60 + 7 * (step % 5) }],
    })
  await send('touchStart', 0)
  for (let step = 1; step < 20; step++) await send('touchMove', step)
  await send('touchEnd')
}

test('a car comes from its contract to its buyer, who signs, pays and follows it', async () => {
  const app = await startApp()
  const { id } = await carIn(app, 'PENDING_CONTRACT')
  const page = await app.openAs(ALEXEY, `${ORDER}?id=${id}`)
  // The clock is installed before the reload, so that the timers which the page sets while it
  // starts are already under the test's control.
  await page.clock.install()
  await page.reload()
  /** Others do their part, and the page looks for news. */
  const wait = async (seconds: number) => {
    // The backend moves first. The 18 seconds of page time after it must cover the pause between
    // two questions of the page, or the steps below would wait for news that nobody fetches.
    app.pass(seconds)
    await page.clock.runFor(18_000)
  }

  await says(page, 'Contract to sign')
  await says(page, 'Unless both sides have signed, the order will be cancelled on')
  // The comparison includes the order of the buttons, and it is polled because the bar follows the
  // state of the order with a delay.
  await expect
    .poll(() => barOf(page))
    .toEqual(['Contact seller', 'Cancel order', 'Upload contract'])

  // The contract by hand …
  await button(page, 'Upload contract').click()
  await isIdle(button(page, 'Open original').last())
  await button(page, 'Sign contract').click()
  // The canvas is still empty here, so the press has to be turned down before any signature is
  // sent.
  await button(page, 'Confirm & sign').click()
  await tells(page, 'Please sign by hand first')
  await sign(page)
  // Set up after the stroke and just before the press, so that it is the answer to this signature
  // that gets lost. The next try then meets a contract which the server already holds as signed,
  // and still has to end well.
  await loseReply(page, '/contract/sign')
  await button(page, 'Confirm & sign').click()
  await tells(page, 'Network error, please try again later')
  // Drawn once more, it is signed all the same.
  await sign(page)
  await button(page, 'Confirm & sign').click()
  await tells(page, 'Signed successfully')
  await page.goBack()
  // One of three contracts is done. The other two do not keep the buyer from going on.
  await part(page, 'Contracts').getByText('1/3 signed').waitFor()

  // … and the invoice on paper.
  await part(page, 'Contracts').getByRole('button', { name: 'Upload', exact: true }).click()
  await isIdle(button(page, 'Open original').last())
  // A contract has two ways to be signed: the first was drawn on the screen, this one is uploaded
  // as a scan, which waits for the platform's seal.
  await pickFiles(button(page, 'Upload signed contract').last(), SCAN)
  await onTop(page).getByText('Uploaded, awaiting platform seal').waitFor()
  await button(page, 'Close').click()
  await says(page, 'Waiting for the dealer to sign')
  // "Upload contract" has gone from the bar, since the next move is the dealer's, but the order
  // can still be cancelled. Once payment is asked for, "Cancel order" is gone as well.
  await expect.poll(() => barOf(page)).toEqual(['Contact seller', 'Cancel order'])

  // The platform asks for the money, and finds the first receipt unreadable.
  await wait(60)
  await says(page, 'Awaiting payment confirmation')
  await expect.poll(() => barOf(page)).toEqual(['Contact seller', 'View payment'])
  // Used twice, because a rejected receipt is replaced by the same steps. It returns only when
  // "Under review" is shown, so the backend has the receipt before wait lets the platform judge
  // it.
  const pay = async () => {
    await pickFiles(button(page, 'Upload payment receipt').last(), PHOTO)
    await button(page, 'Submit receipt').click()
    await part(page, 'Payment').getByText('Under review').waitFor()
  }
  await pay()
  await wait(15)
  await part(page, 'Payment').getByText('Rejected').waitFor()
  await says(page, 'the amount cannot be read')
  await pay()
  await wait(15)
  // Exact, since a loose match would also accept a longer text that merely contains the word.
  await part(page, 'Payment').getByText('Paid', { exact: true }).waitFor()
  await expect.poll(() => barOf(page)).toEqual(['Contact seller'])

  // A locator is looked up anew at each use, so the same constant counts the stops as they are
  // added.
  const stops = part(page, 'Tracking').getByRole('listitem')
  // Counted from the payment, the backend has moved on by 40 seconds at the first stop, by 80 when
  // there is more than one, and by 200 when the car can be received.
  await wait(40)
  await expect.poll(() => stops.count()).toBe(1)
  await expect.poll(() => barOf(page)).toEqual(['Contact seller', 'Track shipment'])
  await wait(40)
  await expect.poll(() => stops.count()).toBeGreaterThan(1)
  await wait(120)
  // On arrival the order of the buttons changes too: tracking now comes before the seller, and the
  // new step is last.
  const atTheEnd = ['Track shipment', 'Contact seller', 'Confirm receipt']
  await expect.poll(() => barOf(page)).toEqual(atTheEnd)

  await button(page, 'Confirm receipt').click()
  // The bar has a button of the same name, so the search is kept to the dialog.
  await onTop(page)
    .getByRole('alertdialog')
    .getByRole('button', { name: 'Confirm receipt' })
    .click()
  await tells(page, 'Receipt confirmed')
  await says(page, 'Thank you for your trust, see you next time')
  await expect.poll(() => barOf(page)).toEqual(['Contact seller'])
})

test('a buyer cancels an order that its dealer has not confirmed', async () => {
  const app = await startApp()
  const { id, orderNo } = await carIn(app, 'PENDING_PAYMENT')
  const page = await app.openAs(ALEXEY, ORDERS)
  const card = cardOf(page, orderNo)
  await card.getByRole('button', { name: 'Cancel order' }).click()
  const reason = onTop(page).getByRole('alertdialog').getByRole('textbox')
  await reason.fill('Found a nearer one')
  // Cut when the reason is already typed. The failed request must leave both the dialog and its
  // text in place.
  await cutNetwork(page)
  await button(page, 'Confirm cancel').click()
  await tells(page, 'Network')
  await restoreNetwork(page)
  // A click waits until the field can really be reached, so it shows that the dialog is still
  // usable and not just present.
  await reason.click()
  expect(await reason.inputValue()).toBe('Found a nearer one')
  await button(page, 'Confirm cancel').click()
  await tells(page, 'Order cancelled')
  await card.getByText('Cancelled', { exact: true }).waitFor()
  await expect.poll(() => card.getByRole('button').allInnerTexts()).toEqual(['View details'])
  // Asks the backend itself, as the card alone could show a cancellation that never arrived there.
  expect((await app.signIn(ALEXEY)('GET /user/buyer/v2/orders/:id', { id })).status).toBe(
    'CANCELLED',
  )
})

test('a receipt that was confirmed on another phone is no longer asked about', async () => {
  const app = await startApp()
  const { id, orderNo } = await carIn(app, 'DELIVERED')
  const page = await app.openAs(ALEXEY, `${ORDER}?id=${id}`)
  await button(page, 'Confirm receipt').click()
  await onTop(page).getByRole('alertdialog').getByText(orderNo).waitFor()
  // Comes after the dialog is open: the page still believes that the receipt is to be confirmed,
  // and its own request is then the second one.
  await app.signIn(ALEXEY)('POST /user/buyer/v2/orders/:id/confirm-delivery', { id })
  await onTop(page)
    .getByRole('alertdialog')
    .getByRole('button', { name: 'Confirm receipt' })
    .click()
  await tells(page, 'The order is already completed')
  // The refusal closes the dialog as a success would, because the order has reached the state the
  // buyer wanted.
  await onTop(page).getByRole('alertdialog').waitFor({ state: 'detached' })
  await says(page, 'Thank you for your trust, see you next time')
})

test('a buyer asks for help with photos, which get through at the second try', async () => {
  const app = await startApp()
  const { id } = await carIn(app, 'DELIVERED')
  const page = await app.openAs(ALEXEY, `${ORDER}?id=${id}`)
  await button(page, 'Refunds & after-sales').click()
  await button(page, 'Send').click()
  await tells(page, 'Please describe your issue first')
  await field(page, 'Describe your issue').fill(' The door is scratched. ')
  // The same picture twice counts as two photos. The second "Delete" button tells that both have
  // been taken in.
  await pickFiles(button(page, 'Add photo').last(), [PHOTO, PHOTO])
  await button(page, 'Delete').nth(1).waitFor()
  await cutNetwork(page)
  await button(page, 'Send').click()
  await tells(page, 'Network')
  await restoreNetwork(page)
  await button(page, 'Send').click()
  await tells(page, 'Submitted — we will contact you soon')
  await isAt(page, ORDER)
  await says(page, 'Your after-sales request is being handled')
  // Read from the table, where the text has lost the spaces typed around it and the images are a
  // JSON list. Two of them means that the failed try left no extra photo behind.
  const { description, photos } = app.backend.db.one<{ description: string; photos: number }>(
    'select description, json_array_length(images) as photos from disputes where orderId = :id',
    { id },
  )!
  expect([description, photos]).toEqual(['The door is scratched.', 2])
})

test('a signed copy reaches its order while the buyer looks at another one', async () => {
  const app = await startApp()
  const own = await carIn(app, 'PENDING_CONTRACT')
  const other = await carIn(app, 'PENDING_CONTRACT_REVIEW')
  const page = await app.openAs(ALEXEY, ORDERS)
  const openContract = ({ orderNo }: { orderNo: string }) =>
    cardOf(page, orderNo).getByRole('button', { name: 'View contract' }).click()

  await openContract(own)
  await pickFiles(button(page, 'Upload signed contract').last(), PHOTO)
  await tells(page, 'PDF only')
  // Holds back the answer to the upload until release is called. That leaves time to close this
  // dialog and open the one of the other order.
  const release = await holdAnswers(page, '**/api/common/oss/upload')
  await pickFiles(button(page, 'Upload signed contract').last(), SCAN)
  await says(page, 'Uploading…')
  await button(page, 'Close').click()
  await openContract(other)
  // The dialog must show the other order before the answer is let go, otherwise the late answer
  // would still meet the dialog it belongs to.
  await onTop(page).getByRole('dialog').getByText(other.orderNo).waitFor()
  release()

  const statusesOf = async (id: number) =>
    (await app.signIn(ALEXEY)('GET /user/buyer/v2/orders/:id/contracts', { id })).list
      .map(({ status }) => status)
      .join()
  const before = await statusesOf(other.id)
  // The upload has to arrive at its own order first. Only then does an unchanged list of the other
  // order prove anything, since it would also be unchanged while nothing had happened yet.
  await expect.poll(() => statusesOf(own.id)).toBe('uploaded,unsigned,unsigned')
  expect(await statusesOf(other.id)).toBe(before)
})

test('an order stays on the screen without a network, and follows again with it', async () => {
  const app = await startApp()
  const buyer = app.signIn(ALEXEY)
  const addressId = (await buyer('GET /user/partner/addresses')).list[0]!.id
  const car: CheckoutItem = {
    ...{ itemType: 'used_car', itemId: 1001, qty: 1, currency: 'USD', addressId },
    ...{ channel: 'bank_transfer', remark: '' },
  }
  // A fresh order, which still waits for its contract, so the step to "Contract to sign" falls
  // into the time without a network.
  const { results } = await buyer('POST /user/buyer/v2/checkout/submit', { items: [car] })
  const id = results[0]!.orderId
  const page = await app.openAs(ALEXEY, `${ORDER}?id=${id}`)
  await page.clock.install()
  await page.reload()
  await button(page, 'Cancel order').waitFor()
  await cutNetwork(page)
  // The backend goes on to the next state while the page cannot hear of it. The minute of page
  // time lets its questions fail, and the old state must stay in sight instead of an error.
  app.pass(60)
  await page.clock.runFor(60_000)
  await button(page, 'Cancel order').waitFor()
  await says(page, 'Awaiting contract')
  await restoreNetwork(page)
  // Nobody reloads or taps: the page has to go on asking after its failures and catch up by
  // itself.
  await page.clock.runFor(18_000)
  await says(page, 'Contract to sign')
})
