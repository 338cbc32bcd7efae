/*
 * Plays the case in which the backend carries out a request but its reply never reaches the page.
 * loseReply is set up just before the tap that sends the call, the page reports a network error,
 * and the user tries again, sometimes with other input. The tests then check that the deed was
 * done once, or that the last wish holds, and where it matters they ask the backend itself.
 */
import { expect, test } from 'vitest'
import { startApp } from './app'
import { loseReply } from './network'
import { ALEXEY, DEALER } from './people'
import { button, field, isAt, says, signIn } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

const LOGIN = '/pages/common/login/login'
const SHELL = '/pages/buyer/shell/shell'
const DETAIL = '/pages/buyer/vehicle/detail-used/detail-used'

test('a comment whose reply was lost is out, and what its writer has changed since stays his', async () => {
  const app = await startApp()
  const page = await app.openAs('timur@example.com', `${DETAIL}?id=1001`)
  const comment = field(page, 'Share your thoughts…')
  await loseReply(page, '/comments')
  await comment.fill('Is the tow bar included?')
  await comment.press('Enter')
  await tells(page, 'Network error, please try again later')
  // The second text differs from the first, so this is not a plain repeat of the same request.
  await comment.fill('Is the tow bar there?')
  await comment.press('Enter')
  const outcome = 'An earlier version had already gone through. Your later changes are not included'
  await tells(page, outcome)
  // The word "included?" is only in the first text, so this finds the comment that went through
  // before the error.
  await onTop(page).getByRole('article').filter({ hasText: 'included?' }).waitFor()
  // The later wording was not sent out, so it has to stay in the field for its writer.
  expect(await comment.inputValue()).toBe('Is the tow bar there?')
  const { list } = await app.guest('GET /common/vehicles/:id/comments', { id: 1001 })
  // Both texts contain "tow bar", so a second comment would be counted as well.
  expect(list.filter(({ content }) => content.includes('tow bar'))).toHaveLength(1)
})

test('an order whose cancellation found no answer is cancelled, whatever is typed before the next try', async () => {
  const app = await startApp()
  const buyer = app.signIn(ALEXEY)
  const query = { page: 1, pageSize: 1, status: 'PENDING_PAYMENT' } as const
  const [order] = (await buyer('GET /user/buyer/v2/orders', query)).list
  const page = await app.openAs(ALEXEY, `/pages/buyer/order/detail/detail?id=${order!.id}`)
  await button(page, 'Cancel order').click()
  // Set up after the dialog is open, so the lost reply is that of the confirmation.
  await loseReply(page, '/cancel')
  await button(page, 'Confirm cancel').click()
  await tells(page, 'Network error, please try again later')
  // The reason now differs from the one sent first, yet the second try must end as a success and
  // not as an error about an order already cancelled.
  await onTop(page).getByRole('alertdialog').getByRole('textbox').fill('Found another one')
  await button(page, 'Confirm cancel').click()
  await tells(page, 'Order cancelled')
  await says(page, 'This order was cancelled')
  await onTop(page).getByRole('alertdialog').waitFor({ state: 'detached' })
})

test('the price that is saved last holds, though none of the tries before it was answered', async () => {
  const app = await startApp()
  const dealer = app.signIn(DEALER)
  const query = { page: 1, pageSize: 1, status: 'PENDING_PAYMENT' } as const
  const [order] = (await dealer('GET /user/dealer/v2/orders', query)).list
  const page = await app.openAs(DEALER, `/pages/merchant/order/detail/detail?id=${order!.id}`)
  await button(page, 'Edit price').click()
  const price = onTop(page).getByRole('dialog').getByRole('textbox')
  // Both prices may reach the backend unseen, first 30100 and then 31100.
  for (const lost of ['30100', '31100']) {
    await loseReply(page, '/price')
    await price.fill(lost)
    await button(page, 'Save unit price').click()
    await tells(page, 'Network error, please try again later')
  }
  // The same price as in the first try, on purpose: if it were taken for a mere repeat of that
  // one, 31100 would remain.
  await price.fill('30100')
  await button(page, 'Save unit price').click()
  await tells(page, 'Price updated')
  const { items } = await dealer('GET /user/dealer/v2/orders/:id', { id: order!.id })
  expect(items[0]!.unitPrice).toBe(30_100)
})

test('who signs in again because the reply was lost needs no other captcha', async () => {
  const app = await startApp()
  const page = await app.open(LOGIN)
  await loseReply(page, '/email-login')
  await signIn(page, 'timur@example.com')
  await tells(page, 'Network error, please try again later')
  // Nothing is filled in again before this tap, neither the address nor the captcha.
  await button(page, 'Sign in').click()
  await isAt(page, SHELL)
})
