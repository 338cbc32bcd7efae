/*
 * Takes the search page through suggestions, filters, long lists, remembered words and a bad
 * network. Searches are typed and sent with Enter, and their outcome is read from the words and
 * counts on screen, so the numbers here depend on the sample data.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { startApp } from './app'
import { cutNetwork, holdAnswers, restoreNetwork } from './network'
import { button, field, isAt, says } from './screen'
import { onTop } from './visit'

const SEARCH = '/pages/buyer/vehicle/search/search'

const box = (page: Page) => field(page, 'Search models / cars / brands…')
const cards = (page: Page) => onTop(page).getByRole('article')

async function searchFor(page: Page, word: string) {
  await box(page).fill(word)
  await box(page).press('Enter')
}

test('a buyer takes a suggestion, then narrows what is found and reads one kind to its end', async () => {
  const app = await startApp()
  const page = await app.open(SEARCH)
  // Typed key by key and without Enter, so that suggestions appear but no search is sent.
  await box(page).pressSequentially('song p', { delay: 20 })
  await onTop(page)
    .getByRole('button', { name: /^BYD Song Plus .* New Open vehicle/ })
    .first()
    .click()
  await isAt(page, '/pages/buyer/vehicle/detail/detail?id=3011')
  await page.goBack()
  // What was typed is still there, and searches for nothing yet.
  await expect.poll(() => box(page).inputValue()).toBe('song p')
  await says(page, 'Popular series')

  await searchFor(page, 'luxury')
  await button(page, 'Geely 11 cars').click()
  await says(page, '9 cars · View all')
  // A second tap on the brand lifts the filter, and the count goes from 9 back to 31.
  await button(page, 'Geely').click()
  await button(page, '31 cars · View all').click()
  const end = onTop(page).getByText('End of results · 31 cars')
  await expect
    .poll(async () => {
      // Each round scrolls to the last card so far, which calls for more, until the closing line
      // shows.
      await cards(page).last().scrollIntoViewIfNeeded()
      return end.isVisible()
    })
    .toBe(true)
  await expect.poll(() => cards(page).count()).toBe(31)

  const car = cards(page).nth(10)
  await car.scrollIntoViewIfNeeded()
  // Measured after scrolling and before leaving; the same box after going back means the list kept
  // its scroll position.
  const place = await car.boundingBox()
  await car.getByRole('link').click()
  await isAt(page, '/pages/buyer/vehicle/detail-used/detail-used')
  await page.goBack()
  await isAt(page, SEARCH)
  await expect.poll(() => car.boundingBox()).toEqual(place)
})

test('words that found nothing are offered again after a restart, the newest ten', async () => {
  const app = await startApp()
  const page = await app.open(SEARCH)
  // One search more than is remembered: 11 to 2 stay, newest first, and "nothing 1" drops out.
  for (let number = 1; number <= 11; number++) {
    await searchFor(page, `nothing ${number}`)
    // Each search must have ended before the next word replaces it.
    await says(page, `No results for “nothing ${number}”`)
  }
  await page.reload()
  const words = onTop(page).getByRole('button', { name: /^nothing \d+$/ })
  await expect.poll(() => words.count()).toBe(10)
  await expect.poll(() => words.first().innerText()).toBe('nothing 11')
  await words.last().click()
  await says(page, 'No results for “nothing 2”')
  await button(page, 'Browse all used cars').click()
  await isAt(page, '/pages/buyer/vehicle/list-used/list-used')
})

test('a late answer never covers a newer search, and "Retry" brings what the network held back', async () => {
  const app = await startApp()
  const page = await app.open(SEARCH)
  await page.clock.install()
  // Loads the page again so that its scripts run on the installed clock, which is moved forward
  // further down.
  await page.reload()
  // The pattern holds back only the answer for "zeekr"; the one for "hybrid" passes and arrives
  // first.
  const answer = await holdAnswers(page, '**/api/common/search?*zeekr*')
  await searchFor(page, 'zeekr')
  await searchFor(page, 'hybrid')
  await says(page, '31 cars · View all')
  // Listening begins before the answer is let go, or it could slip by unseen.
  const late = page.waitForResponse(/keyword=zeekr/)
  answer()
  await late
  // Still the 31 cars of "hybrid", after the older answer has come in.
  await button(page, '31 cars · View all').waitFor()

  // A phone that has been on for a while no longer waits for its network.
  await page.clock.fastForward(30_000)
  await cutNetwork(page)
  await searchFor(page, 'diesel')
  await says(page, 'Network problem')
  await restoreNetwork(page)
  // Nothing is typed again: Retry itself has to repeat the search for "diesel".
  await button(page, 'Retry').click()
  await says(page, '4 cars · View all')
})
