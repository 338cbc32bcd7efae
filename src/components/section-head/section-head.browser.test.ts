/*
 * Mounts the section head with a title, a right text and slot content, and counts how often
 * `onMore` fires.
 */
import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { mount } from '@/testing/mount'
import SectionHead from './section-head.vue'

test('any tap on the right part leads further, once', async () => {
  const onMore = vi.fn()
  const { host } = mount(
    SectionHead,
    { title: 'Cars', rightText: 'All', rightArrow: true, onMore },
    { right: () => 'more of the page' },
  )
  await userEvent.click(host.querySelector('button')!)
  expect(onMore).toHaveBeenCalledOnce()
  // The click left the focus on the button, so Enter presses it again.
  await userEvent.keyboard('{Enter}')
  expect(onMore).toHaveBeenCalledTimes(2)
  await userEvent.click(host.querySelector('h2')!)
  expect(onMore).toHaveBeenCalledTimes(2)
})
