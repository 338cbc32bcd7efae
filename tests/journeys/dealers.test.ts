/*
 * Takes a visitor through the shops of dealers in a real page, with a newly started app behind
 * each test. A guest reads the list of dealers and one shop's cars to the end, and has to sign in
 * only when he writes to the owner. A signed-in buyer goes from the shop to its services and back.
 * Both tests depend on the history: leaving a page has to lead to the shop again.
 */
import { expect, test } from 'vitest'
import { startApp } from './app'
import { TIMUR } from './people'
import { button, isAt, readOn, says, signIn } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

const SHOP = '/pages/buyer/dealer/detail/detail'

test('a guest goes from the home into a shop, through all its cars, and writes to its owner', async () => {
  const app = await startApp()
  const page = await app.open('/pages/buyer/shell/shell')
  const area = () => onTop(page).locator('.loader-area')
  await button(page, 'Dealers').click()
  const dealers = onTop(page).locator('.dealer-list-card__main')
  await expect.poll(() => dealers.count()).toBe(20)
  // Twenty shops are there at first, so a twenty-first proves that the list went on loading.
  await readOn(dealers, 21)

  await dealers.first().click()
  await says(page, '45 on sale')
  const cars = onTop(page).locator('.dealer-vehicles').getByRole('article')
  await readOn(cars, 45)
  await says(page, '3 / 3')

  // Scrolled before the place is measured: a click scrolls by itself if it has to, and the place
  // noted would then be the wrong one.
  await cars.last().scrollIntoViewIfNeeded()
  const place = await area().evaluate((element) => element.scrollTop)
  await cars.last().getByRole('link').click()
  await isAt(page, '/pages/buyer/vehicle/detail-used/')
  await page.goBack()
  await isAt(page, SHOP)
  await expect.poll(() => area().evaluate((element) => element.scrollTop)).toBe(place)

  const owner = onTop(page).getByRole('button', { name: '周琳' })
  await onTop(page).getByRole('tab', { name: 'Shop members' }).click()
  await owner.click()
  await tells(page, 'Please sign in first')
  await signIn(page, TIMUR)
  await isAt(page, SHOP)
  // Signing in leads back to the shop but not on to the chat, so the owner is clicked a second
  // time.
  await owner.click()
  await isAt(page, '/pages/common/message/chat/')
})

test('a buyer finds a service in its shop, and "Back" leads there from all those of the store', async () => {
  const app = await startApp()
  const page = await app.openAs(TIMUR, `${SHOP}?id=1`)
  const services = onTop(page).locator('.service-row')
  await expect.poll(() => services.count()).toBe(3)
  await button(page, 'Full inspection, 168 points ¥680').click()
  await button(page, 'Add to cart').click()
  await tells(page, 'Added to cart')
  await button(page, 'Battery health check ¥380').click()
  await onTop(page).getByRole('heading', { name: 'Battery health check', level: 1 }).waitFor()
  // Two services were opened one from the other, yet a single step back has to reach the shop.
  await page.goBack()
  await isAt(page, SHOP)

  // Three rows were shown until now, so the row with index 3 is the first one that this adds.
  await button(page, 'Show all').press('Enter')
  await expect.poll(() => services.count()).toBeGreaterThan(20)
  // The keyboard goes on at the fourth.
  expect(await services.nth(3).evaluate((row) => row === document.activeElement)).toBe(true)
})
