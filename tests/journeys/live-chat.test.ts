/*
 * Opens the live chat once as a merchant with Chinese chosen and once as a guest, and compares the
 * greetings. The chat lives in an iframe, so every look at it goes through contentFrame. The guest
 * then writes, gets the automatic answer and reloads.
 */
import { expect, test } from 'vitest'
import { startApp } from './app'
import { onTop } from './visit'

test('the live chat greets a merchant by the name of the firm and in his language, and a guest without a name, who finds his words again after a reload', async () => {
  const app = await startApp()
  const path = '/pages/common/online-service/online-service'
  const merchant = await app.openAs('13800000001', path, { 'velmor.locale': 'zh' })
  const guest = await app.open(path)
  const chat = (page: typeof guest) => onTop(page).locator('iframe').contentFrame()
  await chat(merchant).getByText('杭州蓝途汽车贸易，您好').waitFor()
  await chat(guest).getByText('Hello, this is online support.').waitFor()

  await chat(guest).getByRole('textbox', { name: 'Message' }).fill('Do you ship to Minsk?')
  await chat(guest).getByRole('button', { name: 'Send' }).click()
  const answer = 'Nobody is here right now. Please write to support@velmor.example.'
  await chat(guest).getByText(answer).waitFor()
  // Read only after the answer has come, so the comparison below covers the finished talk,
  // paragraph by paragraph and in order.
  const lines = () => chat(guest).locator('p').allTextContents()
  const said = await lines()
  await guest.reload()
  await expect.poll(lines).toEqual(said)
})
