/*
 * Puts the address page through slow lines, lost replies, half-filled forms and changes from
 * elsewhere, then asks the backend through its API what was really stored. Each test starts an app
 * of its own, so no address is carried from one to the next. The checks go by place in the list,
 * where the default address is expected first.
 */
import { expect, test } from 'vitest'
import { startApp } from './app'
import { loseReply, restoreNetwork, slowNetwork } from './network'
import { ALEXEY, TIMUR } from './people'
import { button, field, says } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

const ADDRESSES = '/pages/buyer/mine/address/address'

test('on a slow line, nothing of an address that was looked at ends up in a new one', async () => {
  const app = await startApp()
  const page = await app.openAs(TIMUR, ADDRESSES)
  // Stays on until restoreNetwork at the end, so that there is time to go back between picking a
  // country and the arrival of its regions.
  await slowNetwork(page, 400)
  const pick = (name: string) => onTop(page).getByRole('option', { name, exact: true }).click()
  const open = (name: string) => onTop(page).getByRole('button', { name }).click()

  await button(page, 'Edit').click()
  await open('Delivery region: Kazakhstan Astana Yesil')
  await pick('Russia')
  // Back leads to the form, before the regions of Russia come.
  await page.goBack()
  await button(page, 'Cancel').click()
  await button(page, 'Leave').click()

  await button(page, 'Add shipping address').click()
  // The name of the button carries its value: 'Select' shows that neither the region of the
  // address looked at nor the late answer for Russia has got into the new form.
  await open('Delivery region: Select')
  // It has cities and no provinces.
  await pick('Kyrgyzstan')
  await pick('Osh')
  await open('Arrival port: Select')
  await pick('Bishkek')
  await field(page, 'Address and door number').fill('1 Lenin Street')
  await button(page, 'Save address').click()
  await tells(page, 'Enter the consignee name and phone number')
  await field(page, 'Consignee').fill('Aibek')
  await onTop(page).getByRole('button', { name: '+996' }).click()
  await pick('+996 Kyrgyzstan')
  await field(page, 'Phone').fill('555 02')
  // The page cannot tell this from a save that never arrived. Its next attempt must change the
  // address that is already stored, not add another one.
  await loseReply(page, '/user/partner/addresses')
  await button(page, 'Save address').click()
  await tells(page, 'Network error, please try again later')
  // It is there by now, and takes what is changed.
  await field(page, 'Phone').fill('555 01')
  await button(page, 'Save address').click()
  await tells(page, 'Saved')

  const { list } = await app.signIn(TIMUR)('GET /user/partner/addresses')
  // Matching a list also compares its length, so an address saved twice would fail here. The empty
  // codes show that no province or district of the other address has come along.
  expect(list).toMatchObject([
    { countryName: 'Kazakhstan', isDefault: true },
    { countryName: 'Kyrgyzstan', provinceCode: '', cityName: 'Osh', districtCode: '' },
  ])
  expect(list[1]).toMatchObject({ portName: 'Bishkek', phone: '+996 555 01', isDefault: false })
  await restoreNetwork(page)
})

test('a new address is thrown away only by whoever says so', async () => {
  const app = await startApp()
  const page = await app.openAs(TIMUR, ADDRESSES)
  const sheet = page.getByRole('dialog')
  const question = page.getByRole('alertdialog', { name: 'Leave without saving?' })
  // A point near the top edge of the screen, outside the sheet.
  const tapBeside = () => page.mouse.click(200, 30)
  const open = () => button(page, 'Add shipping address').click()

  // A form in which nothing was written closes at once, without the question.
  await open()
  await sheet.waitFor()
  await tapBeside()
  await sheet.waitFor({ state: 'detached' })

  await open()
  const consignee = field(page, 'Consignee')
  await consignee.fill('Aibek')
  // Back has two meanings in the second round: the first press tries to leave the form, the next
  // one closes the question. Both rounds must end with the form open and the text still in it.
  for (const leave of [tapBeside, () => page.goBack()]) {
    await leave()
    await question.waitFor()
    // Back on the question means to stay.
    await page.goBack()
    await question.waitFor({ state: 'detached' })
    expect(await consignee.inputValue()).toBe('Aibek')
  }
  await button(page, 'Cancel').click()
  await question.getByRole('button', { name: 'Leave' }).click()
  await sheet.waitFor({ state: 'detached' })
  await open()
  // The locator looks for the field anew, so this reads the form just opened, not the one thrown
  // away.
  expect(await consignee.inputValue()).toBe('')
})

