/*
 * Checks that the overlay tells a click for a real tap, but not for a click event that no touch
 * came before.
 */
import { expect, test, vi } from 'vitest'
import { dragFinger, mount } from '@/testing/mount'
import UOverlay from './u-overlay.vue'

test('tells one click for a tap that began on it, and none for another', async () => {
  const onClick = vi.fn()
  const { host } = mount(UOverlay, { show: true, onClick })
  const mask = host.querySelector<HTMLElement>('.u-overlay__mask')!
  mask.click()
  expect(onClick).not.toHaveBeenCalled()
  // Start and end are the same point, which makes the drag a tap.
  await dragFinger([200, 200], [200, 200])
  await expect.poll(() => onClick).toHaveBeenCalledOnce()
})
