/*
 * Drives the dealer's publishing page in a browser, then checks the result through the backend and
 * a buyer's page. In both tests a save loses its reply, a row is changed straight in the database
 * as a colleague would, and the save is sent again. The retry must neither double the service or
 * its photo nor undo the colleague's change.
 */
import { expect, test } from 'vitest'
import { startApp } from './app'
import { loseReply } from './network'
import { ALEXEY, DEALER } from './people'
import { button, field, isAt, pickFiles, says } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

const PUBLISH = '/pages/merchant/service-publish/service-publish'
const SERVICE = '/pages/buyer/service/detail/detail'

test('a service is on sale as soon as it is written, and once only', async () => {
  const app = await startApp()
  const dealer = await app.openAs(DEALER, PUBLISH)
  await button(dealer, 'Save and publish').click()
  await tells(dealer, 'Please select a service category')
  await button(dealer, 'Service category Select a service category').click()
  await dealer.getByRole('option', { name: 'Battery check' }).click()
  await field(dealer, 'Service title').fill('Snow chains for Osh')
  // Typed with a comma as people write it; the list further down must give back a plain number.
  await field(dealer, 'Service price').fill('1,200')
  await pickFiles(button(dealer, 'Add photo'), 'docs/car.png')
  await button(dealer, 'Delete').waitFor()
  await onTop(dealer).getByText('Uploading').waitFor({ state: 'hidden' })

  await loseReply(dealer, '/service-products')
  await button(dealer, 'Save and publish').click()
  await tells(dealer, 'Network error, please try again later')
  // It is there by now, and a colleague has changed it.
  app.backend.db.run(
    'update serviceProducts set sortOrder = 7 where id = (select max(id) from serviceProducts)',
  )
  await field(dealer, 'Service price').fill('1,300')
  // Two quick taps after a save that already went through: three chances to make a second service.
  await button(dealer, 'Save and publish').dblclick()
  await tells(dealer, 'Service product published')
  await isAt(dealer, '/pages/merchant/shell/shell')

  const asDealer = app.signIn(DEALER)
  const { list } = await asDealer('GET /user/dealer/v2/service-products', { keyword: 'Osh' })
  // An expected array must match in length too, so a second service with "Osh" in its title fails
  // here. The price is from the retry, the sort order from the colleague.
  expect(list).toMatchObject([{ price: 1300, sortOrder: 7 }])
  const buyer = await app.openAs(ALEXEY, `${SERVICE}?id=${list[0]!.id}`)
  await onTop(buyer).getByText('¥1.3k').first().waitFor()
})

test('a service of the second page is changed, taken off sale and gone for buyers', async () => {
  const app = await startApp()
  const asDealer = app.signIn(DEALER)
  // Taken from page 2 because the form gets only an id in its address and must also load a service
  // that the first page of the list lacks.
  const { list } = await asDealer('GET /user/dealer/v2/service-products', { page: 2 })
  const { id, title } = list[0]!
  const dealer = await app.openAs(DEALER, `${PUBLISH}?id=${id}`)
  // Waits for the stored title, or the load could still overwrite what is filled in next.
  await expect.poll(() => field(dealer, 'Service title').inputValue()).toBe(title)
  await field(dealer, 'Service title').fill('Spare key, programmed')
  await pickFiles(button(dealer, 'Add photo'), 'docs/car.png')
  await onTop(dealer).getByText('Uploading').waitFor({ state: 'hidden' })
  // What a colleague changes meanwhile stays.
  app.backend.db.run(
    `update serviceProducts set price = 7700, images = '["theirs.jpg"]' where id = :id`,
    { id },
  )
  await loseReply(dealer, `/service-products/${id}`)
  await button(dealer, 'Save changes').click()
  await tells(dealer, 'Network error, please try again later')
  await button(dealer, 'Save changes').click()
  await tells(dealer, 'Changes saved')
  // Three pictures are expected: cover, theirs, new one. A photo added again by the second save
  // would make a fourth.
  const { images } = (await asDealer('GET /user/dealer/v2/service-products', { page: 2 })).list[0]!
  // The cover comes first, and what this save has added last, though it was sent twice.
  expect(images.map((url) => url.includes('theirs.jpg'))).toEqual([false, true, false])

  const buyer = await app.openAs(ALEXEY, `${SERVICE}?id=${id}`)
  await onTop(buyer).getByText('Spare key, programmed').first().waitFor()
  // The colleague's 7700, which this save left alone because the dealer had not touched the price.
  await says(buyer, '¥7.7k')
  await asDealer('POST /user/dealer/v2/service-products/:id/status', { id }, { status: 0 })
  await buyer.reload()
  // Counting does not wait, so on a page still loading the zero below would prove nothing.
  await onTop(buyer).locator('.page-state').waitFor()
  expect(await buyer.getByText('Spare key, programmed').count()).toBe(0)
})
