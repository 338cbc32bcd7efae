/*
 * Checks the messages of buyers and dealers: talks, notices and replies, their unread numbers, and
 * how deleting, blocking or a lost line shows in them. Most tests begin with openMessages, which
 * returns once the inquiries have loaded, and let the other side act through writeAsTimur or a
 * second page. The numbers must agree in several places, so unreadBelow compares the badge in the
 * bar with the backend. Locators are evaluated anew at each use, so one kept in a variable follows
 * the list as it changes.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { mainPhone } from '../../backend/dealers/sample-data'
import { startApp, type App } from './app'
import { cutNetwork, restoreNetwork } from './network'
import { ALEXEY, DEALER, TIMUR } from './people'
import { button, dragFinger, field, isAt, says, signIn } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

const BUYER_SHELL = '/pages/buyer/shell/shell'
const MERCHANT_SHELL = '/pages/merchant/shell/shell'

/** The tab of the messages below, with its number. */
const messages = (page: Page) => onTop(page).locator('.app-tabbar').getByText('Messages')
const tab = (page: Page, name: string) => onTop(page).getByRole('tab', { name })
const rows = (page: Page, part: string) =>
  onTop(page).getByRole('region', { name: part }).locator('.message-row')

/** Waits until the tab below says how much is unread, and gives that. */
async function unreadBelow(app: App, who: string, page: Page) {
  // The number is read once and the badge then has that long to match it, so nothing may be
  // written to this person meanwhile.
  const { unreadMessageCount } = await app.signIn(who)('GET /user/stats')
  const number = onTop(page).locator('.app-tabbar .u-badge__content')
  await expect.poll(() => number.textContent()).toBe(String(unreadMessageCount))
  return unreadMessageCount
}

async function openMessages(app: App, who: string, shell: string) {
  const page = await app.openAs(who, shell)
  await messages(page).click()
  // Without at least one talk this would wait in vain, so it suits only people who have some.
  await rows(page, 'Inquiries').first().waitFor()
  return page
}

/** A message of the buyer Timur to the sample dealer. */
async function writeAsTimur(app: App, content: string) {
  const timur = app.signIn(TIMUR)
  const { list } = await timur('GET /user/conversations')
  const file = { fileUrl: '', fileName: '', fileSize: 0 }
  // The dealer with id 1 must already have a talk with him; none is started here.
  const { id } = list.find(({ dealerId }) => dealerId === 1)!
  await timur(
    'POST /user/conversations/:id/messages',
    { id },
    { content, msgType: 'text', ...file },
  )
}

test('a talk that a dealer has deleted is back when its other side writes', async () => {
  const app = await startApp()
  await writeAsTimur(app, 'Hello')
  const dealer = await openMessages(app, DEALER, MERCHANT_SHELL)
  const talk = rows(dealer, 'Inquiries').filter({ hasText: 'Timur Akhmetov' })
  const { x, y } = (await talk.boundingBox())!
  // A drag of 150 pixels to the left, which uncovers the row's buttons.
  await dragFinger(dealer, [x + 300, y + 30], [x + 150, y + 30])
  // The button is no part of the row itself, so the search climbs two levels to what holds both.
  await talk.locator('xpath=../..').getByRole('button', { name: 'Delete' }).click()
  await dealer.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click()
  await tells(dealer, 'Deleted')
  await expect.poll(() => talk.count()).toBe(0)
  await unreadBelow(app, DEALER, dealer)

  await writeAsTimur(app, 'Are you still there?')
  const first = rows(dealer, 'Inquiries').first()
  // The number of unread messages stands at the end of the row. It must be 1, so the "Hello" from
  // before the deletion no longer counts.
  await expect.poll(() => first.textContent()).toMatch(/Timur.*Are you still there\?1$/)
  await unreadBelow(app, DEALER, dealer)
  // The first run of digits in the tab's label becomes the number: "Inquiries12" gives 12. A label
  // without digits gives null and so 0.
  const unread = async () => Number(/\d+/.exec((await tab(dealer, 'Inquiries').textContent())!))
  const before = await unread()
  await first.click()
  await onTop(dealer).locator('.chat').getByText('Are you still there?').waitFor()
  await dealer.goBack()
  // Once the talk is read its number is gone, so the text now ends with the question mark.
  await expect.poll(() => first.textContent()).toMatch(/Are you still there\?$/)
  await expect.poll(unread).toBe(before - 1)

  await tab(dealer, 'Sub-accounts').click()
  await rows(dealer, 'Sub-accounts').first().click()
  await says(dealer, 'This conversation is handled by another shop member — view only')
  // The dealer may read what his staff write but finds no field to answer in.
  expect(await onTop(dealer).getByRole('textbox').count()).toBe(0)
})

