import { resolve } from 'node:path'
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { mainPhone, STAFF, type StaffSeed } from '../../backend/dealers/sample-data'
import type { PermissionCode } from '../../src/api/auth'
import { startApp, type App } from './app'
import { letOnly } from './network'
import { ALEXEY, DEALER, TIMUR } from './people'
import { button, inReach, isAt, isIdle, pickFiles, says, signInByPhone } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

const CHECKOUT = '/pages/buyer/order/down/down'
const BUYERS_ORDER = '/pages/buyer/order/detail/detail'
const SHELL = '/pages/merchant/shell/shell'

/** What a dealer can do about an order whose car is not confirmed. */
const TO_CONFIRM = 'Cancel order, Contact buyer, Confirm vehicle'

const PHOTO = resolve(import.meta.dirname, '../../docs/car.png')
/** What was signed on paper for that price. */
const scanOf = (price: string) => ({
  name: 'scan.pdf',
  mimeType: 'application/pdf',
  buffer: Buffer.from(`%PDF-1.4 ${price}`),
})

/** A car that the dealer has on sale. */
async function carOf(app: App, dealer: string) {
  const query = { page: 1, pageSize: 1, status: 1, auditStatus: 1 } as const
  return (await app.signIn(dealer)('GET /user/dealer/vehicles', query)).list[0]!
}

/** Buys a car at the checkout, in roubles. */
async function buy(app: App, buyer: string, dealer = DEALER) {
  const { id: vehicleId } = await carOf(app, dealer)
  const page = await app.openAs(buyer, `${CHECKOUT}?id=${vehicleId}`)
  await onTop(page).getByRole('radio', { name: 'RUB' }).click()
  await button(page, 'Submit order').click()
  await isAt(page, BUYERS_ORDER)
  await page.clock.install()
  await page.reload()
  const orderNo = (await onTop(page).getByText(/^VM/).innerText()).split(' ')[0]!
  return { page, vehicleId, orderNo }
}

/** An order in the tab in sight: the next one may hold it, too. */
const cardOf = (page: Page, orderNo: string) =>
  inReach(page, onTop(page).getByRole('article').filter({ hasText: orderNo }))

/** The page looks for what others have done. */
const follow = (page: Page) => page.clock.runFor(18_000)

const part = (page: Page, title: string) =>
  onTop(page)
    .locator('section')
    .filter({ has: page.getByRole('heading', { name: title }) })

/** What both see of an order: its state, its sum and what can be done about it. */
const order = async (page: Page) => [
  await onTop(page).locator('.order-card .status-tag').innerText(),
  (await onTop(page).locator('.detail-goods__total').innerText()).replace(/\s/g, ' '),
  (await onTop(page).locator('.bottom-bar button').allInnerTexts()).join(', '),
]
const reads = (page: Page, ...expected: string[]) =>
  expect.poll(() => order(page)).toEqual(expected)

async function reprice(dealer: Page, price: string, isOdd = false) {
  await button(dealer, 'Edit price').click()
  await dealer.getByRole('dialog').getByRole('textbox').fill(price)
  await button(dealer, 'Save unit price').click()
  if (isOdd) await button(dealer, 'It is correct').click()
  await tells(dealer, 'Price updated')
}

/** Signs one of the documents on paper and hands it in. */
async function handIn(page: Page, document: string, price: string, earlierPrice?: string) {
  await part(page, 'Contracts')
    .getByRole('listitem')
    .filter({ hasText: document })
    .getByRole('button', { name: /^Upload/ })
    .click()
  await isIdle(button(page, 'Open original'))
  const upload = button(page, 'Upload signed contract')
  if (earlierPrice) {
    await pickFiles(upload, scanOf(earlierPrice))
    await tells(page, 'This PDF was signed before the price changed')
    await isIdle(upload)
  }
  await pickFiles(upload, scanOf(price))
  await onTop(page).getByText('Uploaded, awaiting platform seal').waitFor()
  await button(page, 'Close').click()
}

