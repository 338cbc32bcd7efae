/*
 * Tests the order in which pages open, close and cover each other, and how that agrees with the
 * browser's address and history. It runs on small test pages that write what they are told into
 * window.records, and whose "Open next" opens a page with one more plus in its id. Steps are
 * therefore checked in three ways: by the heading on top, by the address and by the records. On a
 * wide window the app runs in an iframe, so those tests look inside the frame instead of using the
 * helpers for the top page.
 */
import type { Page } from 'playwright'
import { expect, inject, test } from 'vitest'
import type {} from '../pages/record'
import { DESKTOP, onTop, visit } from './visit'

const start = (hash = '', options?: Parameters<typeof visit>[1]) =>
  visit(inject('testPagesUrl') + hash, options)

const tap = (page: Page, name: string) =>
  onTop(page).getByRole('button', { name, exact: true }).click()

/**
 * Exact, because "Item start" is also the beginning of "Item start+" and would be found on the
 * wrong page.
 */
const heading = async (page: Page, text: string) =>
  onTop(page).getByRole('heading', { name: text, exact: true }).waitFor()

const records = (page: Page) => page.evaluate(() => window.records!)
/**
 * Replaces the list with an empty one. The void keeps the new array from being sent back as the
 * result.
 */
const forgetRecords = (page: Page) => page.evaluate(() => void (window.records = []))
const lastRecordIs = (page: Page, expected: string) =>
  expect.poll(async () => (await records(page)).at(-1)).toBe(expected)

/** What the pages were told since this was asked last. */
async function recordsAre(page: Page, ...expected: string[]) {
  // The whole list is compared, so a record too many or in another order fails as well. Emptied
  // afterwards, it holds just what the next step causes.
  await expect.poll(() => records(page)).toEqual(expected)
  await forgetRecords(page)
}

/**
 * Decodes the hash, so that an id with Cyrillic letters or a space can be compared as it reads. A
 * plus stays a plus.
 */
const shownUrl = (page: Page) => decodeURIComponent(new URL(page.url()).hash)

test('pages come and go in their order, and covered ones keep their state', async () => {
  const page = await start()
  await heading(page, 'Item start')
  // The app is told before its first page, and a page is loaded before it is shown. The number
  // after "of" is the height of the stack: 1 here, 2 for the page opened above it.
  await recordsAre(page, 'app launch pages/item/item', 'app show', 'load start of 1', 'show start')

  await tap(page, 'Count')
  await onTop(page).getByText('Row 40').scrollIntoViewIfNeeded()
  const scrolled = await onTop(page).getByText('Row 40').boundingBox()
  // An ordinary click would first scroll the button into view and so lose the position that is
  // compared below. A dispatched event leaves the page where it is.
  await page.getByRole('button', { name: 'Open next' }).dispatchEvent('click')
  await heading(page, 'Item start+')
  await recordsAre(page, 'hide start', 'load start+ of 2', 'show start+')
  await onTop(page).getByText('Counted 0').waitFor()

  await tap(page, 'Back')
  await heading(page, 'Item start')
  // The covered page is shown again but not loaded again, which is why its count and its scroll
  // position are still there.
  await recordsAre(page, 'unload start+', 'show start')
  await onTop(page).getByText('Counted 1').waitFor()
  expect(await onTop(page).getByText('Row 40').boundingBox()).toEqual(scrolled)

  // With a single page left there is nowhere to go back to. The call reports false, and the page
  // stays.
  await tap(page, 'Back')
  await onTop(page).getByText('back false').waitFor()
  await tap(page, 'Open outside')
  await onTop(page).getByText('opened false').waitFor()
})

test('address, history and stack agree, whichever buttons are used', async () => {
  const page = await start()
  await tap(page, 'Open next')
  await heading(page, 'Item start+')
  // Letters beyond ASCII and a space must survive the way into the address and back, also over the
  // reload below.
  await tap(page, 'Open Cyrillic')
  await heading(page, 'Item Москва 好')
  expect(shownUrl(page)).toBe('#/pages/item/item?id=Москва 好')

  await page.goBack()
  await heading(page, 'Item start+')
  await page.goForward()
  await heading(page, 'Item Москва 好')

  await page.reload()
  await heading(page, 'Item Москва 好')
  await lastRecordIs(page, 'show Москва 好')
  // The reload has thrown away the pages in memory, so the one below has to be built again from
  // the browser's history.
  await page.goBack()
  await heading(page, 'Item start+')
  expect(shownUrl(page)).toBe('#/pages/item/item?id=start+')

  await tap(page, 'Replace')
  await tap(page, 'Open next')
  await heading(page, 'Item start++')
  await tap(page, 'Relaunch')
  await heading(page, 'Item new')
  expect(shownUrl(page)).toBe('#/pages/item/item?id=new')
  // "Relaunch" leaves nothing below the new page, hence back reports false although several pages
  // were open before.
  await tap(page, 'Back')
  await onTop(page).getByText('back false').waitFor()
})

