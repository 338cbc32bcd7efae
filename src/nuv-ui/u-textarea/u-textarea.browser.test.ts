/*
 * Checks in a real browser that a read-only textarea grows to the height of its text and still
 * passes a click on to its owner.
 */
import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { mount } from '@/testing/mount'
import UTextarea from './u-textarea.vue'

test('one that is only to be read shows all of its text and takes the tap that opens its editor', async () => {
  const onClick = vi.fn()
  const { host } = mount(UTextarea, { modelValue: 'line\n'.repeat(20), readonly: true, onClick })
  const field = host.querySelector('textarea')!
  // Equal heights mean that no line is left to scroll to.
  await expect.poll(() => field.clientHeight).toBe(field.scrollHeight)
  await userEvent.click(field, { force: true })
  expect(onClick).toHaveBeenCalledOnce()
})
