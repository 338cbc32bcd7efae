/*
 * Drives a toast in a real browser through its props, and reads the outcome from the DOM under the
 * host and from the opened and closed events. Showing and hiding take time, so the tests poll or
 * wait instead of looking straight after a change.
 */
import { expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { mount, wait } from '@/testing/mount'
import UToast from './u-toast.vue'

const boxOf = (host: HTMLElement) => host.querySelector('.u-toast')

test('comes, changes its words while it is there, and leaves nothing behind', async () => {
  const [onOpened, onClosed] = [vi.fn(), vi.fn()]
  const { host, props } = mount(UToast, { show: false, msg: 'one', onOpened, onClosed })
  expect(boxOf(host)).toBeNull()
  props.show = true
  await expect.poll(() => onOpened.mock.calls.length).toBe(1)
  props.msg = 'two'
  await expect.poll(() => boxOf(host)?.textContent).toBe('two')
  props.show = false
  // One tick after the change the box must still be there: it leaves the DOM only once it has gone
  // out of sight.
  await nextTick()
  expect(boxOf(host)).not.toBeNull()
  await expect.poll(() => onClosed.mock.calls.length).toBe(1)
  await expect.poll(() => boxOf(host)).toBeNull()
})

test('shown again on its way out, it stays', async () => {
  const { host, props } = mount(UToast, { show: true, msg: 'here' })
  props.show = false
  await wait(100)
  props.show = true
  await wait(500)
  // With opacityProperty an opacity of 0 counts as hidden too, so a box that is present but faded
  // out fails.
  expect(boxOf(host)!.checkVisibility({ opacityProperty: true })).toBe(true)
})

test.each([
  { position: 'top', at: 0.1 },
  { position: 'middle-top', at: 0.312 },
  { position: 'middle', at: 0.5 },
  { position: 'bottom', at: 0.9 },
])('$position', ({ position, at }) => {
  const { host } = mount(UToast, { show: true, msg: 'here', position })
  const { top, height } = boxOf(host)!.getBoundingClientRect()
  // The middle of the box is measured as a share of the window height, and may be off by less than
  // 0.005.
  expect((top + height / 2) / window.innerHeight).toBeCloseTo(at, 2)
})
