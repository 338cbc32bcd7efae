/*
 * Plays out how sessions behave across windows, devices and time, in a real browser against an app
 * that each test starts for itself. Windows opened by `openBeside` share the browser context of
 * the first one, so a sign-in or sign-out in one has to show in the other without a reload. The
 * other tests move the app's clock, answer requests in the backend's place or change the password
 * through the API, and then check what the open page makes of it. Checks go through the visible
 * page, apart from one that counts sessions in the backend's database.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { startApp } from './app'
import { letOnly } from './network'
import { button, field, isAt, says, signIn } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

const SHELL = '/pages/buyer/shell/shell'
const LOGIN = '/pages/common/login/login'
const ACCOUNT_DELETE = '/pages/common/account-delete/account-delete'
const TIMUR = 'timur@example.com'
/**
 * In seconds, the unit that `app.pass` takes: 604800.
 */
const WEEK_S = 7 * 24 * 60 * 60

/** Another window of the same browser. */
async function openBeside(page: Page, path: string) {
  // The new page must come from the same context, as that is what shares cookies and storage; a
  // context of its own would be another browser with no session.
  const window = await page.context().newPage()
  await window.goto(`${page.url().split('#')[0]}#${path}`)
  return window
}

test('two windows side by side never show one user and act as another', async () => {
  const app = await startApp()
  const left = await app.openAs(TIMUR, SHELL)
  await button(left, 'Me').click()
  await says(left, TIMUR)

  const right = await openBeside(left, SHELL)
  await button(right, 'Me').click()
  await onTop(right).getByText('Settings').click()
  await button(right, 'Log out').click()
  // Nothing was clicked on the left since the log-out on the right: the left window has to notice
  // by itself.
  await says(left, 'Sign in now')

  // A window that waits at the sign-in goes on with the one that is done.
  await button(left, 'Cart').click()
  await isAt(left, LOGIN)
  await button(right, 'Me').click()
  await onTop(right).getByText('Sign in now').click()
  await signIn(right, 'omar@example.com')
  // The left window never filled in the form. It leaves the sign-in because the right one finished
  // it, and it must then show the new user, not the one it showed before.
  await isAt(left, SHELL)
  await button(left, 'Me').click()
  await says(left, 'omar@example.com')

  // There is no way back to a sign-in that is done.
  await right.goForward()
  await isAt(right, SHELL)
})

test('what one user has typed is gone when the next one signs in beside it', async () => {
  const app = await startApp()
  const shell = await app.openAs(TIMUR, SHELL)
  // What is kept are locators, not values, so each later `inputValue()` reads the field as it
  // stands then. The windows stay open through the log-out and are never reloaded by the test.
  const fields = await Promise.all(
    [
      ['/pages/common/password/password', 'New password'],
      ['/pages/buyer/vehicle/detail-used/detail-used?id=1001', 'Share your thoughts…'],
      ['/pages/buyer/contact/contact', 'Describe what you need…'],
    ].map(async ([path, name]) => field(await openBeside(shell, path!), name!)),
  )
  for (const typed of fields) await typed.fill('Mine alone')

  await button(shell, 'Me').click()
  await onTop(shell).getByText('Settings').click()
  await button(shell, 'Log out').click()
  await button(shell, 'Me').click()
  await onTop(shell).getByText('Sign in now').click()
  await signIn(shell, 'omar@example.com')
  for (const typed of fields) await expect.poll(() => typed.inputValue()).toBe('')
})

test('whoever comes back after a week is still signed in', async () => {
  const app = await startApp()
  const page = await app.openAs(TIMUR, SHELL)
  await button(page, 'Me').click()
  await says(page, TIMUR)

  // The clock has to move before the reload, so that the app starts anew with a session that is a
  // week old.
  app.pass(WEEK_S)
  await page.reload()
  await button(page, 'Me').click()
  await says(page, TIMUR)
})

test('whoever signs in where another session was left ends that one', async () => {
  const app = await startApp()
  const page = await app.openAs(TIMUR, SHELL)
  const profile = '**/auth/me*'
  // The refusal sits in the body, while the HTTP status stays 200. The request never reaches the
  // backend, so the old session lives on there although the page takes the user for a guest.
  await page.route(profile, (route) => route.fulfill({ json: { code: 403, message: 'No' } }))
  await page.reload()
  await button(page, 'Me').click()
  await says(page, 'Sign in now')
  await button(page, 'Cart').click()
  // The app asks again and again: with this user's profile, it would leave the sign-in.
  await page.route('**/auth/email-login*', async (route) => {
    // Lifted before the login goes on, so that the next question for the profile gets the
    // backend's real answer for the new user.
    await page.unroute(profile)
    await route.continue()
  })
  const left = () =>
    app.backend.db.all(
      'select 1 from sessions join users on users.id = userId where email = :TIMUR and not ended',
      { TIMUR },
    ).length
  // Without this the final count of 0 would also hold if there had never been a session to end.
  expect(left()).toBeGreaterThan(0)
  await signIn(page, 'marina@example.com')
  await expect.poll(left).toBe(0)
})

test('a session that ends on another device leads through the sign-in back to its page', async () => {
  const app = await startApp()
  const page = await app.openAs(TIMUR, ACCOUNT_DELETE)
  await says(page, 't***@example.com')
  await button(page, 'Delete account').click()
  const yes = page.locator('.confirm-dialog .u-button').last()
  await yes.waitFor()
  // Set up before the password is reset and lifted after the toast: in between, the confirmed
  // deletion is the request by which the page is to learn that its session is over.
  const letAll = await letOnly(page, '/user/account/cancel')

  const phone = app.guest
  // A guest can do this, as the reset asks for the mailed code and not for a session. The code has
  // to be requested before `nextCode` can hand it out.
  await phone('POST /common/auth/forgot-password', { email: TIMUR })
  const code = await app.nextCode(TIMUR)
  await phone('POST /common/auth/reset-password', { email: TIMUR, code, password: 'velmor2026' })
  await yes.click()
  await tells(page, 'Your password was changed')
  await letAll()
  await isAt(page, LOGIN)
  await signIn(page, 'marina@example.com')
  await isAt(page, ACCOUNT_DELETE)
  // Another user signs in on purpose: the page that comes back must show the address of the new
  // one, m*** instead of t***.
  await says(page, 'm***@example.com')
  await expect.poll(() => field(page, 'Captcha').count()).toBe(1)
})
