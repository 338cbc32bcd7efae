/*
 * Shows how a paid order comes to its end: by complaint and a renewed wait, or by silence. Orders
 * that exist already are looked up through the API by contact and status, then opened by id as
 * buyer or dealer. Deadlines are reached by moving the app's clock, so a test must pass time
 * before it looks for the result.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { DAY } from '../../backend/core/clock'
import { startApp, type App } from './app'
import { ALEXEY, DEALER, DEALER_OF_OMAR, OMAR } from './people'
import { button, field, isAt, says } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

const ORDER = '/pages/buyer/order/detail/detail'
const SOLD = '/pages/merchant/order/detail/detail'

const sections = (page: Page) => onTop(page).getByRole('heading', { level: 2 }).allInnerTexts()

/**
 * Takes the first order of that status and relies on there being one; an empty list fails at the
 * destructuring of id.
 */
const orderIn = async (app: App, contact: string, status: 'PAID' | 'DELIVERED') =>
  (await app.signIn(contact)('GET /user/buyer/v2/orders', { status })).list[0]!

test('a buyer who arranges the transport himself complains as soon as he has paid, and still awaits his car afterwards', async () => {
  const app = await startApp()
  const { id } = await orderIn(app, OMAR, 'PAID')
  const page = await app.openAs(OMAR, `${ORDER}?id=${id}`)
  await says(page, 'You and the seller arrange the transport.')
  // Just the fixed part of the sentence, without the date, so that its presence and absence can be
  // checked by the same text.
  const lastDay = 'Without the buyer’s confirmation, the order will be completed on'
  await says(page, lastDay)
  await button(page, 'Confirm receipt').waitFor()
  expect(await sections(page)).toContain('Payment')
  expect(await sections(page)).not.toContain('Tracking')

  await button(page, 'Refunds & after-sales').click()
  await field(page, 'Describe your issue').fill('The car is not where we agreed.')
  await button(page, 'Send').click()
  await tells(page, 'Submitted — we will contact you soon')
  await isAt(page, ORDER)
  await says(page, 'Your after-sales request is being handled')
  // While the complaint is being handled, no date for completion is shown. After three days it is
  // back, together with the receipt button.
  expect(await onTop(page).getByText(lastDay).count()).toBe(0)
  // Whoever gets no answer is led to the support from here, and from the complaint itself.
  await button(page, 'Contact platform').waitFor()
  await button(page, 'View after-sales').click()
  await isAt(page, '/pages/buyer/order/aftersale')
  await button(page, 'Contact platform').click()
  await isAt(page, '/pages/buyer/contact/contact')
  // The seller's first notice must point to this order and quote the buyer's words in curly
  // quotes.
  const [notice] = (await app.signIn(DEALER_OF_OMAR)('GET /user/notifications')).list
  expect(notice).toMatchObject({ refId: id, content: '“The car is not where we agreed.”' })

  app.pass(3 * DAY)
  // Two steps back: from the contact page to the complaint, and from there to the order.
  await page.goBack()
  await page.goBack()
  await says(page, lastDay)
  await button(page, 'Confirm receipt').waitFor()
})

test('an order whose buyer stays silent completes, and both sides read whom to write to', async () => {
  const app = await startApp()
  const { id } = await orderIn(app, ALEXEY, 'DELIVERED')
  // Passed before either page opens, so both load the order as already completed.
  app.pass(11 * DAY)
  const buyer = await app.openAs(ALEXEY, `${ORDER}?id=${id}`)
  const dealer = await app.openAs(DEALER, `${SOLD}?id=${id}`)
  for (const page of [buyer, dealer]) {
    await says(page, 'Completed without the buyer’s confirmation.')
    await button(page, 'Contact platform').click()
    await isAt(page, '/pages/buyer/contact/contact')
  }
})
