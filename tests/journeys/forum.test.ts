/*
 * Reads and answers posts in the forum that is opened from the buyer's shell, with a newly started
 * app behind each test. One test narrows the list and returns to the same place in it, one sends a
 * comment over a failing network, and one lets an answer and a recommended car come and go.
 * Comments are written in a dialog above the list, so the number on the card behind it is noted
 * before and compared after the dialog is closed.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { startApp } from './app'
import { cutNetwork, loseReply, restoreNetwork } from './network'
import { ALEXEY, DEALER, TIMUR } from './people'
import { button, field, isAt, pickFiles, says } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

const SHELL = '/pages/buyer/shell/shell'
const POST = '/pages/buyer/forum/detail/detail'

const cards = (page: Page) => onTop(page).locator('.post-card')
/**
 * Part of the text is enough: "Like these?" finds "Like these?👍", too.
 */
const comment = (page: Page, text: string) =>
  onTop(page).getByRole('dialog').getByRole('article').filter({ hasText: text })

async function openForum(page: Page) {
  await onTop(page).getByText('Sourcing/Forum').click()
  await cards(page).first().waitFor()
}

/**
 * A filter's button bears its present choice, so after "Looking for" is chosen in "Category", the
 * button to press is "Looking for". The option is matched exactly, as "All" is also found in "All
 * tags".
 */
async function choose(page: Page, filter: string, choice: string) {
  await button(page, filter).click()
  await onTop(page).getByRole('option', { name: choice, exact: true }).click()
}

test('a guest finds posts by category, topic and order, and comes back to where he was', async () => {
  const app = await startApp()
  const page = await app.open(SHELL)
  await openForum(page)
  await choose(page, 'Category', 'Looking for')
  await choose(page, 'All', 'New cars')
  await expect.poll(() => cards(page).first().textContent()).toContain('7-seat hybrid')
  await choose(page, 'Tag', 'Family cars')
  await expect.poll(() => cards(page).count()).toBeLessThan(20)
  await choose(page, 'Looking for', 'All')
  await choose(page, 'Family cars', 'All tags')
  await onTop(page).getByRole('radio', { name: 'Hot' }).click()

  const title = cards(page).nth(45).locator('.post-card__open')
  // The card with index 45 exists only once more than 45 are loaded. Each try scrolls to the last
  // card, which brings on the next ones, and then counts again.
  await expect
    .poll(async () => {
      await cards(page).last().scrollIntoViewIfNeeded()
      return cards(page).count()
    })
    .toBeGreaterThan(45)
  await title.scrollIntoViewIfNeeded()
  // Measured after the scrolling and before the click, against the top of the window: the same
  // card has to stand at the same height after the return.
  const top = await title.evaluate((element) => element.getBoundingClientRect().top)
  await title.click()
  await isAt(page, POST)
  await button(page, 'Back').click()
  await isAt(page, SHELL)
  await expect
    .poll(() => title.evaluate((element) => element.getBoundingClientRect().top))
    .toBe(top)
})

