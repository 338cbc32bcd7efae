/*
 * Follows a dealer's store form from the first entry to what buyers see of it, and the figures
 * drawn from the shop's cars and orders. The form is used in the browser while the API plays the
 * colleague or the buyer, so a test can change the same shop behind an open form and check that a
 * save keeps both changes. `certify` prepares a shop with little in it, `save` waits until the
 * backend has taken a change, and cut or delayed requests show what survives a bad line.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { createUser } from '../../backend/accounts/users'
import { AGREED, startApp, type App } from './app'
import { holdAnswers } from './network'
import { ALEXEY, DEALER } from './people'
import { button, field, pickFiles, readOn, says } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

const STORE = '/pages/merchant/store/store'
const NEWCOMER = '13900000007'

/** A dealer who is certified and has told nothing yet. */
async function certify(app: App) {
  // Written straight into the backend, so no sign-up is needed. The certification then goes
  // through the API as the dealer's own request.
  createUser(app.backend, { type: 'dealer', phone: NEWCOMER, nickname: '刘洋' })
  const newcomer = app.signIn(NEWCOMER)
  await newcomer('POST /user/dealer/certification', {
    enterpriseName: 'Foo Motors Co., Ltd.',
    licenseImg: 'licence.jpg',
    contactName: '刘洋',
    contactPhone: NEWCOMER,
  })
  // The clock moves 30 seconds between the application and the reading of the shop. Keep this
  // order: callers rely on the id of a shop that exists.
  app.pass(30)
  return (await newcomer('GET /user/dealer/shop')).id
}

const turnTo = (page: Page, tab: string) => onTop(page).getByRole('tab', { name: tab }).click()

/** A toast may still be that of the save before. */
const isStored = (page: Page) =>
  page.waitForResponse((reply) => reply.request().method() === 'PUT' && reply.ok())

async function save(page: Page, word = 'Save') {
  // The waiting begins before the click, as a quick answer would otherwise be missed and the test
  // would hang. The word is the button's label in the language of the window.
  const stored = isStored(page)
  await button(page, word).click()
  await stored
}

test('a shop tells of itself in English and then in Chinese, and buyers read its address once', async () => {
  const app = await startApp()
  const id = await certify(app)
  const buyer = await app.openAs(ALEXEY, `/pages/buyer/dealer/detail/detail?id=${id}`)
  const reads = async (address: string) => {
    await buyer.reload()
    // Exact, so that an address with its region written twice does not pass for the right one.
    await onTop(buyer).getByText(address, { exact: true }).first().waitFor()
  }

  const dealer = await app.openAs(NEWCOMER, STORE)
  await says(dealer, '8 left to fill: Store logo, City')
  await pickFiles(button(dealer, 'Store logo'), 'docs/car.png')
  await turnTo(dealer, 'Store info')
  await button(dealer, 'Company address: Select country').click()
  await dealer.getByRole('button', { name: 'Country Select country' }).click()
  // Country, province, city and district: each choice brings up the next list. After the last one
  // the form is back without a click on 'Done'.
  for (const region of ['China', 'Zhejiang', 'Hangzhou', 'Yuhang'])
    await dealer.getByRole('option', { name: region }).click()
  await field(dealer, 'Street address').fill('Road 5')
  await field(dealer, 'Company profile').fill('We export cars')
  await save(dealer)
  await reads('China Zhejiang Hangzhou Yuhang Road 5')

  // The same dealer in a second window, in Chinese. The window in English stays open and is used
  // again further down.
  const chinese = await app.openAs(NEWCOMER, STORE, { ...AGREED, 'velmor.locale': 'zh' })
  await turnTo(chinese, '门店信息')
  // The whole address goes into the field for the street, though the region is already chosen.
  // Buyers must not read the region a second time in front of it.
  await field(chinese, '详细地址').fill('China Zhejiang Hangzhou Yuhang Road 6')
  await save(chinese, '保存')
  await reads('China Zhejiang Hangzhou Yuhang Road 6')
  // The region was picked in English, yet the button names it in Chinese: the choice holds across
  // languages.
  await button(chinese, '公司地址: 中国 / 浙江 / 杭州 / 余杭区').click()
  await chinese.getByRole('button', { name: '城市 杭州' }).click()
  await chinese.getByRole('option', { name: '宁波' }).click()
  // Back from the districts, then out of the sheet.
  await chinese.getByRole('option', { name: '北仑区' }).waitFor()
  await chinese.keyboard.press('Escape')
  await chinese.getByRole('button', { name: '完成' }).click()
  await field(chinese, '详细地址').fill('人民路7号')
  await save(chinese, '保存')
  // Written in Chinese the parts join without blanks, and no district appears because the list was
  // left without choosing one.
  await reads('中国浙江宁波人民路7号')

  await turnTo(dealer, 'Location & hours')
  await field(dealer, 'City').fill('Ningbo')
  // A plain click, as `save` would wait for a PUT that never comes when the form refuses the
  // entry. The same holds for the latitude without a longitude below.
  await button(dealer, 'Save').click()
  await tells(dealer, 'City and street address must both be filled')
  await field(dealer, 'Street address').fill('Hall 3')
  await field(dealer, 'Latitude').fill('29.87')
  await button(dealer, 'Save').click()
  await tells(dealer, 'Enter both latitude and longitude, or leave both empty')
  await field(dealer, 'Longitude').fill('121.55')
  await turnTo(dealer, 'Business & contact')
  await button(dealer, 'New cars').click()
  await button(dealer, 'Warranty').click()
  await field(dealer, 'Employees').fill('12')
  await button(dealer, 'Add brand').click()
  const brand = dealer.getByRole('checkbox', { name: 'BYD' })
  // The place is measured before and after the choice: the list must not jump under the finger
  // when the count of selected brands appears.
  const place = await brand.boundingBox()
  await brand.click()
  await says(dealer, '1 selected')
  expect(await brand.boundingBox()).toEqual(place)
  await dealer.getByRole('button', { name: 'Done · 1' }).click()
  await save(dealer)
  await reads('Hall 3')
  await button(dealer, 'Back').click()
  await button(dealer, 'Me').click()
  await says(dealer, '9 / 9')
})

