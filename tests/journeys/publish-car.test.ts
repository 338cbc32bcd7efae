import type { Page } from 'playwright'
import { test } from 'vitest'
import { startApp } from './app'
import { cutNetwork, restoreNetwork } from './network'
import { ALEXEY, DEALER } from './people'
import { button, field, pickFiles, says } from './screen'
import { onTop } from './visit'

const PUBLISH = '/pages/merchant/publish/publish'
/** A Li Auto L7 of the catalogue, as somebody types it who doesn't care. */
const VIN = 'lsj1301b2ph166431'

async function pick(page: Page, title: string, option: string) {
  await button(page, title).click()
  await page.getByRole('option', { name: option, exact: true }).click()
}

const addPhotos = (page: Page, count: number) =>
  pickFiles(button(page, 'Upload photos'), Array(count).fill('docs/car.png'))

/** Goes level by level through the sheet of a chain. */
async function pickChain(page: Page, title: string, options: readonly string[]) {
  await onTop(page).getByRole('button', { name: title }).click()
  await onTop(page).getByRole('dialog').getByRole('button').nth(1).click()
  for (const option of options)
    await page.getByRole('option', { name: option, exact: true }).click()
}

test('a dealer describes a car by its VIN, and buyers read what he wrote once it has passed', async () => {
  const app = await startApp()
  const dealer = await app.openAs(DEALER, PUBLISH)
  await button(dealer, 'Next').click()
  await says(dealer, 'Please enter the vehicle title')

  await field(dealer, 'VIN').fill(VIN)
  await button(dealer, 'Identify vehicle').click()
  await says(dealer, 'fields recognized, please verify')
  await field(dealer, 'Vehicle title').fill('Family car from Hangzhou')
  await field(dealer, 'Price').fill('21,5')
  await field(dealer, 'Mileage').fill('4,2')
  await button(dealer, 'Next').click()

  await pick(dealer, 'Exterior color Please select', 'Red')
  await button(dealer, 'Next').click()

  await pickChain(dealer, 'Location: ', ['Kyrgyzstan', 'Osh'])
  await field(dealer, 'Vehicle description').fill('Two owners, never repaired')
  await button(dealer, 'One owner').click()
  await button(dealer, 'Heated seats').click()
  await button(dealer, 'Next').click()

  await addPhotos(dealer, 2)
  await says(dealer, '2 photos')
  await onTop(dealer).getByText('Uploading').last().waitFor({ state: 'hidden' })
  await cutNetwork(dealer)
  await addPhotos(dealer, 1)
  await says(dealer, '3 photos · 1 failed')
  await button(dealer, 'Publish').click()
  await says(dealer, 'Some images failed to upload, retry or remove them')
  await restoreNetwork(dealer)
  await onTop(dealer).getByRole('button', { name: 'Retry' }).click()
  await onTop(dealer).getByText('3 photos', { exact: true }).waitFor()
  await button(dealer, 'Publish').click()
  await says(dealer, 'Published, awaiting review')

  const buyer = await app.openAs(
    ALEXEY,
    '/pages/buyer/vehicle/list-used/list-used?keyword=Family%20car',
  )
  await says(buyer, '0 vehicles')
  app.pass(30)
  await buyer.reload()
  await onTop(buyer).getByText('Family car from Hangzhou').click()
  for (const text of [
    'Two owners, never repaired',
    '¥215k',
    '42k km',
    'Red',
    'Osh',
    VIN.toUpperCase(),
  ])
    await onTop(buyer).getByText(text).first().waitFor()
})
