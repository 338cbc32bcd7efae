/*
 * Follows posts of the forum from the editor to the author's own list, with a newly started app
 * behind each test. The page does the writing, while the server is asked directly where the screen
 * can't tell enough: whether a device is registered, how many posts were stored, what the
 * operators were sent. Several steps wait for an upload or a loaded form before they go on, as the
 * next one builds on it.
 */
import { expect, test } from 'vitest'
import { startApp } from './app'
import { loseReply } from './network'
import { ALEXEY, TIMUR } from './people'
import {
  button,
  field,
  isAt,
  ownClipboard,
  pickFiles,
  readOn,
  says,
  setHidden,
  signIn,
} from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

const EDITOR = '/pages/buyer/forum/post/post'
const DETAIL = '/pages/buyer/forum/detail/detail'
const MINE = '/pages/buyer/forum/mine/mine'
const TITLE = 'Add a title (required, up to 255 characters)'
const TEXT = 'Describe the car you are looking for, your experience or your question…'

test('who writes as a guest signs in on the way, is answered, and finds all kept when he changes the post', async () => {
  const app = await startApp()
  const page = await app.open('/pages/buyer/forum/list/list')
  await button(page, 'Post').click()
  await button(page, 'Publish').click()
  await tells(page, 'Please add a title')
  // The blanks at both ends are typed on purpose: the editor later gives the title back without
  // them.
  await field(page, TITLE).fill(' Which winter tyres? ')
  await field(page, TEXT).fill('For a Tank 300.')
  await button(page, 'Category').click()
  await onTop(page).getByRole('option', { name: 'Experience' }).click()
  await button(page, 'Add topic').click()
  await onTop(page).getByRole('dialog').getByRole('button', { name: 'Winter' }).click()
  await button(page, 'Confirm').click()
  await button(page, 'Publish').click()
  await tells(page, 'Please sign in first')
  await signIn(page, TIMUR)

  // Nothing is typed again from here on, so title, text, category and topic must have outlived the
  // sign-in.
  await isAt(page, EDITOR)
  await pickFiles(button(page, 'Add photo'), 'docs/car.png')
  await says(page, 'Photos 1/9')
  // The photo is counted in "1/9" apart from its upload, so the end of the upload is awaited
  // before publishing.
  await expect.poll(() => onTop(page).getByText('Uploading').count()).toBe(0)
  await button(page, 'Publish').click()
  await tells(page, 'Post published')
  // The card is looked up anew at each use, so it serves after the edit as well, and counts 0
  // after the deletion.
  const card = onTop(page).locator('.post-card').filter({ hasText: 'Which winter tyres?' })
  await card.waitFor()

  // The device has to be registered before the page is hidden and time moves on, or the notice
  // would have nowhere to go.
  await expect.poll(() => app.backend.db.all('select * from pushDevices').length).toBe(1)
  await setHidden(page, true)
  app.pass(300)
  const notice = page.getByRole('button', { name: 'New comment on your post' })
  await notice.waitFor()
  await setHidden(page, false)
  await notice.click()
  await isAt(page, DETAIL)
  await onTop(page).locator('.forum-comment').first().waitFor()
  await button(page, 'Back').click()

  await card.getByRole('button', { name: 'More' }).click()
  await button(page, 'Edit').click()
  // Waits until the stored post is in the form; text filled in sooner could be overwritten by it.
  await expect.poll(() => field(page, TITLE).inputValue()).toBe('Which winter tyres?')
  // Only the text is changed. The topic and the photo are looked for afterwards, since saving must
  // not drop them.
  await field(page, TEXT).fill('For a Tank 300, in Tomsk.')
  await button(page, 'Save').click()
  await tells(page, 'Post updated')
  await card.locator('.post-card__open').click()
  await onTop(page).getByText('in Tomsk').waitFor()
  await onTop(page).getByText('#Winter').waitFor()
  await onTop(page).locator('img.forum-body__image').waitFor()
  await button(page, 'Back').click()

  await card.getByRole('button', { name: 'More' }).click()
  await button(page, 'Delete').click()
  await onTop(page).getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click()
  await tells(page, 'Deleted')
  await expect.poll(() => card.count()).toBe(0)
})

test('a post is published once, as it was sent last, though the first reply is lost', async () => {
  const app = await startApp()
  const page = await app.openAs(TIMUR, EDITOR)
  await field(page, TITLE).fill('Tow bar')
  await field(page, TEXT).fill('Is there one?')
  await button(page, 'Category').click()
  await onTop(page).getByRole('option', { name: 'Questions' }).click()
  // Set up just before publishing, so that it is the reply to the new post that gets lost. The
  // author sees an error, changes the title and sends again.
  await loseReply(page, '/posts')
  await button(page, 'Publish').click()
  await tells(page, 'Network error, please try again later')
  await field(page, TITLE).fill('Tow bar for a Tank 300')
  await button(page, 'Publish').click()
  await tells(page, 'Post published')
  const { list } = await app.signIn(TIMUR)('GET /common/post/my/posts')
  // Other posts of the same author are left out. A second copy would show up here as a second
  // title, and a retry that kept the first version would show "Tow bar".
  const titles = list.map(({ title }) => title).filter((title) => title.startsWith('Tow bar'))
  expect(titles).toEqual(['Tow bar for a Tank 300'])
})

test('of 45 posts of one’s own one is deleted, and all others are found', async () => {
  const app = await startApp()
  const page = await app.openAs(ALEXEY, MINE)
  const rows = onTop(page).locator('.my-post')
  await says(page, '45 posts')
  await rows.nth(1).getByRole('button', { name: 'Delete' }).click()
  await onTop(page).getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click()
  await says(page, '44 posts')
  // The deletion moves the later posts up by one, so a list that goes on by page number could skip
  // one. All 44 have to turn up.
  await readOn(rows, 44)
})

test('a post is reported to the operators, and its link opens on another phone', async () => {
  const app = await startApp()
  const page = await app.openAs(TIMUR, `${DETAIL}?id=1`)
  // Comes before "Share", as the link is read back from this clipboard below.
  await ownClipboard(page)
  await onTop(page).locator('.post-head').waitFor()
  await button(page, 'Report').click()
  await button(page, 'Submit').click()
  await tells(page, 'Please describe the problem')
  // The button's name holds the reason chosen at present, so this also tells which one the form
  // starts with.
  await button(page, 'Reason Obscene content').click()
  await onTop(page).getByRole('option', { name: 'Advertising' }).click()
  await field(page, 'Enter details').fill('Sells tyres')
  await button(page, 'Submit').click()
  await tells(page, 'Report submitted')
  // Asked of the server without the browser: the message on the screen says only that the report
  // was sent, not what it holds.
  const outbox = await app.server.inject('/outbox')
  expect(outbox.body).toContain('Report · Advertising')
  expect(outbox.body).toContain('Sells tyres')

  await button(page, 'Share').click()
  await tells(page, 'Link copied')
  const link = new URL(await page.evaluate(() => navigator.clipboard.readText()))
  // Drops the "#", so "#/pages/x?id=1" opens as "/pages/x?id=1". Nobody is signed in on this page.
  const other = await app.open(link.hash.slice(1))
  await onTop(other).locator('.post-head').waitFor()
})
