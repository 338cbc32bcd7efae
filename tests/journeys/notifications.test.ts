/*
 * Checks how a push notification reaches a phone and what a tap on it opens, also when the first
 * card, a lost session, a half-filled form or a bad line is in the way. The tests raise notices
 * straight in the backend, then look at the banner in the page and at the address it leads to. A
 * push needs a registered device, so each test waits for the row in pushDevices before it sends or
 * breaks anything. Time is moved by the page's clock for timers in the browser, and by the app's
 * own for the length of a session.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { texts } from '../../backend/core/texts'
import { notify as tell } from '../../backend/notices/notify'
import { pushTo } from '../../backend/push/deliver'
import { startApp, type App } from './app'
import { DEALER } from './people'
import { button, field, says, setHidden, signIn } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

const BUYER = 'alexey@example.com'
const OTHER_BUYER = 'timur@example.com'

/**
 * The refId is the car whose page a tap opens: 1006 leads to detail-used?id=1006.
 */
const notify = ({ backend, tokensOf }: App, id: number) =>
  tell(backend, tokensOf(BUYER).userId, {
    type: 'new_comment',
    title: texts('新评论', 'New comment', 'Новый комментарий'),
    content: texts('还在吗？', 'Is it still there?', 'Ещё в продаже?'),
    refId: id,
  })

/**
 * Looks at the newest notice only. With no notice at all the result is false, so a poll goes on
 * instead of failing.
 */
const isRead = ({ backend }: App) =>
  backend.db.one<{ isRead: number }>('select isRead from notices order by id desc')?.isRead === 1

/** Whose notifications come to the phone. */
const reached = ({ backend }: App) =>
  backend.db.one<{ email: string }>('select email from pushDevices join users on id = userId')
    ?.email

/**
 * Found by its English title, so it also proves in which language the push was written.
 */
const banner = (page: Page) => page.getByRole('button', { name: 'New comment' })

test('a notification tapped over the first card opens its page once, after the answer', async () => {
  const app = await startApp()
  const page = await app.openAs(BUYER, '', { 'velmor.locale': 'en' })
  await expect.poll(() => reached(app)).toBe(BUYER)
  await setHidden(page, true)
  notify(app, 1006)
  // He has done nothing in English yet.
  const first = page.getByRole('button', { name: 'Новый комментарий' })
  await first.waitFor()
  await setHidden(page, false)
  // Installed before the tap, so that the timers the tap starts are run by runFor below, with no
  // real second to wait.
  await page.clock.install()
  await first.click()
  // It looks again and again whether the card has gone.
  await page.clock.runFor(1000)
  expect(page.url()).toContain('launch')

  await onTop(page).getByRole('button', { name: 'Agree', exact: true }).click()
  await expect.poll(() => page.url()).toContain('detail-used?id=1006')
  await expect.poll(() => isRead(app)).toBe(true)
  // One step back must give the shell; had the page been opened twice, the address would still be
  // that of the car.
  await page.goBack()
  await expect.poll(() => page.url()).toContain('/shell/shell')

  // Views of pages are told when all is quiet.
  const inEnglish = "select 1 from users where email = :email and lang = 'en'"
  // The second notice has to wait for the saved language, or it could still come in Russian and
  // the English banner would not be found.
  await expect.poll(() => app.backend.db.one(inEnglish, { email: BUYER })).toBeDefined()
  notify(app, 1007)
  await banner(page).click()
  await expect.poll(() => page.url()).toContain('detail-used?id=1007')
})