test('after a reload the way back leads to the page that lay below, and a double tap no further', async () => {
  const page = await start()
  for (const id of ['start+', 'start++']) {
    await tap(page, 'Open next')
    await heading(page, `Item ${id}`)
  }
  await page.reload()
  await heading(page, 'Item start++')
  // What keeps a Back press has nothing to say to the page's own way.
  await onTop(page).getByLabel('Keep').check()
  // The place is measured once, because the taps go to a point on the screen and do not wait for a
  // button as a click would.
  const { x, y } = (await onTop(page)
    .getByRole('button', { name: 'Back', exact: true })
    .boundingBox())!
  const touch = () => page.touchscreen.tap(x + 5, y + 5)
  // Both taps are sent without waiting in between. The stack is start, start+, start++, so a
  // second step back would end at start instead of start+.
  await Promise.all([touch(), touch()])
  await heading(page, 'Item start+')
  // A working count shows that the page built after the reload is alive, and that the double tap
  // has left nothing in its way.
  await tap(page, 'Count')
  await onTop(page).getByText('Counted 1').waitFor()
  expect(shownUrl(page)).toBe('#/pages/item/item?id=start+')
  await tap(page, 'Open next')
  await heading(page, 'Item start++')
  for (const id of ['start+', 'start']) {
    await tap(page, 'Back')
    await heading(page, `Item ${id}`)
  }
  await tap(page, 'Back')
  await onTop(page).getByText('back false').waitFor()
})

test('two pages closed at once leave the browser two entries back', async () => {
  const page = await start()
  await tap(page, 'Open next')
  await heading(page, 'Item start+')
  await tap(page, 'Open next')
  await heading(page, 'Item start++')
  await tap(page, 'Back twice')
  await heading(page, 'Item start')
  // Polled, since the browser goes back through its history with a delay and the heading may be
  // right before the address is.
  await expect.poll(() => shownUrl(page)).toBe('#/pages/item/item?id=start')
  await tap(page, 'Open next')
  // Shows that the history fits the stack again: one entry was added, and one step back must lead
  // to start, neither further nor out of the app.
  await page.goBack()
  await heading(page, 'Item start')
})

test('the second of two quick taps does not reach the page that the first has opened', async () => {
  const page = await start()
  // Taps on a point, not on an element, so the second one lands wherever the new page has
  // something at the same place. If it got through to another "Open next", the heading would be
  // "Item start++".
  const { x, y } = (await onTop(page).getByRole('button', { name: 'Open next' }).boundingBox())!
  const touch = () => page.touchscreen.tap(x + 5, y + 5)
  await Promise.all([touch(), touch()])
  await heading(page, 'Item start+')
  await tap(page, 'Count')
  await onTop(page).getByText('Counted 1').waitFor()
  // Asked again after the count has worked, so that a page opened late by the second tap would be
  // noticed.
  await heading(page, 'Item start+')
})

test('a page uses up a Back press, and the last page asks the app before it leaves', async () => {
  const page = await start()
  await tap(page, 'Open next')
  await heading(page, 'Item start+')
  // While "Keep" is checked, the page uses up the Back press. It must then still be on top, and
  // the address must be its own again.
  await onTop(page).getByLabel('Keep').check()
  await page.goBack()
  await onTop(page).getByLabel('Keep').uncheck()
  expect(shownUrl(page)).toBe('#/pages/item/item?id=start+')
  await page.goBack()
  await heading(page, 'Item start')

  // Waits for the record of the way back before the list is emptied. Otherwise it could arrive
  // later and spoil the next comparison.
  await lastRecordIs(page, 'show start')
  await forgetRecords(page)
  await tap(page, 'Count')
  await page.goBack()
  await heading(page, 'Item start')
  // One record and no "hide" or "unload": the app was asked, and the page has not moved.
  await recordsAre(page, 'last page back')
  await tap(page, 'Count')
  // The count goes on from 1 to 2, so this is the same page and not one that was loaded again.
  await onTop(page).getByText('Counted 2').waitFor()
  await page.goBack()
  // The second press is let through and leaves the app for the blank page with which the browser
  // began.
  await expect.poll(() => page.url()).toBe('about:blank')
})

