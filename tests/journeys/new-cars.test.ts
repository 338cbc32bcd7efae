/*
 * Follows a buyer through new cars, from the filtered list to the detail page, its configuration,
 * and the ways to ask about a car. The detail page gets its model by the id in the address, and
 * the paint and cabin chosen there must show up later in mails and in the chat. Two tests
 * interfere with the network, one holding a call back and one losing its reply, to see what
 * becomes of a message on its way. Sent mails are read from the backend's outbox table.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { AGREED, startApp } from './app'
import { holdAnswers, loseReply } from './network'
import { TIMUR } from './people'
import { button, field, isAt, says } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

const LIST = '/pages/buyer/vehicle/list-new/list-new'
const DETAIL = '/pages/buyer/vehicle/detail/detail'

/**
 * Without exact, Playwright would also match a name that is part of a longer one.
 */
const option = (page: Page, name: string) => onTop(page).getByRole('radio', { name, exact: true })
const cards = (page: Page) => onTop(page).locator('.vehicle-columns').getByRole('article')

test('a buyer narrows the new cars, opens one and chooses its paint and cabin', async () => {
  const app = await startApp()
  const page = await app.open(LIST)
  await says(page, '30 models')

  await button(page, 'Brand').click()
  await button(page, 'BYD').click()
  await button(page, '4 series match').click()
  await button(page, 'Energy type').click()
  await option(page, 'Electric').click()
  // Both filters leave four series, so this count can't show that the second one took effect. The
  // label "Filter · 2" and the single configuration of the Han do that.
  await button(page, '4 series match').click()
  await button(page, 'Default').click()
  await option(page, 'Price: high to low').click()
  // By columns: the second one is at the top of the right column.
  await expect
    .poll(() => cards(page).getByRole('heading').allInnerTexts())
    .toEqual(['BYD Han', 'BYD Song Plus', 'BYD Seal', 'BYD Dolphin'])
  await button(page, 'Filter · 2').waitFor()

  // Han: the second model is the electric one. It is left in two combinations only.
  await cards(page).first().getByRole('button', { name: 'Configurations · 1' }).click()
  await says(page, 'BYD Han EV 701 km Flagship')
  await page.goBack()
  await isAt(page, LIST)
  await cards(page).first().getByRole('button', { name: 'View details' }).click()
  await isAt(page, `${DETAIL}?id=3032&seriesId=303`)
  // The page stands at 3032, so 125 km goes first: both choices then really change the id, 3032 to
  // 3031 and back.
  for (const [name, id] of [
    ['125 km', 3031],
    ['701 km', 3032],
  ] as const) {
    await onTop(page)
      .getByRole('button', { name: /^Model / })
      .click()
    await onTop(page)
      .getByRole('option', { name: new RegExp(name) })
      .click()
    await isAt(page, `${DETAIL}?id=${id}&seriesId=303`)
  }

  await button(page, 'Configure').click()
  // Force skips Playwright's check that the option can be clicked. Silver is in neither of the two
  // combinations, so the choice must stay at Red · Black.
  await option(page, 'Silver').click({ force: true })
  await says(page, 'Red · Black')
  // Only the paint is tapped, yet the cabin follows from Black to Off-white, the one left for
  // Blue.
  await option(page, 'Blue').click()
  await says(page, 'Blue · Off-white')
  await button(page, 'Confirm').click()
  await button(page, 'Blue · Off-white').waitFor()

  // A single step back reaches the list although two models were chosen, so a change of model must
  // not add an entry to the history.
  await page.goBack()
  await isAt(page, LIST)
  await button(page, 'Filter · 2').waitFor()
})

