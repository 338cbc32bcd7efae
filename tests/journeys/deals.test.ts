/*
 * Compares the page of deals with what the server lists. The deals are fetched as a guest first,
 * and both the number of cards and the greatest saving are reckoned from them.
 */
import type { Page } from 'playwright'
import { test } from 'vitest'
import { startApp } from './app'
import { isAt, readOn, says } from './screen'
import { onTop } from './visit'

const LIST = '/pages/buyer/vehicle/list-used/list-used'
const DEALS = '/pages/buyer/vehicle/deals/deals'
const DETAIL = '/pages/buyer/vehicle/detail-used/detail-used'

const cards = (page: Page) => onTop(page).getByRole('article')

test('the deals go on to the last one, and tell the most that is saved with any of them', async () => {
  const app = await startApp()
  const pages = await Promise.all(
    [1, 2].map((page) => app.guest('GET /common/vehicles/best-value', { page, pageSize: 100 })),
  )
  const deals = pages.flatMap(({ list }) => list)
  // The greatest gap between suggested price and price, in thousands: gaps of 8000 and 12500 give
  // "Save up to ¥12.5k".
  const most = (cars: typeof deals) =>
    `Save up to ¥${Math.max(...cars.map((car) => car.suggestedPrice - car.price)) / 1000}k`

  const page = await app.open(LIST)
  await onTop(page).getByRole('button', { name: 'Enter' }).click()
  await isAt(page, DEALS)
  // Only the first 20 deals count here; the sum is reckoned anew over all of them once the list is
  // read to its end.
  await says(page, most(deals.slice(0, 20)))
  await readOn(cards(page), deals.length)
  await says(page, most(deals))

  await cards(page).last().getByRole('link').click()
  await isAt(page, DETAIL)
})