test('a keyboard scrolls a page at once, also after a click beside it, and goes on where it was after Back', async () => {
  const page = await start('', DESKTOP)
  const app = page.frameLocator('iframe')
  await app.getByRole('heading', { name: 'Item start' }).waitFor()
  // A smaller value means that the page was scrolled down, as the distance is measured from the
  // top of the window.
  const rowTop = async () => (await app.getByText('Row 1', { exact: true }).boundingBox())!.y
  const before = await rowTop()
  // Pressed without a click before it, so the app must have taken the keyboard by itself when it
  // opened.
  await page.keyboard.press('PageDown')
  await expect.poll(rowTop).toBeLessThan(before)
  // This point lies beside the phone, which is centred in the window. The click there must not
  // take the keyboard away from the app, and the mouse stays there for the wheel below.
  await page.mouse.click(20, 400)
  await page.keyboard.press('Home')
  await expect.poll(rowTop).toBe(before)
  await page.mouse.wheel(0, 300)
  await expect.poll(rowTop).toBeLessThan(before)

  await app.getByRole('button', { name: 'Open next' }).focus()
  await page.keyboard.press('Enter')
  await app.getByRole('heading', { name: 'Item start+' }).waitFor()
  // Moves the focus within the upper page, so that finding it on "Open next" after Back is the
  // work of the stack.
  await page.keyboard.press('Tab')
  await page.goBack()
  await expect
    .poll(() =>
      app.getByRole('button', { name: 'Open next' }).evaluate((it) => it.matches(':focus')),
    )
    .toBe(true)
})

test('a dialog page stays over a relaunch and keeps Back presses', async () => {
  const page = await start()
  await tap(page, 'Open next')
  await heading(page, 'Item start+')
  await tap(page, 'Dialog')
  // Looked up in the whole document, as is the text "Item below": both must be found at once,
  // though only one of the two is on top.
  const dialog = page.getByRole('dialog', { name: 'Question' })
  await tap(page, 'Relaunch below')
  await page.getByText('Item below').waitFor()
  await dialog.waitFor()
  // The browser's Back does not close this dialog. Its own "Close" button does, and the relaunched
  // page then comes to light.
  await page.goBack()
  await dialog.waitFor()
  await tap(page, 'Close')
  await dialog.waitFor({ state: 'detached' })
  await heading(page, 'Item below')
})

test('an address opens its page; one that is not built says so', async () => {
  const page = await start('#/pages/item/item?id=typed')
  await heading(page, 'Item typed')
  // Changes the address as a user would by typing it. The page it names has its own entry in the
  // history, so Back leads to the typed one.
  await page.evaluate(() => (location.hash = '#/pages/unbuilt/unbuilt'))
  await onTop(page).getByText('Plain page').waitFor()
  await page.goBack()
  await heading(page, 'Item typed')
})

test('a narrow window that is made wide keeps what is under way', async () => {
  const narrow = { width: 400, height: 900 }
  // A desktop browser with a window of 400 pixels shows the app directly, without the iframe, so
  // the button is found on the page itself.
  const page = await start('', { ...DESKTOP, viewport: narrow })
  await page.getByRole('button', { name: 'Count', exact: true }).click()
  await page.setViewportSize(DESKTOP.viewport!)
  // Waits until the page has the new width. Before that, an unchanged count would prove nothing.
  await expect.poll(() => page.evaluate(() => innerWidth)).toBe(DESKTOP.viewport!.width)
  await page.getByText('Counted 1').waitFor()

  await page.reload()
  // Moving the app into the iframe means a new start, which costs the count. It therefore happens
  // at the reload and not while the window is being widened.
  await page.frameLocator('iframe').getByText('Counted 0').waitFor()
})

test('a wide window shows the app as a phone, with one address and one history', async () => {
  const page = await start('', DESKTOP)
  const app = page.frameLocator('iframe')
  await app.getByRole('button', { name: 'Open next' }).click()
  await app.getByRole('heading', { name: 'Item start+' }).waitFor()
  expect(shownUrl(page)).toBe('#/pages/item/item?id=start+')
  const box = await page.locator('iframe').boundingBox()
  expect(box!.width).toBeLessThanOrEqual(480)
  // The centre of the phone must be within half a pixel of 640.
  expect(box!.x + box!.width / 2).toBeCloseTo(640, 0)

  // The covered page is still in the document with a button of the same name, and the last one
  // belongs to the page on top.
  await app.getByRole('button', { name: 'Count', exact: true }).last().click()
  // The other direction: the iframe stays and fills the narrow window, so the count is not lost.
  await page.setViewportSize({ width: 400, height: 900 })
  await expect
    .poll(() => page.locator('iframe').boundingBox())
    .toMatchObject({ width: 400, height: 900 })
  await app.getByText('Counted 1').waitFor()

  await page.setViewportSize(DESKTOP.viewport!)
  await page.reload()
  await app.getByRole('heading', { name: 'Item start+' }).waitFor()
  // A step in the history of the outer window must move the page inside the iframe.
  await page.goBack()
  await app.getByRole('heading', { name: 'Item start', exact: true }).waitFor()
})
