/*
 * Takes listings from the dealer's form through the review to the buyer's page, and tries the form
 * with bad input, a failing network and missing rights. The form has four steps, which describe
 * fills up to the photos and which can also be opened by their names. Prices and mileages are
 * typed in units of ten thousand, so 21.5 stands for 215,000. What the form claims is checked
 * against the API, the database or a second browser page, and app.pass(30) lets the review happen
 * in between. Where a save is repeated after a lost answer, the result must be the same as after
 * one save.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { sameInAll } from '../../backend/core/texts'
import { mainPhone, STAFF } from '../../backend/dealers/sample-data'
import { AGREED, startApp } from './app'
import { cutNetwork, letOnly, loseReply, restoreNetwork } from './network'
import { ALEXEY, DEALER, STAFF_OF_DEALER } from './people'
import { button, field, isAt, pickFiles, says, signInByPhone } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

const OTHER_DEALER = mainPhone(2)
const PUBLISH = '/pages/merchant/publish/publish'
const USED_CARS = '/pages/buyer/vehicle/list-used/list-used'

/**
 * The name of the button includes its present value, as in "Exterior color Please select", so it
 * finds a field that is still empty.
 */
async function pick(page: Page, title: string, option: string) {
  await button(page, title).click()
  await page.getByRole('option', { name: option, exact: true }).click()
}

/**
 * Puts in the same picture as often as asked, and each copy counts as a photo of its own.
 */
const addPhotos = (page: Page, count: number, name = 'Upload photos') =>
  pickFiles(button(page, name), Array(count).fill('docs/car.png'))

/** Goes level by level through the sheet of a chain. */
async function pickChain(page: Page, title: string, options: readonly string[]) {
  await onTop(page).getByRole('button', { name: title }).click()
  // The button is called "Location: " followed by its value, and the sheet bears just the part
  // before the colon.
  const sheet = onTop(page).getByRole('dialog', { name: title.split(':')[0] })
  await sheet.getByRole('button').nth(1).click()
  // Every choice brings up the next level, so the options must be given from the country down:
  // China, Zhejiang, Hangzhou, Yuhang.
  for (const option of options)
    await page.getByRole('option', { name: option, exact: true }).click()
}

/** The keyboard has come to the title of a step. */
const goesOnAt = (page: Page, title: string) =>
  expect.poll(() => page.evaluate(() => document.activeElement?.textContent?.trim())).toBe(title)

/** Fills in what the VIN does not tell, up to the photos. */
async function describe(page: Page, title: string, place: readonly string[]) {
  await field(page, 'Vehicle title').fill(title)
  await field(page, 'Price').fill('9.93')
  // Leaves the price and comes back to it. What is typed next is a number with both a point and a
  // comma, which has to be refused.
  await field(page, 'Vehicle title').click()
  await field(page, 'Price').click()
  await page.keyboard.type('9.9321,5')
  await button(page, 'Next').click()
  await tells(page, 'Please enter a valid number')
  // Typed without touching the field. The refusal must have put the keyboard back into the price,
  // and the new text must replace the wrong one. A comma is good as a decimal sign: 21,5 becomes
  // ¥215k, and the mileage of 4,2 below becomes 42k km.
  await page.keyboard.type('21,5')
  await field(page, 'Mileage').fill('4,2')
  await button(page, 'Next').click()
  await pick(page, 'Exterior color Please select', 'Red')
  await button(page, 'Next').click()
  await goesOnAt(page, 'Details')
  await pickChain(page, 'Location: ', place)
  await field(page, 'Vehicle description').fill('Two owners, never repaired')
  // The number of owners is no highlight, so this choice does not satisfy the check that follows.
  await button(page, 'One owner').click()
  await button(page, 'Next').click()
  await tells(page, 'Please select at least one highlight')
  const highlight = button(page, 'Heated seats')
  // Measured before the click, because a click would scroll by itself. The complaint has to bring
  // the missing field into sight.
  await expect.poll(async () => (await highlight.boundingBox())!.y).toBeLessThan(700)
  await highlight.click()
  await button(page, 'Next').click()
}