test('a buyer reads notices past the first page, and the next user of the phone none of them', async () => {
  const app = await startApp()
  const phone = await openMessages(app, ALEXEY, BUYER_SHELL)
  await tab(phone, 'Trade').click()
  // The first load brings 50 notices, so any more can come only from a second one, which scrolling
  // to the last row sets off.
  await expect.poll(() => rows(phone, 'Trade').count()).toBe(50)
  await rows(phone, 'Trade').last().scrollIntoViewIfNeeded()
  await expect.poll(() => rows(phone, 'Trade').count()).toBeGreaterThan(50)

  await button(phone, 'Me').click()
  // The profile tab must name the same number as the badge and the backend.
  await button(phone, `${await unreadBelow(app, ALEXEY, phone)} Unread messages`).waitFor()
  await messages(phone).click()

  const unread = rows(phone, 'Trade').locator('.u-badge__content')
  const before = await unread.count()
  // Counts the calls that mark a single notice as read; the one that marks all does not match the
  // pattern.
  let marks = 0
  phone.on('request', (request) => {
    marks += Number(/notifications\/\d+\/read/.test(request.url()))
  })
  await rows(phone, 'Trade').first().click()
  await says(phone, 'Marked as read on entry')
  await button(phone, 'View order').click()
  await isAt(phone, '/pages/buyer/order/detail/detail')
  await phone.goBack()
  // Two steps back: from the order to the notice, then from the notice to the list.
  await phone.goBack()
  await expect.poll(() => unread.count()).toBe(before - 1)
  // The notice was on the screen twice, before and after the order, but may be marked only once.
  expect(marks).toBe(1)
  await button(phone, 'Mark all read').click()
  await expect.poll(() => unread.count()).toBe(0)

  await phone.evaluate(() => (location.hash = '/pages/buyer/mine/settings/settings'))
  await button(phone, 'Log out').click()
  await isAt(phone, BUYER_SHELL)
  await messages(phone).click()
  await signIn(phone, TIMUR)
  await rows(phone, 'Inquiries').first().waitFor()
  await tab(phone, 'Trade').click()
  // More than 50 notices of the first user were loaded, so fewer than 20 shows that none of them
  // were simply left standing.
  await expect.poll(() => rows(phone, 'Trade').count()).toBeLessThan(20)
})

test('who is blocked in the chat is marked so, on all devices, until the settings unblock them', async () => {
  const app = await startApp()
  const phone = await openMessages(app, TIMUR, BUYER_SHELL)
  const talk = rows(phone, 'Inquiries').first()
  await talk.click()
  await button(phone, 'More').click()
  // The second device opens the very same talk: the part after the hash, without its sign, is the
  // path that openAs takes.
  const computer = await app.openAs(TIMUR, new URL(phone.url()).hash.slice(1))
  // The talk has to be open there before the block, so that the notice reaches a page already
  // showing it.
  await button(computer, 'More').waitFor()
  await phone.getByRole('button', { name: 'Block' }).click()
  await phone.getByRole('button', { name: 'Block', exact: true }).click()
  await says(phone, 'You blocked this user')
  await says(computer, 'You blocked this user')
  await phone.goBack()
  await talk.getByText('Blocked').waitFor()

  await button(phone, 'Me').click()
  await onTop(phone).getByText('Settings').click()
  await onTop(phone).getByText('Blocked users').click()
  // Nobody tells the computer while its line is cut.
  await cutNetwork(computer)
  await button(phone, 'Unblock').click()
  await phone.getByRole('alertdialog').getByRole('button', { name: 'Unblock' }).click()
  await tells(phone, 'Unblocked')
  await restoreNetwork(computer)
  // Nobody touches the computer: it has missed the unblocking and must catch up by itself once its
  // line is back.
  await expect.poll(() => onTop(computer).getByText('You blocked this user').count()).toBe(0)
  await phone.goBack()
  await phone.goBack()
  await messages(phone).click()
  await expect.poll(() => talk.getByText('Blocked').count()).toBe(0)
  await talk.click()
  await button(phone, 'Send').waitFor()
  // The button to send is awaited first, so the check for the notice looks at a talk that has
  // loaded.
  await expect.poll(() => onTop(phone).getByText('You blocked this user').count()).toBe(0)
})

