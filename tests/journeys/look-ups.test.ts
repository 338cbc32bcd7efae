/*
 * Covers the pages where a buyer looks something up: partners, freight prices, rankings and the
 * contact form, mostly as a guest. Lists are counted in polls, because a filter or a load takes
 * effect some time after the tap. One test goes through eight pages in turn, makes the API fail
 * for each and then lets "Retry" bring the content.
 */
import { expect, test } from 'vitest'
import { startApp } from './app'
import { TIMUR } from './people'
import { button, field, isAt, signIn, swipe } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

const PAGES = '/pages/buyer'

test('a partner is found by service, country and name, and can be reached', async () => {
  const app = await startApp()
  const page = await app.open(`${PAGES}/partner/partner`)
  const partners = onTop(page).locator('.partner-row')
  // The option is looked for in the whole page and not just in the top one, and by its exact name,
  // so that a longer name containing it does not match.
  const pick = async (menu: string, option: string) => {
    await button(page, menu).click()
    await page.getByRole('option', { name: option, exact: true }).click()
  }
  // The full first page has to be there before filtering, otherwise the fall below 20 would prove
  // nothing.
  await expect.poll(() => partners.count()).toBe(20)
  await pick('Service type', 'Repair')
  await pick('Country', 'Kazakhstan')
  await expect.poll(() => partners.count()).toBeLessThan(20)
  // The name is taken from a row that passed both filters, so the search below is sure to have a
  // match.
  const name = (await partners.first().locator('.partner-row__name').innerText()).trim()
  await field(page, 'Search company name…').fill(name)
  await page.keyboard.press('Enter')
  await expect.poll(() => partners.count()).toBe(1)

  await partners.click()
  await onTop(page).getByRole('heading', { name }).waitFor()
  await onTop(page).locator('.copy-row', { hasText: 'Email' }).click()
  await tells(page, 'Copied')
  await page.goBack()
  await button(page, 'Reset').click()
  // The list is back at 20 only if "Reset" clears the menus and the typed name together.
  await expect.poll(() => partners.count()).toBe(20)
})

test('a guest reads freight prices in full after signing in', async () => {
  const app = await startApp()
  const page = await app.open(`${PAGES}/logistics/logistics`)
  const prices = onTop(page).locator('.quote-row__price')
  // One sign that is no digit, one digit and three asterisks, as in "$1***": a guest sees only how
  // the price begins.
  await expect.poll(() => prices.first().innerText()).toMatch(/^\D\d\*\*\*$/)
  await button(page, 'Sign in now').click()
  await signIn(page, TIMUR)
  await isAt(page, `${PAGES}/logistics/`)
  // After the sign come only digits and commas, at least two, as in "$1,850", so a price that is
  // still masked does not match.
  await expect.poll(() => prices.first().innerText()).toMatch(/^\D[\d,]{2,}$/)
})

test('a finger turns through all the rankings and back', async () => {
  const app = await startApp()
  const page = await app.open(`${PAGES}/rank/rank`)
  // Waits for the chosen tab and also for a name in its own region, so the next swipe starts from
  // a ranking that has loaded.
  const shows = async (tab: string) => {
    await onTop(page).getByRole('tab', { name: tab, exact: true, selected: true }).waitFor()
    await onTop(page)
      .getByRole('region', { name: tab })
      .locator('.rank-podium__name')
      .first()
      .waitFor()
  }
  await onTop(page).getByRole('tab').first().waitFor()
  const tabs = await onTop(page).getByRole('tab').allInnerTexts()
  expect(tabs).toHaveLength(9)
  await shows(tabs[0]!)
  for (const tab of tabs.slice(1)) {
    await swipe(page, 'left')
    await shows(tab)
  }
  // The last tab is already open, so the way back starts with the one before it: with nine tabs
  // that is eight swipes each way.
  for (const tab of tabs.slice(0, -1).reverse()) {
    await swipe(page, 'right')
    await shows(tab)
  }
})

test('each page that does not load says so, and comes with "Retry"', async () => {
  const app = await startApp()
  const page = await app.open(`${PAGES}/shell/shell`)
  await button(page, 'Dealers').waitFor()
  // Each text is one that the page shows when its content has loaded.
  for (const [path, text] of [
    ['dealer/list/list', 'Certified dealers you can trust'],
    ['dealer/detail/detail?id=1', '45 on sale'],
    ['service/detail/detail?id=1', 'Full inspection, 168 points'],
    ['partner/partner', 'Global partners'],
    ['partner/detail/detail?id=1', 'Company profile'],
    ['logistics/logistics', 'Freight rates'],
    ['contact/contact', 'Send us a message'],
    ['rank/rank', 'Views'],
  ] as const) {
    // The order matters: the calls fail before the page is opened, and they work again before
    // "Retry" is tapped. The next round then starts with a working API.
    await page.route('**/api/**', (route) =>
      route.fulfill({ json: { code: 500, message: 'Busy' } }),
    )
    await page.evaluate((hash) => (location.hash = hash), `${PAGES}/${path}`)
    await isAt(page, `${PAGES}/${path}`)
    await button(page, 'Retry').first().waitFor()
    await page.unroute('**/api/**')
    await button(page, 'Retry').first().click()
    await onTop(page).getByText(text).first().waitFor()
  }
})

test('a guest leaves a message', async () => {
  const app = await startApp()
  const page = await app.open(`${PAGES}/contact/contact`)
  await field(page, 'Describe what you need…').fill('Ten vans for Almaty')
  await button(page, 'Submit').click()
  await tells(page, 'Please enter your name')
  // Only the name and the contact are filled in now, so the message must have outlived the
  // refusal.
  await field(page, 'Enter your name').fill('Aigerim')
  await field(page, 'Phone / Email / WeChat').fill('aigerim@example.com')
  await button(page, 'Submit').click()
  await tells(page, 'Message sent. We will contact you soon')
})