/** Taps on "Next" until the last step is there, and twice more, so quickly that no tap is meant for "Save changes". */
async function tapThroughSteps(page: Page) {
  const { x, y, width } = (await button(page, 'Next').boundingBox())!
  // Stops the page's time, so that the pauses between the taps are exact however slow the machine
  // is. The caller has to install the clock beforehand.
  await page.clock.pauseAt(Date.now() + 60_000)
  // Five taps on one point: the first three lead from step 1 to step 4, and the other two fall
  // where "Save changes" may now be. The step must stay at 4.
  for (const step of [2, 3, 4, 4, 4]) {
    await page.mouse.click(x + width - 20, y + 20)
    await says(page, `${step} / 4`)
    await page.clock.runFor(350)
  }
  // No busy mark means that neither of the extra taps has begun to save.
  expect(await button(page, 'Save changes').getAttribute('aria-busy')).toBeNull()
  await page.clock.runFor(500)
  // Time has to run again, or the uploads and messages that follow would wait for timers that
  // never fire.
  await page.clock.resume()
}

/**
 * Also satisfied when no such text is there at all, so it does not prove that an upload has begun.
 */
const uploadsEnd = (page: Page) =>
  onTop(page).getByText('Uploading').last().waitFor({ state: 'hidden' })

test('a dealer photographs a licence and the car, and buyers read what he wrote once it has passed', async () => {
  const app = await startApp()
  const dealer = await app.openAs(DEALER, PUBLISH)
  await button(dealer, 'Next').click()
  await tells(dealer, 'Please enter the vehicle title')

  await onTop(dealer).getByText('Scan licence to fill VIN').click()
  await button(dealer, 'Scan with camera').click()
  await onTop(dealer).locator('video').waitFor()
  await button(dealer, 'Take photo').click()
  // Kept from the result page, to compare it with the form and at the end with what the buyer
  // reads.
  const vin = await onTop(dealer).locator('.licence-result__vin').innerText()
  await button(dealer, 'Use results').click()
  await tells(dealer, 'fields recognized, please verify')
  await expect.poll(() => field(dealer, 'VIN').inputValue()).toBe(vin)

  await describe(dealer, 'Family car from Hangzhou', ['China', 'Zhejiang', 'Hangzhou', 'Yuhang'])
  // A file without a single byte has the name and type of a photo but must be refused when it is
  // picked.
  const empty = { name: 'car.jpg', mimeType: 'image/jpeg', buffer: Buffer.alloc(0) }
  await pickFiles(button(dealer, 'Upload photos'), empty)
  await tells(dealer, 'This photo cannot be opened')
  await addPhotos(dealer, 2)
  await says(dealer, '2 photos')
  await uploadsEnd(dealer)
  await cutNetwork(dealer)
  await addPhotos(dealer, 1)
  await says(dealer, '3 photos · 1 failed')
  // One failed photo holds up the whole listing, so that it does not go out with fewer pictures
  // than the dealer chose.
  await button(dealer, 'Publish').click()
  await tells(dealer, 'Some images failed to upload, retry or remove them')
  await restoreNetwork(dealer)
  // Retries the photo that failed. The count stays at three and loses its "failed" part.
  await onTop(dealer).getByRole('button', { name: 'Retry' }).click()
  await onTop(dealer).getByText('3 photos', { exact: true }).waitFor()
  await uploadsEnd(dealer)
  await button(dealer, 'Publish').click()
  await tells(dealer, 'Published, awaiting review')

  const buyer = await app.openAs(ALEXEY, `${USED_CARS}?keyword=Family%20car`)
  // Before the review the listing must not be found by buyers. This is checked before time is
  // passed, for afterwards it would be too late.
  await says(buyer, '0 vehicles')
  await button(dealer, 'Products').click()
  const listed = onTop(dealer).locator('.goods-row')
  await listed.first().waitFor()
  app.pass(30)
  // The dealer's list is not reloaded and has to follow the review by itself, whereas the buyer
  // loads his page again.
  await listed.filter({ hasText: 'Family car from Hangzhou' }).waitFor()
  await buyer.reload()
  await onTop(buyer).getByText('Family car from Hangzhou').click()
  for (const text of ['Two owners, never repaired', '¥215k', '42k km', 'Red', 'Hangzhou', vin])
    await onTop(buyer).getByText(text).first().waitFor()
})

