/*
 * Checks the cart from filling it to ordering, along with what happens when a car is withdrawn,
 * the line fails or another device changes the same cart. Carts are mostly filled through the API
 * as the same user, and the page is then opened on the result. Later steps use that API again as
 * the "other device", expecting the open page to catch up without a reload. Selection, quantities
 * and the count in the checkout button carry over from step to step, so the order within a test
 * matters.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { startApp } from './app'
import { cutNetwork, restoreNetwork } from './network'
import { DEALER, TIMUR } from './people'
import { button, isAt, says, setHidden } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

const SHELL = '/pages/buyer/shell/shell'
const DETAIL = '/pages/buyer/vehicle/detail-used/detail-used'
const CHECKOUT = '/pages/buyer/order/down/down'
const ORDERS = '/pages/buyer/order/list/list'

const item = (page: Page, title: string) =>
  onTop(page).locator('.cart-item').filter({ hasText: title })
/**
 * Drops everything but digits, so "1,360" with any currency sign becomes 1360. It suits whole
 * amounts, as a decimal point would be dropped too.
 */
const amount = (text: string) => Number(text.replace(/[^\d]/g, ''))

async function openCart(page: Page) {
  await button(page, 'Cart').click()
  await onTop(page).locator('.cart').waitFor()
}

test('a car and three inspections add up in each currency, become two orders and leave the cart', async () => {
  const app = await startApp()
  const buyer = app.signIn(TIMUR)
  await buyer('POST /user/buyer/v2/cart', { item: { itemType: 'service', itemId: 1, qty: 1 } })
  const page = await app.openAs(TIMUR, SHELL)
  await button(page, 'Cart').waitFor()
  // Changing just the hash moves within the running app, so going back leads to the shell instead
  // of loading it anew.
  await page.evaluate((url) => (location.hash = url), `${DETAIL}?id=1001`)
  await button(page, 'Add to cart').click()
  await tells(page, 'Added to cart')
  await page.goBack()
  await isAt(page, SHELL)

  await openCart(page)
  const more = item(page, 'Full inspection').getByRole('button', { name: 'One more' })
  // From one to three, with both taps on the same line of the cart.
  await more.click()
  await more.click()
  await onTop(page).getByRole('checkbox', { name: 'Select all' }).click()
  const sum = onTop(page).locator('.cart-bar__total')
  const prices = onTop(page).locator('.cart-item .good-row__price')

  // The rates are yuan for one unit of the currency. The currency is chosen at checkout, and the
  // cart has to show it after going back.
  for (const [currency, rate] of [
    ['CNY', 1],
    ['USD', 7.12],
    ['RUB', 0.0874],
    ['EUR', 8.27],
  ] as const) {
    await button(page, 'Checkout (2)').click()
    await isAt(page, `${CHECKOUT}?units=`)
    await onTop(page).getByRole('radio', { name: currency }).click()
    await page.goBack()
    // The price is rounded before it is multiplied. In dollars 680 / 7.12 is 95.5, shown as 96,
    // and three make 288; rounding the sum instead would give 287, and the total would not match
    // the prices above it.
    const inspection = Math.round(680 / rate)
    await expect.poll(async () => amount(await prices.last().innerText())).toBe(inspection)
    // Read after the inspection shows its new price, or this could still be the car's price in the
    // currency before. The car, added last, stands first.
    const car = amount(await prices.first().innerText())
    await expect.poll(async () => amount(await sum.innerText())).toBe(car + 3 * inspection)
  }

  await button(page, 'Checkout (2)').click()
  await button(page, 'Submit order').click()
  // Two lines of the cart make two orders; the three inspections stay together in one.
  await says(page, '2 orders have been created')
  await button(page, 'Go to My Orders').click()
  await isAt(page, ORDERS)
  // Back from the orders leads to the cart, not to a checkout that has already been sent.
  await page.goBack()
  await says(page, 'Your cart is empty')
})