/** The dealer with the list of orders before him, which is kept up to date. */
async function dealerAtOrders(app: App, contact = DEALER) {
  const dealer = await app.openAs(contact, SHELL)
  await dealer.clock.install()
  await dealer.reload()
  await button(dealer, 'Orders').click()
  return dealer
}

test('a dealer and a buyer trade a car, from the roubles of the order to its arrival', async () => {
  const app = await startApp()
  const dealer = await dealerAtOrders(app)
  await says(dealer, 'orders in total')
  const { page: buyer, orderNo } = await buy(app, ALEXEY)
  const others = async (seconds: number) => {
    app.pass(seconds)
    await follow(dealer)
    await follow(buyer)
  }

  // The list finds the order by itself.
  await follow(dealer)
  await cardOf(dealer, orderNo).getByRole('button', { name: 'Confirm vehicle' }).click()
  const [, asked] = await order(buyer)
  await reads(dealer, 'Awaiting your contract', asked!, TO_CONFIRM)
  await button(dealer, 'Contact buyer').dblclick()
  await isAt(dealer, '/pages/common/message/chat/chat')
  await dealer.goBack()
  await isAt(dealer, '/pages/merchant/order/detail/detail')

  await reprice(dealer, '2 500 000')
  await reads(dealer, 'Awaiting your contract', '2,500,000 ₽', TO_CONFIRM)
  await follow(buyer)
  await reads(buyer, 'Awaiting contract', '2,500,000 ₽', 'Contact seller, Cancel order')

  // One of the car's papers doesn't get through at first.
  const send = () => button(dealer, 'Confirm and send contracts').click()
  const paper = (name: string) => onTop(dealer).getByRole('button', { name })
  await button(dealer, 'Confirm vehicle').click()
  await send()
  await tells(dealer, 'Please select the departure port, or')
  // Roubles are asked for; a dealer reckons in yuan.
  // The sheet of the other price may still be on its way out.
  const confirmation = onTop(dealer).getByRole('dialog', { name: 'Confirm the vehicle' })
  const finalPrice = confirmation.getByRole('textbox')
  await finalPrice.fill('205000')
  await says(dealer, '≈ ¥17,917')
  await finalPrice.fill('')
  await paper('Departure port').click()
  await dealer.getByRole('option', { name: 'Shanghai' }).click()
  await pickFiles(paper('Vehicle registration'), PHOTO)
  await paper('Vehicle registration').getByText('Uploaded').waitFor()
  await dealer.route('**/oss/upload*', (route) => route.abort(), { times: 1 })
  await pickFiles(paper('Driving licence'), PHOTO)
  await paper('Driving licence').getByText('Upload failed').waitFor()
  await send()
  await tells(dealer, 'Please upload the vehicle registration certificate')
  await pickFiles(paper('Driving licence'), PHOTO)
  await paper('Driving licence').getByText('Uploaded').waitFor()
  await send()
  await tells(dealer, 'Vehicle confirmed')
  await reads(dealer, 'Awaiting buyer signature', '2,650,458 ₽', 'Contact buyer, Upload contract')
  await follow(buyer)
  await reads(
    buyer,
    ...['Contract to sign', '2,650,458 ₽', 'Contact seller, Cancel order, Upload contract'],
  )

  // The papers are shown by themselves, uncounted.
  await part(dealer, 'Vehicle documents').getByRole('button', { name: 'Driving licence' }).click()
  const paperInFull = dealer.getByRole('dialog', { name: 'Photo 2 / 2' })
  await paperInFull.getByRole('img').last().waitFor()
  expect(await paperInFull.innerText()).not.toContain('/ 2')
  await button(dealer, 'Close').click()

  // What was signed for the old price is to be signed again.
  await handIn(dealer, 'Dealer contract', '2,500,000')
  await handIn(buyer, 'Purchase contract', '2,500,000')
  await follow(dealer)
  await part(dealer, 'Contracts').getByText('2/3 signed').waitFor()
  await reprice(dealer, '2400000,00')
  await part(dealer, 'Contracts').getByText('0/3 signed').waitFor()
  await follow(buyer)
  await part(buyer, 'Contracts').getByText('0/3 signed').waitFor()
  await handIn(buyer, 'Purchase contract', '2,400,000', '2,500,000')
  await handIn(buyer, 'Invoice', '2,400,000')
  await follow(dealer)
  await reads(dealer, 'Sign', '2,550,458 ₽', 'Contact buyer, Sign')
  await handIn(dealer, 'Dealer contract', '2,400,000')
  await reads(dealer, 'Awaiting platform confirmation', '2,550,458 ₽', 'Contact buyer')

  await others(15)
  await reads(dealer, 'Awaiting payment confirmation', '2,550,458 ₽', 'Contact buyer')
  // The platform cannot read the first receipt.
  for (const answer of ['Rejected', 'Paid']) {
    await pickFiles(button(buyer, 'Upload payment receipt'), PHOTO)
    await button(buyer, 'Submit receipt').click()
    await part(buyer, 'Payment').getByText('Under review').waitFor()
    await others(15)
    await part(buyer, 'Payment').getByText(answer, { exact: true }).waitFor()
  }
  await reads(dealer, 'Awaiting shipment', '2,550,458 ₽', 'Contact buyer')
  await says(dealer, 'The vehicle is about to be shipped')
  await others(40)
  await reads(dealer, 'Shipped', '2,550,458 ₽', 'Contact buyer')
  await others(200)
  await reads(dealer, 'Delivered', '2,550,458 ₽', 'Contact buyer')

  await button(buyer, 'Confirm receipt').click()
  await buyer.getByRole('alertdialog').getByRole('button', { name: 'Confirm receipt' }).click()
  await reads(buyer, 'Completed', '2,550,458 ₽', 'Contact seller')
  await follow(dealer)
  await reads(dealer, 'Completed', '2,550,458 ₽', 'Contact buyer')
})

