import type { FileChooser, Locator, Page } from 'playwright'
import { expect } from 'vitest'
import { CAPTCHA } from '../../backend/testing/world'
import type { App } from './app'
import { onTop } from './visit'

// What a person finds on the page on top, by the words that stand there.

/** Without what lies beside it in a pager. */
export const inReach = (page: Page, found: Locator) => found.and(page.locator(':not([inert] *)'))

export const button = (page: Page, name: string | RegExp) =>
  inReach(page, onTop(page).getByRole('button', { name, exact: true }))

export const field = (page: Page, name: string) =>
  inReach(page, onTop(page).getByRole('textbox', { name, exact: true }))

/** Waits for a text that stays there; what shows for a moment is for `tells`. */
export const says = (page: Page, text: string) =>
  onTop(page).getByText(text).filter({ visible: true }).first().waitFor()

/** Waits until the page of this path, or of one that begins so, is on top. */
export async function isAt(page: Page, path: string) {
  await expect.poll(() => page.url()).toContain(`#${path}`)
  const route = path.slice(1).split('?')[0]
  await onTop(page)
    .and(page.locator(`[data-route^="${route}"]`))
    .waitFor()
}

/** The app goes to the back, or comes to the front again. */
export const setHidden = (page: Page, hidden: boolean) =>
  page.evaluate((value) => {
    Object.defineProperty(document, 'hidden', { value, configurable: true })
    document.dispatchEvent(new Event('visibilitychange'))
  }, hidden)

/** Gives a phone a clipboard of its own, until it reloads: those of one browser share theirs. */
export const ownClipboard = (page: Page) =>
  page.evaluate(() => {
    let copied = ''
    const writeText = async (text: string) => void (copied = text)
    Object.defineProperty(navigator, 'clipboard', {
      value: { writeText, readText: async () => copied },
    })
  })

/** Reads a list to its end, which moves away while rows come, and finds so many there. */
export const readOn = (rows: Locator, count: number) =>
  expect
    .poll(async () => {
      await rows.last().scrollIntoViewIfNeeded()
      return rows.count()
    })
    .toBe(count)

/**
 * Waits until what a button has begun is done, and comes back to its page: a window that it opens takes the next tap for
 * itself, and a page behind one answers each tap two seconds late.
 */
export async function isIdle(opener: Locator) {
  await expect.poll(() => opener.getAttribute('aria-busy')).toBeNull()
  await opener.page().bringToFront()
}

type Files = Parameters<FileChooser['setFiles']>[0]

/** Picks files where this button asks for them, as `docs/car.png`. */
export async function pickFiles(opener: Locator, files: Files) {
  const chooser = opener.page().waitForEvent('filechooser')
  await opener.click()
  await (await chooser).setFiles(files)
}

/** Moves a finger over the screen, slowly enough to be followed. */
export async function dragFinger(page: Page, from: readonly number[], to: readonly number[]) {
  const touch = await page.context().newCDPSession(page)
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', part?: number) => {
    const [x, y] = from.map((start, axis) => start + (to[axis]! - start) * (part ?? 0))
    const touchPoints = part === undefined ? [] : [{ x: x!, y: y! }]
    return touch.send('Input.dispatchTouchEvent', { type, touchPoints })
  }
  await send('touchStart', 0)
  for (let step = 1; step <= 10; step++) await send('touchMove', step / 10)
  await send('touchEnd')
  await touch.detach()
}

/** Draws a finger across the middle of the screen: to the left, or back. */
export function swipe(page: Page, direction: 'left' | 'right') {
  const [from, to] = direction === 'left' ? [330, 60] : [60, 330]
  return dragFinger(page, [from, 500], [to, 500])
}

/** The picture whose characters are asked for, once it is there; each serves once. */
export const captchaPicture = (page: Page) =>
  onTop(page).locator('.captcha-box__image').getAttribute('src')

export async function readCaptcha(page: Page) {
  await captchaPicture(page)
  await field(page, 'Captcha').fill(CAPTCHA.captchaCode)
}

/** Signs a buyer of the sample data in, at the login page that stands before what was asked for. */
export async function signIn(page: Page, email: string) {
  await field(page, 'Email').fill(email)
  await field(page, 'Password').fill('velmor2026')
  await readCaptcha(page)
  await onTop(page).getByRole('checkbox').click()
  await button(page, 'Sign in').click()
}

/** Has a code sent to an address or phone number, and types it in. */
export async function enterCode(app: App, page: Page, contact: string) {
  await button(page, 'Send code').click()
  await button(page, /^Resend in \d+s$/).waitFor()
  const name = contact.includes('@') ? 'Email code' : 'SMS code'
  await field(page, name).fill(await app.nextCode(contact))
}

/** Signs a dealer in, at the same page, with the code that was sent to the phone number. */
export async function signInByPhone(app: App, page: Page, phone: string) {
  await button(page, 'Domestic supplier').click()
  await readCaptcha(page)
  await field(page, 'Phone').fill(phone)
  await enterCode(app, page, phone)
  await onTop(page).getByRole('checkbox').click()
  await button(page, 'Sign in / Sign up').click()
}
