/*
 * Takes buyers through the checkout while things go wrong around them: replies get lost, prices
 * and addresses change, a rival is quicker, a finger taps twice. Two rules run through the tests:
 * nobody orders what he has not seen on the screen, and one intention gives one order however
 * often it is submitted. The page shows what the buyer is told, while ordersOf asks the backend
 * how many orders there really are. Requests are held or dropped before the tap that triggers
 * them, because a route has no hold on a request that has already gone out.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { startApp, type App } from './app'
import { cutNetwork, holdAnswers, loseReply, restoreNetwork } from './network'
import { ALEXEY, TIMUR } from './people'
import { button, captchaPicture, enterCode, field, isAt, readCaptcha, says } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

const DETAIL = '/pages/buyer/vehicle/detail-used/detail-used'
const CHECKOUT = '/pages/buyer/order/down/down'
const ORDER = '/pages/buyer/order/detail/detail'
const ORDERS = '/pages/buyer/order/list/list'

const sum = (page: Page) => onTop(page).locator('.bottom-bar__sum')
/**
 * The total comes from the backend, so an order that the page does not mention is counted, too,
 * and the page size sets no limit to it.
 */
const ordersOf = async (app: App, buyer: string) =>
  (await app.signIn(buyer)('GET /user/buyer/v2/orders', { page: 1, pageSize: 20 })).total

/** The amounts of a line as numbers: the only one, or both ends of a range. */
const amountsOf = (text: string) =>
  text.split('–').map((amount) => Number(amount.replace(/[^\d]/g, '')))

/**
 * Needs the captcha twice: once to have a code sent and once to sign up. The second reading must
 * wait until the picture has changed, or it would type in the answer to the one already used.
 */
async function register(app: App, page: Page, email: string) {
  await onTop(page).getByRole('tab', { name: 'Sign up' }).click()
  await field(page, 'Email').fill(email)
  await field(page, 'Password').fill('velmor2026')
  await readCaptcha(page)
  const usedPicture = await captchaPicture(page)
  await enterCode(app, page, email)
  await expect.poll(() => captchaPicture(page)).not.toBe(usedPicture)
  await readCaptcha(page)
  await onTop(page).getByRole('checkbox').click()
  await button(page, 'Sign up').click()
}

test('a guest who buys registers, gives an address and comes to the order, with no way back', async () => {
  const app = await startApp()
  const page = await app.open(`${DETAIL}?id=1001`)
  await button(page, 'Buy now').click()
  await register(app, page, 'new@example.com')
  // Signing up leads on to the checkout of the car that was to be bought, and not back to the car
  // or to the home page.
  await isAt(page, `${CHECKOUT}?id=1001`)
  await button(page, 'Submit order').click()
  await says(page, 'No shipping address yet')

  await button(page, 'Add shipping address').click()
  await isAt(page, '/pages/buyer/mine/address/address')
  await button(page, 'Add shipping address').click()
  await field(page, 'Address and door number').fill('83 Svetlanskaya Street')
  await field(page, 'Consignee').fill('New Buyer')
  await field(page, 'Phone').fill('9241234567')
  // Opens the field with this title and chooses one option after the other. The region takes four,
  // from country to district, the port a single one.
  const pick = async (title: string, ...names: string[]) => {
    await onTop(page).getByRole('button', { name: title }).click()
    for (const name of names) await onTop(page).getByRole('option', { name }).click()
  }
  await pick('Delivery region', 'Russia', 'Primorsky Krai', 'Vladivostok', 'Pervorechensky')
  await pick('Arrival port', 'Vladivostok')
  await button(page, 'Save address').click()
  await tells(page, 'Saved')
  await page.goBack()
  await isAt(page, CHECKOUT)
  // The form that lies over it for a moment longer has the name, too.
  await onTop(page).getByText('Contact phone').waitFor()
  // "Submit order" stands where "Save address" stood: sooner, the app takes both taps for one of a trembling finger.
  await page.getByText('Saved', { exact: true }).waitFor({ state: 'hidden' })

  await button(page, 'Submit order').click()
  await isAt(page, ORDER)
  // The checkout is no longer behind the order: one step back leads to the car, so the same order
  // cannot be submitted again from there.
  await page.goBack()
  await isAt(page, DETAIL)
  expect(await ordersOf(app, 'new@example.com')).toBe(1)
})

