/*
 * Walks through the consent that a first visitor is asked for, and checks that he ends up where he
 * was going. Declining leaves the home page open, while whatever needs a user asks again.
 * Agreeing, on the card or below the policy, leads on to the sign-in and then to the page that was
 * wanted. Reloads in between make sure that this goal is not forgotten.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { startApp } from './app'
import { ALEXEY } from './people'
import { says, signIn } from './screen'
import { onTop } from './visit'

/**
 * Holds a language and nothing else, so no consent is stored and the cards appear.
 */
const FIRST_VISIT = { 'velmor.locale': 'en' }

const tap = (page: Page, name: string) =>
  onTop(page).getByRole('button', { name, exact: true }).click()
const card = (page: Page, title: string) => page.getByRole('dialog', { name: title }).waitFor()
const home = (page: Page) =>
  onTop(page).getByRole('button', { name: 'Home', exact: true }).waitFor()

test('a first visitor declines, browses, is asked again and agrees', async () => {
  const app = await startApp()
  const page = await app.open('', FIRST_VISIT)
  await card(page, 'Friendly reminder')
  await tap(page, 'Decline')
  await card(page, 'One more check')
  await tap(page, 'Back')
  await card(page, 'Friendly reminder')
  await tap(page, 'Decline')
  await tap(page, 'Still decline')
  await home(page)

  await tap(page, 'Cart')
  await card(page, 'Friendly reminder')
  // Going back is no way around the question: the card has to be there afterwards, too.
  await page.goBack()
  await card(page, 'Friendly reminder')
  await tap(page, 'Agree')
  await onTop(page).getByText('Forgot password?').waitFor()

  await page.goto(app.url)
  await home(page)
  // Looked at only once the home page is there, so that a card still to come is not mistaken for
  // none.
  expect(await page.getByRole('dialog').count()).toBe(0)
})

test('what needs a user goes on once its visitor has read the policy and agreed', async () => {
  const app = await startApp()
  const page = await app.open('/pages/buyer/shell/shell', FIRST_VISIT)
  await tap(page, 'Cart')
  await card(page, 'Friendly reminder')
  await onTop(page).getByRole('link', { name: 'Privacy Policy' }).click()
  await tap(page, 'I have read and agree')
  await onTop(page).getByText('Forgot password?').waitFor()
  await page.reload()
  await signIn(page, 'timur@example.com')
  // The cart was tapped before the policy, the sign-in and a reload, and it is still the tab that
  // opens.
  await onTop(page).locator('[aria-current]', { hasText: 'Cart' }).waitFor()
})

test('a first visitor with a link to his order lands there once he has agreed and signed in', async () => {
  const app = await startApp()
  const { list } = await app.signIn(ALEXEY)('GET /user/buyer/v2/orders', { page: 1, pageSize: 1 })
  const { id, orderNo } = list[0]!
  // Each call is a new visitor without consent, so the three ways below do not influence each
  // other.
  const openOrder = () => app.open(`/pages/buyer/order/detail/detail?id=${id}`, FIRST_VISIT)

  const hasty = await openOrder()
  await card(hasty, 'Friendly reminder')
  await tap(hasty, 'Agree')
  await signIn(hasty, ALEXEY)
  await says(hasty, orderNo)

  const careful = await openOrder()
  await onTop(careful).getByRole('link', { name: 'Privacy Policy' }).click()
  await tap(careful, 'I have read and agree')
  await signIn(careful, ALEXEY)
  await says(careful, orderNo)

  const unwilling = await openOrder()
  await tap(unwilling, 'Decline')
  await tap(unwilling, 'Still decline')
  await home(unwilling)
})

test('who reads the policy from the first card goes on from there, also after a reload', async () => {
  const app = await startApp()
  const page = await app.open('', FIRST_VISIT)
  await onTop(page).getByRole('link', { name: 'Terms of Service' }).click()
  await onTop(page).getByRole('heading', { name: '1. Service Overview' }).waitFor()
  // Consent can be given below the policy but not below the terms, so from here the only way on is
  // back to the card.
  expect(await onTop(page).getByRole('button', { name: 'I have read and agree' }).count()).toBe(0)
  await page.goBack()
  await card(page, 'Friendly reminder')

  await onTop(page).getByRole('link', { name: 'Privacy Policy' }).click()
  await onTop(page).getByRole('heading', { name: '1. Information We Collect' }).waitFor()
  await page.reload()
  await tap(page, 'I have read and agree')
  await home(page)
})
