/*
 * Checks in a real browser that a double tap on a toggle runs its action once, which needs true
 * events and rendering.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h, ref } from 'vue'
import { doubleTap, mount } from '@/testing/mount'
import { useActions } from './use-actions'

test('a hurried double tap on a busy phone does not undo what it has done', async () => {
  const Star = defineComponent(() => {
    const isOn = ref(false)
    // Each run flips the state, so a second run would put it back to false and show up at once.
    const { toggle } = useActions({ toggle: async () => void (isOn.value = !isOn.value) })
    return () => h('button', { ariaPressed: isOn.value, onClick: toggle }, 'Favorite')
  })
  mount(Star)
  const star = page.getByRole('button')
  await expect.element(star).toBeVisible()
  await doubleTap(star.element())
  expect(star.element().ariaPressed).toBe('true')
  // A separate click later must count again, or the button would be stuck.
  await star.click()
  expect(star.element().ariaPressed).toBe('false')
})