test('the messages no longer quote what was deleted in the chat', async () => {
  const app = await startApp()
  await writeAsTimur(app, 'Forget this one')
  const phone = await openMessages(app, TIMUR, BUYER_SHELL)
  // The row is found by the very text that gets deleted, so it drops out of this locator when the
  // quote changes, even if the talk itself stays.
  const talk = rows(phone, 'Inquiries').filter({ hasText: 'Forget this one' })
  await talk.click()
  const message = onTop(phone).locator('.chat-row').last()
  await message.locator('.chat-row__body').click({ button: 'right' })
  await phone.getByRole('menuitem', { name: 'Delete' }).click()
  await expect.poll(() => message.textContent()).not.toContain('Forget this one')
  await phone.goBack()
  await expect.poll(() => talk.count()).toBe(0)
})

test('a comment that is deleted at its car is gone from the messages, also from those of its dealer', async () => {
  const app = await startApp()
  const phone = await openMessages(app, TIMUR, BUYER_SHELL)
  const dealer = await openMessages(app, mainPhone(2), MERCHANT_SHELL)
  const text = 'Does it have the diff lock?'
  // The same comment as seen by two people: row at its writer, told at the dealer whose car it is
  // about.
  const [row, told] = [phone, dealer].map((page) => rows(page, 'Replies').filter({ hasText: text }))
  for (const page of [phone, dealer]) await tab(page, 'Replies').click()
  await told!.waitFor()
  await row!.click()
  // As long as at the car.
  const answer = field(phone, 'Write your comment…')
  // The field must take all 900 characters, and Cyrillic ones, which need two bytes each in UTF-8,
  // so a limit counted in bytes would show.
  await answer.fill('ф'.repeat(900))
  expect(await answer.inputValue()).toHaveLength(900)
  // The long text was only a measure and is not to be sent.
  await answer.fill('')
  await onTop(phone).getByText('View vehicle').click()
  await button(phone, 'Comments').click()
  const comment = onTop(phone).getByRole('article').filter({ hasText: text })
  await comment.getByRole('button', { name: 'Delete' }).click()
  await onTop(phone).getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click()
  await tells(phone, 'Deleted')
  await phone.goBack()
  // The page of the reply was left open underneath and now has nothing to show, as its comment is
  // gone.
  await onTop(phone).getByText('No data').waitFor()
  await phone.goBack()
  await expect.poll(() => row!.count()).toBe(0)
  // The dealer's page was not reloaded or tapped since, so the removal has to reach it by itself.
  await expect.poll(() => told!.count()).toBe(0)
})

test('without a network the rows stay, and are renewed when it is back', async () => {
  const app = await startApp()
  const dealer = await openMessages(app, DEALER, MERCHANT_SHELL)
  const newest = rows(dealer, 'Inquiries').first()
  const text = await newest.textContent()
  await cutNetwork(dealer)
  // The wait is set up before the pull that causes the call, so the failure cannot slip by.
  const failed = dealer.waitForEvent('requestfailed', (call) =>
    call.url().includes('/user/comments'),
  )
  await dragFinger(dealer, [195, 200], [195, 500])
  await failed
  // Compared only after the refresh has failed, since before that the old row would be there
  // anyway.
  expect(await newest.textContent()).toBe(text)
  // Written while the dealer is cut off, so the row below can come only from a renewal after the
  // line is back.
  await writeAsTimur(app, 'Can you hear me?')
  await restoreNetwork(dealer)
  await rows(dealer, 'Inquiries').getByText('Can you hear me?').waitFor()
})