test('eight photos outlast a cut line, and what is typed while they go outlasts the save', async () => {
  const app = await startApp()
  const id = await certify(app)
  const dealer = await app.openAs(NEWCOMER, STORE)
  await pickFiles(button(dealer, 'Add photos (8 left)'), Array(8).fill('docs/car.png'))
  await says(dealer, 'All 8 photos added')

  let uploads = 0
  await dealer.route('**/api/common/oss/upload*', async (route) => {
    uploads++
    // The fifth upload is cut off, after four have gone through.
    await (uploads === 5 ? route.abort() : route.continue())
  })
  await button(dealer, 'Save').click()
  await tells(dealer, 'Network error')
  const photos = () => onTop(dealer).getByText('Unsaved').count()
  // Sending stopped at the failure, and the eight photos still count as unsaved, since the shop
  // itself was not stored.
  expect([uploads, await photos()]).toEqual([5, 8])

  // Keeps back the answer for the shop, so that the street is typed while the save is still under
  // way.
  const goOn = await holdAnswers(dealer, '**/api/user/dealer/shop*')
  const saved = isStored(dealer)
  await button(dealer, 'Save').click()
  await turnTo(dealer, 'Store info')
  await field(dealer, 'Street address').fill('Road 5')
  goOn()
  await saved
  await tells(dealer, 'Saved')
  // Five from the first try and four from the second: the photos that had arrived were not sent
  // again.
  expect(uploads).toBe(9)
  const stored = async () => (await app.guest('GET /common/dealers/:id', { id })).dealer
  expect((await stored())?.storefrontImages).toHaveLength(8)
  await expect.poll(photos).toBe(0)
  // The answer to the save knows nothing of the street and must not wipe it out. It is still
  // unsaved, though, and so needs the save that follows.
  await expect.poll(() => field(dealer, 'Street address').inputValue()).toBe('Road 5')
  await save(dealer)
  expect((await stored())?.companyAddress).toBe('Road 5')

  // A colleague takes one away while the photo of the door is on its way, with which it does not come back.
  const { storefrontImages } = (await stored())!
  const takeOneAway = () =>
    app.signIn(NEWCOMER)('PUT /user/dealer/shop', { storefrontImages: storefrontImages.slice(1) })
  // The route added last is asked first, and `continue` goes straight to the network, so the
  // counting route above does not see this upload.
  await dealer.route(
    '**/api/common/oss/upload*',
    async (route) => {
      // Done before the upload goes on, so the shop has changed by the time the form stores its
      // photo.
      await takeOneAway()
      await route.continue()
    },
    { times: 1 },
  )
  await turnTo(dealer, 'Storefront media')
  await pickFiles(button(dealer, 'Storefront photo'), 'docs/car.png')
  await expect.poll(photos).toBe(1)
  await save(dealer)
  // Eight less the one taken away, plus the photo of the door. A form that sent its own old list
  // would have brought the removed one back.
  expect((await stored())?.storefrontImages).toHaveLength(8)
  await turnTo(dealer, 'Store info')

  // The region comes later: the street is still there.
  await button(dealer, 'Company address: Select country').click()
  await dealer.getByRole('button', { name: 'Country Select country' }).click()
  await dealer.getByRole('option', { name: 'China' }).click()
  // After the country the sheet shows the next list; Escape leaves that, and 'Done' takes the
  // country alone.
  await dealer.keyboard.press('Escape')
  await button(dealer, 'Done').click()
  await save(dealer)
  expect((await stored())?.companyAddress).toBe('China Road 5')
})