test('a reader of Russian sees what a new car costs with customs once it goes to Russia', async () => {
  const app = await startApp()
  const russian = {
    ...AGREED,
    'velmor.locale': 'ru',
  }
  const page = await app.open(`${DETAIL}?id=15012&seriesId=1501`, russian)
  await onTop(page).getByRole('button', { name: 'Страна назначения' }).click()
  await onTop(page).getByRole('option', { name: 'Россия' }).click()
  await says(page, 'Растаможка в России')
  const total = onTop(page).locator('.landed-estimate__total')
  // Asks for at least seven digits in groups, such as 1,234,567 ₽. The \s also accepts a no-break
  // space before the sign.
  await expect.poll(() => total.innerText()).toMatch(/\d,\d{3},\d{3}\s₽/)
  // The power is that of the car.
  await onTop(page).getByRole('button', { name: 'Растаможка в России' }).click()
  // At least one digit and nothing else, so an empty field fails.
  expect(await onTop(page).getByLabel('Мощность').inputValue()).toMatch(/^\d+$/)
})

test('a guest writes a message about a car without leaving it', async () => {
  const app = await startApp()
  const page = await app.open(`${DETAIL}?id=12021`)
  await button(page, 'Message').click()
  await field(page, 'Describe what you need…').fill('Is it still there?')
  await field(page, 'Phone / Email / WeChat').fill('ivan@example.com')
  await button(page, 'Submit').click()
  await tells(page, 'Please enter your name')
  await field(page, 'Enter your name').fill('Ivan')
  // Set before the tap, so that the first message is still on its way while the next text is typed
  // into the same field.
  const goOn = await holdAnswers(page, '**/contact-message*')
  await button(page, 'Submit').click()
  await field(page, 'Describe what you need…').fill('And in white?')
  // The route stays in place, but its promise is now settled, so the second message passes without
  // a hold.
  goOn()
  await tells(page, 'Message sent. We will contact you soon')
  // The next one is still to be sent.
  await button(page, 'Submit').click()
  await tells(page, 'Message sent. We will contact you soon')
  // The form stayed open after the first message because of the new text, and closes once that is
  // sent too.
  await onTop(page).getByRole('dialog').waitFor({ state: 'detached' })
})

test('however a buyer asks about a new car, the support reads which one and what was chosen of it', async () => {
  const app = await startApp()
  const page = await app.openAs(TIMUR, `${DETAIL}?id=3032`)
  // Cuts each body at blank lines and drops the last part: "car, blank line, text, blank line,
  // ending" gives [car, text]. Ordered by id, so the mails can be compared in sequence.
  const mails = () =>
    app.backend.db
      .all<{ body: string }>("select body from outbox where target like 'support@%' order by id")
      .map(({ body }) => body.split('\n\n').slice(0, -1))
  const ask = async (text: string) => {
    await field(page, 'Describe what you need…').fill(text)
    await button(page, 'Submit').click()
  }
  await button(page, 'Message').click()
  await ask('Is it still there?')
  await tells(page, 'Message sent. We will contact you soon')

  await button(page, 'Configure').click()
  await option(page, 'Blue').click()
  await button(page, 'Confirm').click()
  await button(page, 'Message').click()
  // The first sending reaches the backend and only its reply is lost; the second tap goes through
  // whole. The text must therefore stay in the field, and the list below must hold "And this one?"
  // once, not twice.
  await loseReply(page, '/contact-message')
  await ask('And this one?')
  await tells(page, 'Network error, please try again later')
  expect(await field(page, 'Describe what you need…').inputValue()).toBe('And this one?')
  await button(page, 'Submit').click()
  await tells(page, 'Message sent. We will contact you soon')

  await button(page, 'Consult').click()
  await ask('When can it leave?')
  await tells(page, 'Message sent. We will contact you soon')
  const [car, chosen] = ['BYD Han EV 701 km Flagship', 'Blue · Off-white']
  expect(mails()).toEqual([
    [car, 'Is it still there?'],
    [`${car} · ${chosen}`, 'And this one?'],
    [`${car} · ${chosen}`, 'When can it leave?'],
  ])

  await page.goBack()
  await button(page, 'Chat online').click()
  const chat = onTop(page).locator('iframe').contentFrame()
  await chat.getByRole('textbox').fill('Hello')
  await chat.getByRole('button').click()
  // The user typed only "Hello"; the car and the choice are put before it.
  await chat.getByText(`${car} · ${chosen} Hello`).waitFor()
})