test('a notification tapped after the session ended waits for the next user, who then gets the phone', async () => {
  const app = await startApp()
  const page = await app.openAs(BUYER, '/pages/buyer/shell/shell')
  await expect.poll(() => reached(app)).toBe(BUYER)
  await setHidden(page, true)
  notify(app, 1006)
  await banner(page).waitFor()
  // Signed out in another tab.
  await page.evaluate(() => {
    // Removed from the storage under the running page, with no reload and no tap on the app's own
    // way out.
    for (const key of ['velmor_token', 'velmor_refresh_token', 'velmor_session_id'])
      localStorage.removeItem(key)
  })
  await setHidden(page, false)
  await banner(page).click()
  await tells(page, 'Sign in to open this message')

  await onTop(page).getByRole('button', { name: 'Cart', exact: true }).click()
  await signIn(page, OTHER_BUYER)
  // The tap made before the sign-in is remembered: the new user is led to the car without tapping
  // again.
  await expect.poll(() => page.url()).toContain('detail-used?id=1006')
  await page.goBack()
  await expect.poll(() => page.url()).toContain('/shell/shell')
  await expect.poll(() => reached(app)).toBe(OTHER_BUYER)
})

test('a form half filled in outlasts a notification tapped outside the app, and another language', async () => {
  const app = await startApp()
  const page = await app.openAs(DEALER, '/pages/merchant/publish/publish?id=1001')
  // Without a registered device there would be nobody to push to.
  await expect.poll(() => app.backend.db.all('select * from pushDevices').length).toBe(1)
  await field(page, 'Vehicle title').fill('With snow chains')
  await setHidden(page, true)
  pushTo(app.backend, app.tokensOf(DEALER).userId, {
    title: texts('已通过', 'Approved', 'Одобрено'),
    body: texts('已上架', 'Your listing is approved', 'Объявление одобрено'),
    payload: { v: 1, t: 'audit_passed', id: 0 },
  })
  await page.getByRole('button', { name: 'Approved' }).click()
  await setHidden(page, false)
  await says(page, 'Message center')
  await button(page, 'Me').click()
  await onTop(page).getByText('Preferences').click()
  await page.getByText('Русский').click()
  await button(page, 'Confirm').click()
  await says(page, 'Выйти')
  // The form lies one step below what the tap opened. Its label is now Russian, while the typed
  // title is kept as it was.
  await page.goBack()
  await expect.poll(() => field(page, 'Заголовок объявления').inputValue()).toBe('With snow chains')
  await onTop(page).getByRole('button', { name: 'Параметры' }).click()
  await says(page, 'Внедорожник')
})

test('notifications show on a page that was opened alone, as after a reload, until the session has run out', async () => {
  const app = await startApp()
  const page = await app.openAs(BUYER, '/pages/buyer/vehicle/detail-used/detail-used?id=1006')
  await expect.poll(() => reached(app)).toBe(BUYER)
  await button(page, 'Add to cart').waitFor()
  notify(app, 1007)
  await banner(page).waitFor()

  // 61 days in seconds, 61 × 86,400 = 5,270,400. The tap that follows meets a session that has run
  // out, and the phone must then belong to nobody.
  app.pass(61 * 24 * 3600)
  await button(page, 'Add to cart').click()
  await expect.poll(() => reached(app)).toBeUndefined()
})

test('a phone is registered, though on a bad line the code for it is lost, and then the call', async () => {
  const app = await startApp()
  const page = await app.openAs(BUYER, '/pages/buyer/shell/shell')
  await expect.poll(() => reached(app)).toBe(BUYER)
  // Takes away the registration just made, so that the poll below can only be satisfied by a new
  // one.
  app.backend.db.run('delete from pushDevices')
  // Aborts just the first request to the address and lets later ones pass. The promise it gives
  // settles once such a request was made.
  const lose = async (address: string) => {
    await page.route(address, (route) => route.abort(), { times: 1 })
    return page.waitForRequest(address)
  }
  // Not awaited here, since the requests come only after the reload; waiting now would block the
  // test.
  const lost = Promise.all(['**/assets/reach-*', '**/user/push-device*'].map(lose))
  await page.clock.install()
  await page.reload()
  const later = async () => {
    // Each poll moves the page's clock ten seconds on, so pauses between attempts cost no real
    // time.
    await page.clock.runFor(10_000)
    return reached(app)
  }
  await expect.poll(later).toBe(BUYER)
  // Makes sure that both requests were really made, and so lost; otherwise the test could pass
  // without any failure to recover from.
  await lost
})