test('who lives in no listed town writes it before the street, and his phone as he dials it', async () => {
  const app = await startApp()
  const page = await app.openAs(TIMUR, ADDRESSES)
  // Opens a field by part of its name, then takes the options level by level, from the country
  // down.
  const pick = async (title: string, ...names: string[]) => {
    await onTop(page).getByRole('button', { name: title }).click()
    for (const name of names) await onTop(page).getByRole('option', { name, exact: true }).click()
  }
  await button(page, 'Add shipping address').click()
  await pick('Delivery region', 'Kazakhstan', 'Karaganda Region', 'Another town')
  await pick('Arrival port', 'Almaty')
  await onTop(page).getByText('Kazakhstan Karaganda Region Another town').waitFor()
  await field(page, 'Town, street and house').fill('Balkhash, 5 Valikhanov Street')
  await field(page, 'Consignee').fill('Aliya')
  // Typed with the 8 that is dialled within the country; the check below expects +7 in its place
  // and the digits grouped anew.
  await field(page, 'Phone').fill('8 701 555 12 34')
  await button(page, 'Save address').click()
  await tells(page, 'Saved')

  // The exact match makes sure that 'Another town' is only a choice in the form and does not show
  // in the saved address.
  await onTop(page).getByText('Kazakhstan Karaganda Region', { exact: true }).waitFor()
  const { list } = await app.signIn(TIMUR)('GET /user/partner/addresses')
  expect(list[1]).toMatchObject({
    ...{ provinceName: 'Karaganda Region', cityName: '', districtName: '' },
    ...{ address: 'Balkhash, 5 Valikhanov Street', phone: '+7 701 555 1234' },
  })
  // The new address is the last one. Its form must offer the field for an unlisted town again,
  // although only an empty city name was stored.
  await button(page, 'Edit').last().click()
  await field(page, 'Town, street and house').waitFor()
})

test('of three addresses to delete the second fails: the first is gone, the third stays', async () => {
  const app = await startApp()
  const buyer = app.signIn(ALEXEY)
  const [first] = (await buyer('GET /user/partner/addresses')).list
  // A copy of the first address makes the third, so that there is one on either side of the one
  // that fails.
  await buyer('POST /user/partner/addresses', { ...first!, consignee: 'Third', isDefault: false })
  const kept = async () => (await buyer('GET /user/partner/addresses')).list.map(({ id }) => id)
  const [, second, third] = await kept()

  const page = await app.openAs(ALEXEY, ADDRESSES)
  // Only requests for the second address break off. The third could be deleted, so its survival
  // shows that the deletions run one after another and end at the first failure.
  await page.route(`**/user/partner/addresses/${second}*`, (route) => route.abort())
  await says(page, 'Third')
  await button(page, 'Manage').click()
  await button(page, 'Select all').click()
  await says(page, '3 item(s)')
  await button(page, 'Delete').click()
  const question = page.getByRole('alertdialog', { name: 'Delete the selected addresses (3)?' })
  await question.getByRole('button', { name: 'Cancel' }).click()
  expect(await kept()).toHaveLength(3)
  await button(page, 'Delete').click()
  await question.getByRole('button', { name: 'Delete' }).click()
  await tells(page, 'Network error')
  // The failure also clears the selection, so that the deleted address is no longer counted.
  await says(page, '0 item(s)')
  await expect.poll(() => onTop(page).getByRole('checkbox').count()).toBe(2)
  expect(await kept()).toEqual([second, third])

  // One of those left has become the default.
  await button(page, 'Done').click()
  await says(page, 'Current default')
  await onTop(page).getByRole('checkbox', { name: 'Set as default' }).click()
  await tells(page, 'Set as default address')
})

test('what another phone has changed of an address stays when it is edited or becomes the default here', async () => {
  const app = await startApp()
  const buyer = app.signIn(ALEXEY)
  const stored = async () => (await buyer('GET /user/partner/addresses')).list
  const page = await app.openAs(ALEXEY, ADDRESSES)
  // The page has to show its list before the address is changed elsewhere. Otherwise it would load
  // the new street from the start, and the test would prove nothing.
  await button(page, 'Edit').last().waitFor()
  const [, moscow] = await stored()
  // Sends the whole address as it was first read, with only the street replaced, and without the
  // page hearing of it.
  const move = (address: string) =>
    buyer('PUT /user/partner/addresses/:id', moscow!, { ...moscow!, address })

  await move('1 Tverskaya Street')
  await button(page, 'Edit').last().click()
  await field(page, 'Consignee').fill('Boris')
  await button(page, 'Save address').click()
  await tells(page, 'Saved')
  // The street comes from the other phone and the consignee from this one: a form filled from the
  // list loaded earlier would have put the old street back.
  expect((await stored())[1]).toMatchObject({ address: '1 Tverskaya Street', consignee: 'Boris' })

  await move('2 Arbat Street')
  await onTop(page).getByRole('checkbox', { name: 'Set as default' }).click()
  await tells(page, 'Set as default address')
  // As the default, the address has moved from the second place to the first.
  expect((await stored())[0]).toMatchObject({ address: '2 Arbat Street', isDefault: true })
})
