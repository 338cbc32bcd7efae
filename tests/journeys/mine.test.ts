/*
 * Walks through what belongs to a signed-in user in the buyer shell: the guards before orders and
 * saved cars, the edited profile, and the list of favourites. Each test starts an app of its own
 * and mostly acts through the page as a user would. The backend is used directly just to prepare
 * data or to get a list to compare with. Where something must disappear or change, the old value
 * is read first, so the steps can't be reordered freely.
 */
import { expect, test } from 'vitest'
import { startApp } from './app'
import { ALEXEY, DEALER, TIMUR } from './people'
import { button, field, isAt, readOn, says, signIn, signInByPhone } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

const SHELL = '/pages/buyer/shell/shell'
const LOGIN = '/pages/common/login/login'
const CERTIFICATION = '/pages/merchant/certification/certification'

test('what is a buyer’s own opens for a buyer, and shows a guest and a waiting dealer what is missing', async () => {
  const app = await startApp()
  const page = await app.open(SHELL)
  await button(page, 'Me').click()
  await says(page, 'Sign in to see saved vehicles, orders and comments')
  // A count is read at once, without waiting, so it comes after the guest's text was found. On a
  // tab not yet drawn, zero would prove nothing.
  expect(await button(page, /Saved vehicles$/).count()).toBe(0)
  await button(page, 'Awaiting contract').click()
  await isAt(page, LOGIN)
  await signInByPhone(app, page, '13900000001')
  await isAt(page, CERTIFICATION)
  await page.goBack()

  await button(page, 'Me').click()
  await button(page, 'Awaiting contract').click()
  await page.getByText('Details not submitted yet').click()
  await isAt(page, CERTIFICATION)
  await page.goBack()
  await button(page, 'Awaiting contract').click()
  await page.getByText('Log in with another account').click()
  await signIn(page, TIMUR)
  await says(page, TIMUR)
  await button(page, 'Awaiting contract').click()
  await isAt(page, '/pages/buyer/order/list/list?status=PENDING_PAYMENT')

  const dealer = await app.openAs(DEALER, SHELL)
  await button(dealer, 'Me').click()
  await button(dealer, 'Merchant version').click()
  await isAt(dealer, '/pages/merchant/shell/shell')
})

test('a new name and picture are seen at once, and are gone with the user', async () => {
  const app = await startApp()
  const content = [{ type: 'text' as const, data: { text: 'It has arrived.' } }]
  const post = { title: 'Monjaro in Perm', categoryId: 202, tagIds: [], content }
  // The post is made before the page opens, so that the forum card is first seen under the old
  // name.
  await app.signIn(TIMUR)('POST /common/post/posts', post)
  const page = await app.openAs(TIMUR, SHELL)
  await onTop(page).getByText('Sourcing/Forum').click()
  // Filtered by title and not by author, so the same locator still finds the card after the
  // rename.
  const card = onTop(page).locator('.post-card').filter({ hasText: post.title })
  await card.getByText('Timur Akhmetov').waitFor()
  await button(page, 'Me').click()
  const drawn = await onTop(page).locator('.session-card img').getAttribute('src')
  await onTop(page).getByText('Settings').click()
  await onTop(page).getByText('Tap to edit').click()
  await field(page, 'Username').fill('Timur the Driver')
  // The wait starts before the click and is awaited after it; begun later, it could miss the
  // event.
  const chooser = page.waitForEvent('filechooser')
  await onTop(page).getByText('Change avatar').click()
  await (await chooser).setFiles('docs/car.png')
  // The blob address shows that the page has drawn the chosen picture, before it is saved.
  await onTop(page).locator('.profile__avatar img[src^="blob:"]').waitFor()
  await button(page, 'Save').click()
  await tells(page, 'Saved')

  await onTop(page).getByText('Welcome back, Timur the Driver').waitFor()
  await page.goBack()
  await onTop(page).locator('.session-card').getByText('Timur the Driver').waitFor()
  const shown = onTop(page).locator('.session-card img')
  // Polled, as the picture may change later than the name beside it.
  await expect.poll(() => shown.getAttribute('src')).not.toBe(drawn)
  await button(page, 'Home').click()
  await card.getByText('Timur the Driver').waitFor()
  await button(page, 'Me').click()

  await onTop(page).getByText('Settings').click()
  await button(page, 'Log out').click()
  await button(page, 'Me').click()
  await onTop(page).getByText('Sign in now').click()
  await signIn(page, ALEXEY)
  await says(page, ALEXEY)
  const person = await onTop(page).locator('.session-card').textContent()
  expect(person).not.toContain('Timur')
})

test('of 45 saved cars one is removed, and the other 44 come once each', async () => {
  const app = await startApp()
  // This car stays among the 45 and is the one marked Sold in the last check.
  app.backend.db.run('update vehicles set status = 2 where id = 1008')
  const page = await app.openAs(ALEXEY, SHELL)
  await button(page, 'Me').click()
  await button(page, /Saved vehicles$/).click()
  await onTop(page).getByText('45 saved vehicles').waitFor()
  const cars = onTop(page).locator('.vehicle-card')
  const titles = () => cars.locator('h3').allTextContents()
  const [removed] = await titles()
  await button(page, 'Favorite').first().click()
  await tells(page, 'Removed from saved')
  await onTop(page).getByText('44 saved vehicles').waitFor()
  await readOn(cars, 44)
  // One page of 50 holds all 44, so the comparison catches a title that is missing, doubled or out
  // of order where the screen loads more on reading on.
  const left = (await app.signIn(ALEXEY)('GET /common/vehicle-favorites', { pageSize: 50 })).list
  await expect.poll(titles).toEqual(left.map(({ title }) => title))
  expect(left[0]!.title).not.toBe(removed)
  expect(await cars.getByText('Sold', { exact: true }).count()).toBe(1)
})
