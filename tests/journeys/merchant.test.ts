/*
 * Follows a dealer through the merchant's side: granting and withdrawing staff access, managing
 * cars, switching sides, and watching orders and questions come in. Several tests keep two pages
 * open at once, so that a change made by one person is checked where another sees it. The helpers
 * goods, rows, filter and act all work on the panel of cars on the top page. Data that a test
 * needs is read or made through app.signIn, which calls the backend as a given person.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { mainPhone } from '../../backend/dealers/sample-data'
import { startApp } from './app'
import { loseReply } from './network'
import { ALEXEY, DEALER, STAFF_OF_DEALER } from './people'
import { button, field, isAt, says, signInByPhone } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

const LOGIN = '/pages/common/login/login'
const SHELL = '/pages/merchant/shell/shell'
const BUYER_SHELL = '/pages/buyer/shell/shell'
const STAFF = '/pages/merchant/sub-accounts/sub-accounts'
const USED_CARS = '/pages/buyer/vehicle/list-used/list-used'
const NEW_PHONE = '13900000009'

/** The cars; the services lie beside them. */
const goods = (page: Page) => onTop(page).locator('.goods-panel').first()
/**
 * Counts the rows loaded so far, not all the cars there are, since the list grows as it is
 * scrolled.
 */
const rows = (page: Page) => goods(page).locator('.goods-row')
/**
 * The cell holds both the name of a state and its number, so it serves as a button and as the
 * expected count.
 */
const filter = (page: Page, name: string) =>
  goods(page).locator('.goods-stats__cell', { hasText: name })

/** Does something with the one car that was found. */
const act = (page: Page, name: string) =>
  rows(page).getByRole('button', { name, exact: true }).click()

test('a dealer opens an account for staff, who see what was granted until it is switched off', async () => {
  const app = await startApp()
  const dealer = await app.openAs(DEALER, STAFF)
  await button(dealer, 'New sub-account').click()
  const sheet = dealer.getByRole('dialog')
  await sheet.getByRole('textbox').fill(NEW_PHONE)
  await sheet.getByRole('button', { name: 'New sub-account' }).click()
  // The refusal leaves the sheet open with the phone number in it, so the test goes on by ticking
  // permissions.
  await says(dealer, 'Select at least one permission')
  for (const name of [/^Publish vehicles/, /^Order management/])
    await sheet.getByRole('checkbox', { name }).first().click()
  // The answer is lost, and the dealer thinks better of one permission.
  const services = sheet.getByRole('checkbox', { name: /^Service products/ }).first()
  // The box is ticked for the try whose reply is lost and unticked before the next one, so the two
  // requests ask for different rights.
  await services.click()
  await loseReply(dealer, '/sub-accounts')
  await sheet.getByRole('button', { name: 'New sub-account' }).click()
  await tells(dealer, 'Network error, please try again later')
  await services.click()
  // A double tap, as an impatient user makes; it must still end in a created account and a closed
  // sheet.
  await sheet.getByRole('button', { name: 'New sub-account' }).dblclick()
  await tells(dealer, 'Sub-account created')
  await sheet.waitFor({ state: 'detached' })

  const staff = await app.open(LOGIN)
  await signInByPhone(app, staff, NEW_PHONE)
  await isAt(staff, SHELL)
  await says(staff, 'Needs action')
  await button(staff, 'Publish vehicle').waitFor()
  // count() does not wait, so it comes after a granted button is seen. "Services" was part of the
  // lost try only and must not have stayed granted.
  for (const name of ['Services', 'Sub-accounts']) expect(await button(staff, name).count()).toBe(0)
  await expect.poll(() => staff.getByText('Inquiries').count()).toBe(0)

  const account = dealer.locator('.sub-account', { hasText: NEW_PHONE })
  await account.getByRole('button', { name: 'Disable' }).click()
  await account.getByText('Disabled').waitFor()
  // The page of the staff was open all along, and its next tap must find that the account is
  // switched off.
  await button(staff, 'Products').click()
  await button(staff, 'Sign in now').waitFor()
})

test('what a dealer takes off sale, lists and deletes is gone and back for buyers', async () => {
  const app = await startApp()
  const dealer = await app.openAs(DEALER, SHELL)
  // Two cars on sale are taken from the backend: the first goes off sale and back, the second is
  // deleted.
  const { list } = await app.signIn(DEALER)('GET /user/dealer/vehicles', {
    ...{ page: 1, pageSize: 2, status: 1 },
  })
  const [car, other] = list.map(({ vin }) => vin)
  const buyer = await app.openAs(ALEXEY, `${USED_CARS}?keyword=${car}`)
  // The buyer's list is loaded afresh before each look, as he is not expected to see the change on
  // an open page.
  const offersAre = async (count: number) => {
    await buyer.reload()
    await says(buyer, `${count} vehicles`)
  }
  await offersAre(1)

  await button(dealer, 'Products').click()
  const search = field(dealer, 'Search model / VIN')
  await search.fill(car!)
  await expect.poll(() => rows(dealer).count()).toBe(1)
  // The row leaves the list because it no longer fits the state that is shown; act needs exactly
  // one row with such a button.
  await act(dealer, 'Take offline')
  await says(dealer, 'No vehicles match')
  await offersAre(0)

  await filter(dealer, 'Offline').click()
  await act(dealer, 'List')
  await says(dealer, 'No vehicles match')
  await offersAre(1)

  await filter(dealer, 'Listed').click()
  await expect.poll(() => rows(dealer).count()).toBe(1)
  // Changes the car behind the page's back, so the dealer's row is out of date and still offers to
  // take it offline. The refusal must also make the row go.
  app.backend.db.update('vehicles', list[0]!.id, { status: 2 })
  await act(dealer, 'Take offline')
  await tells(dealer, 'This car is sold')
  await says(dealer, 'No vehicles match')

  await search.fill(other!)
  // Waits for the second car by its title, so that the deletion below cannot hit a row from
  // before.
  await rows(dealer).getByText(list[1]!.title).waitFor()
  await act(dealer, 'Delete')
  await dealer.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click()
  await says(dealer, 'No vehicles match')
  // Puts the other VIN into the buyer's address. That changes only the part after the hash, so it
  // is the reload in offersAre that surely fetches the list anew.
  await buyer.goto(buyer.url().replace(car!, other!))
  await offersAre(0)
})

