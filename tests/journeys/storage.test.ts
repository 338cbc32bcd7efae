/*
 * Covers what the storage page removes from a phone and what it must leave alone. One test clears
 * the cache and checks that the session stays and the home loads again; the other deletes chats
 * singly and in a batch with one request cut off. The chats are counted in the list on the page
 * and through the API, so that a row that merely vanished from view would not pass.
 */
import { expect, test } from 'vitest'
import { startApp } from './app'
import { ALEXEY } from './people'
import { button, isAt, says } from './screen'
import { tells } from './toasts'
import { onTop } from './visit'

const SHELL = '/pages/buyer/shell/shell'

test('the cache is cleared while the app runs: the user stays, and the home fills again', async () => {
  const app = await startApp()
  const page = await app.openAs(ALEXEY, SHELL, { 'velmor.locale': 'ru' })
  // Resolved anew at each use, so the same locator serves before the clearing and after the
  // reload.
  const cars = onTop(page).locator('.vehicle-card')
  await cars.first().waitFor()
  await button(page, 'Профиль').click()
  await onTop(page).getByText('Настройки').click()
  await onTop(page).getByText('Память').click()
  await onTop(page).getByRole('button', { name: 'Очистить кэш' }).click()
  const sheet = page.getByRole('dialog')
  await sheet.getByRole('button', { name: 'Очистить' }).click()
  // The button's new name shows that the clearing is done; a reload before that could cut it
  // short.
  await onTop(page).getByRole('button', { name: 'Кэш пуст' }).waitFor()

  await page.reload()
  await page.goto(`${app.url}/#${SHELL}`)
  await cars.first().waitFor()
  await button(page, 'Профиль').click()
  await says(page, ALEXEY)
})

test('chats are deleted one by one and together, and what failed is left for the next try', async () => {
  const app = await startApp()
  // Takes the total from the API, which also counts chats that the page has not listed yet.
  const countChats = async () => (await app.signIn(ALEXEY)('GET /user/conversations')).total
  const all = await countChats()
  const page = await app.openAs(ALEXEY, SHELL)
  await onTop(page).locator('.app-tabbar').getByText('Messages').click()
  const listed = onTop(page).locator('.message-row')
  // Read before anything is deleted, to be looked for again at the end.
  const first = (await listed.first().textContent())!
  await button(page, 'Me').click()
  await onTop(page).getByText('Settings').click()
  await onTop(page).getByText('Storage').click()
  await onTop(page).getByText('Chat history').click()
  await isAt(page, '/pages/buyer/message/chat-storage/chat-storage')
  const chats = onTop(page).locator('.chat-storage__row')
  await chats.first().waitFor()
  const listedFirst = 20
  await expect.poll(() => chats.count()).toBe(listedFirst)
  const question = page.getByRole('alertdialog')

  await button(page, 'Delete').first().click()
  await question.getByRole('button', { name: 'Delete' }).click()
  await tells(page, 'Conversation deleted')
  await expect.poll(() => chats.count()).toBe(listedFirst - 1)

  for (const index of [0, 1, 2]) await chats.nth(index).getByRole('checkbox').first().click()
  let deletions = 0
  // Just deletions raise the counter, as `&&` stops at other methods. The second one is cut off;
  // the single deletion above came before this route and is not counted.
  await page.route('**/user/conversations/*', (route) =>
    route.request().method() === 'DELETE' && ++deletions === 2 ? route.abort() : route.continue(),
  )
  await button(page, 'Clean up').click()
  await says(page, 'Delete the 3 selected chats?')
  await question.getByRole('button', { name: 'Clean up' }).click()
  await question.waitFor({ state: 'hidden' })
  // From 19 rows one more is gone, which leaves 18: the first of the three went through, the
  // second failed, and the third was not tried after it. Those two stay selected, which is why the
  // next question speaks of 2.
  await expect.poll(() => chats.count()).toBe(listedFirst - 2)
  await button(page, 'Clean up').click()
  await says(page, 'Delete the 2 selected chats?')
  await question.getByRole('button', { name: 'Clean up' }).click()
  await tells(page, 'Selected chats deleted')
  await expect.poll(() => chats.count()).toBe(listedFirst - 4)
  // One single deletion, one before the cut and two on the next try make 4.
  expect(await countChats()).toBe(all - 4)

  // Back has to pass through each page that led here; the empty entry stands for the shell at the
  // bottom.
  for (const path of ['storage/storage', 'settings/settings', '']) {
    await page.goBack()
    await isAt(page, path ? `/pages/buyer/mine/${path}` : SHELL)
  }
  await onTop(page).locator('.app-tabbar').getByText('Messages').click()
  await listed.first().waitFor()
  await expect.poll(() => listed.allTextContents()).not.toContain(first)
})
