/*
 * Checks that forms with unsaved text ask before they are left, and that they do not ask when
 * nothing has changed. `staysAfter` is the common step: it tries to leave, waits for the question,
 * declines it with the browser's Back and makes sure the page is still the same. Around it the
 * tests vary the form, the way out and the state of the text: untouched, typed, put back, sent, or
 * stored without an answer.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { createUser } from '../../backend/accounts/users'
import { startApp } from './app'
import { holdAnswers, loseReply } from './network'
import { ALEXEY, DEALER, TIMUR } from './people'
import { button, field, isAt, pickFiles, says } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

const MERCHANT_HOME = '/pages/merchant/shell/shell'
const BUYER_HOME = '/pages/buyer/shell/shell'

const question = (page: Page) => page.getByRole('alertdialog', { name: 'Leave without saving?' })

/** Asked once more, he stays. */
async function staysAfter(page: Page, leave: () => Promise<unknown>) {
  // Turned into text, as two objects fetched from the browser would never be identical under
  // `toBe`.
  const entry = () => page.evaluate(() => JSON.stringify(history.state?.page))
  const here = await entry()
  await leave()
  await question(page).waitFor()
  // With the question open, Back answers it with staying instead of leaving the page.
  await page.goBack()
  await question(page).waitFor({ state: 'detached' })
  // The next Back counts once the browser has returned to the page, too.
  await expect.poll(entry).toBe(here)
}

test('what was typed into a listing is lost only by whoever says so, on every step', async () => {
  const app = await startApp()
  const dealer = await app.openAs(DEALER, MERCHANT_HOME)
  const back = () => button(dealer, 'Back').click()
  const step = (name: string) => onTop(dealer).getByRole('button', { name }).click()
  const open = () => button(dealer, 'Publish vehicle').click()

  // Looking through the steps without typing is no change, so 'Back' goes home without a question.
  await open()
  await step('Details')
  await back()
  await isAt(dealer, MERCHANT_HOME)

  await open()
  await field(dealer, 'Vehicle title').fill('Half a listing')
  await step('Specifications')
  // The title was typed in another step than the one shown, and the question has to come all the
  // same.
  await staysAfter(dealer, back)
  // The system's way leads through the steps first.
  await dealer.goBack()
  expect(await field(dealer, 'Vehicle title').inputValue()).toBe('Half a listing')
  await staysAfter(dealer, () => dealer.goBack())
  expect(await field(dealer, 'Vehicle title').inputValue()).toBe('Half a listing')
  await back()
  await question(dealer).getByRole('button', { name: 'Leave' }).click()
  await isAt(dealer, MERCHANT_HOME)
})

test('what was added and taken back is no change', async () => {
  const app = await startApp()
  const dealer = await app.openAs(DEALER, MERCHANT_HOME)
  await button(dealer, 'Publish vehicle').click()
  await onTop(dealer).getByText('Scan licence to fill VIN').click()
  await pickFiles(button(dealer, 'Choose from album'), 'docs/car.png')
  await says(dealer, 'Recognition result')
  await button(dealer, 'Enter VIN manually').click()
  await button(dealer, 'Remove').click()
  await tells(dealer, 'Driving licence photo removed')
  // No question may come up here: the photo was added and removed, and the form is as it was at
  // the start.
  await button(dealer, 'Back').click()
  await isAt(dealer, MERCHANT_HOME)

  const shop = await app.openAs(DEALER, '/pages/merchant/store/store')
  const toggle = (role: 'switch' | 'button', name: string) =>
    onTop(shop).getByRole(role, { name, exact: true }).click()
  await onTop(shop).getByRole('tab', { name: 'Location & hours' }).click()
  // Twice, so the switch ends where it began. The form has to compare with the stored state and
  // not just note that something was touched.
  for (let times = 0; times < 2; times++) await toggle('switch', 'Sun')
  await onTop(shop).getByRole('tab', { name: 'Business & contact' }).click()
  for (let times = 0; times < 2; times++) await toggle('button', 'New cars')
  // A plain click without waiting for a request, because there is nothing to send.
  await button(shop, 'Save').click()
  await tells(shop, 'Nothing to save')
})