test('what cannot be bought any more says why; what fails stays as it was', async () => {
  const app = await startApp()
  const buyer = app.signIn(TIMUR)
  for (const [itemType, itemId] of [
    ['used_car', 1001],
    ['used_car', 1002],
    ['service', 1],
  ] as const)
    await buyer('POST /user/buyer/v2/cart', { item: { itemType, itemId, qty: 1 } })
  const page = await app.openAs(TIMUR, SHELL)
  await openCart(page)
  await onTop(page).getByRole('checkbox', { name: 'Select all' }).click()
  await button(page, 'Checkout (3)').waitFor()

  await app.signIn(DEALER)('POST /user/dealer/vehicles/:id/status', { id: 1001 }, { status: 0 })
  // Leaving the cart and opening it again makes it load afresh. The withdrawn car stays in the
  // list with its reason but no longer counts, so 3 selected become 2.
  await button(page, 'Home').click()
  await openCart(page)
  await says(page, 'No longer on offer')
  await button(page, 'Checkout (2)').waitFor()

  // A phone that has been on for a while no longer waits for its network.
  await page.clock.setFixedTime(Date.now() + 60_000)
  await cutNetwork(page)
  await item(page, 'Full inspection').getByRole('button', { name: 'One more' }).click()
  await tells(page, 'Failed to update quantity, please retry')
  const quantity = item(page, 'Full inspection').locator('output')
  // The quantity falls back to what the server has, instead of staying at a 2 that was never
  // saved.
  await expect.poll(() => quantity.innerText()).toBe('1')
  await button(page, 'Manage').click()
  await button(page, 'Delete (2)').click()
  await button(page, 'Delete').click()
  await tells(page, 'Failed to remove, please retry')
  // Nothing may vanish when deleting fails: the two selected items and the withdrawn car make
  // three. The selection survives too, as the next try finds "Delete (2)" again.
  await expect.poll(() => onTop(page).locator('.cart-item').count()).toBe(3)

  await restoreNetwork(page)
  await button(page, 'Delete (2)').click()
  await button(page, 'Delete').click()
  await tells(page, 'Deleted')
  // The withdrawn car could not be selected, so it has a button of its own. It is the last one
  // left.
  await onTop(page).locator('.cart-item__remove').click()
  await says(page, 'Your cart is empty')

  // What has changed on another device shows when the app comes back to the front.
  await setHidden(page, true)
  await buyer('POST /user/buyer/v2/cart', { item: { itemType: 'service', itemId: 1, qty: 1 } })
  await setHidden(page, false)
  await item(page, 'Full inspection').waitFor()
  // What is ordered there leaves the cart at once.
  const addressId = (await buyer('GET /user/partner/addresses')).list[0]!.id
  const order = { itemType: 'service', itemId: 1, qty: 1, currency: 'CNY', addressId } as const
  await buyer('POST /user/buyer/v2/checkout/submit', {
    items: [{ ...order, channel: 'bank_transfer', remark: '' }],
  })
  await says(page, 'Your cart is empty')
  // Nobody tells of it while the line is cut.
  await cutNetwork(page)
  await buyer('POST /user/buyer/v2/cart', { item: { itemType: 'service', itemId: 1, qty: 1 } })
  await restoreNetwork(page)
  // The change was made while the page could not hear of it, so the cart has to be loaded again
  // once the line is back.
  await item(page, 'Full inspection').waitFor()
})

test('who has selected more than go at once is told how many do, and stays with them', async () => {
  const app = await startApp()
  const buyer = app.signIn(TIMUR)
  const { list } = await app.guest('GET /common/vehicles', { pageSize: 100 })
  // One more than the 50 allowed. Locked cars are passed over, and the list must hold at least 51
  // others for the count below to come true.
  const cars = list.filter(({ locked }) => !locked).slice(0, 51)
  for (const { id } of cars)
    await buyer('POST /user/buyer/v2/cart', { item: { itemType: 'used_car', itemId: id, qty: 1 } })
  const page = await app.openAs(TIMUR, SHELL)
  await openCart(page)
  await onTop(page).getByRole('checkbox', { name: 'Select all' }).click()
  await button(page, 'Checkout (51)').click()
  await tells(page, 'No more than 50 items can be checked out at once. Please deselect some')
  await onTop(page).getByRole('checkbox', { name: cars[0]!.title }).click()
  // 51 less one is 50, which must still go through: the limit itself is allowed.
  await button(page, 'Checkout (50)').click()
  await isAt(page, CHECKOUT)
  await button(page, 'Submit order').waitFor()
})
