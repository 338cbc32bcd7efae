import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { startApp } from './app'
import { button, field, isAt, says, signIn } from './screen'
import { onTop } from './visit'

const SHELL = '/pages/buyer/shell/shell'
const DETAIL = '/pages/buyer/vehicle/detail-used/detail-used'
const CHECKOUT = '/pages/buyer/order/down/down'
const BUYER = 'timur@example.com'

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
  await button(page, 'Главная').click()
  await onTop(page).getByRole('article').filter({ hasText: 'Li Auto L7 1.5T Max' }).first().click()
  await carIsShown(page, 'Li Auto L7 1.5T Max')

  // Each choice of the buyer counts.
  const sum = onTop(page).locator('.landed-estimate__sum')
  const changesSum = async (choose: () => Promise<void>) => {
    const before = await sum.innerText()
    await choose()
    await expect.poll(() => sum.innerText()).not.toBe(before)
    // In full where both ends would read alike in short, which depends on the age of the car today.
    expect(await sum.innerText()).toMatch(/^[\d.,]+(\sмлн)?\s₽\s~\s[\d.,]+(\sмлн)?\s₽$/)
  }
  await changesSum(async () => {
    await onTop(page).getByRole('button', { name: 'Страна назначения' }).click()
    await field(page, 'Поиск страны или региона').fill('росс')
    await onTop(page).getByRole('option', { name: 'Россия' }).click()
    await onTop(page).getByRole('button', { name: 'Порт назначения' }).click()
    await onTop(page).getByRole('option', { name: 'Владивосток' }).click()
  })
  await changesSum(async () => {
    await onTop(page).getByRole('button', { name: 'Расчёт растаможки' }).click()
    await onTop(page).getByRole('radio', { name: 'Юрлицо' }).click()
  })
  await onTop(page).getByText('НДС').waitFor()
})

test('a comment is written, answered and taken back', async () => {
  const app = await startApp()
  const page = await app.openAs(BUYER, `${DETAIL}?id=1001`)
  await carIsShown(page, 'Li Auto L7 1.5T Max')
  await button(page, 'Comments').click()
  await expect.poll(() => scrollTop(page)).toBeGreaterThan(1000)

  const comment = (text: string) => onTop(page).getByRole('article').filter({ hasText: text })
  const write = async (name: string, text: string) => {
    await field(page, name).fill(text)
    await field(page, name).press('Enter')
  }
  await write('Share your thoughts…', ' ')
  await says(page, 'Please enter your comment')
  await field(page, 'Share your thoughts…').fill('Is the tow bar included?')
  await button(page, 'Send').dblclick()
  await says(page, 'Comment posted')
  expect(await page.getByText('Please enter your comment').count()).toBe(0)
  await comment('Is the tow bar included?').getByRole('button', { name: 'Reply' }).click()
  const reply = field(page, 'Reply to @Timur Akhmetov')
  await reply.fill('I mean the removable one.')
  // What is written is still there after a second thought.
  await button(page, 'Cancel reply').click()
  await comment('Is the tow bar included?').getByRole('button', { name: 'Reply' }).click()
  expect(await reply.inputValue()).toBe('I mean the removable one.')
  await reply.press('Enter')
  await says(page, 'Reply posted')
  // A reply to a reply stands in the same thread.
  await comment('the removable one').getByRole('button', { name: 'Reply' }).click()
  await write('Reply to @Timur Akhmetov', 'Found it, thanks.')
  await comment('Found it').waitFor()
  const { list } = await app.guest(
    'GET /common/vehicles/:id/comments',
    { id: 1001 },
    { page: 1, pageSize: 20 },
  )
  expect(list[0]!.replies!.map(({ content }) => content)).toEqual([
    'I mean the removable one.',
    'Found it, thanks.',
  ])

  await comment('Is the tow bar included?').getByRole('button', { name: 'Delete' }).click()
  await onTop(page).getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click()
  await says(page, 'Deleted')
  await expect.poll(() => comment('Found it').count()).toBe(0)
})