test('a comment goes out once with its photos, though the line is bad, and counts on the card', async () => {
  const app = await startApp()
  const page = await app.openAs(TIMUR, SHELL)
  await openForum(page)
  const count = cards(page).first().getByRole('button', { name: 'comments' })
  // The label starts with the number, so "12 comments" gives 12, and "13 comments" is awaited at
  // the end.
  const before = parseInt((await count.getAttribute('aria-label'))!)
  await count.click()
  await field(page, 'Write your comment…').fill('Like these?')
  await button(page, 'Emoji').click()
  await button(page, '👍').click()

  // Both photos are picked while the network is cut, so both fail, and the comment is held back
  // until they are uploaded.
  await cutNetwork(page)
  await pickFiles(button(page, 'Add photo'), ['docs/home.png', 'docs/car.png'])
  await onTop(page).getByText('Upload failed').nth(1).waitFor()
  await button(page, 'Send').click()
  await tells(page, 'Some photos failed to upload')
  await restoreNetwork(page)
  // A photo that is tried again leaves the failed ones, so the first "Retry" is then that of the
  // next photo. The count goes from 2 to 1 to 0, and is awaited each time lest the same button be
  // pressed twice.
  for (let left = 2; left > 0; left--) {
    await onTop(page).getByRole('button', { name: 'Retry' }).first().click()
    await expect.poll(() => onTop(page).getByText('Upload failed').count()).toBe(left - 1)
  }
  // "Upload failed" goes away as soon as a new try begins; only when "Uploading" is gone as well
  // can the comment be sent.
  await expect.poll(() => onTop(page).getByText('Uploading').count()).toBe(0)

  // The first sending ends in an error although the comment may have arrived. The second one goes
  // out with nothing typed again, and there must still be just one comment.
  await loseReply(page, '/comments')
  await button(page, 'Send').click()
  await tells(page, 'Network error, please try again later')
  await button(page, 'Send').click()
  await tells(page, 'Comment posted')
  await comment(page, 'Like these?👍').locator('img.forum-body__image').nth(1).waitFor()
  expect(await comment(page, 'Like these?').count()).toBe(1)
  await expect.poll(() => field(page, 'Write your comment…').inputValue()).toBe('')
  await button(page, 'Close').click()
  await button(page, `${before + 1} comments`).waitFor()
})

test('an answer in a long thread comes and goes, and a dealer recommends a car that opens', async () => {
  const app = await startApp()
  const page = await app.openAs(TIMUR, SHELL)
  await openForum(page)
  const count = cards(page).first().getByRole('button', { name: 'comments' })
  const before = await count.getAttribute('aria-label')
  await count.click()
  await button(page, 'View all 10 replies').click()
  await says(page, 'All replies')
  await comment(page, 'Понял, тогда тоже поеду').getByRole('button', { name: 'Reply' }).click()
  await field(page, 'Reply to @Азамат Рустамов').fill('See you there')
  await button(page, 'Send').click()
  // His own answer is being replied to when it is deleted, so the field has to let go of it.
  await comment(page, 'See you there').getByRole('button', { name: 'Reply' }).click()
  await field(page, 'Reply to @Timur Akhmetov').waitFor()
  await comment(page, 'See you there').getByRole('button', { name: 'Delete' }).click()
  await onTop(page).getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click()
  // Deleting the answer must leave the comment that it was written under.
  await expect.poll(() => comment(page, 'Понял, тогда тоже поеду').count()).toBe(1)
  await expect.poll(() => comment(page, 'See you there').count()).toBe(0)
  // What was answered is gone, and the card no longer counts it.
  await field(page, 'Write your comment…').waitFor()
  await button(page, 'Close').click()
  await expect.poll(() => count.getAttribute('aria-label')).toBe(before)

  // The newest post is taken from the server, so that dealer and buyer open the same one.
  const { list } = await app.guest('GET /common/post/posts', { sort: 'latest' })
  const post = `${POST}?id=${list[0]!.id}`
  const dealer = await app.openAs(DEALER, post)
  await button(dealer, 'Write your comment…').click()
  await button(dealer, 'Choose a vehicle to recommend').click()
  // No words are added: the car alone makes up the comment.
  await onTop(dealer).locator('button.card-pick__row').nth(1).click()
  await button(dealer, 'Send').click()
  await tells(dealer, 'Comment posted')

  const buyer = await app.openAs(ALEXEY, post)
  await onTop(buyer).locator('.forum-body__car').first().click()
  await isAt(buyer, '/pages/buyer/vehicle/detail-used/detail-used')

  // What was all that the dealer said is deleted.
  const id = Number(new URL(buyer.url().replace('#', '')).searchParams.get('id'))
  // Takes the car off sale right in the database, past the app. The "#" was dropped from the
  // address before, because a query behind it is not among the `searchParams`.
  app.backend.db.run('update vehicles set dealerId = null, status = 0 where id = :id', { id })
  await buyer.goBack()
  // The page gone back to may still show the comment as it was loaded before; a reload has it
  // fetched again.
  await buyer.reload()
  await says(buyer, 'This vehicle is no longer available')
})