test('what two colleagues change of the week, the tags and the photos stays, up to eight photos', async () => {
  const app = await startApp()
  await certify(app)
  const colleague = app.signIn(NEWCOMER)
  const photos = (count: number) =>
    Array.from({ length: count }, (_, at) => ({ url: `hall-${at}.jpg`, isMain: false, sort: at }))
  // Builds a full week in which the given days have no opening hours. Days count from Monday as 1,
  // so `week([5])` closes the Friday.
  const week = (closed: readonly number[]) => ({
    timezone: 'Asia/Shanghai',
    days: [1, 2, 3, 4, 5, 6, 7].map((day) => {
      return { day, periods: closed.includes(day) ? [] : [{ open: '09:00', close: '18:00' }] }
    }),
  })
  const closedDays = async () =>
    (await colleague('GET /user/dealer/shop')).bizHours?.days
      .filter(({ periods }) => !periods.length)
      .map(({ day }) => day)
  // The common starting point: open on seven days, with six photos, which leaves room for two.
  await colleague('PUT /user/dealer/shop', { bizHours: week([]), storefrontImages: photos(6) })

  const dealer = await app.openAs(NEWCOMER, STORE)
  await turnTo(dealer, 'Location & hours')
  await onTop(dealer).getByRole('switch', { name: 'Sat' }).click()
  // Comes after the switch was moved but before the save, so the form holds a week in which Friday
  // is still open. The result must close both days, 5 by the colleague and 6 by the form.
  await colleague('PUT /user/dealer/shop', { bizHours: week([5]) })
  await save(dealer)
  expect(await closedDays()).toEqual([5, 6])
  // The form has to take over the colleague's Friday as well, or its next save could open that day
  // again.
  await expect
    .poll(() => onTop(dealer).getByRole('switch', { name: 'Fri' }).getAttribute('aria-checked'))
    .toBe('false')

  await turnTo(dealer, 'Business & contact')
  await button(dealer, 'New cars').click()
  await colleague('PUT /user/dealer/shop', { scopeTags: ['parts'] })
  await save(dealer)
  // The colleague's tag comes first and the form's own is added behind it; the comparison heeds
  // the order.
  expect((await colleague('GET /user/dealer/shop')).scopeTags).toEqual(['parts', 'new_car'])

  await turnTo(dealer, 'Storefront media')
  // Three are picked where two fit: the form tells so and keeps two.
  await pickFiles(button(dealer, 'Add photos (2 left)'), Array(3).fill('docs/car.png'))
  await tells(dealer, 'You can upload up to 8 photos')
  await colleague('PUT /user/dealer/shop', { storefrontImages: photos(7) })
  // Seven stored by now and two new ones make nine, one over the limit, so the save is refused
  // until one is removed.
  await button(dealer, 'Save').click()
  await tells(dealer, 'You can upload up to 8 photos')
  await says(dealer, '9 / 9')
  await button(dealer, 'Delete: Venue photos 9').click()
  await save(dealer)
  const { storefrontImages } = await colleague('GET /user/dealer/shop')
  expect(storefrontImages).toHaveLength(8)
  // The seventh place still holds the photo the colleague added, so the form's own photos did not
  // push it out.
  expect(storefrontImages[6]!.url).toContain('hall-6.jpg')
})

test('the figures of a shop are those of its cars and orders', async () => {
  const app = await startApp()
  const count = (sql: string) => app.backend.db.one<{ n: number }>(`select count(*) as n ${sql}`)!.n
  // Expected values are read from the database and not written down, so the test keeps up with
  // changes in the sample data.
  const onSale = count('from vehicles where dealerId = 1 and status = 1 and auditStatus = 1')
  const ordered = count('from orders where dealerId = 1')

  const dealer = await app.openAs(DEALER, '/pages/merchant/stats/stats')
  const page = onTop(dealer)
  await page.getByText('Latest orders').waitFor()
  const cell = page.locator('.figure-row__cell', { hasText: 'Listed vehicles' }).first()
  await expect.poll(() => cell.locator('dd').innerText()).toBe(String(onSale))
  await expect.poll(() => page.locator('section[aria-label=Overview] .stats-order').count()).toBe(4)

  await turnTo(dealer, 'Orders')
  const orders = page.locator('section[aria-label=Orders] .stats-order')
  // The list begins with 20 orders; `readOn` is then given the count from the database as the
  // number to reach.
  await expect.poll(() => orders.count()).toBe(20)
  await readOn(orders, ordered)

  const failed = { code: 500, message: 'Try later', data: null }
  // In place before the tab is opened, whose request it answers with a failure in the body. It
  // serves once, so 'Retry' gets the real figures.
  await dealer.route('**/api/user/dealer/shop/stats*', (route) => route.fulfill({ json: failed }), {
    times: 1,
  })
  await turnTo(dealer, 'Reception')
  await button(dealer, 'Retry').click()
  await says(dealer, 'Main · Sales')
})
