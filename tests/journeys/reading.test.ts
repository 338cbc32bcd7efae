/*
 * Follows a reader through the news and videos of the buyer's shell, each test in an app of its
 * own. What is on screen is compared with something independent of it: the backend's own answer,
 * the requests the page sends, or the state of the video element.
 */
import { expect, test } from 'vitest'
import { startApp } from './app'
import { button, dragFinger, isAt, ownClipboard } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

const SHELL = '/pages/buyer/shell/shell'

test('a guest reads the news of a category, goes on to the next article and shares it', async () => {
  const app = await startApp()
  const page = await app.open(SHELL)
  await onTop(page).getByRole('tab', { name: 'News' }).click()
  await onTop(page).getByRole('tab', { name: 'Buying guides' }).click()
  const articles = onTop(page).getByRole('region', { name: 'Buying guides' }).locator('.media-row')
  await articles.getByText('How to write the consignee').click()
  await isAt(page, '/pages/buyer/news/detail/detail?id=17')
  await onTop(page).getByRole('heading', { name: 'Ready to copy' }).waitFor()
  // The backend is asked which article follows 17, so the test holds whatever title and id the
  // sample data gives it.
  const article = await app.guest('GET /common/articles/:id', { id: 17 })
  await button(page, `Next ${article.nextArticle!.title}`).click()
  await onTop(page).getByRole('heading', { name: article.nextArticle!.title }).waitFor()
  // Has to come before the tap on Share, which would otherwise write to the clipboard shared with
  // other pages of the browser.
  await ownClipboard(page)
  await button(page, 'Share').click()
  await tells(page, 'Link copied')
  const link = await page.evaluate(() => navigator.clipboard.readText())
  // The link must carry the id of the article now open, not the 17 that the reader came in by.
  expect(link).toContain(`/en/news/${article.nextArticle!.id}`)
})

test('the news move under the finger, and come page by page for who reads them', async () => {
  const app = await startApp()
  const page = await app.open(SHELL)
  const pages: string[] = []
  page.on('request', (request) => {
    // Lists of a single category use the same path with a categoryId; leaving them out keeps only
    // the pages of "All".
    const { pathname, searchParams } = new URL(request.url())
    if (pathname === '/api/common/articles' && !searchParams.has('categoryId'))
      pages.push(searchParams.get('page')!)
  })
  const articles = onTop(page).getByRole('region', { name: 'All' }).locator('.media-row')
  // The news are made ready beside them.
  await onTop(page).getByRole('tab', { name: 'Used cars' }).click()
  // Twenty rows are there while another tab is in front, so opening News needs no further request,
  // as the single '1' below confirms.
  await expect.poll(() => articles.count()).toBe(20)
  await onTop(page).getByRole('tab', { name: 'News' }).click()
  const isInSight = () =>
    articles.first().evaluate((row) => row.getBoundingClientRect().bottom > 150)
  await expect.poll(isInSight).toBe(true)
  expect(pages).toEqual(['1'])
  // The finger goes up by 500 pixels, which must carry the first row's lower edge above the 150
  // pixel mark.
  await dragFinger(page, [195, 700], [195, 200])
  await expect.poll(isInSight).toBe(false)
  // Index 19 is the last of the first twenty rows; reaching it brings page 2 and makes forty.
  await articles.nth(19).scrollIntoViewIfNeeded()
  await expect.poll(() => articles.count()).toBe(40)
  expect(pages).toEqual(['1', '2'])
})

test('a video plays, and is silent once another one is opened', async () => {
  const app = await startApp()
  const page = await app.open(SHELL)
  await button(page, 'Videos').click()
  await onTop(page).getByRole('tab', { name: 'Reviews' }).click()
  await onTop(page)
    .getByRole('region', { name: 'Reviews' })
    .getByText('Hongqi H9 in eight seconds')
    .click()
  await button(page, 'Play').click()
  // Looked up by id in the whole document, not in the page on top, since it is asked again after
  // another video has been opened.
  const first = page.locator('#video-detail-player')
  const isPlaying = () => first.evaluate((video: HTMLVideoElement) => !video.paused)
  await expect.poll(isPlaying).toBe(true)
  await onTop(page).locator('.media-row').getByText('Tank 300').first().click()
  // A Play button shows that the other video is open and not yet started, so the first must fall
  // silent by the opening alone.
  await button(page, 'Play').waitFor()
  await expect.poll(isPlaying).toBe(false)
})
