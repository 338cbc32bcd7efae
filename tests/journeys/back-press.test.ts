import { expect, test } from 'vitest'
import { startApp } from './app'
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
  await press()
  await page.getByText('Press again to exit').waitFor()
  await page.waitForTimeout(2100)
  await press()
  await page.getByText('Press again to exit').waitFor()
  await press()
  await expect.poll(() => page.url()).toBe('about:blank')
})