test('every sum adds up by hand, in each currency', async () => {
  const app = await startApp()
  const page = await app.openAs(ALEXEY, `${CHECKOUT}?units=used_car:1001:1,service:1:3`)
  await sum(page).waitFor()

  // The rates are yuan for one unit of the currency. The inspection at ¥680 becomes 680 / 7.12 =
  // 95.5, shown as 96 dollars.
  for (const [currency, rate] of [
    ['CNY', 1],
    ['USD', 7.12],
    ['RUB', 0.0874],
    ['EUR', 8.27],
  ] as const) {
    await onTop(page).getByRole('radio', { name: currency }).click()
    await expect.poll(() => sum(page).innerText()).not.toBe('…')
    const values = await onTop(page).locator('.down-costs .value-row__value').allInnerTexts()
    // Relies on the order of the lines: goods, freight within China, international freight, total.
    // Each is a list, with one number for a fixed amount and two for a range.
    const [goods, domestic, international, total] = values.map(amountsOf)
    const [car, inspection] = await onTop(page)
      .locator('.down-item .good-row__price')
      .allInnerTexts()
    // The rounded price is multiplied, not the exact one. In dollars three inspections come to 3 ×
    // 96 = 288, while 2040 / 7.12 would give 287, and a buyer who checks by hand would find a
    // dollar missing.
    expect(goods).toEqual([amountsOf(car!)[0]! + 3 * amountsOf(inspection!)[0]!])
    expect(amountsOf(inspection!)).toEqual([Math.round(680 / rate)])
    expect(domestic).toEqual([Math.round(3000 / rate), Math.round(5000 / rate)])
    // Each end of the total is the sum of the amounts as they are shown, the lower ends with each
    // other and the upper ones likewise.
    const sums = [0, 1].map((end) => goods![0]! + domestic![end]! + international![end]!)
    expect(total).toEqual(sums)
    expect(amountsOf(await sum(page).innerText())).toEqual(sums)
  }

  // Nobody orders at a price that he has not seen.
  const before = await ordersOf(app, ALEXEY)
  app.backend.db.run('update vehicles set price = price + 8270 where id = 1001')
  const [low] = amountsOf(await sum(page).innerText())
  await button(page, 'Submit order').click()
  await tells(page, 'The price has changed')
  // The euro was the last currency of the loop, so ¥8270 more is 8270 / 8.27 = 1000 more. As that
  // is a whole number, rounding cannot blur the difference.
  await expect.poll(async () => amountsOf(await sum(page).innerText())[0]).toBe(low! + 1000)
  expect(await ordersOf(app, ALEXEY)).toBe(before)

  // The new price is on the screen now, so the same tap goes through. The car and the inspections
  // become separate orders.
  await button(page, 'Submit order').click()
  await says(page, '2 orders have been created')
  await button(page, 'Go to My Orders').click()
  await isAt(page, ORDERS)
})

test('of two buyers at the checkout of one car, one gets it and the other reads why not', async () => {
  const app = await startApp()
  const [alexey, timur] = await Promise.all(
    [ALEXEY, TIMUR].map((buyer) => app.openAs(buyer, `${CHECKOUT}?id=1001`)),
  )
  // Both have to see the car as free before either orders. Otherwise the second might find it
  // taken when his page loads and never come to the refusal.
  await Promise.all([alexey!, timur!].map((page) => sum(page).waitFor()))
  await button(alexey!, 'Submit order').click()
  await isAt(alexey!, ORDER)
  await button(timur!, 'Submit order').click()
  await tells(timur!, 'Another buyer is in transaction')
  await onTop(timur!).locator('.good-row--off').waitFor()
  // The car was all there was to order, so with it the sum goes, too. The buyer stays at the
  // checkout, where the reason can be read.
  await expect.poll(() => sum(timur!).count()).toBe(0)
  await isAt(timur!, CHECKOUT)
})

