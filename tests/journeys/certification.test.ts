/*
 * Leads one new dealer from a guest's visit to an approved shop, through failed uploads, a
 * rejected application and a session that ends halfway. It is a single journey on one page, and
 * each stage needs what the one before has left. The line is cut and restored around single taps,
 * while `app.pass` lets the review move on. What was typed has to survive all of it.
 */
import { expect, test } from 'vitest'
import { startApp } from './app'
import { cutNetwork, holdAnswers, restoreNetwork } from './network'
import { button, field, isAt, pickFiles, says, signInByPhone } from './screen'
import { tells } from './toasts'

const CERTIFICATION = '/pages/merchant/certification/certification'
const PHONE = '13900000002'
const NO_LICENCE = 'Upload business license JPG / PNG, up to 20MB each'

test('a new dealer is sent back, applies again on a bad line and comes to the shop while watching', async () => {
  const app = await startApp()
  const page = await app.open(CERTIFICATION)
  await button(page, 'Sign in now').click()
  await signInByPhone(app, page, PHONE)
  await isAt(page, CERTIFICATION)

  await field(page, 'Company name').fill('Foo')
  await field(page, 'Contact person').fill('Chen Wei')
  // The number comes from the account, a moment after the form.
  await expect.poll(() => field(page, 'Contact phone').inputValue()).toBe(PHONE)
  await cutNetwork(page)
  await pickFiles(button(page, NO_LICENCE), 'docs/home.png')
  await says(page, 'Upload failed')
  // A picture whose upload failed does not count as a licence, even though it is shown in the
  // form.
  await button(page, 'Submit certification').click()
  await tells(page, 'Please upload the business license')
  await restoreNetwork(page)
  // One that hangs is taken away, and another one picked.
  const letUpload = await holdAnswers(page, '**/oss/upload*')
  await pickFiles(button(page, 'Upload again'), 'docs/home.png')
  await button(page, 'Uploading').waitFor()
  await button(page, 'Delete').click()
  await pickFiles(button(page, NO_LICENCE), 'docs/home.png')
  // Released after the first picture was removed and the second picked, so a late answer for the
  // first may not upset the one that has replaced it.
  letUpload()
  await says(page, 'Upload again')

  await cutNetwork(page)
  await button(page, 'Submit certification').click()
  await tells(page, 'Network error, please try again later')
  expect(await field(page, 'Company name').inputValue()).toBe('Foo')
  await restoreNetwork(page)
  await button(page, 'Submit certification').click()
  await says(page, 'Certification under review')

  app.pass(30)
  await cutNetwork(page)
  await button(page, 'Reload').click()
  // The tap was made without a line. The verdict has to show up once it is back, without a second
  // tap.
  await restoreNetwork(page)
  await says(page, 'The company name differs from the license')

  // The session ends while he writes.
  await field(page, 'Company name').fill('Foo Motors Co., Ltd.')
  // Ends the sessions on the server alone. The page learns of it when it next sends something,
  // here the corrected application.
  app.backend.db.run('update sessions set ended = 1')
  await button(page, 'Submit certification again').click()
  // A tap just after the button has changed is taken for the second of two quick ones.
  const tapSignIn = async () => {
    // The address is checked first because the button is gone once the sign-in page is open.
    if (!page.url().includes('/login')) await button(page, 'Sign in now').click()
    return page.url()
  }
  await expect.poll(tapSignIn, { interval: 1000 }).toContain('/login')
  app.pass(60)
  await signInByPhone(app, page, PHONE)
  await isAt(page, CERTIFICATION)
  // Nothing is filled in again after signing in: the corrected name must have been kept.
  await button(page, 'Submit certification again').click()
  await says(page, 'Certification under review')
  app.pass(30)
  // Nobody taps here; the page that shows the review has to notice the approval and move on by
  // itself.
  await isAt(page, '/pages/merchant/shell/shell')
  await button(page, 'Products').waitFor()
})
