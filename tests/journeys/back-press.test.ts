/*
 * Follows the Back button where the browser's history alone is not enough: leaving the app from
 * home, and finding the way after a reload has wiped what the app held in memory. Each test opens
 * a page as a guest or a dealer, goes back or closes it, and checks where that leads.
 */
import { expect, test } from 'vitest'
import { startApp } from './app'
import { DEALER } from './people'
import { button, field, isAt } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

test('the second of two quick Back presses at home leaves the app', async () => {
  const app = await startApp()
  const page = await app.open('/pages/buyer/shell/shell')
  const touch = () => onTop(page).getByRole('button', { name: 'Home', exact: true }).click()
  const press = async () => {
    // A browser lets the app catch one press after each touch.
    await touch()
    await page.goBack()
  }
  const start = Date.now()
  // Holds the page's clock, so that the machine's speed plays no part. A press 2000 ms after the
  // first only brings the hint again; the third comes at the same moment as the second and leaves.
  await page.clock.setFixedTime(start)
  await press()
  await tells(page, 'Press again to exit')
  await page.clock.setFixedTime(start + 2000)
  await press()
  await tells(page, 'Press again to exit')
  await press()
  await expect.poll(() => page.url()).toBe('about:blank')
})

test('after a reload, as phones do it by themselves, a merchant goes back to where he came from, and is asked once about his words', async () => {
  const app = await startApp()
  const home = '/pages/merchant/shell/shell'
  const dealer = await app.openAs(DEALER, home)
  const back = () => button(dealer, 'Back').click()
  const tab = (name: string) => onTop(dealer).locator('.app-tabbar').getByText(name)
  // Looked up anew at each use, so it still finds the row after the reload and the return.
  const talk = onTop(dealer).locator('.message-row').filter({ visible: true }).first()
  await tab('Messages').click()
  await talk.click()
  await isAt(dealer, '/pages/common/message/chat/chat')
  await dealer.reload()
  await back()
  await isAt(dealer, home)
  await talk.waitFor()

  await tab('Home').click()
  await button(dealer, 'Publish vehicle').click()
  await isAt(dealer, '/pages/merchant/publish/publish')
  await dealer.reload()
  await field(dealer, 'Vehicle title').fill('Half a listing')
  await back()
  const question = dealer.getByRole('alertdialog', { name: 'Leave without saving?' })
  await question.getByRole('button', { name: 'Leave' }).click()
  await isAt(dealer, home)
  // Arriving home is not enough: the question must not stand there a second time.
  expect(await question.count()).toBe(0)
})

test('a guest who closes a sign-in that was reloaded comes home, and is not asked again by the page below', async () => {
  const app = await startApp()
  const page = await app.open('/pages/buyer/order/list/list')
  await isAt(page, '/pages/common/login/login')
  await page.reload()
  // The order list below sends guests to the sign-in, so going back just one page would bring it
  // up again.
  await button(page, 'Close').click()
  await isAt(page, '/pages/buyer/shell/shell')
})
