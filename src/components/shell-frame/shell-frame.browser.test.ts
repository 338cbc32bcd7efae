/*
 * Mounts the merchant shell, switches its active pane and sends two clicks to a button in the new
 * pane: one event created before the switch, which must be ignored, and a real one, which must get
 * through.
 */
import { h } from 'vue'
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { setLocale } from '@/locale/locale'
import { mount, wait } from '@/testing/mount'
import ShellFrame from './shell-frame.vue'

test('a tap that was meant for the pane before does not log out', async () => {
  await setLocale('en')
  const logOut = vi.fn()
  const frame = { variant: 'merchant', active: 'home', unread: 0, isMounted: () => true }
  const { props } = mount(ShellFrame, frame, {
    mine: () => h('button', { onClick: logOut }, 'Log out'),
  })
  // Its time is that of its making.
  const earlier = new MouseEvent('click', { bubbles: true })
  props.active = 'mine'
  const button = page.getByRole('button', { name: 'Log out' })
  await expect.element(button).toBeVisible()
  await wait(100)
  // Dispatched after the wait, so only the event's older `timeStamp` tells it from a fresh tap.
  button.element().dispatchEvent(earlier)
  expect(logOut).not.toHaveBeenCalled()
  await button.click()
  expect(logOut).toHaveBeenCalledOnce()
})
