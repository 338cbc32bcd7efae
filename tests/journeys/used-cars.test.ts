/*
 * Tests the used car list against the backend's sample cars, where the expected numbers depend on
 * each other: 117 on offer, 9 of them BYD, 20 cards to a page. Filters are chosen in a panel whose
 * button tells the count in advance, and pressing that button applies them to the list. Changing
 * the sample data therefore means changing the counts here.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { markSold } from '../../backend/used-cars/trade'
import { startApp } from './app'
import { holdAnswers } from './network'
import { button, isAt, says } from './screen'
import { onTop } from './visit'

const SHELL = '/pages/buyer/shell/shell'
const LIST = '/pages/buyer/vehicle/list-used/list-used'
const DETAIL = '/pages/buyer/vehicle/detail-used/detail-used'

const list = (page: Page) => onTop(page).locator('.vehicle-list-used')
const cars = (page: Page) => list(page).locator('.vehicle-columns').getByRole('article')
/**
 * Counts the cards in the document, not the cars that match: with 117 on offer, the first page
 * gives 20.
 */
const cardsAre = (page: Page, count: number) => expect.poll(() => cars(page).count()).toBe(count)
/**
 * Without exact, Playwright accepts any name that contains the text, in either case, and a short
 * value could match several options.
 */
const option = (page: Page, name: string) => onTop(page).getByRole('radio', { name, exact: true })

test('a buyer narrows the cars on offer and sees how many are left before applying', async () => {
  const app = await startApp()
  const page = await app.open(LIST)
  await says(page, '117 vehicles')

  await button(page, 'Brand').click()
  await button(page, 'BYD').click()
  await button(page, '9 vehicles match').click()
  await says(page, '9 vehicles')
  await cardsAre(page, 9)

  // Straight to the next panel: what was not applied does not count there.
  await button(page, 'Mileage').click()
  // End moves the slider to its upper limit, which leaves 0 matches. This is not applied, so the
  // price panel counts 9 again, from the brand alone.
  await onTop(page).getByRole('slider').first().press('End')
  await button(page, '0 vehicles match').waitFor()
  await button(page, 'Price').click()
  await button(page, '9 vehicles match').waitFor()
  await option(page, '¥100k–150k').click()
  await button(page, '2 vehicles match').click()
  await cardsAre(page, 2)

  // Brand and price make 2; the three choices below raise the number to 5.
  await button(page, 'Filter · 2').click()
  for (const [dimension, value] of [
    ['Body type', 'SUV'],
    ['Gearbox', 'CVT'],
    ['Drive', 'Front-wheel drive'],
  ] as const) {
    await button(page, dimension).click()
    await option(page, value).click()
  }
  await button(page, '1 vehicles match').click()
  await cardsAre(page, 1)
  await button(page, 'Filter · 5').waitFor()

  await button(page, 'Recommended').click()
  await option(page, 'Price ↑').click()
  // The applied brand now labels its own button. Resetting it keeps the other four conditions, so
  // the matches go from 1 to 2.
  await button(page, 'BYD').click()
  await button(page, 'Reset').click()
  await button(page, '2 vehicles match').click()
  await cardsAre(page, 2)
  const prices = cars(page).locator('.vehicle-card__price-text')
  await expect.poll(() => prices.allInnerTexts()).toEqual(['¥105.1k', '¥116k'])

  // A car that is sold meanwhile is missed by the list, and by the button as well.
  const { list } = await app.guest('GET /common/vehicles', {
    ...{ priceMin: 100_000, priceMax: 150_000, bodyStructure: 'SUV' },
    ...{ gearboxType: 'CVT', driveType: 'FWD' },
  })
  markSold(app.backend, list[0]!.id)
  // A new order makes the list ask again, which is when the sold car drops out.
  await button(page, 'Price ↑').click()
  await option(page, 'Price ↓').click()
  await cardsAre(page, 1)
  await button(page, 'Brand').click()
  await button(page, '1 vehicles match').waitFor()
})

test('the market opens from the cache, goes on by pages, and is found again where it was left', async () => {
  const app = await startApp()
  const page = await app.open(SHELL)
  const openMarket = () => onTop(page).getByRole('tab', { name: 'Used cars' }).click()
  await openMarket()
  await cardsAre(page, 20)

  // The line is slow today.
  const answer = await holdAnswers(page, '**/api/common/vehicles?**')
  await page.reload()
  await openMarket()
  await cardsAre(page, 20)
  answer()

  // Each poll runs this again: it scrolls to the last card, which calls for more, and returns the
  // count so far, for example 20, 40, 60.
  const goOn = async () => {
    await cars(page).last().scrollIntoViewIfNeeded()
    return cars(page).count()
  }
  await expect.poll(goOn).toBeGreaterThanOrEqual(60)
  // Counted from zero, this is the 46th card, beyond the first two pages of 20.
  const car = (await cars(page).nth(45).elementHandle())!
  await car.click()
  await isAt(page, `${DETAIL}?id=`)
  const place = await car.boundingBox()
  await page.goBack()
  await isAt(page, SHELL)
  await expect.poll(() => car.boundingBox()).toEqual(place)
})

test('a word from elsewhere narrows the list until it is taken away', async () => {
  const app = await startApp()
  const page = await app.open(`${LIST}?keyword=${encodeURIComponent('song plus')}`)
  await says(page, '3 vehicles')
  await button(page, 'song plus').click()
  await says(page, '117 vehicles')
})

test('a filter that finds no network leaves no other cars below it, and can be taken back', async () => {
  const app = await startApp()
  const page = await app.open(LIST)
  await cardsAre(page, 20)

  const vehicles = '**/api/common/vehicles?**'
  // The HTTP status stays 200; the failure is told by the code in the body.
  await page.route(vehicles, (route) => route.fulfill({ json: { code: 503, message: 'Busy' } }))
  await button(page, 'Brand').click()
  await button(page, 'BYD').click()
  await button(page, '… vehicles match').click()
  await button(page, 'Reload').waitFor()
  await cardsAre(page, 0)

  // Lifted before the reset, so that the count of 117 and the cards can arrive.
  await page.unroute(vehicles)
  await button(page, 'BYD').click()
  await button(page, 'Reset').click()
  await button(page, '117 vehicles match').click()
  await cardsAre(page, 20)
})