test('an order ends by either side, and the car is free again', async () => {
  const app = await startApp()
  const dealer = await dealerAtOrders(app)
  const first = await buy(app, ALEXEY)
  await follow(dealer)
  await cardOf(dealer, first.orderNo).getByRole('button', { name: 'Cancel order' }).click()
  const question = dealer.getByRole('alertdialog')
  await question.getByText(first.orderNo).waitFor()
  await question.getByRole('button', { name: 'Cancel order' }).click()
  await tells(dealer, 'Please enter the cancellation reason')
  await question.getByRole('textbox').click()
  await question.getByRole('textbox').fill('The car was damaged on the lot')
  await question.getByRole('button', { name: 'Cancel order' }).dblclick()
  await cardOf(dealer, first.orderNo).getByText('Cancelled', { exact: true }).waitFor()
  await question.waitFor({ state: 'detached' })
  const buyer = await app.openAs(ALEXEY, '/pages/buyer/shell/shell')
  await onTop(buyer).getByRole('button', { name: 'Messages' }).click()
  await onTop(buyer).getByRole('tab', { name: 'Trade' }).click()
  await onTop(buyer).getByText('Order cancelled').first().click()
  await says(buyer, 'The car was damaged on the lot')

  // The next one buys it, and thinks better of it while the dealer looks for the papers.
  const second = await buy(app, TIMUR)
  expect(second.vehicleId).toBe(first.vehicleId)
  await follow(dealer)
  await cardOf(dealer, second.orderNo).getByRole('button', { name: 'Confirm vehicle' }).click()
  await isAt(dealer, '/pages/merchant/order/detail/detail')
  await button(dealer, 'Confirm vehicle').click()
  await says(dealer, 'Confirming sends the contracts')
  await button(second.page, 'Cancel order').click()
  await button(second.page, 'Confirm cancel').click()
  await tells(second.page, 'Order cancelled')
  await follow(dealer)
  await says(dealer, 'Order cancelled')
  await expect.poll(() => dealer.getByRole('dialog').count()).toBe(0)
  await expect.poll(async () => (await order(dealer))[0]).toBe('Cancelled')
  // Nothing is left to be confirmed.
  await expect.poll(() => dealer.getByText('The vehicle is not confirmed yet').count()).toBe(0)
})

