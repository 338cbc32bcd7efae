/*
 * Walks a guest through the places where an account is asked for: the tabs of the buyer's shell,
 * and the favorite and buy buttons of a used car. The login opens from his own tap, and after
 * signIn the test checks that he lands on what he had asked for. If he goes back instead, he must
 * stand where he was before. Each test starts its own app, so no account or cart is carried over
 * by the browser page.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { startApp } from './app'
import { TIMUR } from './people'
import { button, isAt, says, signIn } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

const SHELL = '/pages/buyer/shell/shell'
const LOGIN = '/pages/common/login/login'
const CAR = '/pages/buyer/vehicle/detail-used/detail-used?id=1001'

/** The tab that is chosen in the bar at the bottom. */
const inTab = (page: Page, name: string) =>
  onTop(page).locator('[aria-current=page]', { hasText: name }).waitFor()

test('a guest who asks for the cart agrees to the policy, signs in, and finds it', async () => {
  const app = await startApp()
  const page = await app.open(SHELL, { 'velmor.locale': 'en' })
  await button(page, 'Cart').click()
  await button(page, 'Agree').click()
  await isAt(page, LOGIN)
  await signIn(page, TIMUR)
  await isAt(page, SHELL)
  await inTab(page, 'Cart')
})

test('a guest who would rather not sign in stays where he was, and signs in there later', async () => {
  const app = await startApp()
  const page = await app.open(SHELL)
  await button(page, 'Videos').click()
  await button(page, 'Messages').click()
  await isAt(page, LOGIN)
  await page.goBack()
  await inTab(page, 'Videos')
  await button(page, 'Me').click()
  await onTop(page).getByText('Sign in now').click()
  await signIn(page, TIMUR)
  await says(page, TIMUR)
  await inTab(page, 'Me')
})

test('a guest signs in on the way to the checkout, and then likes the car, fills the cart and asks its seller', async () => {
  const app = await startApp()
  const page = await app.open(CAR)
  await button(page, 'Favorite').click()
  await isAt(page, LOGIN)
  await page.goBack()
  await button(page, 'Buy now').click()
  await isAt(page, LOGIN)
  await signIn(page, TIMUR)
  await isAt(page, '/pages/buyer/order/down/down?id=1001&type=used_car')
  await page.goBack()
  await isAt(page, CAR)

  // The tap before the login must have left nothing behind, or this one would take the car off the
  // favorites and show the other message.
  await button(page, 'Favorite').click()
  await tells(page, 'Added to favorites')
  // The reload drops what the page holds in memory, so the removal below shows that the like was
  // kept.
  await page.reload()
  await button(page, 'Favorite').click()
  await tells(page, 'Removed from favorites')

  await button(page, 'Add to cart').click()
  await tells(page, 'Added to cart')
  // Asks the backend as the same buyer, so the check does not rest on the toast alone.
  const cart = await app.signIn(TIMUR)('GET /user/buyer/v2/cart')
  expect(cart.list.map(({ itemId }) => itemId)).toContain(1001)
  await button(page, 'Contact seller').click()
  await isAt(page, '/pages/common/message/chat/chat?conversationId=')
})