test('a dealer finds the same row again, turns to the buyer’s side and back, and leaves the phone to another', async () => {
  const app = await startApp()
  const dealer = await app.openAs(DEALER, SHELL)
  await button(dealer, 'Products').click()
  await expect.poll(() => rows(dealer).count()).toBe(20)
  await rows(dealer).last().scrollIntoViewIfNeeded()
  await expect.poll(() => rows(dealer).count()).toBe(40)
  // Index 30 is the 31st row and lies in the second load of 20, so both loads must be there again
  // after the way back.
  const row = rows(dealer).nth(30)
  await row.scrollIntoViewIfNeeded()
  const title = await row.locator('.goods-row__title').textContent()
  const place = (await row.boundingBox())!.y
  await row.locator('.goods-row__main').click()
  await button(dealer, 'Edit vehicle').waitFor()
  await dealer.goBack()
  // The row has to return to the same height on the screen, not merely exist; the poll allows the
  // scrolling time to settle.
  await expect.poll(async () => (await row.boundingBox())?.y).toBe(place)
  expect(await row.locator('.goods-row__title').textContent()).toBe(title)

  // Twice in quick succession, as a finger on a slow phone does.
  await filter(dealer, 'Sold').dblclick()
  // The number in the cell is the yardstick: rows loaded twice by the double tap would exceed it.
  await expect
    .poll(() => rows(dealer).count())
    .toBe(Number(await filter(dealer, 'Sold').locator('strong').textContent()))

  await button(dealer, 'Me').click()
  await button(dealer, 'Buyer version').click()
  await isAt(dealer, BUYER_SHELL)
  await onTop(dealer).getByRole('button', { name: 'Merchant version' }).click()
  await isAt(dealer, SHELL)
  await says(dealer, 'Hangzhou Lantu Auto')
  await button(dealer, 'Log out').click()
  await isAt(dealer, BUYER_SHELL)
  // After the logout even the direct address of the merchant's side must lead to the buyer's.
  await dealer.goto(`${app.url}/#${SHELL}`)
  await isAt(dealer, BUYER_SHELL)

  await dealer.goto(`${app.url}/#${LOGIN}`)
  await signInByPhone(app, dealer, mainPhone(2))
  await isAt(dealer, SHELL)
  await says(dealer, 'Views today')
  await onTop(dealer).locator('.shop-name__text').waitFor()
  // The new shop's name is awaited first, because a page that is still empty would also lack the
  // old one.
  expect(await onTop(dealer).innerText()).not.toContain('Lantu')
})

test('the home of a shop tells of an order as soon as it is there, whatever else cannot be read', async () => {
  const app = await startApp()
  const dealer = await app.openAs(DEALER, SHELL)
  await dealer.route('**/conversations/all?*', (route) =>
    route.fulfill({ json: { code: 500, message: 'Busy', data: null } }),
  )
  await dealer.reload()
  // The button shows that the failed call has been dealt with, while the orders are still counted
  // below.
  await button(dealer, 'Retry').waitFor()
  const toConfirm = onTop(dealer)
    .getByRole('button', { name: 'Awaiting your contract' })
    .locator('strong')
  const waiting = Number(await toConfirm.innerText())

  const asBuyer = app.signIn(ALEXEY)
  const addressId = (await asBuyer('GET /user/partner/addresses')).list[0]!.id
  const car = (await asBuyer('GET /common/dealers/:id', { id: 1 })).vehicleList[0]!
  const item = { itemType: 'used_car' as const, itemId: car.id, qty: 1, currency: 'USD', addressId }
  await asBuyer('POST /user/buyer/v2/checkout/submit', {
    items: [{ ...item, channel: 'bank_transfer', remark: '' }],
  })
  // The new order must raise the number by one, say from 3 to 4, without a reload or a tap.
  await expect.poll(() => toConfirm.innerText()).toBe(String(waiting + 1))

  // What a buyer asks the staff stands where their talks are.
  const { userId: dealerUserId } = await app.signIn(STAFF_OF_DEALER)('GET /common/auth/me')
  const asked = { vehicleId: 0, dealerUserId }
  const { conversationId: id } = await asBuyer('POST /common/im/conversation/init', asked)
  const question = { msgType: 'text', content: 'Which colours are there?' } as const
  const noFile = { fileUrl: '', fileName: '', fileSize: 0 }
  // The list of talks can be read again before the question is written, since the home has to show
  // it.
  await dealer.unroute('**/conversations/all?*')
  await asBuyer('POST /user/conversations/:id/messages', { id }, { ...question, ...noFile })
  await onTop(dealer).getByText(question.content).click()
  // The talk belongs to a staff account, so the tap must open the messages with that tab chosen
  // and not the dealer's own.
  await onTop(dealer).getByRole('tab', { name: 'Sub-accounts', selected: true }).waitFor()
  await says(dealer, question.content)
})