test('the answer to a comment shows when the notification of it comes', async () => {
  const app = await startApp()
  const page = await app.openAs(BUYER, `${DETAIL}?id=1001`)
  await field(page, 'Share your thoughts…').fill('Is there a video?')
  await button(page, 'Send').click()
  await says(page, 'Comment posted')
  app.pass(30)
  await onTop(page)
    .getByRole('article')
    .filter({ hasText: 'Thank you for your interest' })
    .waitFor()
})

test('a guest who likes a car signs in, likes it again, and finds it so later', async () => {
  const app = await startApp()
  const page = await app.open(`${DETAIL}?id=1001`)
  await button(page, 'Favorite').click()
  await isAt(page, '/pages/common/login/login')
  await signIn(page, BUYER)
  await isAt(page, DETAIL)
  await button(page, 'Favorite').click()
  await says(page, 'Added to favorites')
  await page.reload()
  await carIsShown(page, 'Li Auto L7 1.5T Max')
  await button(page, 'Favorite').click()
  await says(page, 'Removed from favorites')

  await button(page, 'Add to cart').click()
  await says(page, 'Added to cart')
  const cart = await app.signIn(BUYER)('GET /user/buyer/v2/cart')
  expect(cart.list.map(({ itemId }) => itemId)).toContain(1001)
  await button(page, 'Contact seller').click()
  await isAt(page, '/pages/common/message/chat/chat?conversationId=')
})

test('an impatient finger opens one chat', async () => {
  const app = await startApp()
  const page = await app.openAs(BUYER, `${DETAIL}?id=1001`)
  await carIsShown(page, 'Li Auto L7 1.5T Max')
  let asked = 0
  let answer!: () => void
  const answered = new Promise<void>((resolve) => (answer = resolve))
  await page.route('**/api/common/im/conversation/init**', async (route) => {
    asked++
    await answered
    await route.continue()
  })
  await button(page, 'Contact seller').dblclick()
  answer()
  await isAt(page, '/pages/common/message/chat/chat?conversationId=')
  expect(asked).toBe(1)
  await page.goBack()
  await isAt(page, DETAIL)
})

test('a guest who buys comes to the checkout through the sign-in', async () => {
  const app = await startApp()
  const page = await app.open(`${DETAIL}?id=1001`)
  await button(page, 'Buy now').click()
  await isAt(page, '/pages/common/login/login')
  await signIn(page, BUYER)
  await isAt(page, `${CHECKOUT}?id=1001&type=used_car`)
})

test('a recommended car opens on top, and Back leads to the same place', async () => {
  const app = await startApp()
  const page = await app.open(`${DETAIL}?id=1001`)
  // The last to come, above the recommended cars.
  await onTop(page).locator('.used-comment').first().waitFor()
  const recommended = onTop(page).locator('.vehicle-columns').getByRole('article').first()
  const name = await recommended.getByRole('heading').innerText()
  const car = (await recommended.elementHandle())!
  await car.click()
  await carIsShown(page, name)
  const place = await car.boundingBox()

  // What is looked for lies in the page on top, not in the one below with the same ids.
  await button(page, 'Comments').click()
  await expect.poll(() => scrollTop(page)).toBeGreaterThan(1000)
  await page.goBack()
  await carIsShown(page, 'Li Auto L7 1.5T Max')
  expect(await car.boundingBox()).toEqual(place)
})

test('the whole configuration opens at the group that is asked for', async () => {
  const app = await startApp()
  const page = await app.open(`${DETAIL}?id=1001`)
  await button(page, 'View full specification list').click()
  const comfort = onTop(page).getByRole('heading', { name: 'Comfort' })
  await comfort.waitFor()
  const top = () => comfort.evaluate((heading) => heading.getBoundingClientRect().top)
  expect(await top()).toBeGreaterThan(844)
  await button(page, 'Comfort').click()
  await expect.poll(top).toBeLessThan(844)

  // A series shows its first model.
  await page.goto(`${app.url}/#/pages/buyer/vehicle/config-new/config-new?seriesId=301`)
  await onTop(page).getByRole('heading', { name: 'BYD Song Plus' }).waitFor()
})