test('an electric car with one photo is on sale, once its VIN is one', async () => {
  const app = await startApp()
  const asDealer = app.signIn(DEALER)
  // Takes an electric car that the shop already offers: its VIN is known to be recognised, and
  // later serves as the duplicate.
  const { list: cars } = await asDealer('GET /user/dealer/vehicles', {
    energyType: 'Electric',
    status: 1,
  })
  const dealer = await app.openAs(DEALER, PUBLISH)
  // As it is copied out of a message.
  await field(dealer, 'VIN').fill(` ${cars[0]!.vin.toLowerCase()}`)
  await button(dealer, 'Identify vehicle').click()
  await tells(dealer, 'fields recognized, please verify')
  // The VIN tells what the car is, not what it costs, so the price must stay empty.
  expect(await field(dealer, 'Price').inputValue()).toBe('')
  await onTop(dealer).getByRole('button', { name: 'Specifications' }).click()
  // An electric car has no displacement, but the field holds a 0 and is not left empty.
  expect(await field(dealer, 'Displacement').inputValue()).toBe('0')
  // Back leads from the specifications to the first step, where describe begins.
  await dealer.goBack()
  await describe(dealer, 'Touring car in Osh', ['Kyrgyzstan', 'Osh'])
  await addPhotos(dealer, 1)
  await uploadsEnd(dealer)
  await onTop(dealer).getByRole('button', { name: 'Basic info' }).click()
  // Without its first character the VIN has 16 instead of 17. The step can be left like this, but
  // publishing is refused.
  await field(dealer, 'VIN').fill(cars[0]!.vin.slice(1))
  await onTop(dealer).getByRole('button', { name: 'Photos' }).click()
  await button(dealer, 'Publish').click()
  await tells(dealer, 'Invalid VIN')
  // One character is wrong; a car made for Europe has no check digit.
  const vin = cars[0]!.vin
  // Changes the last character, and to a 2 if it is a 1 already, so that the VIN surely differs.
  // The length is right and only the check digit speaks against it, so the form asks instead of
  // refusing.
  await field(dealer, 'VIN').fill(vin.slice(0, -1) + (vin.endsWith('1') ? '2' : '1'))
  await onTop(dealer).getByRole('button', { name: 'Photos' }).click()
  await button(dealer, 'Publish').click()
  await button(dealer, 'Check again').click()
  // The ninth place, where a check digit would stand, holds a Z. The dealer can confirm such a VIN
  // and gets on to the next step.
  await field(dealer, 'VIN').fill('WVWZZZ1KZAW000001')
  await button(dealer, 'Next').click()
  await button(dealer, 'It is correct').click()
  await goesOnAt(dealer, 'Specifications')
  await dealer.goBack()
  // The same VIN twice in one shop is refused. The one of another shop, taken below, may be listed
  // here as well.
  await field(dealer, 'VIN').fill(vin)
  await onTop(dealer).getByRole('button', { name: 'Photos' }).click()
  await button(dealer, 'Publish').click()
  await tells(dealer, 'Your shop already has a listing with this VIN')
  const { list: others } = await app.signIn(OTHER_DEALER)('GET /user/dealer/vehicles', {})
  const otherVin = others[0]!.vin
  // Pasted together with its label. The saved VIN, compared further down, is the bare one.
  await field(dealer, 'VIN').fill(`车架号：${otherVin}`)
  // The full sum typed into a field that counts in ten thousands: 215,000 times 10,000 is the
  // ¥2,150,000,000 that the question shows.
  await field(dealer, 'Price').fill('215000')
  await button(dealer, 'Next').click()
  await onTop(dealer).getByRole('alertdialog').getByText('¥2,150,000,000').waitFor()
  // The answer to the last question keeps this one busy for 300 ms, before which nobody has read it.
  await button(dealer, 'It is correct').and(dealer.locator(':not([aria-busy])')).waitFor()
  await button(dealer, 'Check again').click()
  // "Check again" has to lead into the price with the old number marked, since 21.5 is typed at
  // once and must replace it.
  await onTop(dealer).locator('#pub-cell-price :focus').waitFor()
  await dealer.keyboard.type('21.5')
  await onTop(dealer).getByRole('button', { name: 'Photos' }).click()
  await button(dealer, 'Publish').click()
  await tells(dealer, 'Published, awaiting review')
  await isAt(dealer, '/pages/merchant/shell/shell')
  app.pass(30)
  const [listed] = (await asDealer('GET /user/dealer/vehicles', {})).list
  // The listing just approved comes first in the dealer's list, and carries the VIN of the other
  // shop's car.
  expect(listed!.vin).toBe(otherVin)
  const notices = await asDealer('GET /user/notifications', { page: 1, pageSize: 1 })
  expect(notices.list[0]!.title).toBe('Listing approved: Touring car in Osh')
  const russian = { ...AGREED, 'velmor.locale': 'ru' }
  const buyer = await app.openAs(ALEXEY, `${USED_CARS}?keyword=Touring%20car`, russian)
  await onTop(buyer).getByText('Touring car in Osh').click()
  // The title stays as the dealer typed it, while the place was chosen from a list and appears in
  // the buyer's language.
  await onTop(buyer).getByText('Ош').last().waitFor()
  await onTop(buyer).getByRole('button', { name: 'Страна назначения' }).click()
  await onTop(buyer).getByRole('option', { name: 'Россия' }).click()
  await says(buyer, 'Растаможка в России')
})

