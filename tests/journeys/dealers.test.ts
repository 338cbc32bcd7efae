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
  await readOn(dealers, 21)

  await dealers.first().click()
  await says(page, '45 on sale')
  const cars = onTop(page).locator('.dealer-vehicles').getByRole('article')
  await readOn(cars, 45)
  await says(page, '3 / 3')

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
  await owner.click()
  await isAt(page, '/pages/common/message/chat/')
})

test('a service goes into the cart, and "Back" leaves all those of the store', async () => {
  const app = await startApp()
  const page = await app.openAs(TIMUR, `${SHOP}?id=1`)
  await says(page, '45 on sale')
  await page.evaluate(() => (location.hash = '/pages/buyer/service/detail/detail?id=1'))
  await button(page, 'Add to cart').click()
  await tells(page, 'Added to cart')
  await onTop(page).locator('.other-service').first().click()
  await onTop(page).getByRole('heading', { name: 'Battery health check', level: 1 }).waitFor()
  await page.goBack()
  await isAt(page, SHOP)
})
