/*
 * Walks through the buyer's pages for a car in a real browser: its landed cost in Russian and
 * rubles, the way to a recommended car and back, and the specification list. The locators built
 * here begin at onTop, because a covered page stays in the document and can hold the same texts.
 * Sums and positions that settle late are polled rather than read once.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { startApp } from './app'
import { button, field } from './screen'
import { onTop } from './visit'

const SHELL = '/pages/buyer/shell/shell'
const DETAIL = '/pages/buyer/vehicle/detail-used/detail-used'

const carIsShown = (page: Page, title: string) =>
  onTop(page).getByRole('heading', { name: title, level: 1 }).waitFor()

const scroller = (page: Page) => onTop(page).locator('.p-scroll').first()
const scrollTop = (page: Page) => scroller(page).evaluate((area) => area.scrollTop)

test('a reader of Russian sees what a car costs in Vladivostok, customs included', async () => {
  const app = await startApp()
  const page = await app.open(SHELL)
  await button(page, 'Me').click()
  await onTop(page).getByText('Preferences').click()
  await onTop(page).getByRole('radio', { name: 'Русский' }).click()
  await onTop(page).getByRole('radio', { name: '₽' }).click()
  await button(page, 'Confirm').click()
  // The Russian label is found only once the confirmed language has taken effect; until then the
  // buttons are looked up by their English names.
  await button(page, 'Главная').click()
  await onTop(page).getByRole('article').filter({ hasText: 'Li Auto L7 1.5T Max' }).first().click()
  await carIsShown(page, 'Li Auto L7 1.5T Max')

  // Each choice of the buyer counts.
  const sum = onTop(page).locator('.landed-estimate__sum')
  // Reads the sum before the choice and polls until it differs, so a choice that leaves the sum as
  // it was fails. The result must be a range: "4,1 млн ₽ ~ 4,3 млн ₽" passes, a single amount does
  // not.
  const changesSum = async (choose: () => Promise<void>) => {
    const before = await sum.innerText()
    await choose()
    await expect.poll(() => sum.innerText()).not.toBe(before)
    // In full where both ends would read alike in short, which depends on the age of the car today.
    await expect.poll(() => sum.innerText()).toMatch(/^[\d.,]+(\sмлн)?\s₽\s~\s[\d.,]+(\sмлн)?\s₽$/)
  }
  await changesSum(async () => {
    await onTop(page).getByRole('button', { name: 'Страна назначения' }).click()
    await field(page, 'Поиск страны или региона').fill('росс')
    await onTop(page).getByRole('option', { name: 'Россия' }).click()
    await onTop(page).getByRole('button', { name: 'Порт назначения' }).click()
    await onTop(page).getByRole('option', { name: 'Владивосток' }).click()
  })
  await changesSum(async () => {
    await onTop(page).getByRole('button', { name: 'Растаможка в России' }).click()
    await onTop(page).getByRole('radio', { name: 'Юрлицо' }).click()
  })
  await onTop(page).getByText('НДС').waitFor()
})

test('a recommended car opens on top, and Back leads to the same place', async () => {
  const app = await startApp()
  const page = await app.open(`${DETAIL}?id=1001`)
  // The last to come, above the recommended cars.
  await onTop(page).locator('.used-comment').first().waitFor()
  const recommended = onTop(page).locator('.vehicle-columns').getByRole('article').first()
  const name = await recommended.getByRole('heading').innerText()
  // A handle stays with this very element. The locator would be resolved anew from the page on
  // top, and so would point into the opened car's page after the click.
  const car = (await recommended.elementHandle())!
  await car.click()
  await carIsShown(page, name)
  // Measured only now, since the click may itself scroll the card into view.
  const place = await car.boundingBox()

  // What is looked for lies in the page on top, not in the one below with the same ids.
  await button(page, 'Comments').click()
  await expect.poll(() => scrollTop(page)).toBeGreaterThan(1000)
  await page.goBack()
  await carIsShown(page, 'Li Auto L7 1.5T Max')
  await expect.poll(() => car.boundingBox()).toEqual(place)
})

test('the whole configuration opens at the group that is asked for', async () => {
  const app = await startApp()
  const page = await app.open(`${DETAIL}?id=1001`)
  await button(page, 'View full specification list').click()
  const comfort = onTop(page).getByRole('heading', { name: 'Comfort' })
  await comfort.waitFor()
  const top = () => comfort.evaluate((heading) => heading.getBoundingClientRect().top)
  // 844 is the viewport height in PHONE: the heading starts below the visible screen, and the
  // click has to bring its top above the lower edge.
  expect(await top()).toBeGreaterThan(844)
  await button(page, 'Comfort').click()
  await expect.poll(top).toBeLessThan(844)

  // A series shows its first model.
  await page.goto(`${app.url}/#/pages/buyer/vehicle/config-new/config-new?seriesId=301`)
  await onTop(page).getByRole('heading', { name: 'BYD Song Plus' }).waitFor()
})
