/*
 * Checks with a faked permission and user activation that the notification question waits for a
 * tap nothing else has used up.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { clearScreen, show, wait } from '../elements/testing'
import { requestNotifications } from './permissions'

afterEach(clearScreen)

test('the question about notifications leaves a tap to what it opens, and comes with the next', async () => {
  // With any other answer `requestNotifications` would return without listening.
  vi.spyOn(Notification, 'permission', 'get').mockReturnValue('default')
  const ask = vi.spyOn(Notification, 'requestPermission').mockResolvedValue('denied')
  // As in WebKit, where a picker uses up the tap that opens it.
  const isActive = vi.spyOn(UserActivation.prototype, 'isActive', 'get').mockReturnValue(false)
  const page = show(() => 'Add photo')
  requestNotifications()
  await userEvent.click(page)
  // Outlasts the 500 ms between tap and question.
  await wait(600)
  expect(ask).not.toHaveBeenCalled()

  isActive.mockReturnValue(true)
  await userEvent.click(page)
  // Even a usable tap asks only after that delay.
  expect(ask).not.toHaveBeenCalled()
  await vi.waitFor(() => expect(ask).toHaveBeenCalledOnce())
})