/** Has the owner of a shop say what a member of the staff may do. */
async function grantTo(
  app: App,
  { phone, dealerId }: StaffSeed,
  permissions: PermissionCode[],
  status?: 0 | 1,
) {
  const owner = app.signIn(mainPhone(dealerId))
  const { list } = await owner('GET /user/dealer/sub-accounts')
  const { id } = list.find((member) => member.phone === phone)!
  await owner('PUT /user/dealer/sub-accounts/:id', { id }, { permissions, status })
}

test('staff look after orders as far as their rights go', async () => {
  const app = await startApp()
  const [, withoutOrders, , withOrdersAlone] = STAFF
  const stranger = await dealerAtOrders(app, withoutOrders!.phone)
  await says(stranger, 'This account has not been granted “Order management”')
  await grantTo(app, withoutOrders!, ['order_manage'])

  const clerk = await dealerAtOrders(app, withOrdersAlone!.phone)
  await says(clerk, 'orders in total')
  const { orderNo } = await buy(app, TIMUR, mainPhone(withOrdersAlone!.dealerId))
  await follow(clerk)
  await cardOf(clerk, orderNo).getByRole('button', { name: 'Confirm vehicle' }).click()
  await reprice(clerk, '1 000 000', true)
  // What he may not do he reads before the form, until it is granted.
  await button(clerk, 'Confirm vehicle').click()
  await tells(clerk, 'This account has not been granted “Contract signing”')
  await reads(clerk, 'Awaiting your contract', '1,000,000 ₽', TO_CONFIRM)
  const { permissions } = withOrdersAlone!
  const grant = (granted: PermissionCode[], status?: 0 | 1) =>
    grantTo(app, withOrdersAlone!, granted, status)
  const all: PermissionCode[] = [...permissions, 'contract_sign']
  await grant(all)
  await button(clerk, 'Confirm vehicle').click()
  await onTop(clerk).getByRole('switch').click()
  for (const name of ['Vehicle registration', 'Driving licence']) {
    const paper = onTop(clerk).getByRole('button', { name })
    await pickFiles(paper, PHOTO)
    await paper.getByText('Uploaded').waitFor()
  }

  // Whoever has to sign in again finds the papers where he left them.
  const letAll = await letOnly(clerk, '/vehicle/confirm')
  await grant(all, 0)
  await grant(all, 1)
  await button(clerk, 'Confirm and send contracts').click()
  await isAt(clerk, '/pages/common/login/login')
  await letAll()
  await signInByPhone(app, clerk, withOrdersAlone!.phone)
  await isAt(clerk, '/pages/merchant/order/detail/detail')
  await expect.poll(() => onTop(clerk).getByText('Uploaded — tap to replace').count()).toBe(2)
  await button(clerk, 'Confirm and send contracts').click()
  await tells(clerk, 'Vehicle confirmed')

  // Who may not sign still reads the contract.
  await grant(permissions)
  await clerk.reload()
  await part(clerk, 'Contracts').getByRole('button', { name: 'Upload contract' }).click()
  await says(clerk, 'This account has not been granted “Contract signing”')
  await isIdle(button(clerk, 'Open original'))
  expect(await button(clerk, 'Upload signed contract').count()).toBe(0)
  await button(clerk, 'Close').click()

  // Whoever may no longer see an order does not go on looking at it.
  await grant(['shop'])
  await follow(clerk)
  await says(clerk, 'No permission')

  // Whoever goes on looking finds the orders once he may see them.
  await says(stranger, 'orders in total')
  await grantTo(app, withoutOrders!, withoutOrders!.permissions)

  // A link to an order opens no door either.
  await stranger.goto(clerk.url().replace('127.0.0.1', new URL(stranger.url()).hostname))
  await stranger.reload()
  await says(stranger, 'No permission')
})