test('whatever the network does, an inspection is ordered once', async () => {
  const app = await startApp()
  const page = await app.openAs(TIMUR, `${CHECKOUT}?id=1&type=service`)
  await sum(page).waitFor()
  const before = await ordersOf(app, TIMUR)

  // Prices in another currency do not come: nothing can be ordered at the old ones.
  await cutNetwork(page)
  await onTop(page).getByRole('radio', { name: 'EUR' }).click()
  await says(page, 'Network error')
  expect(await button(page, 'Submit order').count()).toBe(0)
  await restoreNetwork(page)
  await button(page, 'Retry').click()
  // ¥680 / 8.27 = 82.2, so the retry has brought the price in the new currency and not just the
  // old one again.
  await expect.poll(() => sum(page).innerText()).toBe('€82')

  // The order arrives, its reply does not.
  await loseReply(page, '/checkout/submit')
  // Two taps and a lost reply at once. The tap after the error must find the order that exists
  // already, so the count grows by one and not by two or three.
  await button(page, 'Submit order').dblclick()
  await tells(page, 'Network error, please try again later')
  await button(page, 'Submit order').click()
  await says(page, 'Amount due')
  expect(await ordersOf(app, TIMUR)).toBe(before + 1)

  await button(page, 'Close').click()
  await button(page, 'Submit order').click()
  await says(page, 'Amount due')
  // The phone has closed the browser while the buyer was at his bank.
  await page.reload()
  // What ties this checkout to its order has outlived the reload: the tap leads to the same
  // payment, and the count below is still one more than at the start.
  await button(page, 'Submit order').click()
  await says(page, 'Amount due')
  expect(await ordersOf(app, TIMUR)).toBe(before + 1)

  // Opened anew, it is another inspection.
  await page.goto('about:blank')
  // The blank page in between makes the app load from scratch. Between two addresses that differ
  // only after the "#", the browser would stay in the same document.
  await page.goto(`${app.url}/#${CHECKOUT}?id=1&type=service`)
  await button(page, 'Submit order').click()
  await says(page, 'Amount due')
  expect(await ordersOf(app, TIMUR)).toBe(before + 2)
})

test('a car goes to the address that was chosen last, however late it comes to the checkout', async () => {
  const app = await startApp()
  // Acts for the same account past the page, which is how the address can change later without the
  // checkout being told.
  const buyer = app.signIn(ALEXEY)
  const page = await app.openAs(ALEXEY, `${CHECKOUT}?id=1001`)
  await says(page, 'Vladivostok')
  await button(page, 'Manage').click()
  await onTop(page).getByRole('checkbox', { name: 'Set as default' }).click()
  await tells(page, 'Set as default address')
  // Set before the step back, so that the checkout still shows the old address when "Submit order"
  // is tapped. The tap must wait for the answer and then ask for a confirmation instead of
  // ordering.
  const answer = await holdAnswers(page, '**/user/partner/addresses*')
  await page.goBack()
  await button(page, 'Submit order').click()
  answer()
  // What it costs to get there has changed, too.
  await tells(page, 'Please confirm the order details')
  await onTop(page).getByText('Vorsino').waitFor()

  // Then he changes it on another phone.
  const [moscow] = (await buyer('GET /user/partner/addresses')).list
  const changed = { ...moscow!, portCode: 'RUVVO', address: '1 Tverskaya Street' }
  await buyer('PUT /user/partner/addresses/:id', moscow!, changed)
  const before = await ordersOf(app, ALEXEY)
  const addressComes = await holdAnswers(page, '**/user/partner/addresses*')
  // Fails a single time: the first request for the new price is lost and a later one passes. The
  // buyer has to be shown the changed address even so, and nothing may be ordered until he taps
  // again.
  await page.route('**/checkout/preview*', (route) => route.abort(), { times: 1 })
  await button(page, 'Submit order').click()
  await tells(page, 'Network error')
  addressComes()
  await tells(page, 'Please confirm the order details')
  await says(page, '1 Tverskaya Street')
  expect(await ordersOf(app, ALEXEY)).toBe(before)

  await button(page, 'Submit order').click()
  await isAt(page, ORDER)
  const [order] = (await buyer('GET /user/buyer/v2/orders', { page: 1, pageSize: 1 })).list
  // The order itself is asked where it goes, as the page could show the right address and still
  // have sent another.
  const { address } = await buyer('GET /user/buyer/v2/orders/:id', { id: order!.id })
  expect(address?.cityName).toBe('Moscow')
})

