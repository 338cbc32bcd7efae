/*
 * Walks through the ways into the app as a user would: signing up by mail, signing in by password
 * or by phone code, and replacing a forgotten password. Each test starts its own app, opens a page
 * without a session and checks where the sign-in leads, which depends on the page asked for and on
 * the kind of user. Codes come from `app.nextCode` or the helpers of the screen, and captchas are
 * spent by use, so the order of reading, sending and submitting matters.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { startApp } from './app'
import {
  button,
  captchaPicture,
  enterCode,
  field,
  isAt,
  readCaptcha,
  signInByPhone,
} from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

const LOGIN = '/pages/common/login/login'
const CERTIFICATION = '/pages/merchant/certification/certification'
const BLOCKED_USERS = '/pages/common/blocked-users/blocked-users'

/**
 * A click toggles, so this may run once for each fresh form; a second call would take the consent
 * back.
 */
const agree = (page: Page) => onTop(page).getByRole('checkbox').click()

test('a guest signs up for the page that was asked for, with a code from the mail', async () => {
  const app = await startApp()
  // Encoded so that the slashes of the path survive as one value of the query.
  const page = await app.open(`${LOGIN}?redirect=${encodeURIComponent(BLOCKED_USERS)}`)
  await onTop(page).getByRole('tab', { name: 'Sign up' }).click()

  await button(page, 'Sign up').click()
  await tells(page, 'Please accept the Terms of Service and Privacy Policy')
  await agree(page)

  // On a small phone the field in question is out of sight.
  await page.setViewportSize({ width: 360, height: 640 })
  await button(page, 'Sign up').click()
  // Runs inside the browser, so it can use nothing from the test around it. It asks what is drawn
  // 20 pixels right of and 2 below the field's corner: a field that is scrolled away or covered by
  // something else yields another element or null, and so false.
  const isInSight = (input: Element) => {
    const { left, top } = input.getBoundingClientRect()
    return document.elementFromPoint(left + 20, top + 2) === input
  }
  await expect.poll(() => field(page, 'Email').evaluate(isInSight)).toBe(true)

  // The blanks around the address are meant. The form keeps them as typed, also over the reload
  // below, yet the code goes to the address without them.
  await field(page, 'Email').fill(' anna@example.com ')
  await field(page, 'Password').fill('quick brown fox')
  await button(page, 'Send code').click()
  await tells(page, 'Enter the 4-character captcha above first')

  await readCaptcha(page)
  await button(page, 'Send code').click()
  await tells(page, 'The captcha was refreshed')
  await button(page, /^Resend in \d+s$/).waitFor()
  // Sending the code used up the captcha, so the field is emptied and the sign-up itself needs a
  // new one.
  await expect.poll(() => field(page, 'Captcha').inputValue()).toBe('')

  // A phone that is short of memory has thrown the page away while the mail was read.
  await page.reload()
  // The address and the countdown outlast the reload. The password and the consent are given again
  // afterwards; had the consent been kept, `agree` would remove it and the sign-up would fail.
  await expect.poll(() => field(page, 'Email').inputValue()).toBe(' anna@example.com ')
  await button(page, /^Resend in \d+s$/).waitFor()
  await field(page, 'Password').fill('quick brown fox')
  await agree(page)
  // The keyboard is still Russian, and writes figures in Arabic.
  await captchaPicture(page)
  await field(page, 'Captcha').fill('ТЕSТ')
  const code = await app.nextCode('anna@example.com')
  // Each digit serves as the index into the row of Arabic figures, so 2 becomes ٢. With a blank
  // after the third one, 123456 is typed as ١٢٣ ٤٥٦, and the form has to read it as the same code.
  const figures = code.replace(/\d/g, (figure) => '٠١٢٣٤٥٦٧٨٩'[Number(figure)]!)
  await field(page, 'Email code').fill(`${figures.slice(0, 3)} ${figures.slice(3)}`)
  await button(page, 'Sign up').click()
  await onTop(page).getByText('No blocked users').waitFor()
  await isAt(page, BLOCKED_USERS)
})

