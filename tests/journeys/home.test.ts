/*
 * Checks the home of the buyer's shell from the outside: where its entries lead, how its feed
 * grows and starts over, and what remains of it when the user leaves early or the network is gone.
 * The cards are counted through cars and carCount, mostly inside a poll, because they arrive some
 * time after the page. Tests that interfere with calls set up their routes before the navigation
 * or reload that sends them.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { startApp } from './app'
import { holdAnswers } from './network'
import { button, dragFinger, inReach, isAt } from './screen'
import { onTop } from './visit'

const SHELL = '/pages/buyer/shell/shell'

const cars = (page: Page) => inReach(page, onTop(page).getByRole('article'))
const carCount = (page: Page) => cars(page).count()

test('entries, banners and cards of the home lead where they say', async () => {
  const app = await startApp()
  const page = await app.open(SHELL)
  // Waits for the address before it goes back, and for the shell after that, so the next tap finds
  // the home in place.
  const leadsTo = async (path: string) => {
    await isAt(page, path)
    await page.goBack()
    await isAt(page, SHELL)
  }
  await button(page, 'Rankings').click()
  await leadsTo('/pages/buyer/rank/rank')
  await onTop(page).getByText('Sea freight deal').click()
  await leadsTo('/pages/buyer/logistics/logistics')
  await cars(page).filter({ hasText: 'BYD Song Plus' }).first().click()
  await leadsTo('/pages/buyer/vehicle/detail/detail?id=3011&seriesId=301')
  await cars(page).filter({ hasText: 'Li Auto L7 1.5T Max' }).first().click()
  await leadsTo('/pages/buyer/vehicle/detail-used/detail-used?id=1001')
  await onTop(page).getByText('Search models / cars / brands…').click()
  await leadsTo('/pages/buyer/vehicle/search/search')
})

test('the feed goes on past its second page, and begins anew when it is pulled down', async () => {
  const app = await startApp()
  const page = await app.open(SHELL)
  await cars(page).first().waitFor()
  await expect.poll(() => carCount(page)).toBe(20)
  // The wheel turns whatever lies under the pointer, so the pointer has to be over the feed first.
  await page.mouse.move(195, 400)
  // The recommendations end with the second page.
  const scrollOn = async () => {
    await page.mouse.wheel(0, 2000)
    return carCount(page)
  }
  // The poll runs scrollOn for each try, so every try scrolls 2000 pixels further and then counts.
  // More than 60 is over three times the 20 cards of the first load.
  await expect.poll(scrollOn).toBeGreaterThan(60)

  await button(page, 'Rankings').scrollIntoViewIfNeeded()
  await dragFinger(page, [195, 300], [195, 600])
  await expect.poll(() => carCount(page)).toBe(20)
})

test('who leaves the feed while it still loads finds it again', async () => {
  const app = await startApp()
  // Begins on a page beside the home, so that the counter and the held answers are in place before
  // the feed is first asked for.
  const page = await app.open('/pages/common/legal/legal')
  let feedCalls = 0
  page.on(
    'request',
    (request) => (feedCalls += Number(request.url().includes('/api/common/recommend'))),
  )
  const answer = await holdAnswers(page, '**/api/common/recommend**')
  await page.goto(`${app.url}/#${SHELL}`)
  await onTop(page).getByRole('tab', { name: 'New cars' }).click()
  await onTop(page).getByRole('tab', { name: 'For you' }).click()
  answer()
  await cars(page).first().waitFor()
  // The count covers the first visit and the return together, so coming back may not start the
  // feed over with further calls.
  expect(feedCalls).toBe(2)
})

test('without a network the home shows what it showed last', async () => {
  const app = await startApp()
  const page = await app.open(SHELL)
  await cars(page).first().waitFor()
  // Only calls to the API fail; the page's own scripts and styles still load, so the reload can
  // start the app.
  await page.route('**/api/**', (route) => route.abort())
  await page.reload()
  await cars(page).first().waitFor()
  await expect.poll(() => carCount(page)).toBe(20)
})

test('beside an open filter the first tap only closes it', async () => {
  const app = await startApp()
  const page = await app.open(SHELL)
  const channel = (name: string) => onTop(page).getByRole('tab', { name })
  const brand = onTop(page).getByText('Changan', { exact: true })
  await channel('Used cars').click()
  // The filter is opened anew for each of the two places, and the brand in its list shows whether
  // it is open.
  for (const beside of [channel('For you'), onTop(page).getByText('Search', { exact: true })]) {
    await button(page, 'Brand').click()
    await brand.waitFor()
    await beside.click()
    await brand.waitFor({ state: 'hidden' })
  }
  // One of those taps hit another tab and one hit the search, yet neither may have had its usual
  // effect.
  expect(await channel('Used cars').getAttribute('aria-selected')).toBe('true')
  await isAt(page, SHELL)
  await channel('For you').click()
  await cars(page).filter({ hasText: 'BYD Song Plus' }).first().waitFor()
})
