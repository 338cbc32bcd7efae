/*
 * Plays what people do with their account in a browser, against a backend that each test starts
 * for itself. A fresh buyer is mostly made through the API by register, then openAs opens a page
 * with that account signed in. What the page says is checked on the screen, and what it leaves
 * behind in its storage or in the backend.
 */
import { expect, test } from 'vitest'
import { CAPTCHA } from '../../backend/testing/world'
import { startApp, type App } from './app'
import { button, enterCode, field, isAt, readOn, says } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

const BUYER = 'anna@example.com'
const BUYER_SHELL = '/pages/buyer/shell/shell'

/** Signs a buyer up who has done nothing yet. */
async function register({ guest, nextCode, pass }: App, password: string) {
  // Asks for a new captcha at each call, so that sending the code and registering each carry an id
  // of their own.
  const captcha = async () => {
    const { captchaId } = await guest('GET /common/auth/captcha')
    return { captchaId, captchaCode: CAPTCHA.captchaCode }
  }
  pass(60)
  await guest('POST /common/auth/send-email-code', {
    email: BUYER,
    scene: 'register',
    ...(await captcha()),
  })
  // The fields are worked out in their order: nextCode first waits for a code that it has not
  // handed out before, and only then is the second captcha fetched.
  return guest('POST /common/auth/register', {
    email: BUYER,
    password,
    nickname: 'Anna',
    emailCode: await nextCode(BUYER),
    ...(await captcha()),
  })
}

test('a new password ends the session and opens the next one', async () => {
  const app = await startApp()
  await register(app, 'old password')
  const page = await app.openAs(BUYER, '/pages/common/password/password')
  // Five characters, one fewer than the message asks for.
  await field(page, 'New password').fill('short')
  await button(page, 'Confirm change').click()
  await tells(page, 'The new password must be at least 6 characters')
  // As long as a password manager makes them.
  const password = 'correct horse battery staple'
  await field(page, 'New password').fill(password)
  await field(page, 'Confirm password').fill(password)
  await enterCode(app, page, BUYER)
  await tells(page, `Code sent to ${BUYER}`)
  // Counts the requests from before the first click, so that the second click can be shown to send
  // nothing more.
  let calls = 0
  page.on('request', (request) => (calls += Number(request.url().includes('/reset-password'))))
  await button(page, 'Confirm change').click()
  await tells(page, 'Password changed. Please sign in with the new password.')
  // On a slow machine the page has left by now.
  await button(page, 'Confirm change')
    .click({ timeout: 1000 })
    .catch(() => {})
  await isAt(page, BUYER_SHELL)
  expect(calls).toBe(1)
  // Polled, because the token may go a moment after the page has changed.
  await expect.poll(() => page.evaluate(() => localStorage.getItem('velmor_token'))).toBeNull()

  const { captchaId } = await app.guest('GET /common/auth/captcha')
  await app.guest('POST /common/auth/email-login', {
    email: BUYER,
    password,
    captchaId,
    captchaCode: CAPTCHA.captchaCode,
  })
})

test('blocked users come page by page, and unblocking one leaves no gap', async () => {
  const app = await startApp()
  await register(app, 'password')
  const anna = app.signIn(BUYER)
  // One more than a page of 20, so that a single row is left for the second page.
  const others = app.backend.db.all<{ id: number }>(
    'select id from users where email <> :email limit 21',
    { email: BUYER },
  )
  for (const { id } of others) await anna('POST /common/im/blacklist', { targetUserId: id })

  const page = await app.openAs(BUYER, '/pages/common/blocked-users/blocked-users')
  const rows = onTop(page).locator('.blocked-user')
  await says(page, '21 in total')
  await expect.poll(() => rows.count()).toBe(20)

  // Unblocking takes a row out of the first page, and the one at place 21 moves up to 20. A second
  // page asked for by its number alone would begin behind it and miss it; waiting for 20 rows
  // rules that out.
  await button(page, 'Unblock').first().click()
  await page.getByRole('alertdialog').getByRole('button', { name: 'Unblock' }).click()
  await tells(page, 'Unblocked')
  await says(page, '20 in total')
  await readOn(rows, 20)
  await says(page, '20 in total · No more results')
  expect((await anna('GET /common/im/blacklist', { page: 1, pageSize: 20 })).total).toBe(20)
})

test('a deleted account is gone, and its address can sign up again', async () => {
  const app = await startApp()
  await register(app, 'password')
  const page = await app.openAs(BUYER, '/pages/common/account-delete/account-delete')
  await field(page, 'Captcha').fill(CAPTCHA.captchaCode)
  await button(page, 'Send code').click()
  await tells(page, 'Code sent')
  await button(page, 'Delete account').click()
  const question = page.getByRole('alertdialog')
  // Only dealers have one.
  expect(await question.textContent()).not.toContain('shop')
  // No e-mail code has been filled in yet, so this first attempt is refused and the account stays
  // for the second.
  await question.getByRole('button', { name: 'Delete' }).click()
  await tells(page, 'The code is wrong or has expired')

  // Presses Cancel while the deletion request is held back, notes whether the question still
  // stands outside anything inert, and only then lets the request go. It starts as false, so a
  // request that is never sent fails the test as well.
  let isOpen = false
  await page.route('**/user/account/cancel?*', async (route) => {
    await question.getByRole('button', { name: 'Cancel' }).click()
    isOpen = await question.evaluate((card) => !card.closest('[inert]'))
    await route.continue()
  })
  await field(page, 'Email code').fill(await app.nextCode(BUYER))
  await button(page, 'Delete account').click()
  await question.getByRole('button', { name: 'Delete' }).click()
  await isAt(page, BUYER_SHELL)
  expect(isOpen).toBe(true)
  await expect.poll(() => page.evaluate(() => localStorage.getItem('velmor_token'))).toBeNull()
  // nextCode skips the code that the deletion has used, so this waits for a new one.
  await register(app, 'another password')
})

test('open orders stand against a deletion, and lead to where they are finished', async () => {
  const app = await startApp()
  const page = await app.openAs('omar@example.com', '/pages/common/account-delete/account-delete')
  await says(page, 'Cannot delete yet')
  await expect
    .poll(() => button(page, 'Delete account (unfinished orders)').isDisabled())
    .toBe(true)
  await onTop(page).getByText('Handle', { exact: true }).first().click()
  await isAt(page, '/pages/buyer/order/detail/detail?id=')
  // Finishes the orders behind the page's back. If the page kept its earlier answer, Back would
  // lead to the blocked state again and not to the form with the captcha.
  app.backend.db.run("update orders set status = 'COMPLETED'")
  await button(page, 'Back').click()
  await field(page, 'Captcha').waitFor()
  expect(await button(page, 'Delete account').isEnabled()).toBe(true)
})