test('a new dealer is led to the certification instead of signing in again, and can delete the account', async () => {
  const app = await startApp()
  const page = await app.open(BLOCKED_USERS)
  await isAt(page, LOGIN)
  await signInByPhone(app, page, '13900000001')
  // Although another page was asked for, a number that is new here goes to the certification
  // first.
  await isAt(page, CERTIFICATION)
  // Back must not show the finished sign-in, but the shell. From there the cart leads to the
  // certification again, as the dealer is signed in and merely not certified.
  await page.goBack()
  await isAt(page, '/pages/buyer/shell/shell')
  await button(page, 'Cart').click()
  await isAt(page, CERTIFICATION)

  await page.goto(`${app.url}/#/pages/common/account-delete/account-delete`)
  await readCaptcha(page)
  // One code a minute.
  app.pass(60)
  await enterCode(app, page, '13900000001')
  await button(page, 'Delete account').click()
  // Looked up inside the dialog, because a name given as text matches parts, too: 'Delete' would
  // also find the 'Delete account' button of the page behind.
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click()
  await isAt(page, '/pages/buyer/shell/shell')
  expect(app.backend.db.all("select id from users where phone = '13900000001'")).toEqual([])
})

test('a certified dealer comes to the merchant side', async () => {
  const app = await startApp()
  const page = await app.open(LOGIN)
  await signInByPhone(app, page, '13800000101')
  await isAt(page, '/pages/merchant/shell/shell')
})

test('a buyer comes back to the page that asked, also after a wrong password', async () => {
  const app = await startApp()
  const page = await app.open(BLOCKED_USERS)
  await isAt(page, LOGIN)
  await readCaptcha(page)
  await field(page, 'Email').fill('timur@example.com')
  await field(page, 'Password').fill('wrong password')
  await agree(page)
  // Remembered before the attempt, as a failed sign-in spends the captcha. Reading again before
  // the picture has changed would give the text of the used one.
  const usedPicture = await captchaPicture(page)
  await button(page, 'Sign in').click()
  await tells(page, 'Wrong email or password')
  await expect.poll(() => captchaPicture(page)).not.toBe(usedPicture)
  await readCaptcha(page)
  // The address and the consent are still in place after the failure, so just the captcha and the
  // password are entered again.
  await field(page, 'Password').fill('velmor2026')
  await button(page, 'Sign in').click()
  await isAt(page, BLOCKED_USERS)
})

test('a forgotten password is replaced by a new one', async () => {
  const app = await startApp()
  const page = await app.open(LOGIN)
  await field(page, 'Email').fill('timur@example.com')
  await button(page, 'Forgot password?').click()
  await field(page, 'New password').waitFor()
  // Leaves the form and opens it a second time without moving the clock: the code mailed for the
  // first visit has to work in the second.
  await page.goBack()
  await button(page, 'Forgot password?').click()
  // Fills in a whole sentence, as if pasted from the mail; the field has to pick the code out of
  // it.
  await field(page, 'Email code').fill(`Your code is ${await app.nextCode('timur@example.com')}.`)
  await field(page, 'New password').fill('new password')
  // One letter short on purpose, so that the two differ.
  await field(page, 'Confirm password').fill('new pasword')
  await button(page, 'Reset password').click()
  await tells(page, 'The two passwords do not match')
  await expect.poll(() => field(page, 'Confirm password').getAttribute('aria-invalid')).toBe('true')
  await field(page, 'Confirm password').fill('new password')
  await button(page, 'Reset password').click()
  await tells(page, 'Password reset. Please sign in with your new password.')
  // The code that was sent is used up, and there is no other one so soon.
  await button(page, 'Forgot password?').click()
  await tells(page, 'A code was sent less than a minute ago')

  // The refusal left the user on the sign-in, where the address typed at the start still stands.
  await field(page, 'Password').fill('new password')
  await readCaptcha(page)
  await agree(page)
  await button(page, 'Sign in').click()
  await isAt(page, '/pages/buyer/shell/shell')
})
