import { expect, test } from 'vitest'
import { startApp } from './app'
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
  await page.clock.setFixedTime(start)
  await press()
  await tells(page, 'Press again to exit')
  await page.clock.setFixedTime(start + 2000)
  await press()
  await tells(page, 'Press again to exit')
  await press()
  await expect.poll(() => page.url()).toBe('about:blank')
})