test('what a dealer changes, empties and removes is so for buyers, and when he comes back', async () => {
  const app = await startApp()
  // Longer than a title that is typed can be.
  const title = JSON.stringify(sameInAll('Great Wall Poer 2.4T diesel 4×4 Flagship'))
  // Written straight into the database, because the form would not take a title of this length. It
  // must outlast two saves in which nobody touches it.
  app.backend.db.run('update vehicles set title = :title where id = 1001', { title })
  const dealer = await app.openAs(DEALER, `${PUBLISH}?id=1001`)
  await onTop(dealer).getByText('Scan licence to fill VIN').click()
  await addPhotos(dealer, 1, 'Choose from album')
  await says(dealer, 'Recognition result')
  // Turns down the recognised values but not the photo, which stays with the listing and is
  // removed further down.
  await button(dealer, 'Enter VIN manually').click()
  await field(dealer, 'Price').fill('19.9')
  await onTop(dealer).getByRole('button', { name: 'Details' }).click()
  await field(dealer, 'Vehicle description').fill('')
  await onTop(dealer).getByRole('button', { name: 'Photos' }).click()
  await button(dealer, 'Save changes').click()
  await tells(dealer, 'Saved, changes need re-review')
  app.pass(30)

  const buyer = await app.openAs(ALEXEY, '/pages/buyer/vehicle/detail-used/detail-used?id=1001')
  await onTop(buyer).getByText('¥199k').first().waitFor()
  // Counted after the price has appeared, so the page is there. An emptied description must take
  // its heading along.
  expect(await onTop(buyer).getByText('Vehicle description').count()).toBe(0)

  const again = await app.openAs(DEALER, `${PUBLISH}?id=1001`)
  // Needed by tapThroughSteps, and followed by a reload so that the form starts under the
  // installed clock.
  await again.clock.install()
  await again.reload()
  await button(again, 'Remove').click()
  await tells(again, 'Driving licence photo removed')
  // Removing the licence photo must leave the rest of the form as it was.
  await expect.poll(() => field(again, 'Price').inputValue()).toBe('19.9')
  await tapThroughSteps(again)
  await addPhotos(again, 1)
  await uploadsEnd(again)
  // What a colleague changes meanwhile stays.
  app.backend.db.run(
    `update vehicles set price = 208000,
       images = json_insert(images, '$[#]', json('{"category":"side","url":"theirs.jpg"}')) where id = 1001`,
  )
  const listing = () => app.signIn(DEALER)('GET /user/dealer/vehicles/:id', { id: 1001 })
  // Read after the colleague's change, so the number of images already includes his.
  const { images } = await listing()
  await loseReply(again, '/vehicles/1001')
  await button(again, 'Save changes').click()
  await tells(again, 'Network error, please try again later')
  // The first save has arrived without the dealer knowing. The second must not add his new photo
  // again.
  await button(again, 'Save changes').click()
  await tells(again, 'Saved, changes need re-review')
  const saved = await listing()
  // The form still held 19.9, but the dealer had not changed the price in this session, so the
  // colleague's 208,000 stays. The licence and the description are gone.
  expect(saved).toMatchObject({ drivingLicenceUrl: '', description: '', price: 208_000 })
  // One more than before: the dealer's new photo, counted once, next to the one the colleague had
  // added.
  expect(saved.images).toHaveLength(images.length + 1)
  expect(saved.images.filter(({ category }) => category === 'main')).toHaveLength(1)
  expect(app.backend.db.one('select title from vehicles where id = 1001')).toEqual({ title })
})

test('who may not change a car, or not now, reads why before he has typed anything', async () => {
  const app = await startApp()
  const { phone: seller } = STAFF.find((seed) => !seed.permissions.includes('edit'))!
  const missing = 'This account has not been granted “Edit vehicles”'
  const staff = await app.openAs(seller, '/pages/merchant/shell/shell')
  await button(staff, 'Products').click()
  await onTop(staff).getByRole('button', { name: 'Edit' }).first().click()
  await tells(staff, missing)
  // Goes round the button by opening the form through its address. The form has to give the same
  // reason itself.
  await staff.evaluate((url) => (location.hash = url), `${PUBLISH}?id=1001`)
  await says(staff, missing)

  const detail = '/pages/merchant/goods/detail/detail?id=1001'
  const dealer = await app.openAs(DEALER, detail)
  // The changes add up in the same row. The second one clears the lock, so that the reason given
  // is the sale and not the open order.
  for (const [change, reason] of [
    ['lockedBy = 1', 'This car is in an open order'],
    ['lockedBy = 0, status = 2', 'This car is sold'],
  ]) {
    app.backend.db.run(`update vehicles set ${change} where id = 1001`)
    await dealer.reload()
    await button(dealer, 'Edit vehicle').click()
    await tells(dealer, reason!)
    await isAt(dealer, detail)
    // The same car by the form's own address, where the reason must appear on the page and not
    // just as a passing message.
    const other = await app.openAs(DEALER, `${PUBLISH}?id=1001`)
    await says(other, reason!)
  }
})

