/*
 * Checks a button whose loading starts in the middle of a press.
 */
import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { nextTick } from 'vue'
import { dragFinger, mount } from '@/testing/mount'
import UButton from './u-button.vue'

test('a button that starts to load under the finger lets go and reports no tap until it is done', async () => {
  const onClick = vi.fn()
  const { host, props } = mount(UButton, { text: 'Save', loading: false, onClick })
  const button = host.querySelector('button')!
  const active = () => button.classList.contains('u-button--primary-base-active')

  // The finger stays in place, so only `loading` can end the pressed look.
  await dragFinger([20, 20], [20, 20], {
    async whileDown() {
      expect(active()).toBe(true)
      props.loading = true
      await nextTick()
      expect(active()).toBe(false)
    },
  })
  // Forced, as the click would otherwise wait for a button that can be used.
  await userEvent.click(button, { force: true })
  expect(onClick).not.toHaveBeenCalled()

  // The same button reports taps again, exactly one for this click.
  props.loading = false
  await userEvent.click(button)
  expect(onClick).toHaveBeenCalledOnce()
})