test('every other form asks, too, also where no page lies below', async () => {
  const app = await startApp()
  const newcomer = '13900000008'
  // Left without a certification, as the form for it is one of those tried below.
  createUser(app.backend, { type: 'dealer', phone: newcomer, nickname: '刘洋' })
  const delivered = { page: 1, pageSize: 1, status: 'DELIVERED' } as const
  // Two of the forms need something to refer to: an order that was delivered and a comment of the
  // user.
  const [order] = (await app.signIn(ALEXEY)('GET /user/buyer/v2/orders', delivered)).list
  const [asked] = (await app.signIn(ALEXEY)('GET /user/comments')).list

  // Each row holds the user, the page, the name of its text field, the button that leaves and the
  // page where one then lands. `/./` takes the first field with a name at all. The newcomer lands
  // at the buyers' home, being not certified yet.
  for (const [who, path, name, way, home] of [
    [ALEXEY, '/pages/buyer/forum/post/post', /^Describe the car/, 'Close', BUYER_HOME],
    [ALEXEY, `/pages/buyer/order/aftersale/aftersale?id=${order!.id}`, /./, 'Back', BUYER_HOME],
    [ALEXEY, `/pages/common/message/interact/interact?id=${asked!.id}`, /./, 'Back', BUYER_HOME],
    [ALEXEY, '/pages/buyer/mine/profile/profile', 'Username', 'Back', BUYER_HOME],
    [ALEXEY, '/pages/buyer/contact/contact', /^Describe what/, 'Back', BUYER_HOME],
    [newcomer, '/pages/merchant/certification/certification', 'Company name', 'Back', BUYER_HOME],
    [
      DEALER,
      '/pages/merchant/service-publish/service-publish',
      'Service title',
      'Cancel',
      MERCHANT_HOME,
    ],
  ] as const) {
    const page = await app.openAs(who, path)
    const text = onTop(page).getByRole('textbox', { name }).first()
    const leave = () => button(page, way).click()
    await text.waitFor()
    // First without typing: the form must close at once, also when it was opened directly and has
    // no page of the app below it.
    await leave()
    await isAt(page, home)

    const [address] = page.url().split('#')
    // Changing just the part after '#' would keep the running app. The detour over an empty page
    // makes it load anew, with the form as its first page.
    await page.goto('about:blank')
    await page.goto(`${address}#${path}`)
    await text.fill('Half a text')
    await staysAfter(page, leave)
    // The browser's own Back has to ask just like the button, and the text must outlast both
    // attempts.
    await staysAfter(page, () => page.goBack())
    expect(await text.inputValue()).toBe('Half a text')
    await leave()
    await question(page).getByRole('button', { name: 'Leave' }).click()
    await isAt(page, home)
  }
})

test('what was written in a sheet stays while that is closed, and asks before its page goes', async () => {
  const app = await startApp()
  const page = await app.openAs(TIMUR, BUYER_HOME)
  // Moves within the running app, so the home stays below as the page to return to. The path is
  // handed over as an argument, as the function runs in the browser; `void` keeps it from
  // returning a value.
  const open = (path: string) => page.evaluate((hash) => void (location.hash = hash), path)
  await open('/pages/buyer/forum/detail/detail?id=1')
  await button(page, 'Write your comment…').click()
  await field(page, 'Write your comment…').fill('Half a comment')
  await button(page, 'Close').click()
  // The sheet is closed and its text out of sight, but leaving the page would lose it, so the
  // question comes here and not when the sheet closes.
  await staysAfter(page, () => button(page, 'Back').click())
  await button(page, 'Write your comment…').click()
  expect(await field(page, 'Write your comment…').inputValue()).toBe('Half a comment')
  await button(page, 'Send').click()
  await tells(page, 'Comment posted')
  await button(page, 'Close').click()
  // Once sent, the comment no longer counts as unsaved, and the page goes without asking.
  await button(page, 'Back').click()
  await isAt(page, BUYER_HOME)

  await open('/pages/buyer/vehicle/detail-used/detail-used?id=1001')
  await onTop(page).getByRole('button', { name: 'Reply' }).first().click()
  const reply = onTop(page).getByRole('textbox', { name: /^Reply to/ })
  await reply.fill('Half a reply')
  await staysAfter(page, () => page.goBack())
  // One that was called off is none.
  await button(page, 'Cancel reply').click()
  await button(page, 'Back').click()
  await isAt(page, BUYER_HOME)

  await open('/pages/buyer/vehicle/detail/detail?id=12021')
  await button(page, 'Message').click()
  await field(page, 'Describe what you need…').fill('Half a message')
  await button(page, 'Close').click()
  await staysAfter(page, () => button(page, 'Back').click())
  await button(page, 'Message').click()
  expect(await field(page, 'Describe what you need…').inputValue()).toBe('Half a message')
})

test('a notice that was changed without an answer can be put back', async () => {
  const app = await startApp()
  const dealer = await app.openAs(DEALER, '/pages/merchant/store/store')
  await onTop(dealer).getByRole('tab', { name: 'Store info' }).click()
  const notice = onTop(dealer).getByPlaceholder('e.g. holiday hours, current offers')
  // Read before the change, as the value to put back later.
  const old = await notice.inputValue()
  const stored = async () => (await app.signIn(DEALER)('GET /user/dealer/shop')).notice

  await notice.fill('Closed for good')
  await loseReply(dealer, '/user/dealer/shop')
  await button(dealer, 'Save').click()
  await tells(dealer, 'Network error, please try again later')
  // The form reported an error although the backend had stored the text: just the answer was lost.
  expect(await stored()).toBe('Closed for good')
  await notice.fill(old)
  // The field again shows what the form had loaded, but the backend holds something else by now.
  // This must count as a change, or the old notice could not be saved.
  await staysAfter(dealer, () => button(dealer, 'Back').click())
  // Who leaves before the answer is there is asked, until it comes.
  const goOn = await holdAnswers(dealer, '**/user/dealer/shop*')
  await button(dealer, 'Save').click()
  await button(dealer, 'Back').click()
  await question(dealer).waitFor()
  // Nobody answers the question here. When the save is confirmed, the question has lost its reason
  // and the page leaves by itself, as the 'Back' before it wanted.
  goOn()
  await isAt(dealer, MERCHANT_HOME)
  expect(await stored()).toBe(old)
})