test('on a line that fails nothing typed is lost, and a listing that is sent twice is one', async () => {
  const app = await startApp()
  // Somebody who may publish but not edit. At the end of the test he opens his own listing for
  // editing all the same, as it is not reviewed yet.
  const { phone: seller } = STAFF.find(
    ({ permissions }) => permissions.includes('publish') && !permissions.includes('edit'),
  )!
  const dealer = await app.openAs(seller, PUBLISH)
  await onTop(dealer).getByText('Scan licence to fill VIN').click()
  await cutNetwork(dealer)
  await addPhotos(dealer, 1, 'Choose from album')
  await says(dealer, 'Network error. Please try again.')
  await restoreNetwork(dealer)
  // Sends the photo again without asking for another one.
  await button(dealer, 'Retry').click()
  await button(dealer, 'Use results').click()
  await tells(dealer, 'fields recognized, please verify')
  await describe(dealer, 'Only one of these', ['Kyrgyzstan', 'Osh'])
  await addPhotos(dealer, 3)
  await uploadsEnd(dealer)

  // The server keeps the listing while the dealer is told of a network error, so from here on his
  // form belongs to a car that exists.
  await loseReply(dealer, '/user/dealer/vehicles')
  await button(dealer, 'Publish').click()
  await tells(dealer, 'Network error, please try again later')
  await onTop(dealer).getByRole('button', { name: 'Basic info' }).click()
  // Changes the price between the two tries, so that the second is no mere copy of the first.
  await field(dealer, 'Price').fill('20')
  await onTop(dealer).getByRole('button', { name: 'Photos' }).click()
  // A double click on top of the repeated sending: three chances to create a second listing.
  await button(dealer, 'Publish').dblclick()
  await tells(dealer, 'Published, awaiting review')
  const { list } = await app.signIn(seller)('GET /user/dealer/vehicles', { keyword: 'Only one' })
  // One listing, and with the new price: 20 times 10,000, not the 215,000 of the first try.
  expect(list.map(({ price }) => price)).toEqual([200_000])

  // Until the review, he needs no right to edit it.
  await button(dealer, 'Products').click()
  await onTop(dealer).getByText('Pending review').click()
  const own = onTop(dealer).locator('.goods-row', { hasText: 'Only one of these' })
  await own.getByRole('button', { name: 'Edit' }).click()
  await expect.poll(() => field(dealer, 'Price').inputValue()).toBe('20')
})

test('what staff have typed is still there when they have signed in again', async () => {
  const app = await startApp()
  const staff = await app.openAs(STAFF_OF_DEALER, PUBLISH)
  await field(staff, 'Vehicle title').fill('Half a listing')
  await field(staff, 'VIN').fill('LSJ1301B2PH166431')

  const asDealer = app.signIn(DEALER)
  const { list } = await asDealer('GET /user/dealer/sub-accounts')
  const { id, permissions } = list.find(({ phone }) => phone === STAFF_OF_DEALER)!
  // Nothing but the VIN request gets through, so it is the one that finds the session ended, and
  // not some other question that the page asks meanwhile.
  const letAll = await letOnly(staff, '/vin/index')
  // Switched off and on again with the same rights. That ends the session of the staff member, but
  // lets him sign in anew.
  for (const status of [0, 1])
    await asDealer('PUT /user/dealer/sub-accounts/:id', { id }, { permissions, status })
  await button(staff, 'Identify vehicle').click()
  await isAt(staff, '/pages/common/login/login')
  // Lifted before he signs in, because the requests of the login page have to get through.
  await letAll()
  await signInByPhone(app, staff, STAFF_OF_DEALER)
  await isAt(staff, PUBLISH)
  // After signing in he is back on the form, with the title that was never saved.
  await expect.poll(() => field(staff, 'Vehicle title').inputValue()).toBe('Half a listing')
})
