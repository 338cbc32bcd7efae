/*
 * Takes comments under a car through writing, replying and deleting, first with one person and
 * then with a buyer and a dealer on two pages. Actions go through the page as a user would do
 * them; the API is used to read how the thread was stored and to change things behind an open
 * page. Much of it is about drafts, which must outlive a cancelled reply and a comment that is
 * deleted meanwhile. The steps build on one another, as later ones find comments by the text
 * written earlier.
 */
import { expect, test } from 'vitest'
import { startApp } from './app'
import { DEALER, TIMUR } from './people'
import { button, field } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

const CAR = '/pages/buyer/vehicle/detail-used/detail-used?id=1001'

test('a comment is written, answered and taken back', async () => {
  const app = await startApp()
  const page = await app.openAs(TIMUR, CAR)
  await button(page, 'Comments').click()

  // A locator is looked up anew at each use, so this also finds comments that appear later. The
  // text may be any part of the comment, and has to fit one article alone for the taps below.
  const comment = (text: string) => onTop(page).getByRole('article').filter({ hasText: text })
  const write = async (name: string, text: string) => {
    await field(page, name).fill(text)
    await field(page, name).press('Enter')
  }
  await field(page, 'Share your thoughts…').fill('Is the tow bar included?')
  // The second tap meets a field that may already be empty. It must neither post again nor
  // complain, and the count below is taken once the toast shows that the first tap has worked.
  await button(page, 'Send').dblclick()
  await tells(page, 'Comment posted')
  expect(await page.getByText('Please enter your comment').count()).toBe(0)
  await comment('Is the tow bar included?').getByRole('button', { name: 'Reply' }).click()
  const reply = field(page, 'Reply to @Timur Akhmetov')
  await reply.fill('I mean the removable one.')
  // What is written is still there after a second thought.
  await button(page, 'Cancel reply').click()
  await comment('Is the tow bar included?').getByRole('button', { name: 'Reply' }).click()
  await expect.poll(() => reply.inputValue()).toBe('I mean the removable one.')
  await reply.press('Enter')
  await tells(page, 'Reply posted')
  // A reply to a reply stands in the same thread.
  await comment('the removable one').getByRole('button', { name: 'Reply' }).click()
  await write('Reply to @Timur Akhmetov', 'Found it, thanks.')
  await comment('Found it').waitFor()
  const { list } = await app.guest(
    'GET /common/vehicles/:id/comments',
    { id: 1001 },
    { page: 1, pageSize: 20 },
  )
  // Answering a reply makes no deeper level: both replies hang on the first comment, oldest first.
  expect(list[0]!.replies!.map(({ content }) => content)).toEqual([
    'I mean the removable one.',
    'Found it, thanks.',
  ])

  const takeBack = async (text: string) => {
    await comment(text).getByRole('button', { name: 'Delete' }).click()
    await onTop(page).getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click()
    await tells(page, 'Deleted')
    await comment(text).waitFor({ state: 'detached' })
  }
  // What was answered stays, and with the last of it goes the place of the comment.
  await takeBack('Is the tow bar included?')
  // The placeholder offers neither "Reply" nor "Delete". The replies still have theirs, so this
  // also relies on a reply not being nested in the article of its comment.
  expect(await comment('Comment deleted').getByRole('button').count()).toBe(0)
  // One of two replies goes, so the placeholder has to stay for the other. It disappears with the
  // last one.
  await takeBack('the removable one')
  await comment('Comment deleted').waitFor()
  await takeBack('Found it')
  await comment('Comment deleted').waitFor({ state: 'detached' })

  // A single space counts as nothing written.
  await write('Share your thoughts…', ' ')
  await tells(page, 'Please enter your comment')
})

test('a buyer asks about a car, and reads what its dealer answers on another phone', async () => {
  const app = await startApp()
  const buyer = await app.openAs(TIMUR, CAR)
  const dealer = await app.openAs(DEALER, CAR)
  await field(buyer, 'Share your thoughts…').fill('Is there a video?')
  await button(buyer, 'Send').click()

  const question = onTop(dealer).getByRole('article').filter({ hasText: 'Is there a video?' })
  await question.getByRole('button', { name: 'Reply' }).click()
  await field(dealer, 'Reply to @Timur Akhmetov').fill('I will send it in the chat.')
  await field(dealer, 'Reply to @Timur Akhmetov').press('Enter')
  // The buyer's page is not reloaded; the answer has to come in by itself.
  await onTop(buyer).getByText('I will send it in the chat.').waitFor()

  // The next question is taken back while the dealer writes.
  const asBuyer = app.signIn(TIMUR)
  // The id is needed to delete this comment through the API, at a moment when the dealer has the
  // reply written but not sent.
  const { id: commentId } = await asBuyer(
    'POST /common/vehicles/:id/comments',
    { id: 1001 },
    { parentId: 0, content: 'Any rust?' },
  )
  const next = onTop(dealer).getByRole('article').filter({ hasText: 'Any rust?' })
  await next.getByRole('button', { name: 'Reply' }).click()
  await field(dealer, 'Reply to @Timur Akhmetov').fill('None at all.')
  await asBuyer('DELETE /common/vehicles/:id/comments/:commentId', { id: 1001, commentId })
  await field(dealer, 'Reply to @Timur Akhmetov').press('Enter')
  await tells(dealer, 'This comment has been deleted')
  await next.waitFor({ state: 'detached' })
  // The draft was meant for a comment that is gone. It is kept and offered again under another
  // one, so nothing has to be typed twice.
  await question.getByRole('button', { name: 'Reply' }).click()
  await expect
    .poll(() => field(dealer, 'Reply to @Timur Akhmetov').inputValue())
    .toBe('None at all.')
})