test('an order that went to the address of the first try is shown, and not paid unseen', async () => {
  const app = await startApp()
  const buyer = app.signIn(TIMUR)
  const page = await app.openAs(TIMUR, `${CHECKOUT}?id=1&type=service`)
  await sum(page).waitFor()
  await loseReply(page, '/checkout/submit')
  await button(page, 'Submit order').click()
  await tells(page, 'Network error, please try again later')

  const [address] = (await buyer('GET /user/partner/addresses')).list
  const moved = { ...address!, address: '1 Abay Avenue' }
  await buyer('PUT /user/partner/addresses/:id', address!, moved)
  await button(page, 'Submit order').click()
  // The first tap only brings the new address to the screen. The second one is the confirmed
  // attempt, and it meets the order that was made before the reply got lost.
  await tells(page, 'Please confirm the order details')
  await says(page, '1 Abay Avenue')
  await button(page, 'Submit order').click()
  await tells(page, 'Your order had already gone through, with another address')
  await isAt(page, ORDER)
  // The order keeps the address of the first try, so this is the old street and not the one the
  // buyer has just confirmed.
  await says(page, address!.address)
})

test('a note that is written after the order is not taken for a part of it', async () => {
  const app = await startApp()
  const page = await app.openAs(TIMUR, `${CHECKOUT}?id=1&type=service`)
  await sum(page).waitFor()
  await loseReply(page, '/checkout/submit')
  await button(page, 'Submit order').click()
  await tells(page, 'Network error, please try again later')
  // The order exists by now, without a note. The buyer must learn that his words did not get into
  // it, rather than see a plain success.
  await field(page, 'Order note').fill('VIN LSVAA4182E2184847')
  await button(page, 'Submit order').click()
  await tells(page, 'Your later changes are not included')
  await isAt(page, ORDER)
})

test('the second click of a slow double click on "Buy now" orders nothing', async () => {
  const app = await startApp()
  const page = await app.openAs(TIMUR, `${DETAIL}?id=1001`)
  // The clock is installed before the reload so that the app starts on it. From then on the test
  // decides how much time passes between two clicks.
  await page.clock.install()
  await page.reload()
  // The clicks go to a place and not to a button: "Submit order" appears where "Buy now" was, and
  // a second click would hit whatever lies there.
  const { x, y } = (await button(page, 'Buy now').boundingBox())!
  const click = () => page.mouse.click(x + 20, y + 20)
  const time = () => page.evaluate(() => performance.now())
  const ready = button(page, 'Submit order').and(page.locator(':not([aria-busy])'))

  await page.clock.pauseAt(Date.now() + 60_000)
  const start = await time()
  await click()
  // Moves on by 2 milliseconds a round, so the button is caught almost as soon as it is ready and
  // the time left for the early click is not used up.
  const readySoon = async () => {
    await page.clock.runFor(2)
    return ready.count()
  }
  await expect.poll(readySoon).toBe(1)
  // Runs up to 490 milliseconds after the first click. If the button was ready after 40, that is
  // another 450.
  await page.clock.runFor(start + 490 - (await time()))
  // An order that is on its way stays so.
  const answer = await holdAnswers(page, '**/user/partner/addresses*')
  await click()
  // Still ready and not busy, so the early click was ignored.
  expect(await ready.count()).toBe(1)

  // Now 600 milliseconds have passed since the ignored click, and the same place takes a tap as
  // meant: the button turns busy and the order goes out.
  await page.clock.runFor(600)
  await click()
  expect(await ready.count()).toBe(0)
  await page.clock.resume()
  answer()
  await isAt(page, ORDER)
})

test('who leaves before the answer comes is told of the order, and stays where he is', async () => {
  const app = await startApp()
  const page = await app.openAs(TIMUR, `${DETAIL}?id=1001`)
  await button(page, 'Buy now').click()
  // Held until the buyer is back at the car, so the reply finds its checkout gone. He gets the
  // news and a button to the order, but is not taken there against his will.
  const answer = await holdAnswers(page, '**/checkout/submit*')
  await button(page, 'Submit order').click()
  await page.goBack()
  answer()
  await tells(page, 'Order placed')
  await isAt(page, DETAIL)
  // The car is his by now.
  await button(page, 'View order').click()
  await isAt(page, ORDER)
})
